/*
 * Sets a long list beside a map that scrolls both ways. Page builds a single sample row and gives
 * its area and the icon sprites to ScrollingDemo, whose Travel the two buttons call, with true for
 * the top and false for the end. The other knobs act on both views at once.
 */
namespace Velquin.Content.Gallery;

/// <summary>A list of a thousand rows, and a view that moves both ways.</summary>
internal static class ScrollingPage
{
    [Page(Chapter.Engine, "Scrolling", "A thousand real rows under one clip mask. Drag, fling, turn the wheel or pull the bar.")]
    private static void Page(RectTransform page)
    {
        var list = page.Card("1,000 rows", 0, 0, 2, 2).ScrollView("List", 504, 544);
        var row = list.Content!.InColumn(spacing: 4).Growing().Inset("Row").Sized(488, 54);
        row.Icon("Icon", "coin", 40).At(10, 7);
        row.Label("Name", "", TextStyle.Strong).Fill(62, 0);
        row.Bar("Bar", 1, 160).At(312, 22);

        var demo = page.Add<ScrollingDemo>();
        demo.Row = row.Area();
        demo.Icons = Catalog.SpritesOf("ArtRes/Icons/icons");

        var map = page.Card("Both ways", 2, 0, rows: 2).ScrollView("Map", 232, 544);
        map.Horizontal = true;
        // The scenery is as large as the whole screen and starts shifted, so the view opens on an
        // inner part and can be dragged either way.
        map.Content!.At(-560, -80, Catalog.Screen.X, Catalog.Screen.Y).LobbyScenery();

        var knobs = page.Knobs();
        knobs.Flag("Inertia", true).Drives(view => view.Inertia, list, map);
        knobs.Flag("Elastic ends", true).Drives(view => view.Elastic, list, map);
        knobs.Dial("Wheel step", 20, 400, 90).Drives(view => view.WheelStep, list, map);
        knobs.Push("To the top").Calls(demo, nameof(demo.Travel), true);
        knobs.Push("To the end").Calls(demo, nameof(demo.Travel), false);
    }
}
