/*
 * Plays at random to shake out faults: Act draws one kind of input, notes it and feeds it to the
 * game. Clicks and drags take their start from Aim, which looks for a control that would really
 * receive them, or from Anywhere. Choices are drawn from the Random that is passed in, and frames
 * go by only through passFrames, so the caller governs both.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace World.Tests;

/// <summary>Random input. Most clicks are aimed at something that takes them, or the monkey would never get far.</summary>
/// <param name="liking">How much more than others it likes the control of that name.</param>
/// <param name="passFrames">Lets that many frames pass.</param>
internal sealed class Monkey(Random random, Func<string, double> liking, Action<int> passFrames, Action<string> note)
{
    /// <summary>
    /// Enter is listed twice and so comes up twice as often as each other key.
    /// </summary>
    private static readonly Key[] TypedKeys = [Key.Enter, Key.Enter, Key.Tab, Key.Backspace, Key.Space, Key.Left, Key.Home, Key.Y];
    private static readonly string[] Lines = ["hello", "渡口见", " ", "<color=red>{0}</b>", "[#1][#99]", "😀\u200d", new('w', 300)];

    private static readonly (int Width, int Height)[] Sizes =
        [(1334, 750), (1334, 750), (1920, 1080), (1024, 768), (2560, 1080), (600, 900), (320, 180), (3840, 2160), (1501, 333)];

    public void Act()
    {
        // The first case that fits wins, so each share is the gap to the bound before: 64 in 100
        // aimed clicks, 8 stray ones, 8 drags, down to 3 for a resize (97 to 99).
        switch (random.Next(100))
        {
            case < 64: Click(Aim()); break;
            case < 72: Click(Anywhere()); break;
            case < 80: Drag(random.Next(2) == 0 ? Aim() : Anywhere()); break;
            case < 84: TurnWheel(); break;
            case < 86: Pinch(); break;
            case < 91: Press(Key.Escape); break;
            case < 93: Press(random.Pick(TypedKeys)); break;
            case < 97: Type(); break;
            default: Resize(); break;
        }
    }

    /// <summary>Now and then twice, or held while frames pass.</summary>
    public void Click(Vector2 point)
    {
        int clicks = random.Next(6) == 0 ? 2 : 1;
        for (int click = 0; click < clicks; click++)
        {
            note($"click {point} on {NameAt(point)}");
            InputFeed.MouseDown(point);
            // Two of the five choices are 0, so press and release often fall into the same frame.
            passFrames(random.Pick([0, 0, 1, 2, 8]));
            InputFeed.MouseUp(point);
            passFrames(random.Next(3));
        }
    }

    public void Type()
    {
        string line = random.Pick(Lines);
        // The note is cut to 20 characters, and the Min keeps shorter lines from running over
        // their end.
        note($"type {line[..Math.Min(line.Length, 20)]}");
        InputFeed.Text(line);
        if (random.Next(2) == 0)
            Press(Key.Enter);
    }

    private static string NameAt(Vector2 point) => UiHits.Top(point) is { } hit ? $"{hit.Transform.Parent?.Name}/{hit.Name}" : "nothing";

    private Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    /// <summary>The rows of a list share a name, and count as one control.</summary>
    private Vector2 Aim()
    {
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        var controls = SceneObject.FindAll<Component>().Where(TakesClicks).ToLookup(control => control.Name);
        // The draw is first between names, then between controls of that name, so a list of 50
        // rows weighs as much as a single button.
        foreach (var namesakes in random.Shuffled(controls, namesakes => liking(namesakes.Key)))
        {
            foreach (Component control in random.Shuffled(namesakes, _ => 1))
            {
                Vector2 point = PointOn((RectTransform)control.Transform);
                // The point counts only if the topmost hit belongs to the control, so covered ones
                // are passed over. No hit gives null, which is not true either.
                if (screen.Contains(point) && UiHits.Top(point)?.Transform.IsBelow(control.Transform) == true)
                    return point;
            }
        }
        return Anywhere();

        static bool TakesClicks(Component control) => control is (IPointerClick or IPointerDown) and { Transform: RectTransform };
    }

    private Vector2 PointOn(RectTransform area)
    {
        // The offset is at most 0.4 of the size to each side: on a control 100 wide, the point
        // stays within 40 of the centre, clear of the edges.
        Vector2 offset = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * area.Rect.Size * 0.8f;
        Vector3 point = area.PointToWorld(new Vector3(area.Rect.Center + offset, 0));
        // With a pointer camera the point is turned from world to screen; without one it is used
        // as it is.
        point = area.GetAbove<Canvas>()?.PointerCamera?.WorldToScreen(point) ?? point;
        return Vector2.Round(new Vector2(point.X, point.Y));
    }

    /// <summary>It may end outside the window, and be disturbed by the other hand.</summary>
    private void Drag(Vector2 from)
    {
        // Adding the difference of two random points gives a shift in any direction, up to about
        // the whole screen.
        Vector2 to = from + Anywhere() - Anywhere();
        note($"drag from {from} on {NameAt(from)} to {to}");
        InputFeed.MouseDown(from);
        int steps = random.Next(1, 9);
        for (int step = 1; step <= steps; step++)
        {
            // The last step has the share 1 and so lands exactly on the end: four steps go 0.25,
            // 0.5, 0.75, 1.
            InputFeed.MouseMove(Vector2.Lerp(from, to, (float)step / steps));
            passFrames(1);
            // About one step in thirty is disturbed. ReleaseAll may let go of the button midway,
            // and the MouseUp below is still sent.
            if (random.Next(30) == 0)
                random.Pick<Action>([Resize, TurnWheel, () => Press(Key.Escape), InputFeed.ReleaseAll])();
        }
        InputFeed.MouseUp(to);
    }

    private void Pinch()
    {
        note("pinch");
        // Both fingers go through down, move and up together, a frame apart, each time at new
        // places.
        foreach (var touch in (Action<int, Vector2>[])[InputFeed.TouchDown, InputFeed.TouchMove, InputFeed.TouchUp])
        {
            touch(0, Anywhere());
            touch(1, Anywhere());
            passFrames(1);
        }
    }

    private void TurnWheel()
    {
        Vector2 point = Anywhere();
        // The upper bound is left out, so the range is -12 to 12, with 0 among them.
        int notches = random.Next(-12, 13);
        note($"wheel {notches} at {point}");
        InputFeed.MouseMove(point);
        InputFeed.Scroll(new Vector2(0, notches));
    }

    private void Press(Key key)
    {
        note($"key {key}");
        InputFeed.KeyPress(key);
    }

    private void Resize()
    {
        (int width, int height) = random.Pick(Sizes);
        note($"resize to {width}x{height}");
        Screen.SetSize(width, height);
    }
}
