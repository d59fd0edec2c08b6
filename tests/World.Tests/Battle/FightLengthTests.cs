using Engine.Sequencing;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>The tables say how many actions a fight takes, and the packages how long each lasts: together, 20 to 45 seconds.</summary>
public sealed class FightLengthTests : BattleTest
{
    private const uint LevelsOfTheStartingParty = 4;

    /// <summary>The road's rewards keep the heroes about so many levels above the number of the level that they fight.</summary>
    private const uint LeadOfTheHeroes = 12;

    /// <summary>The entry of both sides and the rest before the result, which lie outside the timeline.</summary>
    private const float SecondsAround = 2.4f;

    [Fact]
    public void The_usual_fight_of_every_level_and_of_the_boss_lasts_20_to_45_seconds()
    {
        ReachLobby();
        Click("Guild");
        Await(() => Field != null);
        List<(string Fight, float Seconds)> lengths = [("boss", WatchAndTime())];
        foreach (uint level in Records.Tables.Levels.Keys)
        {
            Serve(UsualFight(level));
            March();
            lengths.Add(($"level {level}", WatchAndTime()));
        }

        Assert.All(lengths, length => Assert.InRange(length.Seconds, 20, 45));
    }

    /// <summary>Of many fights, the one with the median number of steps.</summary>
    private static NormalBattleRecordData UsualFight(uint level)
    {
        const int Fights = 41;
        uint heroes = level <= LevelsOfTheStartingParty ? 0 : level + LeadOfTheHeroes;
        return Enumerable.Range(0, Fights)
            .Select(seed => Fight.Play(Records.Tables, Records.Party(heroes, Uid), Records.Monsters(level), seed))
            .OrderBy(record => record.StepList.Count).ElementAt(Fights / 2);
    }

    /// <summary>In seconds at normal speed, at whatever speed it is watched.</summary>
    private float WatchAndTime()
    {
        WatchToTheEnd();
        float seconds = Timeline._fSequence!.Length / (Sequence.FrameRate * BattleDataSystemUtils.BattleX1Speed);
        GoOn();
        return seconds + SecondsAround;
    }
}
