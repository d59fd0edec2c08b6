/*
 * Feeds raw mouse, touch, key and text events into InputFeed and steps frames, after which
 * Pointer, Keys, Gestures and TextInput show what was made of them. Events take effect only with a
 * Step, so the order of feeding and stepping is part of each case. The constructor logs gestures
 * as short words, which lets a test compare their order as one string.
 */
using System.Numerics;
using Engine.Input;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class InputTests : EngineTest
{
    private static readonly Vector2 Spot = new(200, 100);

    /// <summary>
    /// xUnit makes a new instance for each case, so the log starts empty.
    /// </summary>
    private readonly List<string> _gestures = [];

    public InputTests()
    {
        Gestures.FingerDown += _ => _gestures.Add("down");
        Gestures.FingerTap += _ => _gestures.Add("tap");
        Gestures.FingerUp += _ => _gestures.Add("up");
        Gestures.OneFingerDrag += delta => _gestures.Add($"drag {delta.X}");
        Gestures.ManyFingerDrag += delta => _gestures.Add($"pan {delta.X}");
    }

    [Fact]
    public void Two_clicks_within_one_slow_frame_are_both_seen()
    {
        // Both clicks are fed before any frame runs. They must be spread over two frames, at (200,
        // 100) and then (400, 200), with press and release visible in the same frame; the third
        // frame must be quiet.
        for (int click = 1; click <= 2; click++)
        {
            InputFeed.MouseDown(Spot * click);
            InputFeed.MouseUp(Spot * click);
        }

        for (int click = 1; click <= 2; click++)
        {
            Step();
            Assert.Equal((true, true, Spot * click), (Pointer.WentDown, Pointer.WentUp, Pointer.Position));
        }

        Step();
        Assert.False(Pointer.WentDown || Pointer.IsDown || Pointer.WentUp);
    }

    [Theory]
    [InlineData(0, 0.1, "down,tap,up")]
    [InlineData(0, 1, "down,up")]
    [InlineData(30, 0.1, "down,drag 30,up")]
    public void A_tap_is_short_and_stays_in_place(float moved, double seconds, string expected)
    {
        InputFeed.MouseDown(Spot);
        Step();
        // The tap needs both a short time and a still pointer: 1 second or 30 pixels is enough to
        // lose it. The tap is reported before the release.
        InputFeed.MouseMove(Spot + new Vector2(moved, 0));
        Pass(seconds);
        InputFeed.MouseUp(Spot + new Vector2(moved, 0));
        Step();

        Assert.Equal(expected, string.Join(',', _gestures));
    }

    [Fact]
    public void Two_fingers_pinch_and_the_first_stays_the_pointer()
    {
        PinchScale scale = Make<PinchScale>();
        scale.Maximum = new Vector3(3);
        InputFeed.TouchDown(0, Spot);
        InputFeed.TouchDown(1, Spot + new Vector2(100, 0));
        Step();
        // The distance grows from 100 to 200, so the factor is 2, and the midpoint moves from 250
        // to 300, hence "pan 50".
        InputFeed.TouchMove(1, Spot + new Vector2(200, 0));
        Step();
        scale.Apply();

        Assert.Equal((2f, 2f, Spot), (Gestures.PinchFactor, scale.Transform.LocalScale.X, Pointer.Position));
        Assert.Equal("down,down,pan 50", string.Join(',', _gestures));

        InputFeed.TouchMove(1, Spot + new Vector2(400, 0));
        Step();
        // The fingers go from 200 to 400 apart, another factor of 2, but 2 * 2 = 4 is held at
        // Maximum.
        Assert.Equal(3, scale.Transform.LocalScale.X);
    }

    [Fact]
    public void Control_and_wheel_is_a_whole_pinch_without_tap_or_scroll()
    {
        // Multiplies the factors of all frames, so only the whole zoom of 1.15 is checked and not
        // how it is spread over time.
        float zoom = 1;
        Gestures.Pinch += factor => zoom *= factor;
        InputFeed.MouseMove(Spot);
        InputFeed.KeyDown(Key.LeftControl);
        InputFeed.Scroll(Vector2.UnitY);
        Step();
        Assert.Equal((Spot, Vector2.Zero, false), (Gestures.Center, Pointer.Scroll, Pointer.IsDown));
        Pass(0.2);

        Assert.Equal(1.15f, zoom, 0.001f);
        // The wheel acts as two fingers going down and up, with neither tap nor pan, while Pointer
        // sees no scroll and no press.
        Assert.Equal("down,down,up,up", string.Join(',', _gestures));
    }

    [Fact]
    public void Losing_the_focus_lets_go_of_everything_without_a_tap()
    {
        InputFeed.KeyDown(Key.A);
        InputFeed.MouseDown(Spot);
        Step();
        // A second KeyDown for a held key is a repeat, so it stays down without going down again.
        InputFeed.KeyDown(Key.A);
        Step();
        Assert.Equal((false, true), (Keys.WentDown(Key.A), Keys.IsDown(Key.A)));

        // The press was short and did not move, so an ordinary release could have counted as a
        // tap; this one must log only "up".
        InputFeed.ReleaseAll();
        Step();
        Assert.Equal((false, false, "down,up"), (Keys.IsDown(Key.A), Pointer.IsDown, string.Join(',', _gestures)));
    }

    [Fact]
    public void Keys_belong_to_the_input_method_while_it_composes()
    {
        TextInput.Begin();
        InputFeed.Composition("ni");
        // Escape arrives during the composition and must reach neither Strokes nor Keys. The
        // committed text ends the composition, so the Enter after it counts as usual.
        InputFeed.KeyPress(Key.Escape);
        InputFeed.Text("你");
        InputFeed.KeyPress(Key.Enter);
        Step();

        Assert.Equal(["你", "Enter"], TextInput.Strokes.ToArray().Select(stroke => stroke.Text ?? stroke.Key.ToString()));
        Assert.Equal(("", false, true), (TextInput.Composition, Keys.WentDown(Key.Escape), Keys.WentDown(Key.Enter)));
    }
}
