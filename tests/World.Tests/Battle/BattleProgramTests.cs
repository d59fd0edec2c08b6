/*
 * Runs the whole game as a GameProgram fed with the recorded tour, then judges the outcome by the
 * save on disk instead of the screen. After each run Standing parses the one player file into a
 * level and a gold sum, and the tests compare that pair with sums built from the constants.
 */
using Pbdef;

namespace World.Tests;

/// <summary>Battles in the real program, on the tour that is recorded in world/Play/tours/battle.txt.</summary>
[Collection(GameProgram.Collection)]
public sealed class BattleProgramTests
{
    private const long StartingGold = 128_400, FirstLevel = 10_200, SecondLevel = 14_400, FirstBox = 3_000;

    private static readonly string Tour = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "tours", "battle.txt"));
    private static readonly string[] Stepped = ["--step", "0.0333"];

    [Fact]
    public void The_tour_logs_no_error_and_wins_two_levels_and_the_boxes_of_the_boss()
    {
        using var program = new GameProgram();
        program.Run(3300, Tour, options: Stepped).Expect();
        Assert.Equal((3u, StartingGold + FirstLevel + SecondLevel + FirstBox), Standing(program));
    }

    [Fact]
    public void A_game_that_is_killed_during_the_replay_pays_once_at_the_next_start()
    {
        const int InLobby = 470;
        using var program = new GameProgram();
        program.Kill("(CampaignBossBattleRsp)", Tour, Stepped);
        Assert.Equal((1u, StartingGold), Standing(program));

        // The first start must book the win, 128,400 + 10,200 = 138,600 at level 2. The second
        // must find the same, so a win paid at each start would show here.
        for (int start = 0; start < 2; start++)
        {
            program.Run(InLobby, Tour, options: Stepped).Expect();
            Assert.Equal((2u, StartingGold + FirstLevel), Standing(program));
        }
    }

    private static (uint Level, long Gold) Standing(GameProgram program)
    {
        var data = Pbdef.UserData.Parser.ParseFrom(File.ReadAllBytes(Assert.Single(program.Players)));
        return (data.PveLevelInfo!.CurrentLevelId, data.AssetsValues[(int)ITEM_TYPE.Gold]);
    }
}
