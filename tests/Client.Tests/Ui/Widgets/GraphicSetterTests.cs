/*
 * Loads sprites and textures into images through GraphicSetter and checks which callbacks run and
 * whether the assets are given back. Finished loads write their names into _completed, so the list
 * shows both a callback that was dropped and one that ran again. Three ways of giving back are
 * covered: destroying the image, unloading its setter, and collection of an image that was never
 * active.
 */
using System.Runtime.CompilerServices;
using Engine;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class GraphicSetterTests : WidgetTest
{
    private const string Gem = "Art/Icons/Gem";

    private readonly List<string> _completed = [];

    [Fact]
    public void A_second_load_ends_the_first_and_destruction_gives_everything_back()
    {
        var image = Put<OImage>();

        GraphicSetter.SetImageBySetter(Coin, image, false, () => _completed.Add("first"));
        // Follows with no step in between, so the first load is still open and its callback must
        // never run.
        GraphicSetter.SetImageBySetter(Gem, image, true, () => _completed.Add("second"));
        Idle();
        Assert.Equal(["second"], _completed);
        Assert.Equal(("Gem", 8), (image.sprite!.Name, image.RectTransform.Size.X));

        EngineObject.Destroy(image.Owner);
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData(typeof(RawImage), false)]
    [InlineData(typeof(ORawImage), true)]
    [InlineData(typeof(AlphaCombinedImage), true)]
    public void Textures_are_held_while_shown_and_a_missing_one_completes_by_kind(Type kind, bool completesWithout)
    {
        var image = (RawImage)Put<CanvasGroup>().Owner.Add(kind);

        // With dynamic, the overload is chosen by the real kind of the image and not by RawImage.
        // A lambda cannot be passed to such a call directly, hence the explicit Action.
        GraphicSetter.SetTextureBySetter("Art/Icons/Nothing", (dynamic)image, false, new Action(() => _completed.Add("missing")));
        Step(10);
        Assert.Equal((completesWithout, null), (_completed.Count == 1, image.Texture));

        GraphicSetter.SetTextureBySetter(Coin, (dynamic)image);
        Idle();
        Assert.True(image.Texture != null);

        GraphicSetter.UnLoadSetter(image.Owner);
        AssertNothingIsLeft();
    }

    [Fact]
    public void A_sprite_that_is_in_memory_and_the_default_target_call_the_latest_callback()
    {
        var image = Put<OImage>();
        var setter = image.Owner.Add<GraphicSetter>();
        (setter.graphicSetterType, setter.imageSetterSource) = (GraphicSetterType.OImage, image);

        foreach (string name in (string[])["first", "second"])
        {
            // The second round asks for a sprite that is already loaded and must complete all the
            // same. SetDefault takes no callback and uses the latest one, so "second" appears
            // twice.
            setter.SetImage(Coin, image, false, () => _completed.Add(name));
            Step(10);
        }
        setter.SetDefault(Gem);
        Step(10);

        Assert.Equal(["first", "second", "second"], _completed);
        Assert.Equal("Gem", image.sprite!.Name);
    }

    [Fact]
    public void An_image_that_was_never_active_gives_its_sprite_back_once_it_is_collected()
    {
        LoadIntoAHiddenImageAndDestroyIt();
        Step(2);

        GC.Collect();
        // Collect only queues the finalizers, so the check has to wait until they have run.
        GC.WaitForPendingFinalizers();

        AssertNothingIsLeft();
    }

    /// <summary>
    /// Must not be inlined: the reference to the image would then live on in the calling test and
    /// could keep it from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void LoadIntoAHiddenImageAndDestroyIt()
    {
        var image = new SceneObject { Active = false }.Add<OImage>();
        GraphicSetter.SetImageBySetter(Coin, image);
        StepUntil(() => image.sprite != null);
        EngineObject.Destroy(image.Owner);
    }
}
