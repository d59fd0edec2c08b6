/*
 * Reads both operands from the event manager, computes in 64 bits in Calculate and cuts the result
 * to an int before pushing it to the variable that ResultVariable names. An unknown operation
 * pushes the old value.
 */
using Engine;

/// <summary>
/// Applies the operation Script to the int variable String0, with Long0 or, for those that end in "Rt", the variable String1. Results
/// wrap around.
/// </summary>
public sealed class DungeonTileAction_RuntimeIntValueModify : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (string.IsNullOrEmpty(evt.String0))
            return true;

        IDungeonMapEventManager variables = execContext.EventManager;
        // String1 is read for every operation, also for those that don't use it, so null is turned
        // into an empty name first.
        long result = Calculate(evt, variables.GetIntValue(evt.String0), variables.GetIntValue(evt.String1 ?? ""));
        // The cast does the wrapping: "Inc" on 2147483647 gives 2147483648 in 64 bits, which is
        // stored as -2147483648.
        variables.PushIntValue(ResultVariable(evt), (int)result);
        return true;
    }

    // In 64 bits, where the most negative int divided by -1 does not raise.
    private static long Calculate(DungeonTileEvent evt, long x, long other)
    {
        long k = (int)evt.Long0;
        // A zero divisor does not raise: division gives 0 and the remainder leaves x as it was.
        // Shifts work on ints, where only the low five bits of the count matter, so a shift by 33
        // is one by 1.
        return evt.Script switch
        {
            "SetValue" => k,
            "Inc" => x + 1,
            "Dec" => x - 1,
            "Add" => x + k,
            "Sub" => x - k,
            "Mul" => x * k,
            "Div" => k == 0 ? 0 : x / k,
            "Mod" => k == 0 ? x : x % k,
            "AddRt" => x + other,
            "SubRt" => x - other,
            "MulRt" => x * other,
            "DivRt" => other == 0 ? 0 : x / other,
            "ModRt" => other == 0 ? x : x % other,
            "Min" => Math.Min(x, k),
            "Max" => Math.Max(x, k),
            "Clamp" => x < k ? k : Math.Min(x, (int)evt.Long1),
            "Abs" => Math.Abs(x),
            "Neg" => -x,
            "Sign" => Math.Sign(x),
            "BitwiseAnd" => x & k,
            "BitwiseOr" => x | k,
            "BitwiseXor" => x ^ k,
            "BitwiseNot" => ~x,
            "BitwiseShiftLeft" => (int)x << (int)k,
            "BitwiseShiftRight" => (int)x >> (int)k,
            "Random2" => RandomSource.Shared.Range(0, 2),
            "Random10" => RandomSource.Shared.Range(0, 10),
            "Random100" => RandomSource.Shared.Range(0, 100),
            "Random1000" => RandomSource.Shared.Range(0, 1000),
            "Random10000" => RandomSource.Shared.Range(0, 10000),
            _ => x,
        };
    }
}
