/*
 * Exercises the static helpers for layers, copies, children, switching and button listeners on
 * objects placed on the test canvas. The helpers change the objects directly, so the tests look at
 * the hierarchy afterwards or click to see who answers. Where children are removed, a Step comes
 * before they are counted.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class ViewHelperTests : WidgetTest
{
    [Fact]
    public void The_game_layer_lifts_a_button_above_what_covers_it_until_it_is_removed()
    {
        Canvas.SortingOrder = 5;
        var button = Put<OImage>().Owner.Add<Button>();
        // Covers the button, being placed later at the same spot, and would take its clicks.
        Put<OImage>();
        int clicks = 0;
        button.Clicked.Add(() => clicks++);

        Utils.SetGameLayer(button.Owner, isGraphic: true);
        // Repeated on purpose: the layer must be the canvas's 5 plus 2 and not rise again with the
        // second call.
        Utils.SetGameLayer(button.Owner, isGraphic: true);
        Mouse("click");
        Assert.Equal((7, 1), (Utils.GetLayer(button.Owner), clicks));

        Utils.RemoveGameLayer(button.Owner);
        Mouse("click");
        // The layer is back to 0 and the cover takes the click, so the count stays at 1.
        Assert.Equal((0, 1), (Utils.GetLayer(button.Owner), clicks));
    }

    [Fact]
    public void Copies_lie_raw_beside_their_template_and_rows_are_used_again()
    {
        var template = Put<OImage>(30, 30);
        (template.Owner.Active, template.Transform.LocalScale) = (false, new Vector3(3));
        List<OImage> rows = [], made = [];

        ObjectUtils.DuplicateSceneObjectToArray(out SceneObject[] copies, 2, template.Owner, "Item");
        // The first call has to make row 0. It is switched off here so that the second call must
        // both find it again and switch it on.
        ObjectUtils.DuplicateItem(ref rows, template.Owner, 0, made.Add).Owner.Active = false;
        OImage again = ObjectUtils.DuplicateItem(ref rows, template.Owner, 0, made.Add);

        Assert.Equal([("Canvas/Item0", false), ("Canvas/Item1", false)], copies.Select(copy => (Utils.GetTransPath(copy), copy.Active)));
        Assert.All(copies, copy => Assert.Equal((Vector3.Zero, Vector3.One), (copy.Transform.LocalPosition, copy.Transform.LocalScale)));
        // made receives a row only when it is created, so one entry proves that the second call
        // reused it.
        Assert.Same(again, Assert.Single(made));
        Assert.Equal((true, Vector2.Zero), (again.Owner.Active, again.RectTransform.AnchoredPosition));
    }

    [Fact]
    public void A_monopoly_leaves_one_child_even_when_that_was_one_of_them()
    {
        SceneObject kept = Put<OImage>().Owner;
        Put<OImage>();

        // The object to keep is already a child of the parent, so clearing the parent must spare
        // it.
        ObjectUtils.MonopolizeParentObjectAndSetToRaw(kept, Canvas.Transform);
        Step();
        Assert.Equal((1, kept), (Canvas.Transform.ChildCount, Canvas.Transform.Child(0).Owner));

        // With nothing to copy the result is null, but the parent is emptied all the same.
        Assert.Null(ObjectUtils.InstantiateMonopolizeParentObjectAndSetToRaw(null, Canvas.Transform));
        Step();
        Assert.Equal(0, Canvas.Transform.ChildCount);
    }

    [Fact]
    public void Switching_many_passes_over_what_is_missing_or_no_object()
    {
        OImage first = Put<OImage>(), second = Put<OImage>(), gone = Put<OImage>();
        EngineObject.DestroyNow(gone.Owner);

        // The arguments mix a string, null, a destroyed component, an object and a component. The
        // last two must both be switched off, although they come after the ones that are passed
        // over.
        ObjectUtils.SetSceneObjectActiveStateSafe(false, "text", null, gone, first.Owner, second.Transform);

        Assert.False(first.Owner.Active || second.Owner.Active);
    }

    [Fact]
    public void Removing_all_listeners_keeps_those_of_the_template()
    {
        var button = Put<OImage>().Owner.Add<Button>();
        var cooldown = Put<ButtonWithCd>(200, 200);
        // An authored listener stands for one saved with a template. It sets off the cooldown of
        // another button, which makes its call visible.
        button.Clicked.AddAuthored(new AuthoredListener(cooldown, nameof(cooldown.DoDisableAndEnableLater)));
        ObjectUtils.AddButtonClickListenerSafe(button, () => Debug.LogError("Still listening."));

        Assert.True(ObjectUtils.InternalCheckAndRemoveAllButtonClickListenerSafe(button, removePersistent: true));
        Mouse("click");

        // The cooldown has begun, so the authored listener still ran, even with removePersistent
        // set. The listener added by code would have logged an error.
        Assert.False(cooldown.IsEnable());
    }
}
