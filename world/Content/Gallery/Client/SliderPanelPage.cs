/*
 * Hangs a slider panel with a title and eight filled slots inside a clipped card, and binds one
 * flag to IsDown of the SliderPanelDemo that sits on the panel.
 */
namespace Velquin.Content.Gallery;

/// <summary>A panel that is let down like a scroll.</summary>
internal static class SliderPanelPage
{
    [Page(Chapter.Client, "Slider panel",
        "It is let down from above, stretches as it lands, and its head gives way along a curve of its own.")]
    private static void Page(RectTransform page)
    {
        var view = page.Card("Under a clip mask", 0, 0, 3, 2).Add<ClipMask>();
        var panel = view.Panel("Panel").Sized(480, 420).On(Anchor.UpperCenter, 0, 216).Hinged(Anchor.UpperCenter).Add<SliderPanel>();
        panel.autoActive = true;
        panel.head = panel.TitlePlate("Head", "今日奖赏 Rewards", 320).On(Anchor.UpperCenter, 0, 70);
        // Four cells of 72 with gaps of 16 take 336 of the 360, and a fifth would need 424, so
        // eight icons fill two rows.
        var slots = panel.Child("Slots").At(66, 160, 360, 200).InGrid(72, 72, spacing: 16);
        foreach (var (i, icon) in "coin gem peach book rune sabre gourd key".Split(' ').Index())
            slots.Slot(icon, i % 6 + 1, icon, $"{i * 3 + 1}");

        page.Knobs().Flag("Let down", true).Drives(demo => demo.IsDown, panel.Add<SliderPanelDemo>());
    }
}
