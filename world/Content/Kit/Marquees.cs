/*
 * Builds the bar from a plate and a separate clipped text window, both hidden at first, and hands
 * their parts to the manager through its fields.
 */
namespace Velquin.Content;

/// <summary>The bar of announcements.</summary>
[Helper]
public static class Marquees
{
    private const float Height = 36, IconRoom = 28;

    /// <summary>Shows nothing until it is given a message, and lets all input through.</summary>
    public static HorseracelampManager Marquee(this Component parent, string name, float width = 560)
    {
        var marquee = parent.Child(name).Sized(width, Height).Add<HorseracelampManager>();
        var plate = marquee.Plate("Plate").Shown(false);
        // Sits inside the plate, so it is seen only while both are shown.
        var highlight = plate.Child("Highlight").Fill().Shown(false);
        highlight.Glow("Light", Palette.Coral).Fill(8, -6).Breathing(0.3f, 0.55f, 1.6f);
        highlight.Icon("Star", "star", 30).On(Anchor.MiddleRight);
        plate.Icon("Lantern", "lantern", 44).On(Anchor.MiddleLeft, -2, 0);

        // A sibling of the plate, so it needs its own hiding; at width 560 the insets leave 514 by
        // 30.
        var window = marquee.Child("Window").Fill(IconRoom, 3, 18, 3).Add<ClipMask>().Shown(false);
        var line = window.Label("Line", "", TextStyle.Strong with { Size = 17 }).Sized(0, Height).On(Anchor.MiddleCenter).Shown(false);
        line.Add<Horseracelampitem>().text = marquee;

        // Lies 36 off the middle, beyond the window's edge at 15, so the mask hides what is
        // centred there.
        marquee.m_itemCountent = window.EmptyChild("Start").On(Anchor.MiddleLeft, 0, Height);
        marquee.go = window.Area();
        marquee.m_txtitem = line;
        marquee.m_bgImg = plate.Owner;
        marquee.m_countent = highlight.Owner;
        return marquee;
    }
}
