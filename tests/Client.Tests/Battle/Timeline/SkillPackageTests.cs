/*
 * Builds the same skill package once as protobuf bytes and once as JSON text and reads both into a
 * BattleRecordPlayerSkillConf. One set of assertions then runs over the two results, and two last
 * ones pin where they differ.
 */
using System.Numerics;
using Pbdef;
using Protocol;

namespace Client.Tests;

public sealed class SkillPackageTests : ClientTest
{
    [Fact]
    public void Both_forms_of_a_package_give_the_same_actions_in_the_order_of_their_index()
    {
        var stored = new ClientSkillConf { Length = 80, TimeLine = new() };
        // Both resources are named "fx". The later one has to win, so the lookup below expects
        // "new".
        stored.Resources.AddRange([new() { Name = "fx", Path = "old" }, new() { Name = "fx", Path = "new" }]);
        // Index 2 is stored ahead of index 1, so position 0 of the result shows whether the
        // actions were sorted.
        stored.TimeLine.Actions.AddRange(
        [
            new() { Index = 2, Type = "HpSettlement", HpSettleIsStepType = true, PlayAudioClipName = "clip" },
            new()
            {
                Index = 1, MoveVelocityX = 1.5f, MoveVelocityY = -2, PlaySpineAnimationName = "walk",
                TimePointResData = { new() { VelocityX = 3 } },
            },
        ]);
        BattleRecordPlayerSkillConf fromFile = new(), fromJson = new();
        fromFile.ParseFromPb(stored.ToByteArray());
        // Length is text here and still has to be read as the number 80.
        fromJson.ParseConf("""
            { "Length": "80", "Resources": [{ "Name": "fx", "Path": "old" }, { "Name": "fx", "Path": "new" }],
              "Timeline": { "Actions": [
                { "Index": 2, "Type": "HpSettlement", "HpSettleIsStepType": true, "PlayAudioClipName": "clip" },
                { "Index": 1, "MoveVelocity_X": 1.5, "MoveVelocity_Y": -2, "PlaySpineAnimationName": "walk",
                  "TimePointResData": [{ "VelocityX": 3 }] } ] } }
            """);

        Assert.All([fromFile, fromJson], package =>
        {
            TimelineActionDef first = package.GetTimelineActionDef(0)!;
            Assert.Equal((80, "new"), (package.Length, package.GetResourceDef("fx")!.Path));
            Assert.Equal((new Vector2(1.5f, -2), "walk", 3f), (first.MoveVelocity, first.PlayAniName, first.ActiveResources![0].VelocityX));
            Assert.True(package.GetTimelineActionDef(1)!.HpSettleIsStepType);
            // A position outside the list gives null, not an exception.
            Assert.Null(package.GetTimelineActionDef(-1));
        });
        Assert.Equal((1, "clip"), (fromFile.HpDamageTotalCount, fromFile.TimelineActionDefList[1].PlayAudioClipName));
        // Read from JSON, the HpSettlement step is not counted and the audio clip name stays
        // empty.
        Assert.Equal((0, ""), (fromJson.HpDamageTotalCount, fromJson.TimelineActionDefList[1].PlayAudioClipName));
    }
}
