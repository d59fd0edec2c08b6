/*
 * Reads the variable, computes a new value in Calculate and pushes it under the name that
 * ResultVariable gives. An unknown operation yields the old value, which is pushed all the same.
 */
using Engine;

/// <summary>Applies the operation Script to the float variable String0, with Float0 and Float1.</summary>
public sealed class DungeonTileAction_RuntimeFloatValueModify : DungeonTileActionBase
{
    public override bool DoAction(DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt)
    {
        if (string.IsNullOrEmpty(evt.String0))
            return true;

        float result = Calculate(evt.Script, execContext.EventManager.GetFloatValue(evt.String0), evt.Float0, evt.Float1);
        execContext.EventManager.PushFloatValue(ResultVariable(evt), result);
        return true;
    }

    private static float Calculate(string operation, float x, float a, float b)
    {
        // For the interpolations the variable is the weight and Float0 and Float1 are the ends:
        // with x 0.25, a 10 and b 20, "Lerp" gives 12.5 and "SmoothStep" 11.5625.
        float share = Math.Clamp(x, 0, 1);
        // "Sign" tests for NaN because Math.Sign raises on it, and "InverseLerp" gives 0 for equal
        // ends instead of dividing by zero. "Round" takes halves to the even neighbour, so 2.5
        // becomes 2.
        return operation switch
        {
            "SetValue" => a,
            "Add" => x + a,
            "Sub" => x - a,
            "Mul" => x * a,
            "Div" => x / a,
            "Mod" => x % a,
            "Min" => Math.Min(x, a),
            "Max" => Math.Max(x, a),
            "Clamp" => x < a ? a : Math.Min(x, b),
            "Clamp01" => share,
            "Abs" => Math.Abs(x),
            "Neg" => -x,
            "Sign" => float.IsNaN(x) ? 0 : Math.Sign(x),
            "Floor" => MathF.Floor(x),
            "Ceil" => MathF.Ceiling(x),
            "Round" => MathF.Round(x),
            "Lerp" => a + (b - a) * share,
            "LerpUnclamped" => a + (b - a) * x,
            "LerpAngle" => a + ShortestTurn(b - a) * share,
            "InverseLerp" => a == b ? 0 : Math.Clamp((x - a) / (b - a), 0, 1),
            "SmoothStep" => float.Lerp(a, b, share * share * (3 - 2 * share)),
            "Random01" => RandomSource.Shared.Fraction,
            _ => x,
        };
    }

    /// <summary>
    /// A wrapped turn of 270 becomes -90, the shorter way round.
    /// </summary>
    private static float ShortestTurn(float degrees) => Rotations.Wrap(degrees) is var turn && turn > 180 ? turn - 360 : turn;
}
