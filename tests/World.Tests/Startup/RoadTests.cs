using SkiaSharp;

namespace World.Tests.Startup;

/// <summary>The real program on its way from the logo to the lobby.</summary>
public sealed class RoadTests
{
    private const string Download = "40 down 772 216\n41 up 772 216\n";
    private const string Enter = "60 down 800 54\n61 up 800 54\n";
    private const int LoginPage = 58, Lobby = 100;

    [Fact]
    public void Two_clicks_lead_to_the_lobby_at_a_first_start_and_one_at_the_next()
    {
        using var program = new GameProgram();

        foreach (string input in (string[])[Download + Enter, Enter])
        {
            GameRun run = program.Run(Lobby, input, [10, LoginPage, Lobby], "--step", "0.1").Expect();

            // The lit button of the login page is neither on the logo nor in the lobby.
            Assert.Equal([false, true, false], run.Pictures.Values.Select(picture => IsLamplit(picture, 700, 720, 680) && IsRed(picture)));
            Assert.Contains("Lobby", run.Log);
            Assert.Single(Directory.GetFiles(Path.Combine(program.DataFolder, "World"), "*", SearchOption.AllDirectories));
        }
    }

    private static bool IsLamplit(SKBitmap picture, int left, int right, int y) =>
        Enumerable.Range(left, right - left).All(x => picture.GetPixel(x, y) is { Red: > 230, Green: > 190 });

    private static bool IsRed(SKBitmap picture) => picture.GetPixel(582, 284) is { Red: > 150, Green: < 110 };
}
