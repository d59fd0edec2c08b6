/*
 * Shows a detached world through several cameras, each drawing into the raw image of the same
 * index, so Views needs an entry for each camera. Every frame turns the ring, refits the targets
 * and then copies the first camera's picture into a small coarse one. The world no longer hangs
 * below this object, so it is destroyed by hand together with the textures.
 */
using Engine.Graphics;

/// <summary>Takes a world out of the canvas that it was authored in, and gives each of its cameras a target as large as its view.</summary>
public sealed class CamerasDemo : ScriptComponent
{
    private const int CoarseSide = 48;
    private const float DegreesPerSecond = 14;

    public Transform World = null!;
    public Camera[] Cameras = [];
    public RawImage[] Views = [];
    public RawImage Coarse = null!;

    private Transform _ring = null!;

    public override void OnCreate()
    {
        World.SetParent(null, false);
        _ring = World.FindChild("Ring")!;
        Coarse.Texture = new RenderTarget(CoarseSide, CoarseSide) { Filter = TextureFilter.Point };
    }

    public override void OnFrame()
    {
        _ring.LocalEulerAngles = new Vector3(0, GameClock.Now * DegreesPerSecond, 0);
        for (int i = 0; i < Cameras.Length; i++)
            FitTarget(Cameras[i], Views[i]);
        RenderTarget.Copy(Cameras[0].Target!, (RenderTarget)Coarse.Texture!);
    }

    public override void OnDestroyed()
    {
        Destroy(World.Owner);
        Array.ForEach([Coarse, .. Views], view => Destroy(view.Texture));
    }

    private static void FitTarget(Camera camera, RawImage view)
    {
        // At least one pixel a side, even for a view without size. A view of 200 x 100 at scale
        // 1.5 gets 300 x 150.
        var pixels = Vector2.Max(Vector2.One, Vector2.Round(view.RectTransform.Rect.Size * view.Canvas!.ScaleFactor));
        if (camera.Target != null && camera.PixelSize == pixels)
            return;

        Destroy(camera.Target);
        camera.Target = new RenderTarget((int)pixels.X, (int)pixels.Y);
        view.Texture = camera.Target;
        camera.IsEnabled = true;
    }
}
