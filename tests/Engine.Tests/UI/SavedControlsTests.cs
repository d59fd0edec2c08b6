/*
 * Takes a form of linked controls through saving, loading and copying. BuildForm makes it, a
 * bundle turns it into bytes and back into a template, and Describe sums up each copy as a string.
 * Changing one copy must leave the other as it was.
 */
using Engine.Assets;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class SavedControlsTests : ControlTest
{
    [Fact]
    public void A_copy_of_a_saved_form_keeps_its_values_and_works_on_its_own_parts()
    {
        var writer = new BundleWriter("forms");
        using (SceneObject.Authoring())
            writer.Add("Form", BuildForm());
        SceneObject template = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!.Load<SceneObject>("Form")!;

        SceneObject first = EngineObject.Copy(template, Canvas.Transform);
        SceneObject second = EngineObject.Copy(first, Canvas.Transform);
        Step();
        // The bar has to move the view of its own copy, and the second toggle has to switch off
        // the first through their group.
        first.GetBelow<ScrollBar>()!.Value = 0;
        first.GetAllBelow<Toggle>()[1].IsOn = true;

        Assert.Equal("0 False,True 15 ab 3 30,", Describe(first));
        Assert.Equal("1 True,False 15 ab 3 30,", Describe(second));
    }

    /// <summary>
    /// An unset MinHeight prints as nothing, hence the comma at the end.
    /// </summary>
    private static string Describe(SceneObject form) => string.Join(
        ' ',
        form.GetBelow<ScrollView>()!.VerticalPosition,
        string.Join(',', form.GetAllBelow<Toggle>().Select(toggle => toggle.IsOn)),
        form.GetBelow<Slider>()!.Value,
        form.GetBelow<InputField>()!.Label!.Content,
        form.Get<ColumnLayout>()!.Padding.Top,
        $"{form.GetBelow<LayoutElement>()!.PreferredHeight},{form.GetBelow<LayoutElement>()!.MinHeight}");

    private SceneObject BuildForm()
    {
        var form = Make<ColumnLayout>();
        form.Padding = new Insets(1, 2, 3, 4);
        // The content spans -200 to 100, so its top meets the view's top: position 1.
        var view = Box<ScrollView>(0, 0, 100, 100, form);
        (view.Content, view.VerticalBar) = (Box<RectTransform>(0, -200, 100, 300, view), Box<ScrollBar>(0, 0, 10, 100, view));
        var group = form.Owner.Add<ToggleGroup>();
        Toggle[] toggles = [Box<Toggle>(0, 0, 10, 10, form), Box<Toggle>(0, 0, 10, 10, form)];
        (toggles[0].Group, toggles[1].Group, toggles[0].IsOn) = (group, group, true);
        // Max is set before Value, so the range already reaches 20 when 15 is written.
        var slider = Box<Slider>(0, 0, 100, 10, form);
        (slider.Max, slider.Value) = (20, 15);
        var field = Box<InputField>(0, 0, 100, 20, form);
        (field.Label, field.Content) = (Box<UI.Text>(0, 0, 100, 20, field), "ab");
        field.Owner.Add<LayoutElement>().PreferredHeight = 30;
        return form.Owner;
    }
}
