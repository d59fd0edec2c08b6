using System.Globalization;
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Velquin.Testing;

namespace Engine.Tests;

/// <summary>An overlay canvas of 800 by 600 on which tests put boxes and play input.</summary>
public abstract class ControlTest : EngineTest
{
    protected ControlTest()
    {
        Screen.SetSize(800, 600, fullScreen: false);
        Canvas = Make<Canvas>();
        Canvas.Owner.Add<CanvasInput>();
    }

    protected Canvas Canvas { get; }

    /// <summary>A component on a new rectangle, placed from the lower left corner of its parent.</summary>
    protected T Box<T>(float x, float y, float width, float height, Component? parent = null, string? name = null)
        where T : Component
    {
        var rect = Make<RectTransform>((parent ?? Canvas).Transform, name);
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.AnchoredPosition, rect.SizeDelta) = (new Vector2(x, y), new Vector2(width, height));
        return rect.Owner.Add<T>();
    }

    /// <summary>A box with an image, so that it can be hit.</summary>
    protected T Control<T>(float x, float y, float width, float height, Component? parent = null, string? name = null)
        where T : Component => Box<Image>(x, y, width, height, parent, name).Owner.Add<T>();

    /// <summary>A text in <see cref="BlockFont"/>.</summary>
    protected UI.Text Label(string content, float width, float height, Component? parent = null)
    {
        var label = Box<UI.Text>(0, 0, width, height, parent);
        (label.Font, label.Content) = (BlockFont.Font, content);
        return label;
    }

    /// <summary>Feeds events such as "down 10 20", "key Shift+Home" or "type abc". ";" ends a frame, "," goes on in the same.</summary>
    protected static void Play(string script)
    {
        foreach (string frame in script.Split(';'))
        {
            foreach (string entry in frame.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
                Feed(entry.Split(' ')[0], entry[(entry.IndexOf(' ') + 1)..]);
            Step();
        }
    }

    private static void Feed(string verb, string rest)
    {
        Vector2 Point() => Vector2.Create([.. rest.Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture))]);
        Action feed = verb switch
        {
            "down" => () => InputFeed.MouseDown(Point()),
            "move" => () => InputFeed.MouseMove(Point()),
            "up" => () => InputFeed.MouseUp(Point()),
            "click" => (() => InputFeed.MouseDown(Point())) + new Action(() => InputFeed.MouseUp(Point())),
            "touch" => () => InputFeed.TouchDown(1, Point()),
            "lift" => () => InputFeed.TouchUp(1, Point()),
            "wheel" => () => InputFeed.Scroll(Point()),
            "blur" => InputFeed.ReleaseAll,
            "key" => () => InputFeed.KeyPress([.. rest.Split('+').Select(ParseKey)]),
            "type" => () => InputFeed.Text(rest),
            "compose" => () => InputFeed.Composition(rest),
            _ => throw new ArgumentException(verb),
        };
        feed();
    }

    private static Key ParseKey(string name) => name switch
    {
        "Shift" => Key.LeftShift,
        "Ctrl" => OperatingSystem.IsMacOS() ? Key.LeftCommand : Key.LeftControl,
        _ => Enum.Parse<Key>(name),
    };
}
