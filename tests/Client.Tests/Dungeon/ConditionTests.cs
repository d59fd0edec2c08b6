/*
 * Checks how a loaded map judges conditions on its variables, on the places of tiles and the role,
 * and on registered scripts. Two tests pass conditions straight to the map through Holds, while
 * the third lets a trigger's condition decide whether an event writes a note. Tiles go in before
 * Open, which ships the template, and variables are pushed after it, because Map is null until
 * then.
 */
using static ComparisonOperatorType;

namespace Client.Tests;

public sealed class ConditionTests : DungeonTest
{
    [Fact]
    public void Comparisons_of_numbers_and_lengths_hold_below_at_or_above_their_operand()
    {
        (ComparisonOperatorType Operator, string Holds)[] cases =
        [
            (TRUE, "<=>"), (INT_EQ, "="), (INT_NE, "<>"), (INT_GT, ">"), (INT_GE, "=>"), (INT_LT, "<"), (INT_LE, "<="),
            (FLOAT_EQ, "="), (FLOAT_NE, "<>"), (FLOAT_GT, ">"), (FLOAT_GE, "=>"), (FLOAT_LT, "<"), (FLOAT_LE, "<="),
            (FLOAT_APPROXIMATE_EQ, "="), (FLOAT_APPROXIMATE_NE, "<>"),
            (STRING_LENGTH_NE, "<>"), (STRING_LENGTH_EQ, "="), (STRING_LENGTH_GE, "=>"), (STRING_LENGTH_LE, "<="),
            ((ComparisonOperatorType)27, ""),
        ];
        Open();

        // Each kind of variable has its own value and its own operand, so that reading the wrong one shows.
        bool HoldsAt(ComparisonOperatorType comparison, int offset)
        {
            // The length operators must lie at or above STRING_LENGTH_NE in the enum to get
            // operand 3. At offset -1 the variables are 9, 19.5 and "aa".
            int operand = comparison >= STRING_LENGTH_NE ? 3 : 10;
            Map.PushIntValue("v", 10 + offset);
            Map.PushFloatValue("v", 20.5f + offset);
            Map.PushStringValue("v", new string('a', 3 + offset));
            return Holds(new() { OperatorType = comparison, VariableName = "v", IntValue = operand, FloatValue = 20.5f });
        }
        // Indexes 0, 1 and 2 become offsets -1, 0 and 1, and the signs that hold are joined in
        // that order. INT_GE fails at 9 and holds at 10 and 11, giving "=>", so expected texts
        // must keep the order of "<=>".
        Assert.Equal(cases, cases.Select(row => (row.Operator, string.Concat("<=>".Where((_, i) => HoldsAt(row.Operator, i - 1))))));

        // This literal rounds to the next float above 1, so only the exact comparison tells them
        // apart.
        Map.PushFloatValue("v", 1.0000001f);
        Assert.True(Holds(new() { OperatorType = FLOAT_APPROXIMATE_EQ, VariableName = "v", FloatValue = 1 }));
        Assert.False(Holds(new() { OperatorType = FLOAT_EQ, VariableName = "v", FloatValue = 1 }));
    }

    /// <summary>
    /// For TILE_RUNTIME_POS_IS, Name lists authored cells and Text is the cell asked about. The
    /// rows show modes 0 and 2 holding when a listed tile is there, 1 and 3 when none is; mode 4
    /// and an unreadable cell fail. An unset text has length 0 yet does not equal "".
    /// </summary>
    [Fact]
    public void Texts_places_and_scripts_are_asked()
    {
        Put(At(3, 4));
        Open();
        Map.PushStringValue("s", "lantern");
        Map.MoveTile(Map.GetTileByPos(At(3, 4))!, At(7, 2), true);
        // The script receives the whole "Even||2", and the part before the bars picks it.
        Map.RegisterRtCondition("Even", (_, _, condition) => condition!.StringValue!.EndsWith("||2"));

        (ComparisonOperatorType Operator, string Name, string Text, int Mode, bool Holds)[] cases =
        [
            (STRING_EQ, "s", "lantern", 0, true), (STRING_EQ, "s", "Lantern", 0, false), (STRING_EQ, "unset", "", 0, false),
            (STRING_NE, "s", "lantern", 0, false), (STRING_NE, "unset", "", 0, true), (STRING_LENGTH_EQ, "unset", "", 0, true),
            (STRING_CONTAINS, "s", "ant", 0, true), (STRING_CONTAINS, "s", "bee", 0, false), (STRING_CONTAINS, "unset", "", 0, false),
            (STRING_START_WITH, "s", "lan", 0, true), (STRING_START_WITH, "s", "ern", 0, false),
            (STRING_END_WITH, "s", "ern", 0, true), (STRING_END_WITH, "s", "lan", 0, false),
            (RT_CONDITION, "", "Even||2", 0, true), (RT_CONDITION, "", "Even||3", 0, false), (RT_CONDITION, "", "Odd||2", 0, false),
            (ROLE_RUNTIME_POS_IS, "", "1,2", 0, true), (ROLE_RUNTIME_POS_IS, "", "2,1", 0, false),
            (TILE_RUNTIME_POS_IS, "3,4;", "7,2", 0, true), (TILE_RUNTIME_POS_IS, "3,4;", "3,4", 0, false),
            (TILE_RUNTIME_POS_IS, "3,4;", "7,2", 1, false), (TILE_RUNTIME_POS_IS, "3,4;", "8,2", 1, true),
            (TILE_RUNTIME_POS_IS, "5,6;3,4;", "7,2", 2, true), (TILE_RUNTIME_POS_IS, "13,4;", "7,2", 2, false),
            (TILE_RUNTIME_POS_IS, "5,6;3,4;", "7,2", 3, false), (TILE_RUNTIME_POS_IS, "3,4;", "8,2", 3, true),
            (TILE_RUNTIME_POS_IS, "3,4;", "7,2", 4, false), (TILE_RUNTIME_POS_IS, "3,4;", "seven", 1, false),
        ];
        Assert.All(cases, row => Assert.Equal(
            row.Holds, Holds(new() { OperatorType = row.Operator, VariableName = row.Name, StringValue = row.Text, IntValue = row.Mode })));
    }

    [Fact]
    public void Groups_nest_also_when_they_come_from_a_template()
    {
        static DungeonTileConditionBase IsSet(string name) => new() { OperatorType = INT_EQ, VariableName = name, IntValue = 1 };
        DungeonTileTrigger trigger = On(DungeonTileTriggerType.CUSTOM_1, Note("ran"));
        var either = new DungeonTileCondition
        {
            OperatorType = INT_EQ, VariableName = "b", IntValue = 1, GroupType = ComparisonGroupType.OR, GroupCond = [IsSet("c")],
        };
        // This reads as a AND (b OR c): "bc" fails for want of a, and "a" alone for want of both
        // others.
        trigger.Condition = new DungeonTileCondition { GroupType = ComparisonGroupType.AND, GroupCond = [IsSet("a"), either] };
        PutVirtual(trigger);
        Open();

        bool RunsWith(string set)
        {
            Notes.Clear();
            // All three variables are written each time, so no value lingers from the previous
            // set.
            Array.ForEach(["a", "b", "c"], name => Map.PushIntValue(name, set.Contains(name) ? 1 : 0));
            Map.TriggerEvent(DungeonTileTriggerType.CUSTOM_1);
            return Notes.Count > 0;
        }
        string[] all = ["", "a", "b", "c", "ab", "ac", "bc", "abc"];
        Assert.Equal(["ab", "ac", "abc"], all.Where(RunsWith));
    }

    private bool Holds(DungeonTileCondition condition) => Map.CheckConditionFulfil(null!, condition);
}
