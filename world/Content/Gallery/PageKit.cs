using System.Linq.Expressions;
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>What pages are made of: cards on a grid of four columns and two rows, and in the last column their knobs.</summary>
[Helper]
internal static class PageKit
{
    /// <summary>The room of a card of one cell, and how much wider each further column makes it.</summary>
    public const float RoomWidth = 235, RoomHeight = 240, ColumnStep = 271;

    /// <summary>From the left of a card of one column.</summary>
    public const float RoomMiddle = 117;
    public const float KnobWidth = 223;

    private const float Gap = 12;
    private const int JustAboveTheFrame = 1001;

    private static readonly Vector2 Cell = (Frame.StageSize + new Vector2(Gap)) / new Vector2(4, 2);

    /// <summary>Answers the room below the heading.</summary>
    public static RectTransform Card(this RectTransform page, string title, int column, int row, int columns = 1, int rows = 1) =>
        page.Skin(title, "row").OnGrid(title, column, row, columns, rows).Child("Room").Fill(12, 44, 12, 12);

    /// <summary>The width of the room of a card of that many columns.</summary>
    public static float WidthOf(int columns) => RoomWidth + (columns - 1) * ColumnStep;

    /// <summary>Puts the one thing that a card of one column shows in its middle, above the card's note.</summary>
    public static T AboveNote<T>(this T item) where T : Component => item.Around(RoomMiddle, 100);

    /// <summary>A few quiet words along the foot of a card.</summary>
    public static OText Note(this RectTransform card, string text) =>
        card.Paragraph("Note", text, TextStyle.Muted with { Size = 14 }).Fill(4, 0).Aligned(Anchor.LowerCenter);

    /// <summary>A line through points that fills its parent, whose corners are 0,0 and 1,1.</summary>
    public static GalleryPlot Plot(this Component parent, Vector2[] points)
    {
        var plot = parent.Child("Plot").Add<GalleryPlot>();
        plot.Sprite = Shape("dot");
        plot.Points = points;
        plot.Color = Palette.Lamp;
        plot.TakesPointer = false;
        return plot;
    }

    public static Sprite Shape(string id) => Catalog.Get<Sprite>($"Gallery/Shapes/{id}");

    /// <summary>The column of controls; each one added stands below the last.</summary>
    public static RectTransform Knobs(this RectTransform page) =>
        page.Panel("Knobs", frets: false).OnGrid("Try it", 3, 0, 1, 2).Child("Column").Fill(12, 50, 12, 12).InColumn(spacing: 10);

    /// <summary>A slider with its name and value. A range of more than ten moves in whole numbers.</summary>
    public static Slider Dial(this RectTransform knobs, string name, float min, float max, float value)
    {
        var line = knobs.Captioned(name, 54);
        var slider = line.Slider("Slider", 0, KnobWidth).At(0, 23);
        slider.Max = max;
        slider.Min = min;
        slider.WholeNumbers = max - min > 10;
        slider.Value = value;
        var readout = line.Label("Value", "", TextStyle.Amount with { Size = 16 }).At(0, 0, KnobWidth, 22).Right();
        return slider.Drives(text => text.Content, readout);
    }

    public static Toggle Flag(this RectTransform knobs, string name, bool isOn = false) => knobs.CheckBox(name, name, KnobWidth, isOn);

    /// <summary>One of several texts; its value is the index.</summary>
    public static Dropdown Pick(this RectTransform knobs, string name, params string[] options) =>
        knobs.Captioned(name, 72).Dropdown("Dropdown", KnobWidth, options).At(0, 26);

    /// <summary>One of the values of an enumeration.</summary>
    public static Dropdown Pick<T>(this RectTransform knobs, string name, T first) where T : struct, Enum =>
        knobs.Pick(name, Enum.GetNames<T>()).With(dropdown => dropdown.Index = Array.IndexOf(Enum.GetValues<T>(), first));

    public static Button Push(this RectTransform knobs, string text, ButtonKind kind = ButtonKind.Dark) =>
        knobs.Child(text).Sized(KnobWidth, 46).Button("Button", text, kind, KnobWidth, 40).At(0, 0);

    /// <summary>Keeps a member of the targets, or a part of one, at the value of a slider, toggle, dropdown or input field.</summary>
    public static TControl Drives<TControl, T>(this TControl control, Expression<Func<T, object>> member, params T[] targets)
        where TControl : Selectable where T : Component
    {
        var binding = control.Add<GalleryBinding>();
        binding.Member = PathOf(member.Body);
        binding.Targets = [.. targets];
        return control;
    }

    /// <summary>Has the targets of the last <see cref="Drives"/> call a method after each change.</summary>
    public static TControl Then<TControl>(this TControl control, string method) where TControl : Selectable =>
        control.With(_ => control.GetAll<GalleryBinding>()[^1].Afterwards = method);

    /// <summary>Lets a renderer that lies in a page be seen on it.</summary>
    public static T OverCards<T>(this T renderer) where T : Renderer
    {
        renderer.SortingLayer = "GameLayer";
        renderer.SortingOrder = JustAboveTheFrame;
        return renderer;
    }

    /// <summary>An object of a small world, which a page's script takes out of the canvas.</summary>
    public static Transform InWorld(this Transform parent, string name, Vector3 at)
    {
        Transform child = new SceneObject(name).Transform;
        child.SetParent(parent, keepWorld: false);
        child.LocalPosition = at;
        return child;
    }

    /// <summary>Makes a click call a public method of the target, with texts and flags as its arguments.</summary>
    public static Button Calls(this Button button, Component target, string method, params object[] arguments) =>
        button.With(_ => button.Clicked.AddAuthored(new AuthoredListener(target, method, arguments)));

    private static OImage OnGrid(this OImage ground, string title, int column, int row, int columns, int rows)
    {
        ground.At(column * Cell.X, row * Cell.Y, columns * Cell.X - Gap, rows * Cell.Y - Gap).Heading("Title", title).At(18, 12);
        return ground;
    }

    private static RectTransform Captioned(this RectTransform knobs, string name, float height) =>
        knobs.Child(name).Sized(KnobWidth, height).With(line => line.Label("Name", name, TextStyle.Muted).At(0, 0, KnobWidth, 22));

    private static string PathOf(Expression access) => access switch
    {
        UnaryExpression boxed => PathOf(boxed.Operand),
        MemberExpression { Expression: ParameterExpression } first => first.Member.Name,
        MemberExpression { Expression: { } owner } part => $"{PathOf(owner)}.{part.Member.Name}",
        _ => throw new ContentException($"{access} is no field or property"),
    };
}
