/*
 * Feeds hint states to red point listeners and checks which markers light up and what the
 * listeners report. Push sends a mask in which bit n stands for hint type n; complex and custom
 * hints arrive by calls of their own. Entry builds a listener with its button and marker and
 * returns a copy, and Lit writes the markers as a string of "x" and "-". The tests differ mainly
 * in whether an entry exists before or after the push, since it has to follow later changes and
 * also take up a state that is already there.
 */
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;

namespace Client.Tests;

public sealed class RedPointTests : LinkTest
{
    [Fact]
    public void An_entry_is_lit_as_long_as_anything_behind_it_is()
    {
        // The menu has no type of its own to light it, only the additional types 1 and 63 and the
        // custom key "bag".
        UINewMsgHintListener mail = Entry(1), arena = Entry(63), menu = Entry(0, point => point._additionalHintTypes = [1, 63]);
        menu.SetCustomKeyTypesAndAddListener("bag");
        List<uint> sums = [];
        menu.OnNewMsgHintChanged = sums.Add;
        (Action Change, string Lit)[] steps =
        [
            (() => Push(0b10), "x-x"),
            (() => Push(0b10), "x-x"),
            (() => Push(0b10 | 1ul << 63), "xxx"),
            (() => NewMsgHintDataPopulator.PopulateCustomHintData("bag", 5), "xxx"),
            (() => Push(0), "--x"),
            (() => NewMsgHintDataPopulator.PopulateCustomHintData("bag", 0), "---"),
        ];

        foreach ((Action change, string lit) in steps)
        {
            change();
            Assert.Equal(lit, Lit(mail, arena, menu));
        }

        // The repeated push reports nothing. Two lit types and 5 from the bag make 7. Clearing the
        // mask takes the types off one at a time, 7 to 6 to 5, so one push can cause several
        // calls.
        Assert.Equal([1u, 2, 7, 6, 5, 0], sums);
    }

    [Fact]
    public void A_complex_hint_counts_as_one()
    {
        UINewMsgHintListener point = Entry(1024);

        // A type of 1024 has no bit in a 64-bit mask and comes as a complex hint. Its parameter of
        // 9 is not added up: the hint counts as 1.
        Global.userData.ParseNewMsgHintInfoNotify(new() { NewComplexHints = { new() { HintType = 1024, Param1 = 9 } } });

        Assert.Equal(("x", 1u), (Lit(point), point.GetCurrentHintKeyValue()));
    }

    [Theory]
    [InlineData(0u, "x")]
    [InlineData(9u, "-")]
    [InlineData(10u, "x")]
    public void A_point_waits_for_its_campaign_level(uint level, string lit)
    {
        // The entry asks for level 10, so 9 stays dark and 10 is lit. A level of 0 does not hold
        // the point back.
        G.S.DataSystem.Set("campaign_Id", level);
        // Pushed before the entry exists, so the entry must read the current state when it starts.
        Push(0b10);

        Assert.Equal(lit, Lit(Entry(1, point => (point.checkCampaginCondition, point.campaginCondition) = (true, 10))));
    }

    [Fact]
    public void A_replaced_type_and_a_destroyed_listener_hear_nothing()
    {
        UINewMsgHintListener moved = Entry(3), gone = Entry(3);
        gone.OnNewMsgHintChanged = _ => Assert.Fail("A destroyed listener was called.");
        // The new type replaces the old one: a push for 3 must no longer light this entry, but one
        // for 7 must.
        moved.SetEnumTypeKeyAndAddListener(7);
        EngineObject.DestroyNow(gone.Owner);

        Push(1 << 3);
        Assert.Equal("-", Lit(moved));
        Push(1 << 7);
        Assert.Equal("x", Lit(moved));
    }

    [Fact]
    public void A_click_marks_only_a_lit_main_type_as_read()
    {
        LogIn();
        // With bit 1 set, the first entry is dark, the second is lit only through an additional
        // type, and the third through its main type. Only the third may send a request.
        UINewMsgHintListener[] points = [Entry(2), Entry(0, point => point._additionalHintTypes = [1]), Entry(1)];
        Push(0b10);

        Array.ForEach(points, point => point._buttonMarkAsRead!.Clicked.Invoke());
        Run(1);

        Assert.Equal(1u, ((NewMsgHintMarkAsReadReq)Assert.Single(Calls<NewMsgHintMarkAsReadReq>()).Request).HintType);
    }

    [Fact]
    public void A_listener_that_was_never_active_is_silent_after_its_end()
    {
        // The object is inactive from the start, so its clean-up cannot depend on it ever having
        // been active.
        var spare = new SceneObject("Spare row") { Active = false }.Add<UINewMsgHintListener>();
        spare.SetCustomKeyAndAddListener("bag");
        spare.OnNewMsgHintChanged = _ => Assert.Fail("A destroyed listener was told.");
        EngineObject.Destroy(spare.Owner);
        Step();

        NewMsgHintDataPopulator.PopulateCustomHintData("bag", 5);
        Assert.Null(spare.OnNewMsgHintChanged);
    }

    [Fact]
    public void The_marker_takes_the_picture_of_its_kind()
    {
        var art = new BundleWriter("artres/common");
        art.AddFile("hongdian", "sprite", new Texture(8, 8).EncodePng());
        // The only picture 24 wide, which lets the last assertion tell that the marker took its
        // size from it.
        art.AddFile("point_new", "sprite", new Texture(24, 8).EncodePng());
        art.AddFile("star", "sprite", new Texture(8, 8).EncodePng());
        BundleTest.ShipBundle(art.Name, BundleTest.Enciphered(art.Name, art.ToBytes()));
        UINewMsgHintListener point = Entry(1, point => point._msgHintType = MsgHintType.NormalRedPoint);
        Image marker = point._objHintImage!.Get<Image>()!;

        Push(0b10);
        StepUntil(() => marker.Sprite?.Name == "hongdian");
        // Both changes fall in one frame. A late load of the first picture must not replace the
        // second.
        point.RefreshNewMsgHintType(MsgHintType.NewPoint);
        point.RefreshNewMsgHintType(MsgHintType.NormalRedPoint);
        Step(10);
        Assert.Equal("hongdian", marker.Sprite!.Name);
        point.RefreshNewMsgHintType(MsgHintType.NewPoint);
        // The custom kind keeps the picture that is showing, and the load just asked for must not
        // come through after it.
        point.RefreshNewMsgHintType(MsgHintType.CustomPoint);
        Step(10);
        Assert.Equal("hongdian", marker.Sprite!.Name);
        // Set from outside while the kind is custom; the inspection below has to leave this
        // picture in place.
        GraphicSetter.SetImageBySetter("ArtRes/Common/star", marker);
        point.ActiveInspection();
        StepUntil(() => marker.Sprite?.Name == "star");
        point.RefreshNewMsgHintType(MsgHintType.NewPoint);
        StepUntil(() => marker.Sprite?.Name == "point_new");

        Assert.Equal(24, marker.RectTransform.Rect.Width);
    }

    private static void Push(ulong mask) => Global.userData.ParseNewMsgHintInfoNotify(new() { NewBoolHints = mask });

    private static string Lit(params UINewMsgHintListener[] points) =>
        string.Concat(points.Select(point => point._objHintImage!.Active ? 'x' : '-'));

    /// <summary>A button with a red point, copied from a template.</summary>
    private static UINewMsgHintListener Entry(int type, Action<UINewMsgHintListener>? author = null)
    {
        UINewMsgHintListener point;
        // The fields are filled before the copy is made, so the copy starts with its type, button
        // and marker in place.
        using (SceneObject.Authoring())
        {
            point = Make<UINewMsgHintListener>();
            (point._hintType, point._msgHintType) = (type, MsgHintType.CustomPoint);
            (point._buttonMarkAsRead, point._objHintImage) = (point.Owner.Add<Button>(), Make<Image>(point.Transform).Owner);
            author?.Invoke(point);
        }

        return EngineObject.Copy(point.Owner).Get<UINewMsgHintListener>()!;
    }
}
