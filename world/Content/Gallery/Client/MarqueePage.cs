/*
 * Puts a wide and a narrow marquee under one MarqueeDemo, so that the same announcement can be
 * compared in both. The buttons pass their texts as arguments to Announce or Highlight, and a
 * highlight is ended by a button of its own.
 */
namespace Velquin.Content.Gallery;

/// <summary>Two bars of different widths that get the same announcements.</summary>
internal static class MarqueePage
{
    [Page(Chapter.Client, "Marquee", "Announcements take turns; one that is too wide scrolls. The bar hides five seconds after the last.")]
    private static void Page(RectTransform page)
    {
        var (wide, narrow) = (page.Card("A wide bar", 0, 0, 3), page.Card("A narrow bar", 0, 1, 3));
        wide.Note("A line rises in, stays for three seconds, and rises out with the next.");
        narrow.Note("A highlight stands for five seconds before it scrolls, and lights the bar until it is ended.");

        var demo = page.Add<MarqueeDemo>();
        // With widths of 700 and 380, a line between the two can stand still in the upper bar and
        // scroll in the lower.
        demo.Bars = [wide.Marquee("Bar", 700).On(Anchor.MiddleCenter, 0, -24), narrow.Marquee("Bar", 380).On(Anchor.MiddleCenter, 0, -24)];
        demo.Greeting = "<color=#FFDD94>Welcome to Amber Ferry.</color> The lantern market is open until dawn.";

        var knobs = page.Knobs();
        // The last argument tells whether the line jumps the queue; only the gates' warning below
        // passes true.
        knobs.Push("Short").Calls(demo, nameof(demo.Announce), "The ferry leaves at moonrise.", false);
        knobs.Push("Long").Calls(
            demo, nameof(demo.Announce),
            "The guild of the <color=#8EDDB9>White Deer</color> has driven the stone warden from the bridge. All may cross again.",
            false);
        knobs.Push("Jump the queue").Calls(demo, nameof(demo.Announce), "<color=#F0734A>The gates close soon.</color>", true);
        knobs.Push("Highlight", ButtonKind.Lit).Calls(demo, nameof(demo.Highlight), "A five-star hero has answered the lantern's call!");
        knobs.Push("End the highlight").Calls(demo, nameof(demo.EndHighlight));
    }
}
