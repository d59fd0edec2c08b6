/*
 * Feeds the battle screen with broken records and broken bundles and checks that the player always
 * gets back to the lobby. Bytes that cannot be read lead to a message and no battle window.
 * Records that can be read but make no sense are served one by one and played to their result. For
 * the bundles, a copied package is harmed before the player enters, and the warriors left standing
 * must still agree with the record.
 */
using System.Text.RegularExpressions;
using Engine.Platform;
using Pbdef;
using Protocol;

namespace World.Tests;

/// <summary>Whatever is wrong with a record or with the files, the battle plays as far as it can or the player is told.</summary>
public sealed class DamagedBattleTests : BattleTest
{
    [Fact]
    public void A_record_that_cannot_be_read_is_told_of_in_the_lobby()
    {
        ReachLobby();
        NormalBattleRecordData deep = Records.Any(0, Uid);
        NormalBattleSkillStepAction hit = deep.StepList[0].Action!;
        // Hangs each new hit below the last, 200 deep. Such a record is well formed, and its depth
        // alone makes it unreadable.
        for (int depth = 0; depth < 200; depth++)
        {
            hit.AdditionalHitActions.Add(new());
            hit = hit.AdditionalHitActions[^1];
        }

        // Three ways to be unreadable: no bytes at all, a record cut off after 700 bytes, and one
        // nested too deep.
        foreach (byte[] record in (byte[][])[[], Records.Any(0, Uid).ToByteArray()[..700], deep.ToByteArray()])
        {
            Serve(record);
            Click("March");
            AwaitWords("This battle cannot be shown");
            Assert.False(IsOpen(BattleWindow));
            // The message must be gone before the next round, which would otherwise take the old
            // one for its own.
            Await(() => !Words.Contains("This battle cannot be shown"));
        }
    }

    [Fact]
    public void A_record_that_names_what_nobody_knows_or_lacks_parts_is_played_to_its_result()
    {
        // Each entry spoils one thing. The one for MaxHp, for example, gives odd positions
        // 4,294,967,295 and even ones 0, so both ends of the range meet in one battle.
        Action<NormalBattleRecordData>[] damages =
        [
            record => record.StepList.Clear(),
            record => record.GamerA = record.GamerB = new(),
            record => record.MetaData = null,
            record => record.Resource = new() { ReskeyBackground = 99 },
            record => record.RewardAndLost = new() { PrizeInfo = new() { PrizeDataAry = { new RewardData { Data1 = 4242, Data2 = -1 } } } },
            record => record.Warriors().Take(8).ToList().ForEach(warrior => warrior.Entry.WarriorId = 4242),
            record => record.Warriors().ToList().ForEach(warrior => warrior.Entry.PosInFormation *= 3),
            record => record.Warriors().ToList().ForEach(warrior => warrior.Entry.MaxHp = warrior.Entry.PosInFormation % 2 * uint.MaxValue),
            record => EachAction(record, action => action.SkillId = 4242),
            record => EachAction(record, action => action.InstantActions!.Effects.FirstOrDefault()?.StateList.Add(0x100999)),
            record => EachAction(record, action => action.Attacker?.WarriorPos = new() { GamerIndex = 7, WarriorPos = 9 }),
            record => EachAction(record, action => action.Attacker?.WarriorPos = null),
            record => EachAction(record, action => action.Damage?.DefenderList.Insert(0, new())),
            record => EachAction(record, action => action.Damage?.DefenderList[0].Defender!.WarriorPos!.WarriorPos += 5),
        ];

        ReachLobby();
        foreach (Action<NormalBattleRecordData> damage in damages)
        {
            // A fresh record for each round keeps the damages from adding up, so a failure points
            // to a single entry.
            NormalBattleRecordData record = Records.Any(8, Uid);
            damage(record);
            Serve(record);
            March();
            WatchToTheEnd();
            GoOn();
        }

        // The client says when an effect finds nothing to hang on.
        TakeErrors("生成不了特效");

        static void EachAction(NormalBattleRecordData record, Action<NormalBattleSkillStepAction> change) =>
            record.StepList.ToList().ForEach(step => change(step.Action!));
    }

    [Theory]
    [InlineData("/skills/", true)]
    [InlineData("/skills/", false)]
    [InlineData("/heros/", false)]
    [InlineData("/buffs/", true)]
    [InlineData("/regions/", false)]
    [InlineData("/common/(spine|skill_2)|/enterstage|/skillmeta|/HeroActionConfig/", false)]
    public void Missing_or_damaged_bundles_cost_their_pictures_but_not_the_battle(string pattern, bool areMissing)
    {
        // Works on a copy, since files are deleted and cut short below.
        string package = CopyPackage();
        Launch(() => App.PackagePath = package);
        Click("Download");
        AwaitWindow(WinID.UILoginMainPage);
        // The pattern is held against the path inside the package, with forward slashes, so
        // neither the folder of the copy nor the platform's separator affects the match.
        foreach (string file in Directory.GetFiles(package, "*", SearchOption.AllDirectories)
            .Where(file => Regex.IsMatch(file[package.Length..].Replace('\\', '/'), pattern)))
        {
            if (areMissing)
                File.Delete(file);
            else
                File.WriteAllBytes(file, File.ReadAllBytes(file)[..10]);
        }
        Enter();

        NormalBattleRecordData record = Records.Any(8, Uid);
        Serve(record);
        March();
        WatchToTheEnd();

        // Even without pictures the field must end as the record says: a warrior is active exactly
        // when his last health is above zero.
        Assert.All(record.Warriors(), warrior =>
            Assert.Equal(warrior.Entry.LastHp > 0, Field!.GetWarrior(warrior.Side, warrior.Entry.PosInFormation)!.Owner.Active));
        GoOn();

        // The next monsters of the lobby miss the same.
        Pass(2, Frame);
        // At least one error must have been logged. Without this check, a pattern that matched no
        // file would pass unnoticed.
        Assert.NotEqual(0, TakeErrors(""));
    }
}
