/*
 * Builds two cards, one where a peach flies to a hero and one where two icons follow a drawn road.
 * MotionDemo receives the icons, the eater and the points, and both the slot and the button call
 * its Feed. The dials write to the flight and to the demo directly.
 */
namespace Velquin.Content.Gallery;

/// <summary>The client's ready-made movements.</summary>
internal static class MotionPage
{
    [Page(Chapter.Client, "Motion",
        "An item flies into whoever consumes it; two walkers follow lists of points, one smoothly, one by steps.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<MotionDemo>();
        var meal = page.Card("Consuming", 0, 0, columns: 3);
        demo.Eater = meal.Portrait("Hero", Figure.Guard, 110, quality: 5).Around(600, 120).Owner;
        var slot = meal.Slot("Slot", 2, "peach").Around(180, 120);
        slot.Pressable().Calls(demo, nameof(demo.Feed));
        // The flying peach is a second, hidden icon lying over the one in the slot. Its height of
        // 70 matches the dial's starting value.
        demo.Food = meal.Icon("Peach", "peach", 51).Around(180, 119).Shown(false).Add<ConsumMovement>().With(flight => flight.height = 70);
        meal.Note("Click the peach.");

        var road = page.Card("Along a map, and along a roadmap", 0, 1, columns: 3).Child("Road").Fill(50, 50, 50, 30);
        // One and a half waves, shifted and halved to stay within 0 and 1: x = 0 gives 0.5, x =
        // 1/6 gives 1 and x = 0.5 gives 0.
        var points = GalleryPlot.Trace(x => 0.5f + 0.5f * MathF.Sin(x * 3 * MathF.PI), 14);
        road.Plot(points).Tinted(Palette.Line);
        // Turns fractions into places in the road's rectangle, so (0, 0) is its Min corner and (1,
        // 1) the opposite one. The road must have its final size by now, since later changes would
        // not move these points.
        demo.Road = [.. points.Select(point => new Vector3(road.Rect.Min + point * road.Rect.Size, 0))];
        demo.Stepper = road.Icon("Stepper", "boots").Transform;
        demo.Glider = road.Icon("Glider", "fire").Transform;

        var knobs = page.Knobs();
        knobs.Push("Feed the hero", ButtonKind.Lit).Calls(demo, nameof(demo.Feed));
        knobs.Dial("Height of the arc", 0, 100, 70).Drives(flight => flight.height, demo.Food);
        knobs.Dial("Points a step", 0.02f, 0.3f, 0.06f).Drives(walk => walk.Speed, demo);
    }
}
