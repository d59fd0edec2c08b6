/*
 * Checks which object gets which pointer events, in what order, and what takes a hit. The
 * constructor sets up triggers whose handlers write their name and the event to the shared list
 * _events; tests play a script and mostly compare that list. Kinds not passed to Listening leave
 * no trace in it.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;
using static Engine.UI.PointerEventKind;

namespace Engine.Tests;

public sealed class PointerTests : ControlTest
{
    private readonly List<string> _events = [];
    private readonly PointerTrigger _list;
    private readonly PointerTrigger _row;

    /// <summary>A list that drags with a row in it; beside it a map that takes everything, and a button that nothing drags.</summary>
    public PointerTests()
    {
        // The list listens for drags and the row for presses, so one press can be split between
        // the two.
        _list = Listening(Control<PointerTrigger>(0, 0, 200, 200, name: "list"), DragBegin, Drag, DragEnd, Scroll);
        _row = Listening(Control<PointerTrigger>(0, 0, 100, 100, _list, "row"), Down, Up, Click);
        // The icon takes hits but has no handler, so its events have to go up to the row.
        Box<Image>(0, 0, 20, 20, _row, "icon");
        Listening(Control<PointerTrigger>(300, 0, 100, 100, name: "map"), Down, Up, Click, DragBegin, Drag, DragEnd);
        Listening(Control<PointerTrigger>(500, 0, 100, 100, name: "button"), Enter, Exit, Down, Up, Click);
        Step();
    }

    /// <summary>
    /// Moving by 6 and 6 still clicks, moving by 11 drags. When the list takes the drag, the row
    /// gets Up at once and no Click; the map handles both itself and still gets a Click if released
    /// above it. A frame without movement adds no Drag, and blur ends a press without a Click.
    /// </summary>
    [Theory]
    [InlineData("click 5 5", "row.Down row.Up row.Click")]
    [InlineData("down 15 15; move 21 21; up 21 21", "row.Down row.Up row.Click")]
    [InlineData("down 50 50; move 50 61; ; move 50 62; up 50 62", "row.Down list.DragBegin row.Up list.Drag list.Drag list.DragEnd")]
    [InlineData("down 150 50; move 700 500; up 700 500", "list.DragBegin list.Drag list.DragEnd")]
    [InlineData("down 310 50, up 390 50", "map.Down map.DragBegin map.Drag map.Up map.Click map.DragEnd")]
    [InlineData("down 310 50; up 450 50", "map.Down map.DragBegin map.Drag map.Up map.DragEnd")]
    [InlineData("down 550 50; move 650 50; up 650 50", "button.Enter button.Down button.Exit button.Up")]
    [InlineData("down 550 50; move 650 50; up 550 50", "button.Enter button.Down button.Exit button.Enter button.Up button.Click")]
    [InlineData("touch 550 50; lift 550 50", "button.Enter button.Down button.Up button.Click button.Exit")]
    [InlineData("down 50 50; touch 310 50; up 50 50; lift 310 50", "row.Down map.Down row.Up row.Click map.Up map.Click")]
    [InlineData("down 50 50; blur", "row.Down row.Up")]
    [InlineData("move 5 5, wheel 0 -1", "list.Scroll")]
    public void Events_come_in_order_and_belong_to_the_press(string script, string expected)
    {
        Play(script);

        Assert.Equal(expected, string.Join(' ', _events));
    }

    [Fact]
    public void A_failing_filter_is_logged_and_lets_the_pointer_through()
    {
        int clicks = 0;
        Control<Button>(0, 0, 50, 50).Clicked.Add(() => clicks++);
        // Made later, so it lies above the button and would take the touch if its filter did not
        // throw.
        Control<FailingFilter>(0, 0, 50, 50);

        Play("touch 10 10, lift 10 10");

        Assert.Equal(1, clicks);
        Assert.NotEqual(0, TakeErrors("filter failed"));
    }

    [Fact]
    public void A_recycled_row_forgets_its_press_but_the_list_keeps_the_drag()
    {
        Play("down 50 50");
        // Switching the row off and on has to drop its press, so the next release brings neither
        // Up nor Click.
        _row.Owner.Active = false;
        _row.Owner.Active = true;
        Play("up 50 50; down 50 50");
        // The row is gone before the pointer moves by 40, yet the list has to get the whole drag.
        EngineObject.DestroyNow(_row.Owner);
        Play("up 50 90");

        Assert.Equal("row.Down row.Down list.DragBegin list.Drag list.DragEnd", string.Join(' ', _events));
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("takes no pointer", false)]
    [InlineData("group", false)]
    [InlineData("group that is ignored", true)]
    [InlineData("clipped", false)]
    [InlineData("scale 0", false)]
    [InlineData("sorted behind", false)]
    [InlineData("canvas without input", false)]
    public void What_lies_on_top_takes_the_hit_unless_it_is_barred(string change, bool isHit)
    {
        // The cover reaches over 50,50 but its holder does not, so a clip mask on the holder cuts
        // that point off.
        var holder = Box<RectTransform>(0, 0, 10, 10);
        var cover = Box<Image>(0, 0, 100, 100, holder);
        cover.TakesPointer = change != "takes no pointer";
        holder.LocalScale = new Vector3(change == "scale 0" ? 0 : 1, 1, 1);
        holder.Owner.Add<CanvasGroup>().TakesPointers = !change.StartsWith("group");
        cover.Owner.Add<CanvasGroup>().IgnoresParents = change == "group that is ignored";
        holder.Owner.Add<ClipMask>().IsEnabled = change == "clipped";
        if (change is "sorted behind" or "canvas without input")
        {
            // At order -1 the row lies in front; at 1 the cover does, but its canvas has no
            // working input.
            var inner = holder.Owner.Add<Canvas>();
            (inner.OverrideSorting, inner.SortingOrder) = (true, change == "sorted behind" ? -1 : 1);
            holder.Owner.Add<CanvasInput>().IsEnabled = change == "sorted behind";
        }

        Play("click 50 50");

        // Nothing listens on the cover, so an empty list means that it kept the click from the
        // row.
        Assert.Equal(isHit, _events.Count == 0);
    }

    [Fact]
    public void A_failing_handler_ends_only_its_own_call()
    {
        // Added before the second trigger, whose Down and Click must arrive despite the exception.
        _list.Owner.Add<Failing>();
        Listening(_list.Owner.Add<PointerTrigger>(), Down, Click);

        Play("click 150 150");

        ExpectError("on purpose");
        Assert.Equal(["list.Down", "list.Click"], _events);
    }

    private PointerTrigger Listening(PointerTrigger trigger, params PointerEventKind[] kinds)
    {
        foreach (PointerEventKind kind in kinds)
            trigger.Add(kind, _ => _events.Add($"{trigger.Name}.{kind}"));
        return trigger;
    }

    private sealed class Failing : Component, IPointerDown
    {
        public void PointerDown(PointerEvent pointer) => throw new InvalidOperationException("on purpose");
    }

    private sealed class FailingFilter : Component, IPointerFilter
    {
        public bool AcceptsHit(Vector2 screenPoint, Camera? camera) => throw new InvalidOperationException("filter failed");
    }
}
