/*
 * Checks popups, slider panels, the window backdrop and the black mask by running their show and
 * hide routines over controlled time. Show and Hide return enumerators that do nothing until
 * RoutineProxy runs them, and several may overlap on one popup. NewPopup supplies an inactive
 * popup, and Shown turns its scale, alpha or height into one number from 0 to 1, so the same
 * assertions serve several types. The last tests use anchored areas and resize or hide their
 * surroundings to check the place of rest.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class PopupTests : WindowTest
{
    /// <summary>
    /// The half-way value of the fade is 0.707, the sine of 45 degrees; the others are at 0.5 by
    /// then. A hide time of 0 means the popup is gone almost at once.
    /// </summary>
    [Theory]
    [InlineData(PopupType.Scale, 0.45, 0.5, 0)]
    [InlineData(PopupType.Fade, 0.3, 0.707, 0.3)]
    [InlineData(PopupType.Drop, 0.56, 0.5, 0.4)]
    [InlineData(PopupType.Slider, 0.23, 0.5, 0.12)]
    public void A_popup_enters_and_leaves_in_its_time(PopupType type, double showSeconds, double halfWay, double hideSeconds)
    {
        Popup popup = NewPopup(type);
        RoutineProxy.Start(popup.Show());
        // A frame that takes no time shows the starting state before anything has moved.
        Step(1, seconds: 0);
        Assert.Equal(0, Shown(popup), 0.001);
        Pass(showSeconds / 2);
        Assert.Equal(halfWay, Shown(popup), 0.01);
        Pass(showSeconds / 2 + 0.02);
        Assert.Equal(1, Shown(popup), 0.001);

        RoutineProxy.Start(popup.Hide());
        // StepUntil returns the number of frames, each 0.01 seconds long. The upper bound allows
        // about two extra frames.
        Assert.InRange(StepUntil(() => !popup.Owner.Active, seconds: 0.01) * 0.01, hideSeconds - 0.001, hideSeconds + 0.025);
    }

    [Theory]
    [InlineData(PopupType.Fade)]
    [InlineData(PopupType.Drop)]
    [InlineData(PopupType.Slider)]
    public void A_popup_whose_first_picture_takes_long_is_still_seen_to_enter(PopupType type)
    {
        Popup popup = NewPopup(type);
        RoutineProxy.Start(popup.Show());
        // The long first frame must not count towards the entrance, so nothing is shown yet.
        StepMeasured(0.2);
        Assert.Equal(0, Shown(popup));
        // This one frame is longer than the whole entrance of any type tested here, yet it may
        // carry the popup only part of the way.
        StepMeasured(0.6);
        Assert.InRange(Shown(popup), 0.02, 0.6);

        for (int frame = 0; frame < 40; frame++)
            StepMeasured(FrameSeconds);
        Assert.Equal(1, Shown(popup), 0.001);
    }

    [Theory]
    [InlineData(PopupType.Fade)]
    [InlineData(PopupType.Drop)]
    [InlineData(PopupType.Slider)]
    public void A_show_overtakes_a_hide(PopupType type)
    {
        Popup popup = NewPopup(type);
        Make<SliderPanel>(popup.Transform);
        // The routines start 0.05 seconds apart, sooner than any of them can finish. The hide that
        // was overtaken must not switch the popup off when its time would have come.
        foreach (IEnumerator transition in new[] { popup.Show(), popup.Hide(), popup.Show() })
        {
            RoutineProxy.Start(transition);
            Pass(0.05);
        }

        Pass(1);
        Assert.True(popup.Owner.Active);
        Assert.Equal(1, Shown(popup), 0.001);
    }

    [Theory]
    [InlineData(ModalType.NormalType, 0.6, false)]
    [InlineData(ModalType.TransparentType, 0, false)]
    [InlineData(ModalType.NormalHaveClose, 0.6, true)]
    [InlineData(ModalType.TransparentHaveClose, 0, true)]
    [InlineData(ModalType.OnlyTransparentHaveClose, 0, true)]
    public void The_backdrop_dims_and_takes_taps_as_the_top_window_says(ModalType modal, double alpha, bool closes)
    {
        // The lower window can be closed by a tap as well, so a single tap that closed both would
        // show in the name of the current panel.
        string lower = Stage.Add<UIWin>("Lower", win => win.modalType = ModalType.NormalHaveClose);
        string upper = Stage.Add<UIWin>("Upper", win => win.modalType = modal);
        UIWin below = Open(lower), above = Open(upper);
        // The windows share one backdrop, which lies under the top one only.
        Assert.Null(below.GetBelow<Image>());
        Assert.Equal(alpha, above.GetBelow<Image>()!.Color.A, 0.001);

        // Press and release come in separate frames, so that each is handled by a step of its own.
        InputFeed.MouseDown(new Vector2(5));
        Step();
        InputFeed.MouseUp(new Vector2(5));
        Step();

        Assert.Equal(closes ? lower : upper, Manager.CurrentShowPanel());
        Assert.Equal(closes, below.GetBelow<Image>() != null);
    }

    [Theory]
    [InlineData(PanelType.NORMAL)]
    [InlineData(PanelType.DISABLE)]
    public void The_backdrop_returns_when_a_popup_has_left_and_is_made_anew_when_it_was_destroyed(PanelType type)
    {
        string lower = Stage.Add<UIWin>("Lower", win => win.modalType = ModalType.NormalType);
        string upper = Stage.Add<UIWin>("Upper", win => win.modalType = ModalType.NormalType, PopupType.Fade);
        UIWin below = Open(lower);
        Open(upper, type).Close();
        // Longer than the 0.3 seconds a fade takes to leave. The backdrop moves back to the lower
        // window once the popup is gone.
        Pass(0.4);
        Assert.NotNull(below.GetBelow<Image>());

        // The backdrop now belongs to this window and is destroyed with it, so the next Open must
        // make another.
        below.DestroyImmeadity();
        Step();
        Assert.NotNull(Open(upper, type).GetBelow<Image>());
    }

    [Fact]
    public void A_popup_that_is_hidden_while_it_tells_of_its_show_leaves_no_mask()
    {
        using (SceneObject.Authoring())
            Global.assets.blackMask = Make<Image>().Owner;
        Popup popup = NewPopup(PopupType.Scale);
        popup.showBlackMask = true;
        // The hide begins inside the show's own notification. If the show went on to put up its
        // mask afterwards, nothing would take it away.
        popup.OnShow += () => RoutineProxy.Start(popup.Hide());

        RoutineProxy.Start(popup.Show());
        Pass(1);

        Assert.False(popup.Owner.Active);
        Assert.Null(popup.Transform.Parent!.GetBelow<Image>());
    }

    [Fact]
    public void A_popups_black_mask_lies_behind_it_and_goes_with_it()
    {
        using (SceneObject.Authoring())
            Global.assets.blackMask = Make<Image>().Owner;
        Popup popup = NewPopup(PopupType.Fade);
        popup.showBlackMask = true;
        RoutineProxy.Start(popup.Show());
        Pass(0.5);
        // The sibling just before the popup is drawn earlier and so lies behind it.
        Image mask = popup.Transform.Parent!.Child(popup.Transform.SiblingIndex - 1).Get<Image>()!;
        Assert.Equal(BlackMask.Alpha, mask.Color.A, 0.001);

        popup.Owner.Active = false;
        Assert.False(mask.Owner.Active);
        EngineObject.Destroy(popup.Owner);
        Step(2);
        // Compared with == because the variable still holds a reference; the engine's operator
        // reports a destroyed object as null.
        Assert.True(mask == null);
    }

    [Fact]
    public void The_shared_mask_stays_until_all_have_switched_it_off()
    {
        Image image = Make<Image>();
        image.Owner.Add<BlackMask>();
        // The mask counts its users. The first "off" must not take the count below zero: it goes
        // 0, 1, 2, 3, 2, 1. With a count of -1 at the start it would end at 0 and the mask would
        // be gone too early.
        foreach (bool on in new[] { false, true, true, true, false, false })
            BlackMask.Active(on);
        Pass(1);
        Assert.Equal(BlackMask.Alpha, image.Color.A, 0.001);

        BlackMask.Active(false);
        Pass(0.75);
        Assert.Equal((0, false), (image.Color.A, image.IsEnabled));
    }

    [Fact]
    public void The_shared_mask_can_do_without_its_fade()
    {
        Image image = Make<Image>();
        image.Owner.Add<BlackMask>();
        BlackMask.Active(true);
        BlackMask.Active(false);
        Pass(0.5);

        BlackMask.ActiveImmediately(true);
        // The wait shows that no fade left from the earlier calls switches the mask off again.
        Pass(1);
        Assert.Equal((BlackMask.Alpha, true), (image.Color.A, image.IsLive));
        BlackMask.ActiveImmediately(false);
        // No step lies between the call and this check: the mask has to be gone within the call.
        Assert.False(image.IsLive);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_hangs_from_an_edge_comes_to_rest_there_after_a_resize(bool drops)
    {
        RectTransform screen = Make<RectTransform>(), area = Make<RectTransform>(screen);
        screen.SizeDelta = new Vector2(1334, 750);
        (area.AnchorMin, area.AnchorMax) = (Vector2.UnitY, Vector2.UnitY);
        area.AnchoredPosition = new Vector2(0, -30);
        // Kept inactive until the component has its type, so that it wakes up with the right one.
        area.Owner.Active = false;
        Popup? popup = drops ? area.Owner.Add<Popup>() : null;
        popup?.type = PopupType.Drop;
        SliderPanel? panel = drops ? null : area.Owner.Add<SliderPanel>();
        area.Owner.Active = true;

        // The resize comes after waking and before the show. Held by its top edge, the area must
        // come to rest 30 below the new edge, not where the old one was.
        screen.SizeDelta = new Vector2(1334, 1000);
        RoutineProxy.Start(popup?.Show() ?? panel!.Show());
        Pass(1);
        Assert.Equal(-30, area.AnchoredPosition.Y, 0.5);
    }

    [Fact]
    public void A_slider_panel_waits_and_then_comes_down_once()
    {
        RectTransform area = Make<RectTransform>();
        area.SizeDelta = new Vector2(100, 200);
        SliderPanel panel = area.Owner.Add<SliderPanel>();
        RoutineHandle showing = RoutineProxy.Start(panel.Show())!;
        // The first routine is already running, so a second show ends at its first step without
        // moving anything.
        Assert.False(panel.Show().MoveNext());

        Pass(0.2);
        // The panel waits one full height, 200, above its place.
        Assert.Equal(200, area.LocalPosition.Y, 0.1);
        // About 0.23 to 0.25 seconds in frames of 0.01, counted from the end of the 0.2 seconds
        // above.
        Assert.InRange(StepUntil(() => showing.IsDone, seconds: 0.01), 23, 25);
        Assert.Equal(0, area.LocalPosition.Y);
    }

    [Fact]
    public void A_slider_panel_that_is_let_down_out_of_sight_rests_in_its_place()
    {
        RectTransform page = Make<RectTransform>(), area = Make<RectTransform>(page);
        page.Owner.Active = false;
        area.AnchoredPosition = new Vector2(0, -30);
        // The page is inactive, so the panel cannot be seen to move; it must still be at -30 when
        // the page comes back.
        RoutineProxy.Start(area.Owner.Add<SliderPanel>().Show());
        Pass(1);

        page.Owner.Active = true;
        Assert.Equal(-30, area.AnchoredPosition.Y);
    }

    private static Popup NewPopup(PopupType type)
    {
        SceneObject owner = WindowStage.Child(Global.canvas!.Content!.Transform, "Popup").Owner;
        // Switched off before the component is added, so the type and hiding place are set before
        // the popup is first active.
        owner.Active = false;
        Popup popup = owner.Add<Popup>();
        (popup.type, popup.hideAnchoredPosition) = (type, new Vector2(0, 750));
        return popup;
    }

    /// <summary>A frame after one that took so long.</summary>
    private void StepMeasured(double seconds)
    {
        // The clock moves first, so the frame that follows finds this much time gone by.
        Time.Advance(seconds);
        GameLoop.Step();
    }

    /// <summary>
    /// Both moving types start 750 above their place: a height of 750 gives 0, 375 gives 0.5, and 0
    /// gives 1.
    /// </summary>
    private static float Shown(Popup popup) => popup.type switch
    {
        PopupType.Scale => popup.Transform.LocalScale.X,
        PopupType.Fade => popup.canvasGroup.Alpha,
        _ => 1 - popup.Transform.LocalPosition.Y / 750,
    };
}
