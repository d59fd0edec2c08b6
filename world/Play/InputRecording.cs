using System.Globalization;
using System.Numerics;
using Engine.Input;
using Engine.Platform;

namespace Velquin.Play;

/// <summary>
/// Input to be played back, one event a line: "frame kind values". The kinds are click, down, move, up, wheel and size with x and y,
/// key with the keys that are pressed together, text, and compose with what an input method shows.
/// Empty lines and those that begin with # are passed over.
/// </summary>
public sealed class InputRecording
{
    private readonly Queue<(int Frame, Action Feed)> _events;

    /// <param name="source">What an error calls the lines.</param>
    /// <exception cref="UsageException">A line is no event.</exception>
    public InputRecording(IEnumerable<string> lines, string source)
    {
        _events = new Queue<(int, Action)>(lines.Index()
            .Where(line => line.Item.TrimStart() is not ("" or ['#', ..]))
            .Select(line => ParseEvent(line.Item) ?? throw new UsageException($"Line {line.Index + 1} of {source} is no input event."))
            .OrderBy(entry => entry.Frame));
    }

    public static InputRecording Read(string file) =>
        File.Exists(file) ? new InputRecording(File.ReadLines(file), file) : throw new UsageException($"There is no file {file}.");

    /// <summary>Feeds every event up to that frame that has not been fed yet.</summary>
    public void Feed(int frame)
    {
        while (_events.TryPeek(out (int Frame, Action Feed) next) && next.Frame <= frame)
            _events.Dequeue().Feed();
    }

    private static (int Frame, Action Feed)? ParseEvent(string line)
    {
        if (Words(line, 3) is not [string number, string kind, string values] || !int.TryParse(number, out int frame))
            return null;

        Action? feed = kind switch
        {
            "click" when ParsePoint(values) is { } point => () => Click(point),
            "down" when ParsePoint(values) is { } point => () => InputFeed.MouseDown(point),
            "move" when ParsePoint(values) is { } point => () => InputFeed.MouseMove(point),
            "up" when ParsePoint(values) is { } point => () => InputFeed.MouseUp(point),
            "wheel" when ParsePoint(values) is { } notches => () => InputFeed.Scroll(notches),
            "size" when ParsePoint(values) is { X: >= 1 and <= Screen.LargestSide, Y: >= 1 and <= Screen.LargestSide } size =>
                () => Screen.SetSize((int)size.X, (int)size.Y),
            "compose" => () => InputFeed.Composition(values),
            "key" when ParseKeys(values) is { } keys => () => InputFeed.KeyPress(keys),
            "text" => () => InputFeed.Text(values),
            _ => null,
        };
        return feed is null ? null : (frame, feed);
    }

    private static void Click(Vector2 point)
    {
        InputFeed.MouseDown(point);
        InputFeed.MouseUp(point);
    }

    private static Vector2? ParsePoint(string values) =>
        Words(values) is [string x, string y] && ParseNumber(x) is { } right && ParseNumber(y) is { } up ? new Vector2(right, up) : null;

    private static float? ParseNumber(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : null;

    private static Key[]? ParseKeys(string values)
    {
        Key[] keys = [.. Words(values).Select(word => char.IsLetter(word[0]) && Enum.TryParse(word, true, out Key key) ? key : Key.None)];
        return keys.Contains(Key.None) ? null : keys;
    }

    private static string[] Words(string text, int most = int.MaxValue) => text.Split(' ', most, StringSplitOptions.RemoveEmptyEntries);
}
