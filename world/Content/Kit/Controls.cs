namespace Velquin.Content;

/// <summary>Widgets that hold a choice, a value or a text.</summary>
[Helper]
public static class Controls
{
    private static readonly TextStyle TabStyle = TextStyle.Name with { Color = Color.FromRgb(0xC9D6E8) };

    /// <summary>A gold line on which tabs stand; add them with <see cref="Tab"/>.</summary>
    public static TabGroup Tabs(this Component parent, string name, float width, float height = 50)
    {
        var tabs = parent.Child(name).Sized(width, height);
        tabs.Stripe("Line", Palette.Gold).At(-6, height - 1, width + 12, 4).Widen();
        return tabs.Add<TabGroup>();
    }

    /// <summary>The next tab; the first is selected. Children: "Label", and "Chosen/Label" with the same text.</summary>
    public static TabButton Tab(this TabGroup tabs, string name, string text, float width)
    {
        float height = tabs.Area().Rect.Height;
        var plate = tabs.Skin(name, "tab").At(tabs.Buttons.Sum(other => other!.Area().Rect.Width + 8), 0, width, height);
        plate.Transform.SiblingIndex = tabs.ButtonCount;
        var tab = plate.Add<TabButton>();
        var chosen = plate.Captioned("tab-chosen", text, TabStyle with { Size = height < 44 ? 18 : 20 });
        tab.selectedImage = chosen.Shown(false).Area();
        tab.button = plate.Pressable(shrinks: false);
        tabs.Buttons = [.. tabs.Buttons, tab];
        tabs.SelectedIndex = 0;
        return tab;
    }

    /// <summary>Small plates side by side of which one is lit, named "0", "1" and so on. Their parts are those of a tab.</summary>
    public static ToggleGroup Segments(this Component parent, string name, float widthOfEach, params string[] texts)
    {
        var group = parent.Child(name).Sized(widthOfEach * texts.Length, 36).Add<ToggleGroup>();
        foreach (var (number, text) in texts.Index())
        {
            group.Inset($"{number}").At(number * widthOfEach, 0, widthOfEach - 2, 36)
                .Choice(group, "plate-lit", text, TextStyle.Strong with { Color = Palette.Mute }, isOn: number == 0);
        }
        return group;
    }

    public static Toggle Switch(this Component parent, string name, bool isOn = false)
    {
        var track = parent.Picture(name, Sprites.Widget("switch-off"));
        return track.Solid().AsToggle(track.Skin("On", "switch-on"), isOn);
    }

    /// <summary>A box with a text beside it. Children: "Label".</summary>
    public static Toggle CheckBox(this Component parent, string name, string text, float width, bool isOn = false)
    {
        var line = parent.Child(name).Sized(width, 30);
        var box = line.Inset("Box").At(0, 0, 30, 30).Solid();
        line.Label("Label", text).Fill(40, 0, 0, 0).Solid();
        return line.AsToggle(box.Picture("Check", Sprites.Widget("check")).Tinted(Palette.Lamp), isOn);
    }

    /// <summary>A value from 0 to 1.</summary>
    public static Slider Slider(this Component parent, string name, float value, float width)
    {
        var slider = parent.Block(name, Color.Clear).Sized(width, 32).Solid().Add<Slider>();
        var track = slider.Bar("Track", value, width - 26).Fill(13, 11.5f);
        slider.Fill = track.Find<RectTransform>("Fill");
        slider.Handle = track.Picture("Knob", Sprites.Widget("knob")).Solid().Area();
        slider.Value = value;
        return slider;
    }

    /// <summary>A field of one line. Children: "Label", "Placeholder".</summary>
    public static InputField Field(this Component parent, string name, string placeholder, float width, float height = 46)
    {
        var well = parent.Inset(name).Sized(width, height).Solid();
        var field = well.Add<InputField>();
        field.Face = well;
        field.HoveredSprite = Sprites.Widget("inset-lit");
        field.PressedSprite = Sprites.Widget("inset-lit");
        field.Placeholder = well.Label("Placeholder", placeholder, TextStyle.Muted with { Size = 18 }).Fill(14, 4);
        field.Label = well.Label("Label", "", TextStyle.Body with { Size = 18 }).Fill(14, 4);
        field.SelectionColor = Palette.Gold.WithAlpha(0.35f);
        return field;
    }

    /// <summary>One of several texts, chosen from a list that opens below.</summary>
    public static Dropdown Dropdown(this Component parent, string name, float width, params string[] options)
    {
        var dropdown = parent.Plate(name).Sized(width, 46).Solid().Add<Dropdown>();
        dropdown.Caption = dropdown.Label("Label", options.FirstOrDefault() ?? "", TextStyle.Strong).Fill(16, 0, 36, 0);
        dropdown.Picture("Arrow", Sprites.Widget("chevron")).On(Anchor.MiddleRight, -22).Tinted(Palette.Lamp);
        dropdown.Options = options;

        dropdown.Panel = dropdown.Inset("List").At(0, 50, width, 56).Hinged(Anchor.UpperCenter).Solid().Shown(false).Area();
        dropdown.Panel.InColumn(spacing: 2, padding: 8).Growing();
        dropdown.Panel.Plate("Rim").Add<LayoutElement>().IgnoresLayout = true;
        var item = dropdown.Panel.Block("Item", Color.Clear).Sized(width - 16, 40).Solid();
        dropdown.Item = item.AsToggle(item.Skin("Chosen", "row-chosen"), isOn: false);
        item.Label("Label", "").Fill(12, 0);
        return dropdown;
    }

    /// <summary>
    /// A view that scrolls up and down, with a thin bar at its right. Lay out its <c>Content</c> with
    /// <see cref="Layouts.InColumn"/> or <see cref="Layouts.InGrid"/> and <see cref="Layouts.Growing"/>, or give it a height.
    /// </summary>
    public static ScrollView ScrollView(this Component parent, string name, float width, float height)
    {
        var view = parent.Block(name, Color.Clear).Sized(width, height).Solid().Add<ScrollView>();
        view.Horizontal = false;
        view.HidesIdleBars = true;
        view.Viewport = view.Child("Viewport").Fill(0, 0, 10, 0).Add<ClipMask>().Area();
        view.Content = view.Viewport.Child("Content").At(0, 0, width - 10, height).Widen().Hinged(Anchor.UpperCenter);

        var bar = view.Stripe("Bar", Palette.Ink).At(width - 4, 0, 4, height).Pin(Anchor.UpperRight).Heighten().Solid().Add<ScrollBar>();
        bar.Direction = TrackDirection.BottomToTop;
        bar.Handle = bar.Stripe("Handle", Palette.Brass).Area();
        view.VerticalBar = bar;
        return view;
    }

    /// <summary>Makes one choice of a group of the plate, which is covered by that skin while it is chosen.</summary>
    public static Toggle Choice(this Image plate, ToggleGroup group, string chosenSkin, string text, TextStyle style, bool isOn) =>
        plate.Solid().AsToggle(plate.Captioned(chosenSkin, text, style), isOn).With(toggle => toggle.Group = group);

    /// <summary>Writes the text on the plate and on a second skin "Chosen" over it, which it answers.</summary>
    private static OImage Captioned(this Image plate, string chosenSkin, string text, TextStyle style)
    {
        plate.Label("Label", text, style).Fill(6, 0).Centered().Shrinking();
        var chosen = plate.Skin("Chosen", chosenSkin);
        chosen.Label("Label", text, style with { Color = Palette.Seal }).Fill(6, 0).Centered().Shrinking();
        return chosen;
    }

    private static Toggle AsToggle(this Component widget, Image mark, bool isOn) =>
        widget.Add<Toggle>().With(toggle => (toggle.Mark, toggle.IsOn) = (mark.Shown(isOn).Owner, isOn));
}
