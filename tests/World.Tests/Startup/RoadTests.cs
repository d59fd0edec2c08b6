using SkiaSharp;

namespace World.Tests;

/// <summary>The real program on its way from the logo to the lobby.</summary>
[Collection(GameProgram.Collection)]
public sealed class RoadTests
{
    private const string Download = "40 down 772 216\n41 up 772 216\n";
    private const string Enter = "91 down 800 54\n92 up 800 54\n";
    private const int LoginPage = 90, Lobby = 135;

    [Fact]
    public void Two_clicks_lead_to_the_lobby_at_a_first_start_and_one_at_the_next()
    {
        using var program = new GameProgram();

        foreach (string input in (string[])[Download + Enter, Enter])
        {
            GameRun run = program.Run(Lobby, input, [10, LoginPage, Lobby], "--step", "0.1").Expect();

            Assert.Equal(["logo", "login page", "lobby"], run.Pictures.Values.Select(ScreenOf));
            Assert.Single(program.Players);
        }
    }

    /// <summary>Each has one mark: the night around the lantern, the lit button, the lit name of the chapter.</summary>
    private static string ScreenOf(SKBitmap picture)
    {
        bool IsLit(int x, int y) => picture.GetPixel(x, y) is { Red: > 230, Green: > 190 };
        return (IsLit(667, 215), IsLit(722, 680), IsLit(580, 24)) switch
        {
            (_, true, false) => "login page",
            (_, false, true) => "lobby",
            (true, _, _) when picture.GetPixel(100, 400).Green < 40 => "logo",
            _ => "something else",
        };
    }
}
