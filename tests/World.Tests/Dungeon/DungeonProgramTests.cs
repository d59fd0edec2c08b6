/*
 * Runs the real program through a recorded tour and then reads the player file it left behind. The
 * dungeon's state lies in that file as a Base64 memo holding a protobuf message, from which both
 * floors must be marked as done.
 */
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>The dungeon in the real program, on the tour that is recorded in world/Play/tours/dungeon.txt.</summary>
[Collection(GameProgram.Collection)]
public sealed class DungeonProgramTests
{
    /// <summary>
    /// At a step of 0.0333 this makes about 204 seconds of play, which has to cover the whole tour.
    /// </summary>
    private const int Frames = 6120;

    [Fact]
    public void The_tour_logs_no_error_and_finishes_both_floors()
    {
        using var program = new GameProgram();
        string tour = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "tours", "dungeon.txt"));
        program.Run(Frames, tour, options: ["--step", "0.0333"]).Expect();

        var data = Pbdef.UserData.Parser.ParseFrom(File.ReadAllBytes(Assert.Single(program.Players)));
        var dungeon = DungeonMSgNew.Parser.ParseFrom(Convert.FromBase64String(data.Memo("dungeon")!));
        Assert.True(dungeon.DungeonInfo[1].OnceDone && dungeon.DungeonInfo[2].OnceDone);
    }
}
