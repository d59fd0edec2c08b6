/*
 * Tests the server's battle rules on records alone, without server or screen. Fight.Play turns two
 * teams and a seed into a record, and the tests replay it in a Ledger, compare its bytes, count
 * wins or look at the teams afterwards. Since a seed fixes the battle, even the tests over
 * hundreds of fights give the same result each time.
 */
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>The server's rules of battle.</summary>
public sealed class FightTests
{
    [Fact]
    public void Records_add_up_to_their_last_health_and_between_them_say_all_that_a_record_can()
    {
        HashSet<string> seen = [];
        foreach (NormalBattleRecordData record in Enumerable.Range(0, 400).Select(seed => Records.Any(seed)))
        {
            var ledger = new Ledger(record);
            Assert.All(ledger.Accounts.Values, account => Assert.Equal(account.Entry.LastHp, account.Hp));
            Assert.InRange(record.StepList[^1].Round, 1u, Fight.MostRounds);
            // No single battle shows everything, so what the 400 ledgers have seen is pooled and
            // compared with the wanted names only at the end.
            seen.UnionWith(ledger.Seen);
        }

        string[] wanted =
        [
            .. Enum.GetNames<Skill>(), .. Enum.GetNames<Buff>(), "no attacker", "counter", "aid", "NbsattkModeCrit", "NbsdefendModeMiss",
            "ClientActionId_Respawn", "ClientActionId_Vimpire", "ClientActionId_AddShield", "ClientActionId_RemoveShield",
        ];
        Assert.Empty(wanted.Except(seen));
    }

    [Fact]
    public void A_seed_always_gives_the_same_battle()
    {
        Assert.Equal(Play(5), Play(5));
        Assert.NotEqual(Play(5), Play(6));

        static byte[] Play(int seed) => Fight.Play(Records.Tables, Records.Party(), Records.Monsters(4), seed).ToByteArray();
    }

    [Theory]
    [InlineData(1, 0, 98, 100)]
    [InlineData(3, 0, 80, 100)]
    [InlineData(7, 0, 0, 25)]
    [InlineData(7, 19, 85, 100)]
    [InlineData(20, 22, 0, 25)]
    [InlineData(20, 33, 75, 100)]
    public void The_party_wins_the_first_levels_and_needs_raising_for_the_later_ones(uint level, uint heroes, int least, int most)
    {
        var records = Enumerable.Range(0, 100)
            .Select(seed => Fight.Play(Records.Tables, Records.Party(heroes), Records.Monsters(level), seed));
        // With 100 fights the bounds read as percentages: level 7 allows at most 25 wins unraised
        // and asks for at least 85 with heroes at 19.
        Assert.InRange(records.Count(record => record.Result == NormalBattleRecordResult.Win), least, most);
    }

    [Fact]
    public void A_party_carries_its_wounds_in_and_out_and_leaves_its_fallen_behind()
    {
        Team party = Records.Party();
        party.Fighters[0].Hp = 0;
        party.Fighters[1].Hp = 321;

        var entries = Fight.Play(Records.Tables, party, Records.Monsters(1), seed: 1).GamerA!.GamerFormation!.WarriorList;

        Assert.Equal([2u, 3, 4, 5, 6], entries.Select(entry => entry.PosInFormation));
        Assert.Equal(321u, entries[0].CurrentHp);
        // The fallen first fighter has no entry, so a 0 is put in front to line the five entries
        // up with the six fighters.
        Assert.Equal([0, .. entries.Select(entry => (int)entry.LastHp)], party.Fighters.Select(fighter => fighter.Hp));
    }
}
