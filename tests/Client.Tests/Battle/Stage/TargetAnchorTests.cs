/*
 * Checks which anchor on the stage a kind of target leads to, in the ordinary battle context and
 * in the level fight context. The constructor fills the static state of both with the same
 * objects, named so that a test can tell by name which one came back. Defender supplies the
 * smallest list of hits from which a side and a place can be read.
 */
using System.Numerics;
using Engine.Scene;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

namespace Client.Tests;

public sealed class TargetAnchorTests : ClientTest
{
    public TargetAnchorTests()
    {
        var places = Make<BattleRecordPlayerProperty>();
        // Reflection gives the public fields an object named after them, without the
        // "placeHolders" part, so the expected anchors can be written as "Left2" or "allPoint".
        foreach (var field in typeof(BattleRecordPlayerProperty).GetFields())
            field.SetValue(places, Make<RectTransform>(name: field.Name.Replace("placeHolders", "")).Owner);
        Context.BattleRecordPlayerProperty = places;
        Context.DnymicMiddleObj = Make<RectTransform>(name: "moved").Owner;
        LevelContext.DnymicMiddleObj = Context.DnymicMiddleObj;

        LevelContext.CenterObjs = [places.enemyPoint, places.allPoint, places.minePoint];
        // The lists start at index 0 and the places at 1, so place 1 must come first.
        LevelContext.LeftHolderObjs = [.. Enumerable.Range(1, 6).Select(pos => places.GetHolderTrans(1, (uint)pos))];
        LevelContext.RightHolderObjs = [.. Enumerable.Range(1, 6).Select(pos => places.GetHolderTrans(2, (uint)pos))];
    }

    /// <summary>
    /// Place 5 leads to 2, the front of its row, and place 6 to 5, the middle of its column. Side 3
    /// is treated like side 2, and place 7 lies outside 1 to 6 and gives null.
    /// </summary>
    [Theory]
    [InlineData(EnumTarget.TargetFrontOfRow, 2, 5, "Right2")]
    [InlineData(EnumTarget.TargetMiddleOfCol, 1, 3, "Left2")]
    [InlineData(EnumTarget.TargetMiddleOfCol, 3, 6, "Right5")]
    [InlineData(EnumTarget.TargetFrontOfRow, 1, 7, null)]
    [InlineData(EnumTarget.CenterOfAlly, 1, 1, "allPoint")]
    [InlineData(EnumTarget.CenterOfEnemy, 1, 1, "minePoint")]
    [InlineData(EnumTarget.CenterOfMine, 2, 1, "enemyPoint")]
    [InlineData(EnumTarget.AttackerTarget, 2, 1, null)]
    public void Both_kinds_of_fight_find_the_anchor_of_a_target(EnumTarget kind, uint side, uint pos, string? anchor)
    {
        Assert.Equal(anchor, Context.GetTargetTrans(kind, Defender(side, pos))?.Name);
        Assert.Equal(anchor, LevelContext.GetTargetTrans(kind, Defender(side, pos))?.Name);
        Assert.Null(LevelContext.GetTargetTrans(kind, []));
    }

    [Theory]
    [InlineData(EnumTarget.CenterOfEnemy, "minePoint")]
    [InlineData(EnumTarget.CenterOfMine, "enemyPoint")]
    public void An_attacker_sees_the_centres_from_its_own_side(EnumTarget kind, string anchor) =>
        Assert.Equal(anchor, Context.GetTargetTrans(kind, Defender(2, 1), new() { GamerIndex = 2 })?.Name);

    /// <summary>
    /// X comes from allPoint (5) and Y from place 2 of the target's side (-80), although the target
    /// stands at 6. The Y of 50 and the X of 300 must not show up.
    /// </summary>
    [Fact]
    public void The_middle_anchor_moves_level_with_the_target()
    {
        Context.BattleRecordPlayerProperty!.allPoint!.Transform.LocalPosition = new Vector3(5, 50, 0);
        Context.GetHolderTrans(2, 2)!.LocalPosition = new Vector3(300, -80, 0);

        Assert.Equal(new Vector3(5, -80, 0), Context.GetTargetTrans(EnumTarget.TargetMiddleOfMiddle, Defender(2, 6))!.LocalPosition);
    }

    private static NormalBattleDefender[] Defender(uint side, uint pos) =>
        [new() { Defender = new() { WarriorPos = new() { GamerIndex = side, WarriorPos = pos } } }];
}
