/*
 * Stands sprites, a ring of lanterns and a cord in a world of their own and looks at them with two
 * cameras. Carousel fills the world and NewCamera makes the cameras, which start switched off.
 * CamerasDemo gets the world, the cameras and the raw images that show them. The knobs turn only
 * the boom and the camera on it; the other camera keeps its view for comparison.
 */
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>A small world of sprites and a line, seen by two cameras that draw into textures.</summary>
internal static class CamerasPage
{
    private const int Lanterns = 10;
    private const float Radius = 2.6f;

    [Page(Chapter.Engine, "Cameras",
        "Sprites and a line stand in space. Each camera draws them into a render target, which a raw image shows.")]
    private static void Page(RectTransform page)
    {
        var world = page.InWorld("World", Vector3.Zero);
        Carousel(world);
        // The boom stands at the centre with its camera 10 away, so turning the boom carries the
        // camera around the scene while it keeps facing the middle.
        var boom = world.InWorld("Boom", Vector3.Zero);
        Camera near = NewCamera(boom, 10), fixedOne = NewCamera(world, 10);
        fixedOne.Orthographic = true;
        fixedOne.OrthographicSize = 3.6f;
        // This size matters once the Orthographic flag is set; until then the camera works by its
        // field of view.
        near.OrthographicSize = 4;

        var demo = page.Add<CamerasDemo>();
        demo.World = world;
        demo.Cameras = [near, fixedOne];
        // Views and Cameras are in the same order: the large card belongs to the camera on the
        // boom.
        demo.Views = [page.Card("On a boom", 0, 0, 2, 2).Add<RawImage>(), page.Card("Orthographic", 2, 0).Add<RawImage>()];
        demo.Coarse = page.Card("Copied into 48 x 48", 2, 1).Add<RawImage>();

        var knobs = page.Knobs();
        knobs.Dial("Around", -60, 60, 18).Drives(arm => arm.LocalEulerAngles.Y, boom);
        knobs.Dial("Above", 0, 60, 16).Drives(arm => arm.LocalEulerAngles.X, boom);
        knobs.Dial("Field of view", 20, 90, 44).Drives(camera => camera.FieldOfView, near);
        knobs.Flag("Orthographic").Drives(camera => camera.Orthographic, near);
    }

    private static void Carousel(Transform world)
    {
        Draw(world, Sprites.Prop("boat"), new Vector3(0, -1.2f, 0), 0.8f);
        Draw(world, Sprites.Prop("cloud"), new Vector3(-2, 2.6f, 5), 1.2f);
        Draw(world, Sprites.Prop("cloud-warm"), new Vector3(2.4f, 1.2f, 4), 1.2f);
        Draw(world, Sprites.Prop("floating-lamp"), new Vector3(-1.6f, -1.9f, -2), 1);
        Draw(world, Sprites.Prop("floating-lamp"), new Vector3(1.8f, -1.9f, -3), 1);

        var ring = world.InWorld("Ring", new Vector3(0, 1.6f, 0));
        // A share of 0 gives (0, 0, 2.6) and a quarter gives (2.6, 0, 0). The points are relative
        // to the ring's centre.
        Vector3 OnRing(float share) => Radius * new Vector3(MathF.Sin(share * MathF.Tau), 0, MathF.Cos(share * MathF.Tau));
        // The cast keeps the fraction, since whole division would put all lanterns at share 0. The
        // shares run from 0 to 0.9, so no lantern falls on the first.
        for (int i = 0; i < Lanterns; i++)
            Draw(ring, Sprites.Prop("lantern"), OnRing((float)i / Lanterns), 1.3f).Add<LookAtTheTarget>();
        var cord = world.InWorld("Cord", Vector3.Zero).Add<LineDrawer>();
        // Forty-nine points make 48 pieces, and the last point, at share 1, meets the first and
        // closes the loop. The cord hangs under the world and not under the ring, so the ring's
        // height of 1.6 has to be added.
        cord.Points = Enumerable.Range(0, 49).Select(i => OnRing(i / 48f) + ring.LocalPosition).ToArray();
        cord.Color = Palette.Gold;
        cord.StartWidth = 0.04f;
        cord.EndWidth = 0.04f;
    }

    private static Camera NewCamera(Transform parent, float distance)
    {
        var camera = parent.InWorld("Camera", new Vector3(0, 0, -distance)).Add<Camera>();
        camera.Background = Palette.Line;
        // Starting from nothing, the camera sees layer 0 alone.
        camera.LayerMask = LayerMask.Nothing.With(0);
        camera.IsEnabled = false;
        return camera;
    }

    private static SpriteDrawer Draw(Transform parent, Sprite sprite, Vector3 at, float scale) =>
        parent.InWorld(sprite.Name, at).Scaled(scale).Add<SpriteDrawer>().With(drawer => drawer.Sprite = sprite);
}
