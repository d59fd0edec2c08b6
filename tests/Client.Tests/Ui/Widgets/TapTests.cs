/*
 * Taps small widgets with a simulated pointer and checks what they do, or that something in front
 * keeps the tap from them. Each test builds its own objects, sends Mouse or Drag, and lets time
 * pass where the widget is animated. Where a widget reports a tap by a callback, _taps counts it,
 * so a tap that got through twice would show as well.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The small widgets that answer a tap.</summary>
public sealed class TapTests : WidgetTest
{
    private int _taps;

    [Fact]
    public void A_panel_ignores_presses_while_it_pops_in_and_then_closes_at_the_briefest_tap()
    {
        var panel = Put<TapShowItem>();
        panel.Show(null);
        // Comes straight after Show, while the panel is still popping in, so it must not close it.
        Drag(new Vector2(300, 300));
        Pass(1);
        Assert.True(panel.Owner.Active);

        Mouse("click", 300, 300);
        Pass(1);
        Assert.False(panel.Owner.Active);
    }

    [Fact]
    public void A_tag_is_let_down_to_its_window_answers_there_and_can_be_pulled_up_on_the_way()
    {
        Screen.SetSize(1334, 750, fullScreen: false);
        RectTransform template = Put<RectTransform>(x: 900);
        Put<Image>(height: 40, parent: template).Owner.Add<Button>().Name = "Tag";
        var anchor = Put<RectTransform>().Owner;
        // Off until template and offset are set, so that the anchor starts with both.
        anchor.Active = false;
        var tag = anchor.Add<HangTagAnchor>();
        tag.Template = template.Owner;
        tag.ShowOffsetY = 20;
        anchor.Active = true;
        tag.Init(new Rect(0, 0, 600, 500), () => _taps++);
        var rope = (RectTransform)anchor.Transform.Child(0);

        tag.RunRoutine(tag.ShowTag(delay: 0.2f));
        Pass(1);
        // The window leaves (750 - 500) / 2 = 125 above it on the screen, and ShowOffsetY adds 20.
        Assert.Equal(145, rope.SizeDelta.Y);
        rope.GetBelow<Button>()!.Clicked.Invoke();
        Assert.Equal(1, _taps);

        tag.RunRoutine(tag.ShowTag(delay: 0));
        // Hiding starts in the same frame as showing and has to win over it. The rope then ends at
        // minus the tag's height of 40.
        tag.RunRoutine(tag.HideTag());
        Pass(1);
        Assert.Equal(-40, rope.SizeDelta.Y);
    }

    [Theory]
    [InlineData(25, 0)]
    [InlineData(75, 1)]
    public void A_click_on_the_clear_half_of_a_button_passes_through(float x, int taps)
    {
        Image face = Put<Image>();
        // Four of the eight columns are nearly clear. On a face 100 wide a click at 25 meets alpha
        // 0.05 and one at 75 meets 0.2, so the limit must lie between them.
        face.Sprite = new Sprite(Painted(8, (column, _) => Color.White.WithAlpha(column < 4 ? 0.05f : 0.2f)));
        face.Owner.Add<ButtonTest>().Owner.Add<Button>().Clicked.Add(() => _taps++);

        Mouse("click", x);

        Assert.Equal(taps, _taps);
    }

    [Theory]
    [InlineData("nothing", 1)]
    [InlineData("its own child", 0)]
    [InlineData("a graphic", 0)]
    [InlineData("a collider of the interface", 0)]
    public void An_object_in_the_scene_is_tapped_unless_something_shields_it(string inFront, int taps)
    {
        // The box lies straight ahead of the scene's camera, so the middle of the screen hits it.
        var middle = new Vector2(Screen.Width, Screen.Height) / 2;
        Global.Camera = Make<Camera>();
        var helper = BoxAt(new Vector3(0, 0, 10)).Add<RaycastHelper>();
        helper.IsBlockedByAll = true;
        helper.IsBlockedByUi = true;
        helper.OnClick = () => _taps++;

        // It looks at another part of the world than the scene's camera does.
        var uiCamera = Make<Camera>();
        uiCamera.Transform.Position = new Vector3(500, 0, 0);
        Global.uiCamera = uiCamera;

        // Each obstacle is nearer than the target, at depth 5 against 10, or drawn over the
        // middle. Even a child of the target blocks it.
        if (inFront == "its own child")
            BoxAt(new Vector3(0, 0, 5)).Transform.SetParent(helper.Transform);
        else if (inFront == "a graphic")
            Put<Image>(middle.X - 50, middle.Y - 50);
        else if (inFront == "a collider of the interface")
            BoxAt(new Vector3(500, 0, 5)).LayerName = "UI";

        Drag(middle);

        Assert.Equal(taps, _taps);
    }

    private static SceneObject BoxAt(Vector3 position)
    {
        var box = Make<Collider>();
        box.Shape = ColliderShape.Box;
        box.Transform.Position = position;
        return box.Owner;
    }
}
