/*
 * Checks guide targets, lockable menu entries, delayed hints and a drag tool by the events they
 * send and the look they leave. The constructor listens to six SystemGuide events and notes them
 * in one list, to which the tests add their own callbacks, so a single string shows both what
 * happened and in which order. Heard returns that string and empties the list, so a check covers
 * what came since the last one. Target and Entry set up their components on inactive objects and
 * then switch these on, because enabling already acts on the settings.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using static GuideTriggerItem.GuideTriggerType;

namespace Client.Tests;

public sealed class GuideTests : WidgetTest
{
    private readonly List<string> _heard = [];

    public GuideTests()
    {
        // An int argument is written behind the name, so "UnOpenTip 7" also proves that the right
        // entry sent it.
        foreach (string name in (string[])["Active", "Unactive", "ActiveModule", "UnOpenTip", "ActionOpen", "UnActiveModule"])
            EventCenter.AddListener("SystemGuide" + name, argument => _heard.Add(argument is int id ? $"{name} {id}" : name));
    }

    [Theory]
    [InlineData(OnEnable, true, "enabled")]
    [InlineData(OnEnableDelayTime, true, "enabled, later")]
    [InlineData(TriggerByThemSelf, true, "asked")]
    [InlineData(TriggerByThemSelfAndDelayTime, true, "asked, later")]
    [InlineData(OnEnableDontAutoNext, true, "")]
    [InlineData(OnEnableDelayTime, false, "")]
    [InlineData(TriggerByThemSelf, false, "")]
    public void A_target_fires_as_its_type_says_and_always_when_forced(GuideTriggerItem.GuideTriggerType type, bool guides, string expected)
    {
        // Has to be set before Target, which enables the item and may make it fire at once.
        SystemGuideManager.isActiveGuide = guides;
        GuideTriggerItem item = Target(type);
        string when = FiresAfter("enabled");
        item.StartCheckByThemSelf();
        // Joins the results of both phases, so an item that fired on enabling and again on being
        // asked would give a longer string and fail.
        Assert.Equal(expected, when + FiresAfter("asked"));

        // Forcing works even while guides are off, but disabling the item then sends no Unactive.
        item.TriggerImmeaditely();
        item.IsEnabled = false;
        Assert.Equal(guides ? "Active, Unactive" : "Active", Heard());

        string FiresAfter(string cause)
        {
            // Brackets a delay of half a second: silent up to 0.48 s, heard by 0.52 s.
            Pass(0.48);
            string early = Heard();
            Pass(0.04);
            return early != "" ? cause : Heard() != "" ? cause + ", later" : "";
        }
    }

    [Theory]
    [InlineData(false, "Unactive, Active")]
    [InlineData(true, "Unactive")]
    public void A_delayed_target_fires_when_disabled_but_not_when_destroyed(bool isDestroyed, string expected)
    {
        GuideTriggerItem item = Target(OnEnableDelayTime);
        // Disabling sends Unactive at once, yet the delayed Active still follows, so the wait must
        // outlive the disabling. Destroying the item has to end it.
        item.Owner.Active = false;
        if (isDestroyed)
            EngineObject.Destroy(item.Owner);
        Pass(1);
        Assert.Equal(expected, Heard());
    }

    [Fact]
    public void Only_the_latest_hook_hears_a_click_and_only_one()
    {
        // This type waits to be asked, so enabling it adds nothing to the list.
        var (item, earlier, button) = (Target(TriggerByThemSelf), Put<Button>(), Put<Button>());
        item.AddListener(earlier, () => _heard.Add("earlier"));
        item.AddListener(button, () => _heard.Add("hook"));
        earlier.Clicked.Invoke();
        Assert.Empty(_heard);

        button.Clicked.Invoke();
        // The second click must find the hook gone.
        button.Clicked.Invoke();
        Assert.Equal("hook", Heard());
    }

    [Fact]
    public void A_locked_entry_reports_clicks_and_an_opened_one_acts()
    {
        (GuideActionModeItem entry, Image face) = Entry();
        var normal = face.Material;
        // The callback is given the state that is being left: -1 before the first lock, then 2 on
        // opening, then -1 again, because a repeated RemoveIniteState still reports.
        entry.OnSystemStateChanged = state => _heard.Add($"was {state}");
        entry.AddControllClickBtnListener(() => _heard.Add("entered"));
        entry.SetIniteState(2);
        Mouse("click");
        Assert.Equal("ActiveModule, was -1, UnOpenTip 7", Heard());
        Assert.NotEqual(normal, face.Material);

        entry.RemoveIniteState();
        Mouse("click");
        entry.RemoveIniteState();
        Assert.Equal((normal, true), (face.Material, entry.HadOpened));
        // DestroyNow acts at once, so UnActiveModule is in the list without a further frame.
        EngineObject.DestroyNow(entry.Owner);
        Assert.Equal("was 2, ActionOpen 7, entered, was -1, UnActiveModule 7", Heard());
    }

    [Fact]
    public void An_entry_that_is_locked_or_opened_behind_another_page_has_its_look_when_it_is_shown()
    {
        (GuideActionModeItem entry, Image face) = Entry();
        var normal = face.Material;
        foreach (bool isLocked in new[] { true, false })
        {
            // The state changes while the entry is inactive, so the look must be applied or taken
            // back by the time it is active again.
            entry.Owner.Active = false;
            if (isLocked)
                entry.SetIniteState(0);
            else
                entry.RemoveIniteState();
            entry.Owner.Active = true;
            Assert.Equal(isLocked, face.Material != normal);
        }
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 1)]
    [InlineData(0, 2)]
    [InlineData(0, 1, true)]
    public void An_entry_that_was_locked_in_two_ways_opens_with_its_whole_look(int first, int second, bool isHiddenMeanwhile = false)
    {
        (GuideActionModeItem entry, Image face) = Entry();
        // The figure starts with a grey material of its own. Opening must give back exactly that
        // one, not a default.
        var figure = Put<SkeletonGraphic>(parent: face);
        (entry.targetSceneObjectSpine1, figure.Material) = (figure.Owner, UiShaders.NewMaterial(UiShaders.Grey));
        var normal = (face.Material, figure.Material);

        entry.SetIniteState(first);
        entry.Owner.Active = !isHiddenMeanwhile;
        entry.SetIniteState(second);
        entry.Owner.Active = true;
        // State 1 hides the face and leaves the figure moving; 0 and 2 keep the face and freeze
        // the figure. The second lock must replace the look of the first, not add to it.
        Assert.Equal((second != 1, second != 1), (face.Owner.Active, figure.IsFrozen));
        // After two locks the materials must be those from before the first, so the second lock
        // may not save a locked look as the normal one.
        entry.RemoveIniteState();
        Assert.Equal((true, false, normal), (face.Owner.Active, figure.IsFrozen, (face.Material, figure.Material)));
    }

    /// <summary>
    /// With a wait of 2 s and a fade of 0.5 s, 1.0 falls into the wait, 2.2 into the fade, and null
    /// lets the hint come.
    /// </summary>
    [Theory]
    [InlineData(1.0, 0)]
    [InlineData(2.2, 0)]
    [InlineData(null, 1)]
    public void A_hint_fades_in_after_its_wait_unless_it_is_called_off(double? calledOffAfter, float alpha)
    {
        var show = Make<GuideItemShow>();
        CanvasGroup hint = show.targetObj = Put<CanvasGroup>();
        show.Deactive();
        show.SetWaitShowTimeAndFadeInTime(2, 0.5f);
        show.Fade();
        Pass(calledOffAfter ?? 1.9);
        // A comparison with null is false, so the uninterrupted case expects the hint to be still
        // off at 1.9 s.
        Assert.Equal(calledOffAfter > 2, hint.Owner.Active);

        if (calledOffAfter != null)
            show.Deactive();
        // 1.9 + 0.65 is 2.55 s, just past the end of the fade at 2.5 s.
        Pass(calledOffAfter == null ? 0.65 : 3);
        Assert.Equal((alpha, alpha > 0), (hint.Alpha, hint.Owner.Active));
    }

    [Fact]
    public void A_hint_does_not_come_for_a_guide_that_went_before_it_was_shown()
    {
        var show = new SceneObject { Active = false }.Add<GuideItemShow>();
        CanvasGroup hint = show.targetObj = Put<CanvasGroup>();
        hint.Owner.Active = false;
        show.SetWaitShowTimeAndFadeInTime(0.2f, 1);
        // The hint is a separate object that outlives the guide, so a wait left over from this
        // call would switch it on after 0.2 s.
        show.Fade();
        EngineObject.Destroy(show.Owner);
        Pass(0.5);
        Assert.False(hint.Owner.Active);
    }

    [Fact]
    public void The_layout_tool_tells_how_far_the_hand_was_dragged()
    {
        var root = Put<GuideTestDragItem>();
        root.Owner.Add<Image>();
        root.Owner.Active = false;
        var tool = root.Owner.Add<GuideTestControll>();
        (tool.handDragItem, root.Owner.Active) = (root, true);

        Mouse("down", 20, 20);
        Mouse("move", 40, 20);
        Mouse("move", 70, 60);
        Mouse("up", 70, 60);
        List<string> labels = [];
        tool.DebugLabels(labels);
        // The distance runs from the press at (20, 20) to the release at (70, 60), not from the
        // move in between.
        Assert.Equal($"手拖拽后坐标-原始坐标：{new Vector3(50, 40, 0)}", labels[5]);
    }

    private static GuideTriggerItem Target(GuideTriggerItem.GuideTriggerType type)
    {
        var item = new SceneObject { Active = false }.Add<GuideTriggerItem>();
        (item.currentTriggerType, item.Owner.Active) = (type, true);
        return item;
    }

    private (GuideActionModeItem, Image) Entry()
    {
        SceneObject root = Put<CanvasGroup>().Owner;
        root.Active = false;
        var (entry, face) = (root.Add<GuideActionModeItem>(), Put<Image>(parent: root.Transform));
        (entry.SystemIniteId, entry.SystemControllObj, entry.SystemControllClickBtn) = (7, face.Owner, face.Owner.Add<Button>());
        root.Active = true;
        return (entry, face);
    }

    private string Heard()
    {
        string heard = string.Join(", ", _heard);
        _heard.Clear();
        return heard;
    }
}
