/*
 * Checks buttons, canvas groups, toggles, sliders and dropdowns by playing pointer and key scripts
 * against them. Control, Box and Label build the controls from position and size, Play runs a
 * script such as "click 10 10", and listeners write what they hear to _heard. The tests then
 * compare that record with the controls' final state, so both the order of events and the outcome
 * count. Several also copy or destroy controls midway, since leftover state shows up there.
 */
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class ButtonAndChoiceTests : ControlTest
{
    private readonly List<string> _heard = [];

    [Theory]
    [InlineData("usable", "inner")]
    [InlineData("not interactable", "")]
    [InlineData("barred by a group", "")]
    [InlineData("disabled", "outer")]
    public void A_button_that_is_off_swallows_clicks_and_a_disabled_one_passes_them_on(string state, string heard)
    {
        var outer = Control<Button>(0, 0, 100, 100);
        var inner = Control<Button>(0, 0, 50, 50, outer);
        outer.Clicked.Add(() => _heard.Add("outer"));
        inner.Clicked.Add(() => _heard.Add("inner"));
        inner.Interactable = state != "not interactable";
        inner.Owner.Add<CanvasGroup>().Interactable = state != "barred by a group";
        inner.IsEnabled = state != "disabled";

        // The point lies on both buttons. An inner button that is merely off still takes the
        // click, so nothing is heard; a disabled one lets it through to the outer.
        Play("click 10 10");

        Assert.Equal(heard, string.Concat(_heard));
    }

    [Fact]
    public void A_group_that_bars_a_control_switches_it_off_and_takes_the_keyboard_from_it()
    {
        var group = Box<CanvasGroup>(0, 0, 100, 100);
        var button = Control<Button>(0, 0, 50, 50, group);
        // The click selects the button; moving away afterwards makes its later state Normal
        // instead of Hovered.
        Play("click 10 10; move 90 90");
        Assert.Same(button, Selectable.Selected);

        group.Interactable = false;
        // Checked without a Step, so the group must take effect at once.
        Assert.Equal((ControlState.Off, null), (button.State, Selectable.Selected));

        group.IsEnabled = false;
        Assert.Equal(ControlState.Normal, button.State);
    }

    [Fact]
    public void A_control_shows_what_becomes_of_the_groups_above_it()
    {
        var outer = Box<CanvasGroup>(0, 0, 100, 100);
        var inner = Box<CanvasGroup>(0, 0, 100, 100, outer);
        var button = Control<Button>(0, 0, 50, 50, inner);
        // Set before the listener is added, so the first Off is not recorded.
        outer.Interactable = false;
        button.StateChanged.Add(state => _heard.Add($"{state}"));

        foreach (Action change in new Action[]
        {
            () => inner.IgnoresParents = true,
            () => inner.IgnoresParents = false,
            () => button.Transform.SetParent(Canvas.Transform),
            () => button.Transform.SetParent(inner.Transform),
            () => EngineObject.Destroy(outer),
        })
        {
            change();
            Step();
        }
        // In turn: inner shuts out the barring outer group, lets it in again, the button leaves
        // both groups, returns, and finally the outer group's component is destroyed while its
        // object stays.
        Assert.Equal(["Normal", "Off", "Normal", "Off", "Normal"], _heard);

        inner.Interactable = false;
        EngineObject.DestroyNow(inner.Owner);
        // Barring adds an Off. Destroying the group together with the button must not add a Normal
        // after it.
        Assert.Equal("Off", _heard[^1]);
    }

    [Fact]
    public void A_copy_of_a_control_keeps_nothing_of_its_models_state()
    {
        var barred = Box<CanvasGroup>(0, 0, 100, 100);
        var off = Control<Button>(0, 0, 50, 50, barred);
        off.Lettering = Box<Image>(0, 0, 50, 50, off);
        barred.Interactable = false;
        var pressed = Control<Button>(200, 0, 50, 50);
        (pressed.Sinks, pressed.SinkOffset) = (Box<RectTransform>(0, 0, 10, 10, pressed), new(0, -5));
        Play("move 210 10; down 210 10");

        // Confirms that both models really are altered, or the checks on the copies would prove
        // nothing.
        Assert.Equal((Color.Grey, -5), (off.Lettering.Color, pressed.Sinks.AnchoredPosition.Y));
        // The copy lies outside the barring group, so its lettering must return to white, not keep
        // the grey as its own colour.
        Assert.Equal(Color.White, EngineObject.Copy(off, Canvas.Transform).Lettering!.Color);
        Assert.Equal(0, EngineObject.Copy(pressed, Canvas.Transform).Sinks!.AnchoredPosition.Y);
    }

    [Fact]
    public void A_label_sinks_with_the_press_and_comes_back_when_the_button_hides()
    {
        var button = Control<Button>(0, 0, 100, 100);
        (button.Sinks, button.SinkOffset) = (Box<RectTransform>(0, 0, 10, 10, button), new(0, -5));
        button.StateChanged.Add(state => _heard.Add($"{state} {button.Sinks.AnchoredPosition.Y}"));

        Play("move 50 50; down 50 50; move 150 50; move 50 50");
        button.Owner.Active = false;

        // The label has already moved when the listener runs. Leaving with the pointer held gives
        // Normal, and coming back gives Pressed again, not Hovered.
        Assert.Equal(["Hovered 0", "Pressed -5", "Normal 0", "Pressed -5", "Normal 0"], _heard);
    }

    [Theory]
    [InlineData(false, "a:True a:False b:True")]
    [InlineData(true, "a:True a:False b:True b:False")]
    public void A_group_keeps_one_toggle_on(bool allowsNone, string heard)
    {
        var group = Make<ToggleGroup>();
        group.AllowsNone = allowsNone;
        Toggle[] toggles = [Control<Toggle>(0, 0, 50, 50, name: "a"), Control<Toggle>(100, 0, 50, 50, name: "b")];
        foreach (Toggle toggle in toggles)
        {
            (toggle.Group, toggle.Mark) = (group, Box<Image>(0, 0, 5, 5, toggle).Owner);
            toggle.Changed.Add(isOn => _heard.Add($"{toggle.Name}:{isOn}"));
        }

        // Clicking b turns a off before b reports on. The second click on b turns it off only if
        // the group allows none.
        Play("click 10 10; click 110 10; click 110 10");
        // Toggle a is already off, so this must report nothing.
        toggles[0].IsOn = false;

        Assert.Equal(heard, string.Join(' ', _heard));
        Assert.Equal([false, !allowsNone], toggles.Select(toggle => toggle.Mark!.Active));

        EngineObject.DestroyNow(group);
        // Without their group both toggles can be on together.
        Array.ForEach(toggles, toggle => toggle.IsOn = true);
        Assert.All(toggles, toggle => Assert.True(toggle.IsOn));
    }

    [Theory]
    [InlineData(TrackDirection.LeftToRight, "down 33 5; move 61 90; move 62 90; up 500 5", "13 16 20", 100)]
    [InlineData(TrackDirection.RightToLeft, "click 33 5", "17", 70)]
    public void A_slider_follows_the_pointer_in_whole_steps(TrackDirection direction, string script, string heard, float filled)
    {
        var slider = Control<Slider>(0, 0, 100, 10);
        (slider.Max, slider.Min, slider.WholeNumbers, slider.Direction) = (20, 10, true, direction);
        slider.Fill = Box<RectTransform>(0, 0, 0, 10, slider);
        slider.Changed.Add(value => _heard.Add($"{value}"));

        Play(script);

        // One whole step is 10 wide: 33 gives 13, 61 gives 16, 62 gives 16 again and is not
        // reported, and 500 is held at 20. From the right, 33 gives 16.7, which rounds to 17 and
        // fills 70. The height of 90 lies off the slider, yet the drag goes on.
        Assert.Equal((heard, filled), (string.Join(' ', _heard), MathF.Round(slider.Fill.Size.X)));
    }

    [Theory]
    [InlineData("click 10 110; click 10 70", "b", "1")]
    [InlineData("click 10 110; click 700 70; click 10 70", "", "")]
    [InlineData("click 10 110; key Escape; click 10 110; click 10 90", "a", "0")]
    public void A_dropdown_opens_above_its_neighbours_and_closes_again(string script, string caption, string heard)
    {
        var dropdown = Control<Dropdown>(0, 100, 100, 20);
        dropdown.Caption = Label("", 100, 20, dropdown);
        dropdown.Panel = Box<ColumnLayout>(0, -100, 100, 100, dropdown).RectTransform;
        // The model for the list's entries; it lives in the panel and must be its only child again
        // after closing.
        dropdown.Item = Control<Toggle>(0, 0, 100, 20, dropdown.Panel);
        Label("", 100, 20, dropdown.Item);
        dropdown.Panel.Owner.Active = false;
        // Covers the same area as the panel and is added later, so clicks reach the entries only
        // if the open panel lies above it.
        Box<Image>(0, 0, 100, 100);
        (dropdown.Options, dropdown.Index) = (["a", "b", "c"], -1);
        dropdown.Changed.Add(index => _heard.Add($"{index}"));

        // A click at 110 opens the list. Entries are 20 high from the panel's top at 100, so 90
        // hits a and 70 hits b. A click far outside or Escape closes it without a choice.
        Play(script);

        Assert.Equal((caption, heard, false), (dropdown.Caption.Content, string.Concat(_heard), dropdown.Panel.Owner.Active));
        Assert.Equal(1, dropdown.Panel.ChildCount);

        dropdown.Open();
        // Copied while open, the copy must come out closed, with its panel hidden and without the
        // entries made for the open list.
        Dropdown copy = EngineObject.Copy(dropdown, Canvas.Transform);
        Step();
        Assert.Equal((false, false, 1), (copy.IsOpen, copy.Panel!.Owner.Active, copy.Panel.ChildCount));
    }
}
