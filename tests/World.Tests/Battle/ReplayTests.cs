/*
 * Plays server records on the client's screen and compares what is seen with a Ledger of the same
 * record. The constructor hooks two client methods through the Hotfixer, and the hooks fill the
 * static lists Shown and Endings before passing the call on. WatchAll picks speed, skipping and
 * fidgeting for each seed, and Watch serves one record, lets it play, and checks both lists and
 * the scene. All seeds of a run share one session, so Watch must clear the lists and leave the
 * battle again.
 */
using System.Numerics;
using Engine.Scene;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

namespace World.Tests;

/// <summary>The screen tells the truth about the server's records: from either side, at any speed, played through or skipped.</summary>
public sealed class ReplayTests : BattleTest
{
    private const string Numbers = nameof(BattleRecordPlayerDamageTextManager), Builder = nameof(BattleTimelineBuilder);
    private const string Number = nameof(BattleRecordPlayerDamageTextManager.PreformWarriorHpDamage), Complete = "OnTimelinePlayComplete";

    /// <summary>
    /// One entry for each number put on the screen. Static because the static hook fills it, so it
    /// must be cleared before each fight.
    /// </summary>
    private static readonly List<(uint Side, uint Place, bool IsShield, int Amount)> Shown = [];

    /// <summary>The warriors at each report of completion, before the screen has tidied anything.</summary>
    private static readonly List<Dictionary<(uint, uint), (long Hp, bool IsAlive)>> Endings = [];

    public ReplayTests()
    {
        Assert.True(Hotfixer.FixMethod(Numbers, Number, ((Delegate)NoteNumber).Method));
        Assert.True(Hotfixer.FixMethod(Builder, Complete, ((Delegate)NoteEnding).Method));
    }

    /// <summary>
    /// Passing null takes each replacement out again, so that the hooks do not outlast the test.
    /// </summary>
    public override void Dispose()
    {
        Hotfixer.FixMethod(Numbers, Number, null);
        Hotfixer.FixMethod(Builder, Complete, null);

        // The hotfixer reports it as an error when a replacement is taken out.
        TakeErrors("is null!");
        base.Dispose();
    }

    [Fact]
    public void Twenty_records_end_as_they_say() => WatchAll(20);

    [Fact(Explicit = true)]
    public void Three_hundred_records_end_as_they_say() => WatchAll(300);

    /// <summary>
    /// Stands in for the client's method and takes the manager as an extra first argument. Blue
    /// marks a number that belongs to the shield; any other color counts as Hp. The call goes on to
    /// the replaced method so that the number still appears.
    /// </summary>
    private static void NoteNumber(
        object manager, object warrior, int amount, DamageTextType color, bool goesOn, NormalBattleStepAttackMode mode)
    {
        var hit = (BattleRecordPlayerWarrior)warrior;
        Shown.Add((hit.GetGamerIndex(), hit.GetGamerPos(), color == DamageTextType.Blue, amount));
        Hotfixer.CallOriginMethod(Numbers, Number, manager, [warrior, amount, color, goesOn, mode]);
    }

    private static void NoteEnding(object builder, object sequence)
    {
        // The turns of the lobby's own fight end here too.
        if (((BattleTimelineBuilder)builder).timelineSceneObject!.Name == "__timeline__Fight")
        {
            Endings.Add(Field!.ListWarriorCache.ToDictionary(
                warrior => (warrior.GetGamerIndex(), warrior.GetGamerPos()), warrior => ((long)warrior.CurrentHp, warrior.IsAlive())));
        }
        Hotfixer.CallOriginMethod(Builder, Complete, builder, [sequence]);
    }

    private void WatchAll(int count)
    {
        ReachLobby();
        // A fixed seed makes the skipping times the same in every run.
        var random = new Random(1);
        for (int seed = 0; seed < count; seed++)
        {
            int speed = seed % 5;
            // Every third fight is skipped, at a moment within 30 seconds of play at normal speed.
            // Dividing by the speed keeps that moment at the same point of the fight: at double
            // speed the limit is 15 seconds. Seed 17 is both restless and skipped.
            double? skipsAfter = seed % 3 == 2 ? random.NextDouble() * 30 / BattleDataSystemUtils.battleSpeeds[speed] : null;
            Watch(seed, speed, skipsAfter, isRestless: seed % 7 == 3);
        }
    }

    /// <summary>Goes through all speeds and a pause, each for a moment, so that skills begin at one speed and end at another.</summary>
    private static void Fidget()
    {
        foreach (string control in (string[])["Speed", "Speed", "Pause", "Resume", "Speed", "Speed", "Speed"])
        {
            // The pause comes before each click, so each state lasts at least 0.35 seconds. A
            // control that cannot be reached is passed over, as the fight may be finished by then.
            Pass(0.35, Frame);
            if (Reachable(control) is { } button)
                ClickAt(button);
        }
    }

    /// <summary>
    /// Watches one fight from serving to leaving. The record must be served before the march that
    /// asks for it, and the lists are cleared after the march so that earlier numbers do not count.
    /// </summary>
    private void Watch(int seed, int speed, double? skipsAfter, bool isRestless)
    {
        NormalBattleRecordData record = seed % 11 == 5 ? Records.AgainstTheBoss(seed, Uid) : Records.Any(seed, Uid);
        bool isOwnAttack = record.GamerA!.GamerId == Uid;
        Serve(record);
        March(speed);
        Shown.Clear();
        Endings.Clear();
        if (isRestless)
            Fidget();
        if (skipsAfter is { } seconds)
        {
            Pass(seconds, Frame);
            if (Reachable("Skip") is { } button)
                ClickAt(button);
        }
        WatchToTheEnd();
        // Gives the screen time to tidy up before positions and bars are checked; the Hp values
        // were already noted in Endings.
        Pass(1.5, Frame);

        // Completion must be reported exactly once, also when the fight is skipped.
        var ending = Assert.Single(Endings);
        foreach (var ((recordedSide, place), account) in new Ledger(record).Accounts)
        {
            // The screen counts the player's own team as side 1. When the player defended, the
            // recorded sides 1 and 2 change places: 3 - 2 = 1.
            uint side = isOwnAttack ? recordedSide : 3 - recordedSide;
            string who = $"seed {seed}, warrior {side}-{place}";
            Assert.Equal((who, (account.Hp, account.Hp > 0)), (who, ending[(side, place)]));
            // Only fights played through are held to their numbers, since a skip may leave some
            // unshown.
            if (skipsAfter == null)
                Assert.Equal((who, account.HpNumbers, account.ShieldNumbers), (who, Sum(isShield: false), Sum(isShield: true)));

            // Places count from 1 and holders from 0, hence the subtraction. A guild boss has a
            // spot of its own instead of a holder. Only survivors are checked for their place and
            // bars.
            BattleRecordPlayerWarrior warrior = Context.GetWarrior(side, place)!;
            Transform home = warrior.IsGuildBoss ? Context.BattleBoss!.Transform : Context.GetHolderTrans(side, (int)place - 1)!;
            if (account.Hp > 0)
            {
                Assert.True(Vector3.Distance(home.Position, warrior._containerRoles!.Position) < 0.01f, $"{who} is out of place");
                Assert.True(warrior._containerUIRoot!.Owner.Active, $"{who} has no bars");
            }

            long Sum(bool isShield) => Shown
                .Where(number => (number.Side, number.Place, number.IsShield) == (side, place, isShield)).Sum(number => number.Amount);
        }
        // The result is told from GamerA's point of view, so it is turned round for a defender: no
        // win for GamerA while the player is GamerB reads false == false, which means Victory.
        Assert.Contains(record.Result == NormalBattleRecordResult.Win == isOwnAttack ? "Victory" : "Defeat", Words);
        Assert.Equal(Vector3.Zero, Context.BattleRecordBlackMaskManager!.blackMask!.Transform.LocalScale);
        GoOn();
    }
}
