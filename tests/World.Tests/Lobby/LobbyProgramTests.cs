using SkiaSharp;

namespace World.Tests;

/// <summary>The real program in the lobby, with its own local world.</summary>
[Collection(GameProgram.Collection)]
public sealed class LobbyProgramTests
{
    /// <summary>Power, level and experience on the player's card, and the figures of coins and incense.</summary>
    private static readonly SKRectI[] Figures = [new(150, 62, 330, 101), new(880, 26, 950, 48), new(1185, 26, 1245, 48)];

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

    [Fact]
    public void Behind_a_window_that_a_link_has_opened_lies_the_lobby_without_the_window_that_was_left()
    {
        using var program = new GameProgram();
        SKBitmap picture = new Visit().Click(1282, 130).Click(370, 400).Click(676, 304).Look().Run(program).Pictures.Values.Single();

        // Where the notice board had its red button.
        SKColor pixel = picture.GetPixel(1152, 122);
        Assert.True(pixel.Blue > pixel.Red, $"{pixel}");
    }

    /// <summary>Which pixels are bright: the sky behind the plates moves, but stays dark.</summary>
    private static string Lettering(SKBitmap picture, SKRectI area) => string.Concat(
        from y in Enumerable.Range(area.Top, area.Height)
        from x in Enumerable.Range(area.Left, area.Width)
        select picture.GetPixel(x, y).Red > 150 ? '#' : ' ');
}
