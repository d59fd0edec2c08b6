/*
 * Turns away from a page and back many times and counts which of the materials and pictures seen
 * there are still alive. Note gathers them as weak references, so that the list itself keeps
 * nothing from being collected. The list grows over both calls of AliveAfter, and the second count
 * therefore includes the objects of the first.
 */
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Velquin.Play;

namespace World.Tests;

public sealed class GalleryLeakTests : GameTest
{
    private readonly List<WeakReference<EngineObject>> _seen = [];

    [Theory]
    [InlineData("TextEffects")]
    [InlineData("Blur")]
    [InlineData("Shapes")]
    [InlineData("Portraits")]
    [InlineData("Materials")]
    [InlineData("SceneEffects")]
    public void A_page_of_effects_leaves_no_material_or_picture_behind(string page)
    {
        Window.Open("Test", 320, 180, offscreen: true);
        Picture.PaintsOnDemand = true;
        GalleryLauncher.Start(page);
        AwaitWords($"--gallery {page}");

        // A leak leaves at least one for each visit. A few may be counted that only the last pages still hold.
        const int Visits = 15;
        int early = AliveAfter(visits: 3);
        // If 10 were alive early, 10 + 15 / 2 = 17 are allowed, while one leak a visit would add
        // 15. The lower bound of 1 proves that something was noted at all.
        Assert.InRange(AliveAfter(Visits), 1, early + Visits / 2);
    }

    private int AliveAfter(int visits)
    {
        for (int visit = 0; visit < visits; visit++)
        {
            Note();
            Turn(Key.PageDown);
            Turn(Key.PageUp);
        }

        GC.Collect();
        // An object that is noted on several visits has several references, so it is counted once
        // by Distinct.
        return _seen.Select(seen => seen.TryGetTarget(out EngineObject? held) ? held : null).Where(held => held != null).Distinct().Count();
    }

    private void Note()
    {
        IEnumerable<EngineObject?> used = [
            .. SceneObject.FindAll<Graphic>().SelectMany(graphic => new EngineObject?[] { graphic.RenderMaterial, graphic.MainTexture }),
            .. SceneObject.FindAll<Renderer>().Select(renderer => renderer.SharedMaterial),
            .. SceneObject.FindAll<Camera>().Select(camera => camera.Target),
        ];
        _seen.AddRange(used.OfType<EngineObject>().Distinct().Select(item => new WeakReference<EngineObject>(item)));
    }

    private static void Turn(Key key)
    {
        InputFeed.KeyDown(key);
        InputFeed.KeyUp(key);
        Step(3, Frame);
    }
}
