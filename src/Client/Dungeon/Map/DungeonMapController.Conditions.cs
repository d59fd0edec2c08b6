/*
 * Decides whether a tile's trigger may run, by testing its condition against the runtime variables
 * and the places of tiles and the role. CheckConditionFulfil walks a tree: a node is first tested
 * by itself in Compare, then joined with its group members, which may be groups again. Compare
 * looks the named variable up as a number and as text, and lets the operator pick; the test of a
 * tile's origin goes on to CameFrom.
 */
using static ComparisonOperatorType;

public partial class DungeonMapController
{
    public bool CheckConditionFulfil(DungeonTile tile, DungeonTileConditionBase? condition)
    {
        if (condition is null)
            return true;

        bool holds = Compare(tile, condition);
        // The node's own test counts like one more member. With the operator TRUE, an AND group
        // rests on its members alone, while an OR group holds whatever they say. An empty group
        // answers with the own test.
        return condition switch
        {
            DungeonTileCondition { GroupType: ComparisonGroupType.AND } all => holds && Array.TrueForAll(all.GroupCond, Holds),
            DungeonTileCondition { GroupType: ComparisonGroupType.OR } any => holds || Array.Exists(any.GroupCond, Holds),
            _ => holds,
        };

        bool Holds(DungeonTileConditionBase? member) => CheckConditionFulfil(tile, member);
    }

    /// <summary>
    /// The tolerance is a millionth of the larger value: 1000 and 1000.0005 are near, 0 and
    /// 0.000001 are not. The tiny second bound lets two zeros pass, as 0 &lt; 0 would fail.
    /// </summary>
    private static bool AreNear(float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);

    private bool Compare(DungeonTile tile, DungeonTileConditionBase condition)
    {
        string name = condition.VariableName ?? "";
        int whole = GetIntValue(name);
        float real = GetFloatValue(name);
        // A missing text stays null: its length counts as 0, and it fails the contains, start and
        // end tests even against an empty operand.
        string? text = _runtimeValueStringDic.GetValueOrDefault(name);
        int length = text?.Length ?? 0;
        string operand = condition.StringValue ?? "";
        // For TILE_RUNTIME_POS_IS the fields change their roles: StringValue gives the cell,
        // VariableName the sources and IntValue the mode. A cell that cannot be parsed fails in
        // every mode.
        return condition.OperatorType switch
        {
            TRUE => true,
            INT_EQ => whole == condition.IntValue,
            INT_NE => whole != condition.IntValue,
            INT_GT => whole > condition.IntValue,
            INT_GE => whole >= condition.IntValue,
            INT_LT => whole < condition.IntValue,
            INT_LE => whole <= condition.IntValue,
            FLOAT_EQ => real == condition.FloatValue,
            FLOAT_NE => real != condition.FloatValue,
            FLOAT_GT => real > condition.FloatValue,
            FLOAT_GE => real >= condition.FloatValue,
            FLOAT_LT => real < condition.FloatValue,
            FLOAT_LE => real <= condition.FloatValue,
            FLOAT_APPROXIMATE_EQ => AreNear(real, condition.FloatValue),
            FLOAT_APPROXIMATE_NE => !AreNear(real, condition.FloatValue),
            STRING_EQ => text == condition.StringValue,
            STRING_NE => text != condition.StringValue,
            STRING_CONTAINS => text?.Contains(operand, StringComparison.Ordinal) == true,
            STRING_START_WITH => text?.StartsWith(operand, StringComparison.Ordinal) == true,
            STRING_END_WITH => text?.EndsWith(operand, StringComparison.Ordinal) == true,
            STRING_LENGTH_NE => length != condition.IntValue,
            STRING_LENGTH_EQ => length == condition.IntValue,
            STRING_LENGTH_GE => length >= condition.IntValue,
            STRING_LENGTH_LE => length <= condition.IntValue,
            RT_CONDITION => _rtConditionMap.TryGetValue(operand.Split("||")[0], out var script)
                && script(_eventExecContext, tile, condition as DungeonTileCondition),
            TILE_RUNTIME_POS_IS => CellPos.Parse(operand) is { } cell && CameFrom(GetTileByPos(cell), name, mode: condition.IntValue),
            ROLE_RUNTIME_POS_IS => _roleController.CurrentCellPos.ToString() == operand,
            _ => false,
        };
    }

    private static bool CameFrom(DungeonTile? tile, string sources, int mode)
    {
        // A missing tile matches no source, so the negated modes 1 and 3 hold for it.
        bool isIt = tile?.SourcePosString == sources;

        // Whole entries only: "3,4;" is also the end of "13,4;".
        bool isAmong = tile != null && sources.Split(';', StringSplitOptions.TrimEntries).Contains(tile.SourcePos.ToString());
        return mode switch
        {
            0 => isIt,
            1 => !isIt,
            2 => isAmong,
            3 => !isAmong,
            _ => false,
        };
    }
}
