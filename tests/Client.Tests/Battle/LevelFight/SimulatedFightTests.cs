/*
 * Plays level fights that LevelFightTimelinePopulator works out from one hero row and then shows
 * through skill packages. A test ships package 1, or a broken one, gives the row its skill with
 * Teach, and calls Begin, whose callback counts completions. Loading and playing spread over
 * frames, so a test must step time before it reads HP or the count. Another theory skips the
 * playing and reads the computed actions directly, to see whom a target rule picks.
 */
using glib;
using Pbdef;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

namespace Client.Tests;

/// <summary>The fight of a level that is worked out at once and then played.</summary>
public sealed class SimulatedFightTests : LevelFightTest
{
    private const uint All = 2;

    /// <summary>
    /// An attack of 100 at the factor 0.5 makes a monster's blow 50, which three hits take from the
    /// hero as 16, 16 and 18.
    /// </summary>
    private readonly LEVEL_CONF _level = new() { MaxNpcHp = FullHp, MaxNpcAtk = 100 };
    private readonly BattleRecordPlayerWarriorManager _field;
    private int _completions;

    /// <summary>
    /// Both contexts share one warrior manager, so the tests can read from _field what the fight
    /// does. The first use of ConstConfigManager.Instance comes before the wait, and the wait
    /// before any fight, because the damage factors arrive some frames later.
    /// </summary>
    public SimulatedFightTests()
    {
        _field = BattleRecordPlayerTimelineContext.WarriorManager!;
        LevelContext.WarriorManager = _field;
        _ = ConstConfigManager.Instance;
        StepUntil(() => ConstConfigManager.Instance.MAIN_INTERFACE_DAMAGE_MAX > 0);
    }

    [Fact]
    public void It_plays_until_the_monsters_have_fallen_and_reports_that_once()
    {
        ShipPackage(1, Hit(10), Hit(20), Hit(30));
        Teach(1, All);
        LevelFightTimelinePopulator fight = Begin();

        // Heroes, monsters, heroes: three packages of 100 frames at 90 a second.
        Assert.InRange(SecondsUntil(() => _completions > 0), 3.3, 3.7);
        // The blow of 500 is split in whole numbers and the last hit takes the rest: 166, 166,
        // 168. Place 1 is listed for both sides, so the monster's 1000 falls to 500, the hero's to
        // 950, and then the monster's to 0.
        Assert.Equal([834, 668, 500, 984, 968, 950, 334, 168, 0], HpAfterHits.Where(hit => hit.Place == 1).Select(hit => hit.Hp));
        Assert.All(_field.GetWarriorsByIndex(2)!, monster => Assert.False(monster.IsAlive()));
        Pass(2);
        Assert.Equal(1, _completions);
        fight.Dispose();
        Assert.Null(BattleSkillManager.Instance.GetLevelSkillRuneTimeItem(1));
    }

    [Fact]
    public void A_damaged_package_is_shown_as_a_plain_attack_that_harms_only_monsters()
    {
        // A lone 0xFF is no valid protobuf message: its top bit announces another byte of the tag,
        // and none follows.
        ShipFiles("skills/1", writer => writer.Add("_package.pbc.bytes", new Engine.Assets.TextFile([0xFF])));
        Teach(1, All);
        Begin();
        StepUntil(() => _completions > 0);

        ExpectError("damaged");
        Assert.Equal((FullHp, 0), (Hero.CurrentHp, Foe().CurrentHp));
    }

    [Theory]
    [InlineData("frozen")]
    [InlineData("disposed")]
    [InlineData("under a battle")]
    public void Nothing_is_played_when_it_is_held_back_while_it_loads(string state)
    {
        ShipPackage(1, Hit(10));
        Teach(1, All);
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, state == "under a battle");
        LevelFightTimelinePopulator fight = Begin();
        // The hold must be set before time passes, while the package is still loading. Only the
        // frozen fight can go on after the release below; the battle flag stays set and a disposed
        // fight stays ended.
        fight.ControlFighters(state == "frozen");
        if (state == "disposed")
            fight.Dispose();

        Pass(5);
        Assert.Empty(HpAfterHits);
        fight.ControlFighters(false);
        Pass(5);
        Assert.Equal(state == "frozen" ? 1 : 0, _completions);
    }

    /// <summary>The one hero stands at 1, the monsters as given.</summary>
    [Theory]
    [InlineData(3, 0, "246", "2")]
    [InlineData(3, 0, "46", "46")]
    [InlineData(4, 0, "246", "46")]
    [InlineData(5, 0, "235", "25 3")]
    [InlineData(6, 0, "1245", "14")]
    [InlineData(6, 0, "235", "25 3")]
    [InlineData(7, 0, "123", "1")]
    [InlineData(7, 0, "26", "2 6")]
    [InlineData(8, 3, "125", "12")]
    [InlineData(9, 0, "145", "4 5")]
    [InlineData(10, 2, "136", "13 16 36")]
    [InlineData(23, 0, "1", "")]
    public void The_rule_of_a_skill_says_whom_it_may_hit(uint rule, uint picks, string monsters, string choices)
    {
        HERONEW_CONF row = HeroRow;
        Teach(NoPackage, rule, picks);
        _field.ResetAll();
        foreach ((uint side, char place) in monsters.Select(place => (2u, place)).Append((1u, '1')))
            _field.AddWarrior(side, (uint)(place - '0'), 1, _field.Owner, row, 1, false, FullHp, 1);

        // Collects the distinct sets of places that were hit. Choices may be random, hence 80
        // runs: "13 16 36" means that three different pairs turned up and no other set did.
        HashSet<string> seen = [];
        for (int run = 0; run < 80; run++)
        {
            // Without a package nothing is placed; the second working out begins where the first ended, so all are healed for it.
            LevelFightTimelinePopulator fight = Begin();
            foreach (BattleRecordPlayerWarrior warrior in _field.ListWarriorCache)
                fight.ChangeWarriorTargetHp(new() { gameIndex = warrior.GetGamerIndex(), gamePos = warrior.GetGamerPos(), hp = FullHp });
            // Only the first action counts, which is the hero's. The monsters use the same row, so
            // their answers would mix in places on side 1.
            seen.Add(string.Concat(fight.CalcProperties()!.Take(1).SelectMany(action => action.denfeners)
                .Select(hit => hit.gamePos).Order()));
            fight.Dispose();
        }
        Assert.Equal(choices, string.Join(' ', seen.Order()));
        Pass(1);
    }

    private LevelFightTimelinePopulator Begin() => new(null, _level, () => _completions++);
}
