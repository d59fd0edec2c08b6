using SkiaSharp;

namespace World.Tests.Lobby;

/// <summary>The real program in the lobby, with its own local world.</summary>
public sealed class LobbyProgramTests
{
    /// <summary>Power, level and experience on the player's card, and the figures of coins and incense.</summary>
    private static readonly SKRectI[] Figures = [new(150, 62, 330, 101), new(880, 26, 950, 48), new(1185, 26, 1245, 48)];

    [Fact]
    public void A_visit_to_every_window_logs_no_error_and_repeats_picture_for_picture()
    {
        var visit = new Visit().Look()
            .Click(450, 694).Click(1150, 640).Click(130, 250).Click(876, 120).Click(1010, 120).Click(256, 266).Look().Back()
            .Click(556, 694).Click(953, 560).Click(540, 200).Look().Back()
            .Click(200, 710).Type("Good evening").Click(498, 158).Look().Back()
            .Click(1282, 130).Click(370, 310).Look().Back()
            .Click(1310, 37).Click(650, 302).Look();
        using GameProgram first = new(), second = new();

        SKBitmap[] pictures = [.. visit.Run(first).Pictures.Values];
        Assert.Equal(pictures.Select(Whole), visit.Run(second).Pictures.Values.Select(Whole));

        // Each window has its red close button at another place.
        (int X, int Y)[] closeButtons = [(1256, 59), (1127, 121), (1047, 81), (1137, 121), (967, 96)];
        Assert.All(closeButtons.Zip(pictures.Skip(1)), seen =>
            Assert.True(seen.Second.GetPixel(seen.First.X, seen.First.Y) is { Red: > 170, Blue: < 110 }));
    }

    [Fact]
    public void What_was_spent_and_gained_is_there_after_a_restart_of_client_and_server()
    {
        using var program = new GameProgram();
        SKBitmap[] played =
        [
            .. new Visit().Look().Click(450, 694).Click(1150, 640).Back().Click(556, 694).Click(450, 284).Click(953, 560).Back().Look()
                .Run(program).Pictures.Values,
        ];
        SKBitmap restarted = new Visit().Look().Run(program).Pictures.Values.Single();

        Assert.All(Figures, area =>
        {
            Assert.NotEqual(Lettering(played[0], area), Lettering(played[1], area));
            Assert.Equal(Lettering(played[1], area), Lettering(restarted, area));
        });
    }

    private static string Whole(SKBitmap picture) => Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(picture.Bytes));

    /// <summary>Which pixels are bright: the sky behind the plates moves, but stays dark.</summary>
    private static string Lettering(SKBitmap picture, SKRectI area) => string.Concat(
        from y in Enumerable.Range(area.Top, area.Height)
        from x in Enumerable.Range(area.Left, area.Width)
        select picture.GetPixel(x, y).Red > 150 ? '#' : ' ');
}
