/*
 * Brings a widget into some used state, copies it with EngineObject.Copy and checks that the copy
 * works by itself. The danger is the same throughout: a copy may take over a passing state of its
 * model, such as grey, shrunken or half faded, and treat it as its normal one. Tests therefore
 * change the model first, copy in the middle of that state, and then use or inspect the copy
 * alone. CopyOf places the copy under the same canvas.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>Copies of widgets in use: scripts copy the row that is there, whatever has been done with it.</summary>
public sealed class CopyTests : WidgetTest
{
    [Fact]
    public void The_copy_of_a_cooling_button_can_be_used_at_once()
    {
        var button = Put<OImage>().Owner.Add<Button>();
        button.Owner.Add<ButtonWithCd>();
        Mouse("click");
        Assert.False(button.IsEnabled);

        Button copy = CopyOf(button);

        Assert.Equal((true, false), (copy.IsEnabled, copy.Get<OImage>()!.Material!.IsGrey()));
    }

    [Fact]
    public void The_copy_of_a_locked_entry_gets_its_colour_back_when_it_opens()
    {
        Image face = Put<Image>();
        var entry = Put<GuideActionModeItem>();
        face.Transform.SetParent(entry.Transform);
        entry.SystemControllObj = face.Owner;
        entry.SetIniteState(0);

        GuideActionModeItem copy = CopyOf(entry);
        // Unlocking is called on the copy, which was grey from the start and has never seen its
        // own colour.
        copy.RemoveIniteState();

        Assert.False(copy.GetBelow<Image>()!.Material!.IsGrey());
    }

    [Fact]
    public void The_copy_of_a_greyed_row_is_grey_throughout()
    {
        var row = Put<RectTransform>();
        var head = Put<OImage>(parent: row);
        head.Sprite = new Sprite(new Texture(4, 4));
        head.Owner.Add<CircleImage>();
        Put<AlphaCombinedImage>(parent: row);
        Utils.SetGreyStatusRecursively(row.Owner, colorful: false);

        Graphic[] copies = CopyOf(row).GetAllBelow<Graphic>();

        // The expected array also fixes the number of graphics at two, for the OImage and the
        // AlphaCombinedImage.
        Assert.Equal([true, true], copies.Select(graphic => graphic.RenderMaterial.IsGrey()));
    }

    [Fact]
    public void The_copy_of_a_button_with_two_faces_shows_the_other_one_after_a_click()
    {
        var swap = Put<Image>().Owner.Add<Button>().Owner.Add<SwapToggle>();
        swap.onSprite = new Sprite(new Texture(1, 1));
        swap.notOnSprite = new Sprite(new Texture(2, 2));
        // The flag has to travel with the copy: starting from off, one swap shows onSprite. A copy
        // that began as on would show the other face.
        swap.isOn = false;

        SwapToggle copy = CopyOf(swap);
        copy.OnSwap();

        Assert.Same(swap.onSprite, copy.Get<Image>()!.Sprite);
    }

    [Fact]
    public void The_copy_of_a_hidden_badge_comes_in_full_size()
    {
        var badge = Put<HeadAnimation>();
        badge.Transform.LocalScale = Vector3.One;
        badge.Show(0);
        badge.Hide();
        // The hiding has run for a second before the copy is made, so the scale found at that
        // moment must not become the copy's full size.
        Pass(1);

        HeadAnimation copy = CopyOf(badge);
        copy.Show(0);
        Pass(1);

        Assert.Equal(Vector3.One, copy.Transform.LocalScale);
    }

    [Fact]
    public void The_copy_of_an_open_panel_closes_at_a_tap()
    {
        var panel = Put<TapShowItem>();
        panel.Show(null);
        Pass(1);

        TapShowItem copy = CopyOf(panel);
        // The point lies away from the default place where the panel was put, so this is a tap
        // outside it.
        Mouse("click", 300, 300);
        Pass(1);

        Assert.False(copy.Owner.Active);
    }

    [Fact]
    public void The_copy_of_a_faded_panel_leaves_its_graphics_as_they_are()
    {
        var panel = Put<OCanvasGroup>();
        Image image = Put<Image>(parent: panel);
        panel.HadNewChild = true;
        panel.alpha = 1;
        Step();
        // Set after the group has done its step, so this alpha is newer than anything the group
        // may have stored. The copy must not write an older value over it.
        image.Color = Color.White.WithAlpha(0.5f);

        OCanvasGroup copy = CopyOf(panel);
        Step();

        Assert.Equal(0.5f, copy.GetBelow<Image>()!.Color.A);
    }

    [Fact]
    public void A_copy_makes_no_second_set_of_the_parts_that_it_has()
    {
        SceneObject tag = Hidden(), wheel = Hidden();
        tag.Add<HangTagAnchor>().Template = Put<RectTransform>().Owner;
        var days = wheel.Add<DatePicker>();
        days._itemParent = wheel.Transform;
        days._itemObj = Put<Image>().Owner;
        Make<Text>(days._itemObj.Transform, "Text");
        wheel.Add<DatePickerGroup>()._datePickerList = [days];
        var list = Put<ScrollView>().Owner.Add<TidalScroller>();

        // Each model builds its parts once it is active. The count above 1 proves that there are
        // parts to copy, and equal counts prove that the copy, after two steps of its own, has not
        // built them again.
        foreach (SceneObject model in new[] { tag, wheel, list.Owner })
        {
            model.Active = true;
            Step(2);
            SceneObject copy = EngineObject.Copy(model, Canvas.Transform);
            Step(2);
            Assert.True(CountOf(model) > 1);
            Assert.Equal(CountOf(model), CountOf(copy));
        }

        SceneObject Hidden()
        {
            SceneObject hidden = Put<Image>().Owner;
            hidden.Active = false;
            return hidden;
        }
    }

    /// <summary>
    /// Counts inactive objects too, so a hidden second set would not be missed.
    /// </summary>
    private static int CountOf(SceneObject tree) => tree.GetAllBelow<Transform>(inactive: true).Length;

    private T CopyOf<T>(T model) where T : Component => EngineObject.Copy(model, Canvas.Transform);
}
