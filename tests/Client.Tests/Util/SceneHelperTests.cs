/*
 * Scene objects, renderers and textures are built in memory, handed to the scene helpers and then
 * inspected. Most tests put an object that must be left alone beside one that must change. Only
 * the last opens a window, offscreen, because it reads pictures back from the graphics card.
 */
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;

namespace Client.Tests;

public sealed class SceneHelperTests : ClientTest
{
    /// <summary>
    /// MapScene is taken out of the main scene, so looking it up fails with a logged error. The
    /// loop over the parts must still reach the rest.
    /// </summary>
    [Fact]
    public void A_missing_part_of_the_main_scene_is_reported_and_the_others_are_switched()
    {
        Transform[] parts = Array.ConvertAll(["Background", "DolphinMgr", "Shanbei"], name => Global.mainScene.FindChild(name)!);
        Global.mainScene.FindChild("MapScene")!.SetParent(null);
        // Sky is itself switched on but hangs below Background, so it is alive yet not active once
        // that part is off.
        Transform below = Make<Transform>(parts[0], "Sky");
        Utils.SetMainSceneActive(false);

        ExpectError("[Utils]:MapScene");
        Assert.DoesNotContain(parts, part => part.Owner.Active);
        Assert.Equal((true, false), (Utils.IsTransformAlive(below), Utils.IsTransformAliveAndActive(below)));
        Assert.Equal("GameLobby Scene/Background/Sky", Utils.GetTransformPath(below, editorOnly: false));
        Assert.Equal("Sky", Utils.GetTransformPath(below, editorOnly: true));
    }

    /// <summary>
    /// Of the three drawers the second is inactive and the third draws a sprite, so only the first
    /// may change.
    /// </summary>
    [Fact]
    public void Shader_and_layer_change_on_active_mesh_drawers_only()
    {
        Transform model = Make<Transform>();
        Renderer[] drawers = [Make<SkinnedMeshDrawer>(model), Make<MeshDrawer>(model), Make<SpriteDrawer>(model)];
        // Each drawer gets a material of its own; with a shared one the change would show on all
        // three.
        Array.ForEach(drawers, drawer => drawer.SharedMaterial = new Material(Shader.Default));
        drawers[1].Owner.Active = false;
        Utils.SetMeshShader(model.Owner, Shader.SplitAlpha, Shader.Default.Name);
        Utils.SetMeshLayer(model.Owner, "UI");

        Assert.Equal([true, false, false], drawers.Select(drawer => drawer.SharedMaterial!.Shader == Shader.SplitAlpha));
        Assert.Equal(["UI", "Default", "Default"], drawers.Select(drawer => drawer.Owner.LayerName));
    }

    /// <summary>
    /// Going from 2 to 4 pixels, the samples lie at 0, 0.25, 0.5 and 0.75 of the width, which gives
    /// 0, 0, 100, 200. Samples at pixel centres would give 0, 50, 150, 200.
    /// </summary>
    [Fact]
    public void A_scaled_texture_samples_from_the_corner_on()
    {
        // Clamping matters: a repeating texture would blend the left edge with the 200 on the
        // right.
        var source = new Texture(2, 1) { Wrap = TextureWrap.Clamp };
        source.SetPixels([new(0, 0, 0), new(200, 0, 0)]);

        Assert.Equal([0, 0, 100, 200], Utils.ScaleTexture(source, 4, 1).GetPixels().Select(pixel => (int)pixel.R));
    }

    /// <summary>
    /// Below an inactive parent a copy would not be set up by itself. The callback sees it as the
    /// current Instance, so its setup has run by then, and it ends up beside the template.
    /// </summary>
    [Fact]
    public void A_copy_below_a_hidden_parent_is_created_before_the_callback_gets_it()
    {
        Transform hidden = Make<Transform>();
        hidden.Owner.Active = false;
        SceneObject template = Make<SplashUIControl>(hidden).Owner;

        ObjectUtils.InstantiateObjectAndSetToRaw(template, copy => Assert.Same(copy, SplashUIControl.Instance?.Owner));
        Assert.Equal(2, hidden.ChildCount);
    }

    [Fact]
    public void A_cameras_picture_and_an_unreadable_texture_are_fetched_from_the_graphics_card()
    {
        using var window = Window.Open("Capture", 64, 64, offscreen: true);
        Camera camera = Make<Camera>();
        camera.Background = Color.Red;
        Texture seen = Texture.Decode(Utils.CaptureScreen(camera, new Rect(0, 0, 16, 8)))!;
        // Pixel 15, 7 is the far corner of the 16 by 8 area, so the area is filled. The camera
        // must not keep the helper's render target.
        Assert.Equal((16, Color.Red, null), (seen.Width, seen.GetPixel(15, 7), camera.Target));

        // This drops the pixels from main memory, so the next call has to fetch them from the
        // card. The red is compared within a range, not exactly.
        seen.Apply(keepReadable: false);
        Assert.InRange(Texture.Decode(Utils.GetByteByTexture(seen, 90))!.GetPixel(3, 3).R, 0.95f, 1);
    }
}
