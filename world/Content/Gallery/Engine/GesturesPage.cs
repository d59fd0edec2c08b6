/*
 * Puts a screen-sized map behind a clipped card and leaves the gestures to GesturesDemo, which
 * gets the pad, the map, a lantern and the label that it reports to.
 */
using Engine.Input;

namespace Velquin.Content.Gallery;

/// <summary>A picture to tap, drag and pinch.</summary>
internal static class GesturesPage
{
    [Page(Chapter.Engine, "Gestures", "Tap to hang a lantern, drag to move, pinch to zoom. With a mouse, Control and the wheel pinch.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<GesturesDemo>();
        demo.Pad = page.Card("Touch here", 0, 0, 3, 2).Add<ClipMask>().Area();
        demo.Map = demo.Pad.Child("Map").Sized(Catalog.Screen.X, Catalog.Screen.Y);
        demo.Map.LoginScenery(company: false);
        demo.Map.Add<PinchScale>().With(zoom => (zoom.Minimum, zoom.Maximum) = (new Vector3(0.75f), new Vector3(3)));
        // The lantern starts hidden and lies inside the map, so it moves and grows with it.
        demo.Lantern = demo.Map.Picture("Lantern", Sprites.Prop("lantern")).Shown(false).Owner;

        var knobs = page.Knobs();
        demo.Last = knobs.Label("Last", "No gesture yet", TextStyle.Amount).Sized(223, 46).Centered();
        knobs.Push("Back to the middle").Calls(demo, nameof(demo.Recenter));
    }
}
