namespace Velquin.Content;

/// <summary>What other widgets lie on: panels, windows, plates and rows.</summary>
[Helper]
public static class Panels
{
    /// <summary>Lacquer in a brass frame. One without frets in its corners suits small sizes.</summary>
    public static OImage Panel(this Component parent, string name, bool frets = true)
    {
        var panel = parent.Skin(name, frets ? "panel" : "panel-plain").Solid();
        panel.Lattice().Fill(14);
        return panel;
    }

    /// <summary>The faint pattern on lacquer.</summary>
    public static OImage Lattice(this Component parent, float alpha = 0.05f) =>
        parent.Skin("Lattice", "lattice").Tinted(Palette.Lamp.WithAlpha(alpha)).With(lattice => lattice.Type = ImageType.Tiled);

    /// <summary>A panel "Window" in the parent's middle, with a title plate "Title" unless the title is null, and a "Close" button.</summary>
    public static OImage Window(this Component parent, string? title, float width, float height, bool closes = true)
    {
        var window = parent.Panel("Window").Sized(width, height).On(Anchor.MiddleCenter, 0, 8);
        if (title != null)
            window.TitlePlate("Title", title, Math.Min(300, width - 140)).On(Anchor.UpperCenter);
        if (closes)
            window.CloseButton().On(Anchor.UpperRight, -4, 8);
        return window;
    }

    /// <summary>Darkens and blocks whatever lies behind.</summary>
    public static OImage Backdrop(this Component parent) => parent.Block("Backdrop", Palette.Dusk).Solid();

    /// <summary>The screen behind, blurred and dimmed each time that this is shown. It takes no pointer.</summary>
    public static RawImage Blurred(this Component parent) =>
        parent.Child("Blur").Add<RawImage>().Tinted(Color.FromRgb(0x59647F)).With(blur =>
        {
            blur.TakesPointer = false;
            blur.Add<BlurredBackdrop>();
        });

    /// <summary>The lit name plate with its red cords. Children: "Label".</summary>
    public static RectTransform TitlePlate(this Component parent, string name, string title, float width, float height = 48)
    {
        var plate = parent.Child(name).Sized(width, height);
        plate.Glow("Light", Palette.Lamp.WithAlpha(0.32f)).Sized(width * 1.2f, width * 1.2f);
        plate.Skin("Plate", "title-plate");
        plate.Label("Label", title, TextStyle.Title).Fill(28, 0, 28, 0).Centered().Shrinking();
        return plate;
    }

    /// <summary>An eight-sided dark plate for text over scenery, with or without a brass line.</summary>
    public static OImage Plate(this Component parent, string name, bool brass = true) => parent.Skin(name, brass ? "plate" : "plate-plain");

    /// <summary>A sunken area inside a panel.</summary>
    public static OImage Inset(this Component parent, string name) => parent.Skin(name, "inset");

    /// <summary>The lacquer bar along the foot of a screen.</summary>
    public static OImage Footer(this Component parent, string name)
    {
        var footer = parent.Skin(name, "footer").Solid();
        footer.At(0, parent.Area().Rect.Height - 92, parent.Area().Rect.Width, 92).Pin(Anchor.LowerCenter).Widen();
        footer.Lattice().Fill(0, 12, 0, 0);
        return footer;
    }

    /// <summary>A line of a list, 66 to 90 high. Children: "Chosen", which a script shows.</summary>
    public static Button Row(this Component parent, string name, float width, float height = 66, bool chosen = false)
    {
        var row = parent.Skin(name, "row").Sized(width, height);
        row.Skin("Chosen", "row-chosen").Shown(chosen);
        return row.Pressable(shrinks: false);
    }

    /// <summary>A short message on a plate that grows with it. Children: "Label".</summary>
    public static OImage Tip(this Component parent, string name, string message)
    {
        var tip = parent.Plate(name).Sized(320, 48);
        tip.Label("Label", message, TextStyle.Strong with { Size = 18 }).Centered();
        return tip.Hugging(sides: 32);
    }
}
