/*
 * Builds a small 3D scene beside the canvas, with sky, props, a hero and a mask, and the cameras
 * that look at it. Page creates everything under one World transform and stores the parts in
 * SceneEffectsDemo, which the buttons call. Quad and Scenery make the flat props, NewCamera the
 * three cameras at one shared place. Two of these are for the picture and its highlight and the
 * third for depth, so they must keep the same view.
 */
using Engine.Graphics;
using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>
/// A small world outside the canvas: its depth, a highlight in it, the hours passing over it, and a line drawn before it.
/// </summary>
internal static class SceneEffectsPage
{
    /// <summary>
    /// The cameras stand at z -10 and see from 6 to 20 units ahead, so things in the world belong
    /// between z -4 and 10.
    /// </summary>
    private const float Distance = 10;

    [Page(Chapter.Client, "Scene effects",
        "For scenes behind the screens: a picture of their depth, a highlight, the time of day, a rocking ship.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<SceneEffectsDemo>();
        Transform world = page.InWorld("World", Vector3.Zero);
        demo.World = world;

        var sky = world.InWorld("Sky", new Vector3(0, 0, 5)).Add<MeshDrawer>();
        // The sky has no picture and shows the plain colour set on the next line.
        sky.SharedMaterial = Scenery("Sky", null);
        sky.SharedMaterial.Color = Palette.Azure;
        var grid = sky.Add<SquareMeshCreator>();
        grid.size = new Vector2(11);
        grid.unitLength = 3;
        demo.Hours = sky.Add<SetTime>();

        // The props lie at different depths, the cloud at 3, the ship at 0 and the lamp at -3,
        // which gives the depth picture something to tell apart.
        Quad(world, Sprites.Prop("cloud"), new Vector3(-2.4f, 2.8f, 3), 3.4f);
        var ship = world.InWorld("Ship", new Vector3(0.6f, -1.4f, 0));
        // The board is a child of the ship, so the rocking set on the parent carries it along.
        Quad(ship, Sprites.Prop("boat"), Vector3.Zero, 5.4f);
        var rocking = ship.Add<ShipAni>();
        rocking.dest = new Vector3(0, 0, 6);
        rocking.totalFrame = 90;
        Quad(world, Sprites.Prop("floating-lamp"), new Vector3(2, -2.2f, -3), 1);

        // The hero stands 0.1 behind the ship, so that the hull can cover his feet. He belongs to
        // the world and not to the ship, so he does not rock with it.
        var hero = world.InWorld("Hero", new Vector3(0.4f, -1.55f, 0.1f)).Scaled(0.005f).Add<SkeletonDrawer>();
        hero.Data = FigureBuilder.SkeletonOf(Figure.Ferry);
        demo.Hero = hero.Add<AttachSpriteToSpine>();

        // At z -4 the mask is nearer to the cameras than the lamp, the hero and the rest, so it
        // can darken all of them.
        var mask = world.InWorld("Mask", new Vector3(0, 0, -4)).Add<MeshDrawer>();
        mask.Mesh = Catalog.Add("Gallery/SceneEffects/Mask", Meshes.Quad(new Rect(-9, -9, 18, 18), default));
        mask.SharedMaterial = Patterns.NewMaterial("Highlight", UiShaders.HighlightMask);
        demo.Highlight = world.Add<Highlighting3D>().With(highlight => highlight._maskPlane = mask);

        // Same place and lens, but each sees one layer only. Moving an object to the second layer
        // therefore takes it from the first camera to the other.
        demo.Cameras = [NewCamera(world, "Default"), NewCamera(world, "Highlighting3D")];
        demo.Cameras[0].TargetSize = new Vector2(640, 690);
        // The second camera keeps what the first has drawn, and its higher depth makes it draw
        // later. If it cleared, the scene under the highlight would be lost.
        demo.Cameras[1].ClearMode = ClearMode.Nothing;
        demo.Cameras[1].Depth = 1;
        // Disabled, so it does not render by itself each frame. It takes over the first camera's
        // layers to measure the same things that are shown.
        demo.Depth = NewCamera(world, "Default").With(camera => camera.IsEnabled = false).Add<DepthCameraSettings>();
        demo.Depth.depthObjectMask = demo.Cameras[0].LayerMask;

        // Both images are left without a texture here; the demo holds them to fill in what the
        // cameras give.
        demo.View = page.Card("The scene", 0, 0, 2, 2).Add<RawImage>();
        demo.DepthView = page.Card("Its depth", 2, 0).Child("Picture").Sized(PageKit.RoomWidth, 132).Add<RawImage>();
        Center(page.Card("A mesh for a middle", 2, 1), demo);

        var knobs = page.Knobs();
        knobs.Push("Highlight the hero", ButtonKind.Lit).Calls(demo, nameof(demo.HighlightHero));
        knobs.Push("Three motions in a row").Calls(demo, nameof(demo.Perform));
        knobs.Push("Let the hours pass").Calls(demo, nameof(demo.PassHours));
        knobs.Push("Draw one line").Calls(demo, nameof(demo.ArmLine));
        // The stroke is fetched by the path in the Template attribute below, so the two strings
        // must stay equal.
        demo.Line = world.InWorld("Lines", Vector3.Zero).InWorld("Line", Vector3.Zero).Add<LineMask>();
        demo.Line.obs = Catalog.Get<SceneObject>("Gallery/SceneEffects/Stroke");

        // The line takes its points from this twin of the gallery's camera, so they must lie where that one sees them.
        world.InWorld("UI Camera", Vector3.Zero).Add<Camera>().With(camera => camera.Orthographic = true).IsEnabled = false;
    }

    [Template("Gallery/SceneEffects/Stroke")]
    private static void Stroke(RectTransform root) => root.Add<LineDrawer>().OverCards().Color = Palette.Lamp;

    private static void Center(RectTransform card, SceneEffectsDemo demo)
    {
        // Hidden until the demo shows it.
        demo.Panel = card.Skin("Panel", "plate-lit").Sized(200, 160).Shown(false).Add<FillCenter>();
        demo.Panel.type = FillCenterType.Color;
        demo.Panel.color = Palette.Wine;
    }

    private static Material Scenery(string name, Texture? picture)
    {
        Material material = Patterns.NewMaterial(name, UiShaders.Scenery);
        material.MainTexture = picture;
        return material;
    }

    private static void Quad(Transform parent, Sprite sprite, Vector3 at, float width)
    {
        // Keeps the sprite's proportions at the width asked for: 200 by 100 pixels at width 3.4
        // become 3.4 by 1.7 units. The packed width must not be zero.
        Vector2 size = sprite.PackedRect.Size * width / sprite.PackedRect.Width;
        var board = parent.InWorld(sprite.Name, at).Add<MeshDrawer>();
        // The rectangle starts at minus half the size, so the board is centred on its position.
        // The path holds just the sprite's name, so using one sprite for two boards would register
        // the same path twice.
        board.Mesh = Catalog.Add($"Gallery/SceneEffects/{sprite.Name}", Meshes.Quad(new Rect(-size / 2, size), sprite.OuterUv));
        board.SharedMaterial = Scenery(sprite.Name, sprite.Texture);
    }

    private static Camera NewCamera(Transform world, string layer)
    {
        var camera = world.InWorld("Camera", new Vector3(0, 0, -Distance)).Add<Camera>();
        // Starts from no layer and adds one, so whatever is not on that layer stays unseen by this
        // camera.
        camera.LayerMask = LayerMask.Nothing.With(SceneLayers.NumberOf(layer));
        camera.FieldOfView = 44;
        camera.NearDistance = 6;
        camera.FarDistance = 20;
        return camera;
    }
}
