/*
 * Shows an icon by name on a canvas in an offscreen window and judges from captured pixels whether
 * it is drawn in colour or in grey. Finish runs the loading routines to their end one after
 * another, and IsColourful then looks at the picture after each change to the image.
 */
using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;
using glib;
using Velquin.Testing;

namespace Velquin.Content.Tests;

/// <summary>The client's own loaders against the package that the build has put beside the program.</summary>
public sealed class ShippedIconTests : EngineTest
{
    [Theory]
    [InlineData("coin")]
    [InlineData("lancer")]
    public void AnIconIsShownByNameAndTurnsGreyEitherWay(string icon)
    {
        using var window = Window.Open("Test", 100, 100, offscreen: true);
        App.PackagePath = Path.Combine(App.DataPath, "Package");
        G.Initialize();
        Finish(AssetBundleManager.loader.LoadManifest());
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
        // The other way to grey: the material is put on the image directly, without SetGray.
        image.Material = GameAssets.Load<Material>("Preload/Common/UIGrey");
        Assert.False(IsColourful());
    }

    private static bool IsColourful()
    {
        Step();
        // In grey, red and blue are equal, so one pixel where they differ by more than 40 counts
        // as colour: (200, 150, 90) differs by 110, (120, 120, 120) by 0.
        return Picture.Capture()!.GetPixels().Any(pixel => Math.Abs(pixel.R - pixel.B) > 40);
    }

    private static void Finish(IEnumerator routine)
    {
        RoutineHandle handle = RoutineProxy.Start(routine)!;
        StepUntil(() => handle.IsDone);
    }
}
