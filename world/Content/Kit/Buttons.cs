namespace Velquin.Content;

/// <summary>Everything that is clicked.</summary>
[Helper]
public static class Buttons
{
    /// <summary>A notched button, 40 to 60 high, that sinks when pressed. Children: "Content/Label" and perhaps "Content/Icon".</summary>
    public static Button Button(
        this Component parent, string name, string text, ButtonKind kind = ButtonKind.Dark, float width = 160, float height = 50,
        string? icon = null)
    {
        string skin = $"button-{kind}";
        bool lit = kind == ButtonKind.Lit;
        var button = parent.Child(name).Sized(width, height).AsButton();
        if (lit)
            button.Skin("Halo", "halo").Fill(-0.16f * width, -0.55f * height).Tinted(Palette.Gold).Breathing(0.35f, 0.6f, 2.4f);

        button.Face = button.Skin("Face", skin).Solid();
        button.PressedSprite = Sprites.Widget($"{skin}-pressed");
        button.OffSprite = Sprites.Widget("button-off");
        button.Sinks = button.Child("Content");
        button.SinkOffset = new Vector2(0, -5);

        var style = TextStyle.Title with { Size = (int)MathF.Round(height * 0.42f), Color = lit ? Palette.Seal : Palette.Glow };
        var label = button.Sinks.Label("Label", text, style).Fill(12, height / 8).Centered().Shrinking()
            .Outlined(Palette.Ink, lit ? 0 : 3);
        button.Lettering = label;
        button.OnColor = style.Color;
        button.OffColor = Palette.Faded;
        if (icon != null)
        {
            button.Sinks.Icon("Icon", icon, height * 0.75f).On(Anchor.MiddleLeft, height * 0.8f);
            label.Fill(height * 1.2f, height / 8, height * 0.35f, height / 8);
        }
        return button;
    }

    /// <summary>An icon on an eight-sided sign, lit or of lacquer. Children: "Icon" and, with a caption below, "Label".</summary>
    public static Button Sign(this Component parent, string name, string icon, string? caption = null, float size = 62, bool lit = false)
    {
        var sign = parent.Skin(name, lit ? "sign-lit" : "sign").Sized(size, size);
        sign.Icon("Icon", icon, size * 0.76f);
        return sign.Captioned(caption, below: 10).Pressable();
    }

    /// <summary>A bare icon. Children: with a caption below, "Label".</summary>
    public static Button IconButton(this Component parent, string name, string icon, string? caption = null, float size = 52) =>
        parent.Icon(name, icon, size).Captioned(caption, below: 12).Pressable();

    public static Button CloseButton(this Component parent) => parent.Picture("Close", Sprites.Widget("close")).Pressable();

    public static Button BackButton(this Component parent)
    {
        var sign = parent.Skin("Back", "sign").Sized(50, 50);
        sign.Picture("Arrow", Sprites.Widget("back")).Tinted(Palette.Glow);
        return sign.Pressable();
    }

    /// <summary>Makes a button of any graphic: a slot, a portrait, a plate.</summary>
    /// <param name="shrinks">Whether it gives way while it is pressed, which looks wrong on wide things.</param>
    public static Button Pressable(this Graphic graphic, bool shrinks = true) => graphic.Solid().AsButton(shrinks);

    private static Button AsButton(this Component widget, bool shrinks = true)
    {
        var button = widget.Add<Button>();
        widget.Add<UIClickSound>();
        if (shrinks)
            widget.Add<UIButtonScale>().m_pressedScale = new Vector3(0.95f, 0.95f, 1);
        return button;
    }

    private static Image Captioned(this Image image, string? caption, float below)
    {
        if (caption != null)
        {
            image.Label("Label", caption, TextStyle.Caption).Centered().Solid()
                .Sized(image.Area().Rect.Width, 22).On(Anchor.LowerCenter, 0, below);
        }
        return image;
    }
}
