namespace Velquin.Content;

/// <summary>Small things that tell something: tags, red points, currencies, bars, and the frames of items and heroes.</summary>
[Helper]
public static class Badges
{
    /// <summary>Children: "Label".</summary>
    public static OImage Tag(this Component parent, string name, string text, Color color, float width, int size = 14)
    {
        var tag = parent.Skin(name, "tag").Sized(width, size + 9).Tinted(color);
        tag.Label("Label", text, TextStyle.Small with { Size = size }).Centered();
        return tag;
    }

    /// <summary>A "RedPoint" on the parent's upper right corner; with a count it has a "Label".</summary>
    public static OImage RedPoint(this Component parent, string? count = null)
    {
        var point = parent.Picture("RedPoint", Sprites.Widget(count == null ? "hongdian" : "point-count")).On(Anchor.UpperRight, -5, 5);
        if (count != null)
            point.Label("Label", count, TextStyle.Small with { Color = Color.White }).Centered();
        return point;
    }

    /// <summary>An amount in a pill. Children: "Icon", "Amount" and, where more can be had, the button "Plus".</summary>
    public static OImage Currency(this Component parent, string name, string icon, string amount, float width = 136, bool plus = true)
    {
        var pill = parent.Skin(name, "pill").Sized(width, 34);
        pill.Icon("Icon", icon, 42).On(Anchor.MiddleLeft, 12);
        pill.Label("Amount", amount, TextStyle.Amount with { Color = Palette.Glow }).Fill(33, 0, plus ? 29 : 12, 0).Centered();
        if (plus)
            pill.Picture("Plus", Sprites.Widget("plus")).On(Anchor.MiddleRight, -17).Pressable();
        return pill;
    }

    /// <summary>A bar of progress. Children: "Fill", whose <c>AnchorMax.X</c> is the value.</summary>
    /// <param name="dye">"gold", "own" or "foe".</param>
    public static OImage Bar(this Component parent, string name, float value, float width, float height = 9, string dye = "gold")
    {
        var bar = parent.Skin(name, "bar-track").Sized(width, height);
        bar.Skin("Fill", $"bar-{dye}").FilledTo(value);
        return bar;
    }

    /// <summary>A bar cut off at its level. Children: "Fill", a <see cref="UIFillSlicedImage"/> whose amount is the value.</summary>
    public static OImage FillBar(this Component parent, string name, float value, float width, float height = 9, string dye = "gold")
    {
        var bar = parent.Skin(name, "bar-track").Sized(width, height);
        bar.Picture<UIFillSlicedImage>("Fill", Sprites.Widget($"bar-{dye}")).Fill().sliceFillAmount = value;
        return bar;
    }

    /// <summary>The bar above a fighter. Children: "Fill" and "Shield/Fill", as of a <see cref="Bar"/>, and "Tribe".</summary>
    public static OImage HealthBar(
        this Component parent, string name, float value, bool foe = false, int tribe = 0, float shield = 0, float width = 84)
    {
        var bar = parent.Bar(name, value, width, dye: foe ? "foe" : "own");
        bar.Find<Image>("Fill").Picture("Wick", Sprites.Widget("bar-wick")).On(Anchor.MiddleRight).Shown(value < 1);
        bar.Skin("Marks", "bar-marks");
        bar.Child("Shield").At(0, 12, width, 4).Widen().Shown(shield > 0).Skin("Fill", "bar-shield").FilledTo(shield);
        bar.Icon("Tribe", $"tribe-{Math.Max(tribe, 1)}", 20).On(Anchor.MiddleLeft, -10).Shown(tribe > 0);
        return bar;
    }

    /// <summary>
    /// An item in the frame of its quality, 1 to 6, or an empty slot for 0; 72 wide, and <c>Scaled</c> for other sizes.
    /// Children: "Icon", "Level", "Count", "Chosen". Scripts change the quality by the sprite "ArtRes/Common/slot-N".
    /// </summary>
    public static OImage Slot(
        this Component parent, string name, int quality, string? icon = null, string count = "", string level = "", bool chosen = false)
    {
        var slot = parent.Picture(name, Sprites.Widget(quality == 0 ? "slot-empty" : $"slot-{quality}"));
        slot.Icon("Icon", icon ?? "lock", 51).Around(36, 35).Shown(icon != null);
        slot.Label("Level", level, TextStyle.Count with { Size = 14 }).At(9, 6, 54, 18);
        slot.Label("Count", count, TextStyle.Count).At(9, 47, 56, 18).Right();
        slot.Skin("Chosen", "slot-chosen").Shown(chosen);
        return slot;
    }

    /// <summary>A head in the frame of its quality, 1 to 6, or in brass for 0. Children: "Head", "Ring", "Tribe".</summary>
    public static OImage Portrait(this Component parent, string name, Figure figure, float size = 72, int quality = 0, int tribe = 0)
    {
        var portrait = parent.Skin(name, quality == 0 ? "portrait-back" : $"portrait-back-{quality}").Sized(size, size);
        portrait.Picture("Head", Sprites.Head(figure)).Fill();
        portrait.Skin("Ring", quality == 0 ? "portrait-ring-brass" : $"portrait-ring-{quality}");
        portrait.Icon("Tribe", $"tribe-{Math.Max(tribe, 1)}", 22).On(Anchor.UpperLeft, 0, 10).Shown(tribe > 0);
        return portrait;
    }

    /// <summary>Lets a <see cref="Portrait"/> show players' heads, which come cut to its frame.</summary>
    public static HeadImage OfPlayer(this Image portrait) => portrait.Find<Image>("Head").Add<HeadImage>().With(head => head.round = false);

    private static void FilledTo(this Image fill, float value) => fill.Area().AnchorMax = new Vector2(value, 1);
}
