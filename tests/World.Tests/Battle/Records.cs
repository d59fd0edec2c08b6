/*
 * Makes repeatable battle records for tests by letting the server's own Fight.Play fight teams
 * built from the packed tables. Party and Monsters supply the teams, and Any and AgainstTheBoss
 * choose opponents from a seed and pass the same seed on to the fight. Warriors then flattens a
 * finished record into pairs of side and formation entry, which is how other tests look at both
 * teams at once.
 */
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>Battles as the server fights them, with the packed tables.</summary>
internal static class Records
{
    /// <summary>
    /// The default owner of a party. Any starts from the next number, so that its own team and a
    /// hero team of foes carry different ids.
    /// </summary>
    private const ulong Stranger = 777;
    private const uint Boss = 20005;

    public static Tables Tables { get; } = new(LocalWorld.PackedTables);

    /// <summary>The starting party, with nobody below that level.</summary>
    public static Team Party(uint level = 0, ulong uid = Stranger)
    {
        var data = new Pbdef.UserData();
        StartingData.Fill(data, uid, DateTimeOffset.UnixEpoch, Tables);
        // Levels are only raised, never lowered. Strength has to be recalculated afterwards and
        // before Team.Of, or the team would fight with the figures of its old levels.
        foreach (HeroItemBase hero in data.HeroInfo!.Heros.Select(own => own.BasePartData!))
            hero.Level = Math.Max(hero.Level, level);
        Strength.Recalculate(data, Tables);
        return Team.Of(data, Tables);
    }

    public static Team Monsters(uint level) => Team.Of(Tables.Levels[level].LevelNpcList, Tables);

    /// <summary>Close fights: by turns as attacker and as defender, against monsters and against other heroes.</summary>
    public static NormalBattleRecordData Any(int seed, ulong uid = Stranger + 1)
    {
        // Four seeds share a level and the next four move on by 7 within 1 to 20: seeds 0-3 give
        // 1, 4-7 give 8, 8-11 give 15, 12-15 give 2. All twenty levels occur within 80 seeds.
        uint level = (uint)seed / 4 * 7 % 20 + 1;
        Team own = Party(9 + level, uid), foes = seed % 4 < 2 ? Monsters(level) : Party(9 + level);
        // With the choice of foes above, seeds 0 to 3 run through every pairing: first against
        // monsters, second against monsters, first against heroes, second against heroes.
        return seed % 2 == 0 ? Fight.Play(Tables, own, foes, seed) : Fight.Play(Tables, foes, own, seed);
    }

    public static NormalBattleRecordData AgainstTheBoss(int seed, ulong uid)
    {
        Team boss = Team.Of([new NpcStarLevel { Id = Boss, Level = 40, Star = 1, Pos = 2 }], Tables);
        return Fight.Play(Tables, Party(20, uid), boss, seed, rounds: 3);
    }

    public static IEnumerable<(uint Side, NormalBattleGamerFormationWarrior Entry)> Warriors(this NormalBattleRecordData record) =>
        ((NormalBattleGamer[])[record.GamerA!, record.GamerB!])
        .SelectMany(gamer => gamer.GamerFormation!.WarriorList.Select(entry => (gamer.GamerIndex, entry)));
}
