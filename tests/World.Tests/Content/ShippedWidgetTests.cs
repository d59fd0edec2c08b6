/*
 * Drives packed widgets as a player would and checks what is seen and heard. The constructor
 * points the client at the package and loads its manifest, which the later loads build on. The
 * icon test judges captured pixels, while the button tests put up the kit's page with ShowKit,
 * feed the mouse at a widget's position and read the names of the playing clips from Sounding.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;
using glib;
using Velquin.Testing;

namespace World.Tests;

/// <summary>The client's own loaders against the package that the build has put beside the program.</summary>
public sealed class ShippedWidgetTests : EngineTest
{
    public ShippedWidgetTests()
    {
        App.PackagePath = Path.Combine(App.DataPath, "Package");
        G.Initialize();
        Finish(AssetBundleManager.loader.LoadManifest());
    }

    [Theory]
    [InlineData("coin")]
    [InlineData("lancer")]
    public void An_icon_is_shown_by_name_and_turns_grey_either_way(string icon)
    {
        // The captured pixels come from this window, so it is open before the image is made.
        using var window = Window.Open("Test", 100, 100, offscreen: true);
        Finish(UISpriteHelper.PreLoad());
        Finish(GameAssets.LoadAsync<Material>("Preload/Common/UIGrey"));
        var image = Make<OImage>(Make<Canvas>().Transform);
        image.RectTransform.SizeDelta = new(100);

        UISpriteUtils.SetSprite(image, icon);
        Assert.True(IsColourful());
        UISpriteUtils.SetGray(image, true);
        Assert.False(IsColourful());
        UISpriteUtils.SetGray(image, false);
        Assert.True(IsColourful());
        image.Material = GameAssets.Load<Material>("Preload/Common/UIGrey");
        Assert.False(IsColourful());
    }

    [Fact]
    public void A_button_of_the_kit_gives_way_and_clicks()
    {
        Transform button = ShowKit().FindChild("Details")!;

        Mouse(at => InputFeed.MouseDown(at), button.Position);
        Pass(0.1);
        // Held for 0.1 seconds, the button has shrunk to 95 percent of its size, and the press
        // alone makes no sound.
        Assert.Equal(0.95, button.LocalScale.X, 0.001);
        Assert.Empty(Sounding());

        Mouse(at => InputFeed.MouseUp(at), button.Position);
        Assert.Equal(["UI_click_button"], Sounding());

        // No frame is stepped after this, so the sound has to stop at once with its button.
        button.Owner.Active = false;
        Assert.Empty(Sounding());
    }

    [Fact]
    public void A_press_sounds_again_when_it_leaves_and_comes_back()
    {
        Transform button = ShowKit().FindChild("Details")!;
        button.Owner.Add<UIClickAudio>();

        Mouse(at => InputFeed.MouseMove(at), button.Position);
        Mouse(at => InputFeed.MouseDown(at), button.Position);
        // This becomes the point (1, 1), which lies off the button.
        Mouse(at => InputFeed.MouseMove(at), Vector3.One);
        Mouse(at => InputFeed.MouseMove(at), button.Position);

        // The list is read once, after the last move, so these are three sources playing at the
        // same time: a later sound must not cut off an earlier one.
        Assert.Equal(["uiclick", "uiclick", "uiclick"], Sounding());
    }

    private static Transform ShowKit()
    {
        // Fixed before the page is built, so that the positions read from it belong to this screen
        // size.
        Screen.SetSize(1334, 750);
        AudioPlayer.Instance.Preload();
        GameAssetRequest page = GameAssets.LoadAsync<SceneObject>("Gallery/Kit/Page");
        Finish(page);
        // The CanvasInput lets the page receive the mouse; the step after it gives the page a
        // frame before its positions are used.
        var shown = EngineObject.Copy((SceneObject)page.asset!, Make<Canvas>().Owner.Add<CanvasInput>().Transform);
        Step();
        return shown.Transform;
    }

    private static void Mouse(Action<Vector2> feed, Vector3 place)
    {
        // A widget's position serves directly as the screen point, with Z dropped.
        feed(place.AsVector2());
        Step();
    }

    private static string[] Sounding() =>
        [.. AudioPlayer.Instance.GetAll<SoundSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name)];

    private static bool IsColourful()
    {
        Step();
        // Counts as colour from a gap of 41 between red and blue, so slight tints in a grey
        // picture do not matter.
        return Picture.Capture()!.GetPixels().Any(pixel => Math.Abs(pixel.R - pixel.B) > 40);
    }

    private static void Finish(IEnumerator routine)
    {
        RoutineHandle handle = RoutineProxy.Start(routine)!;
        StepUntil(() => handle.IsDone);
    }
}
