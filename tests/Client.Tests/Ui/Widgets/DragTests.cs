/*
 * Moves the pointer, touches or the acceleration and compares where widgets end up and what they
 * announce. Callbacks write short words into _heard, so one comparison covers both the calls and
 * their order. Grabbable puts a draggable component on an image, Drawer sets up a sliding panel
 * with its companion, and XOf reads a position. Drag goes through the points it is given one after
 * another, and many tests depend on the last step as well as on the whole distance. Widgets are
 * 100 wide unless told otherwise, which the expected positions rely on.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The widgets that are dragged, drawn on or shaken.</summary>
public sealed class DragTests() : WidgetTest("levelpropelmapitem/12")
{
    private readonly List<string> _heard = [];

    [Fact]
    public void A_group_tells_what_the_dragged_element_meets_and_forgets_the_last_target()
    {
        var group = Put<UIDragCollisionDetectGroup>();
        // X, A and B stand at 0, 200 and 400, each 100 wide, so there is a gap of 100 between
        // neighbours.
        foreach ((int place, string name) in ((string[])["X", "A", "B"]).Index())
            Grabbable<UIDragCollisionDetectItem>(x: 200 * place, parent: group).Name = name;

        group.InitColliderFunction();
        Listen(group.OnCollideEnter, "enter");
        Listen(group.OnCollideStay, "stay");
        Listen(group.OnCollideExit, "exit");
        Listen(group.OnDragPerform, "drop");
        Listen(group.OnDragCancel, "cancel");
        Listen(group.OnItemClick, "click");
        group.SetDragPerformFirstCallBack((_, _) => _heard.Add("first"));
        group.Init();
        // The second call is deliberate: if it registered the handlers again, entries would appear
        // twice in the list.
        group.Init();

        // The pointer at 150 brings X up to A, at 430 X has left A and lies over B, and at 440 it
        // is still there when it is dropped.
        Drag(new(50, 50), new(70, 50), new(150, 50), new(430, 50), new(440, 50));
        // A is pulled to an empty place, so it is cancelled without a partner. A name after
        // "cancel A" would mean that B from the drag before was still remembered.
        Drag(new(250, 50), new(250, 70), new(250, 300));
        // This drag of one unit and the click after it add a single entry between them, "click A",
        // and no second cancel.
        Drag(new(250, 280), new(251, 280));
        Mouse("click", 250, 280);

        Assert.Equal(["enter XA", "exit XA", "enter XB", "stay XB", "first", "drop XB", "cancel A", "click A"], _heard);

        void Listen(Signal<UIDragCollisionDetectItem, UIDragCollisionDetectItem?>? signal, string what) =>
            signal!.Add((dragged, other) => _heard.Add($"{what} {dragged.Name}{other?.Name}"));
    }

    /// <summary>
    /// The map may move by half of what it is wider than the frame of 1000: 1200 gives 100, and
    /// zoomed by 1.5 it is 1800 and gives 400. A map of 800 fits and stays at 0. A width of 4000
    /// would allow 1500, but a delta of 600 on a canvas scaled by 2 is only 300.
    /// </summary>
    [Theory]
    [InlineData(1200, 1, 1, 100)]
    [InlineData(1200, 1.5f, 1, 400)]
    [InlineData(800, 1, 1, 0)]
    [InlineData(4000, 1, 2, 300)]
    public void A_map_stays_under_the_pointer_and_inside_its_frame(float width, float zoom, float canvasScale, float expected)
    {
        Canvas.ScaleFactor = canvasScale;
        RectTransform frame = Put<Image>(width: 1000).RectTransform;
        // Starting at minus half the width puts the middle of the map at 0, so the result is the
        // distance moved.
        var road = Put<DragMe>(x: -width / 2, width: width);
        var field = Put<UISealCopyLimit>(x: -width / 2, width: width);
        road.calcParentWidth = field.calcParentWidth = frame;
        road.Transform.LocalScale = field.Transform.LocalScale = new Vector3(zoom);

        road.OnDrag(new PointerEvent { Delta = new Vector2(600, 0) });
        field.OnDrag(new PointerEvent { Delta = new Vector2(-600, 0) });

        Assert.Equal((expected, -expected), (XOf(road), XOf(field)));
    }

    [Fact]
    public void An_item_of_the_map_loads_when_it_comes_into_view_and_a_tap_prefers_its_tagged_object()
    {
        ShipAsset("LevelPropelMapItem/12/Chapter_12", () =>
        {
            Collider ground = Make<Collider>(name: "Ground");
            Collider lantern = Make<Collider>(ground.Transform, "Lantern");
            ground.Size = lantern.Size = new Vector3(100);
            lantern.Owner.Tag = "Tag1";
            return ground.Owner;
        });
        var map = Put<DragMe>();
        // Placed left of the view, so that a whole second passes without loading or fading in.
        var place = Put<CanvasGroup>(x: -300, parent: map);
        place.Name = "12";
        map.itemList = [place.Owner.Add<UIMapItemFadeInLoad>()];
        map.clickAreaCallBack = tapped => _heard.Add(tapped.Name);
        map.isMove = true;
        Pass(1);
        Assert.Equal((0, 0), (place.Alpha, place.Transform.ChildCount));

        place.Transform.Position = new Vector3(50, 50, 0);
        StepWhileWorkRuns(until: () => place.Transform.ChildCount > 0);
        // Gives the fade time to reach full alpha after the content has arrived.
        Pass(0.6);
        // Ground and Lantern share the same spot and size, and the tagged one is the one reported.
        // The drag that follows ends over the item too, but must not count as a tap.
        Mouse("click");
        Drag(new(300, 50), new(50, 50));

        Assert.Equal((1, 1), (place.Alpha, place.Transform.ChildCount));
        Assert.Equal(["Lantern"], _heard);
    }

    /// <summary>
    /// The drawer starts at 100 and needs more than 20 to snap. Going to -60 and back to -30 ends
    /// with a step to the right, so it returns to 100. Exactly 20 is too little: the panel stays at
    /// 80, its companion at -20, and nothing is told. With -90 twice the last step is empty, and
    /// the direction before it counts.
    /// </summary>
    [Theory]
    [InlineData(-60, -30, 100, 0, "1")]
    [InlineData(-30, -60, -100, -200, "-1")]
    [InlineData(-15, -20, 80, -20, "")]
    [InlineData(-90, -90, -100, -200, "-1")]
    public void A_drawer_snaps_by_the_last_step_of_a_drag_that_was_long_enough(int first, int last, int panelX, int companionX, string told)
    {
        (_, Image panel, Image companion) = Drawer();

        Drag(new(150, 50), new(150 + first, 50), new(150 + last, 50));
        Pass(0.3);

        Assert.Equal((panelX, companionX, told), (XOf(panel), XOf(companion), string.Concat(_heard)));
    }

    [Fact]
    public void A_drawer_that_is_still_sliding_obeys_the_hand_and_a_new_page()
    {
        (PanelDragControl drawer, Image panel, Image companion) = Drawer();
        drawer.OnClickEnd(-1, null);
        // Takes hold of the panel in the middle of its slide. The range check below proves that it
        // had not arrived yet, and from there it must follow the pointer by exactly 15.
        Mouse("down", 150);
        float sliding = XOf(panel);
        InputFeed.MouseMove(new Vector2(165, 50));
        Step();
        Assert.InRange(sliding, -99, 99);
        Assert.Equal(sliding + 15, XOf(panel), 0.01f);

        // A touch too short to snap lets it slide on.
        InputFeed.MouseUp(new Vector2(165, 50));
        Pass(0.3);
        Assert.Equal((-100, -200), (XOf(panel), XOf(companion)));

        // Sends the panel to the right and turns it round one step later, so the new page has to
        // replace a slide that is running.
        drawer.OnClickEnd(1, null);
        Step();
        drawer.SetDirPage(-1);
        Pass(0.3);
        Assert.Equal((-100, -200), (XOf(panel), XOf(companion)));
    }

    /// <summary>
    /// The knob's middle starts at 50, 50 and the pointer travels 200 to the right and 60 down,
    /// which gives 250, -10 without limits. The bounds of 80 and 20 cut that off, and the kinds for
    /// one axis leave the other at 50.
    /// </summary>
    [Theory]
    [InlineData(typeof(UIDragCollisionDetectItem), 250, -10)]
    [InlineData(typeof(RestrictDraging), 80, 20)]
    [InlineData(typeof(RestrictXDraging), 80, 50)]
    [InlineData(typeof(RestrictYDraging), 50, 20)]
    [InlineData(typeof(ImageMove), 250, -10)]
    [InlineData(typeof(GuideTestDragItem), 250, -10)]
    public void A_knob_follows_the_pointer_as_far_as_its_kind_allows(Type kind, float x, float y)
    {
        SceneObject knob = Put<Image>().Owner;
        knob.Add(kind);
        knob.Get<RestrictDraging>()?.SetMin(20, 20);
        knob.Get<RestrictDraging>()?.SetMax(80, 80);
        knob.Get<RestrictXDraging>()?.SetMax(80);
        knob.Get<RestrictYDraging>()?.SetMin(20);

        Drag(new(70, 70), new(170, 40), new(270, 10));

        Assert.Equal(new Vector2(x, y), ((RectTransform)knob.Transform).AnchoredPosition);
    }

    [Fact]
    public void Each_swipe_turns_one_page_however_long_it_is_and_none_past_the_ends()
    {
        var view = Grabbable<ScrollView>(x: 400);
        // Without inertia, the place of rest comes from turning the page and not from the view
        // gliding on.
        view.Inertia = false;
        view.Content = Put<Image>(width: 300, parent: view).RectTransform;
        view.HorizontalBar = Put<ScrollBar>(y: 300);
        var pages = view.Owner.Add<RecruitMove>();
        pages.go = view.Content.Owner;
        pages.sb = view.HorizontalBar;
        List<float> rests = [];

        // The content of 300 holds three pages of 100 and rests at 150, 50 or -50. The first swipe
        // pulls against the near end, -400 still turns one page, and the fourth pulls against the
        // far end.
        foreach (int travel in (int[])[40, -400, -40, -40, 40])
        {
            Drag(new(450, 50), new(450 + travel / 2, 50), new(450 + travel, 50));
            Pass(1);
            rests.Add(MathF.Round(XOf(view.Content)));
        }

        Assert.Equal([150, 50, -50, -50, 50], rests);
    }

    [Fact]
    public void The_items_of_a_map_are_drawn_from_the_highest_down_and_destroyed_ones_are_passed_over()
    {
        var map = Put<UISealCopyLimit>();
        map.SortingOrderBase = 5;
        Canvas[] items = Array.ConvertAll([10, 30, 40, 20], y => Put<Canvas>(y: y, parent: map));
        Array.ForEach(items, item => map.SetItemInfo(item.Owner));
        // Removes the highest item, at 40. Those left at 30, 20 and 10 get 5, 6 and 7, which reads
        // 7, 5, 6 in the order of the array. The comparison with null below leaves the destroyed
        // one out.
        EngineObject.DestroyNow(items[2].Owner);

        map.DetectionSortByPosY();

        Assert.Equal([7, 5, 6], items.Where(item => item != null).Select(item => item.SortingOrder));
    }

    [Fact]
    public void A_stroke_counts_only_on_the_pad_is_painted_where_it_was_drawn_and_locks_the_pad()
    {
        var pad = Put<RawImage>().Owner.Add<GLBegin>();
        pad.Online.Add(number => _heard.Add($"{number}"));

        Drag(new(200, 51), new(300, 51));
        Pass(1.2);
        Assert.Empty(_heard);

        // The first stroke lies on the pad and locks it, so the one at 21 leaves no paint. The
        // stroke at 51 is found in row 25 of the picture, about two units to a pixel, and 21 would
        // fall on row 10.
        Drag(new(20, 51), new(80, 51));
        Drag(new(200, 51), new(300, 51));
        Drag(new(20, 21), new(80, 21));
        Pass(1.2);

        Texture picture = pad.Get<RawImage>()!.Texture!;
        Assert.Equal(["3"], _heard);
        Assert.Equal((1, 0), (picture.GetPixel(25, 25).A, picture.GetPixel(25, 10).A));
    }

    [Fact]
    public void Only_a_rise_of_the_acceleration_or_the_key_is_a_shake()
    {
        Func<Vector3> before = Device.AccelerationSource;
        var detector = Put<Mobilephoneshake>();
        detector.Canstart();
        bool IsArmedAfter(float x)
        {
            Device.AccelerationSource = () => new Vector3(x, 0, 0);
            Step();
            return detector.isok;
        }

        // A fall from 1 to 0 is no shake, and neither is a rise of 0.8, but the rise of 0.9 to 1.7
        // is one and clears isok.
        bool[] armed = [IsArmedAfter(1), IsArmedAfter(0), IsArmedAfter(0.8f), IsArmedAfter(1.7f)];
        // The source is static, so it is put back before the assertion, which might throw and
        // leave it changed for other tests.
        Device.AccelerationSource = before;
        Assert.Equal([true, true, true, false], armed);

        // The shake above has used up the readiness, so the detector must be armed again before
        // the key can be tried.
        detector.Canstart();
        InputFeed.KeyPress(Mobilephoneshake.ShakeKey);
        Step();
        Assert.False(detector.isok);
    }

    /// <summary>
    /// The corner _o is at 0, 0 and the sides run to _a and _b, so the far corner is at 200, 100.
    /// At height 50 the inside reaches from 50 to 150: 120 is in, 20 is out, and 50 is on the edge
    /// and counts as out.
    /// </summary>
    [Theory]
    [InlineData(120, 50, true)]
    [InlineData(20, 50, false)]
    [InlineData(50, 50, false)]
    public void The_pointer_is_in_a_parallelogram_only_strictly_inside(float x, float y, bool expected)
    {
        var area = Put<PointerInChecker>();
        area._o = Put<Image>(0, 0, 0, 0).Transform;
        area._a = Put<Image>(100, 0, 0, 0).Transform;
        area._b = Put<Image>(100, 100, 0, 0).Transform;

        Mouse("move", x, y);

        Assert.Equal(expected, area.IsPointerIn);
    }

    [Fact]
    public void A_pinch_announces_itself_once_and_stops_at_the_bound()
    {
        var zoom = Put<SimpleScaleWithCallBack>();
        zoom.SetSimpleScaleData(0.5f, 2, isProhibit: false);
        zoom.OnPinchAction = () => _heard.Add("pinch");
        InputFeed.TouchDown(0, new Vector2(100, 100));
        InputFeed.TouchDown(1, new Vector2(200, 100));
        // The fingers start 100 apart, and the first move keeps that distance. The last one makes
        // it 300, three times the start, but the scale stops at 2.
        foreach (int x in (int[])[200, 280, 400])
        {
            InputFeed.TouchMove(1, new Vector2(x, 100));
            Step();
        }

        Assert.Equal(["pinch"], _heard);
        Assert.Equal(new Vector3(2), zoom.Transform.LocalScale);
    }

    /// <summary>
    /// Reads the middle of a widget and not its left edge: one put at 0 with a width of 100 gives
    /// 50.
    /// </summary>
    private static float XOf(Component widget) => ((RectTransform)widget.Transform).AnchoredPosition.X;

    /// <summary>At its right end, where the panel stands at 100 and its companion at 0. At the left one that is −100 and −200.</summary>
    private (PanelDragControl Drawer, Image Panel, Image Companion) Drawer()
    {
        var drawer = Grabbable<PanelDragControl>(x: 100);
        var panel = Put<Image>(y: 300, width: 600);
        var companion = Put<Image>(y: 300);
        // The panel is 600 wide and the frame 400, so the panel can go 100 to either side.
        SceneObject frame = Put<Image>(y: 300, width: 400).Owner;
        drawer.InitDragProperty(1, null, side => _heard.Add($"{side}"), frame, panel.Owner, companion.Owner);
        drawer.dragTriggerDetla = 20;
        drawer.CanDrag = true;
        return (drawer, panel, companion);
    }

    private T Grabbable<T>(float x, Component? parent = null) where T : Component => Put<Image>(x, parent: parent).Owner.Add<T>();
}
