using System.Text.RegularExpressions;
using SkiaSharp;

namespace World.Tests;

[Collection(GameProgram.Collection)]
public sealed class GalleryTests
{
    // Half the size of the layout, which spares three quarters of the drawing.
    private const int Width = 667, Height = 375;
    private const int FramesOfAPage = 24, FrameOfPicture = 5, KnobsX = 600;

    private static readonly SKRectI Stage = new(123, 52, 659, 353);

    [Fact]
    public void Every_page_shows_something_and_bears_being_poked_without_an_error()
    {
        using var program = new GameProgram();
        string refusal = program.Run(1, options: ["--gallery", "Nowhere"]).Expect(2).Log;
        string[] pages = Regex.Match(refusal, @"Its pages are: (.*?)\.").Groups[1].Value.Split(", ");
        Assert.Contains("Kit", pages);

        // The run begins with the last page, so that turning it leads to the first.
        int[] beginnings = [.. pages.Select((_, page) => 40 + page * FramesOfAPage)];
        int[] pictures = [.. beginnings.Select(frame => frame + FrameOfPicture)];
        GameRun run = program.Run(beginnings[^1] + FramesOfAPage, string.Join('\n', beginnings.SelectMany(Visit)), pictures,
            "--gallery", pages[^1].ToLowerInvariant(), "--size", $"{Width}x{Height}", "--step", "0.05").Expect();

        Assert.Equal([pages[^1], .. pages], Regex.Matches(run.Log, @"Gallery page (\w+)").Select(line => line.Groups[1].Value));
        Assert.All(pages.Zip(pictures), page => Assert.True(ColorsOnStage(run.Pictures[page.Second]) > 300, $"{page.First} is empty."));
    }

    /// <summary>Turns the page, and after its picture clicks its way down the column of knobs.</summary>
    private static IEnumerable<string> Visit(int frame)
    {
        yield return $"{frame} key PageDown";
        frame += FrameOfPicture;
        for (int y = Stage.Top + 34; y < Stage.Bottom - 30; y += 15)
            yield return $"{++frame} down {KnobsX} {Height - y}\n{frame} up {KnobsX} {Height - y}";
    }

    private static int ColorsOnStage(SKBitmap picture) =>
        picture.Pixels.Where((_, index) => Stage.Contains(index % Width, index / Width)).Distinct().Count();
}
