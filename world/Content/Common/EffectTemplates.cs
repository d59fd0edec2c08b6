/*
 * Registers objects and files that are loaded by path. The methods marked as templates fill a root
 * that they receive, while those marked as assets add to the Catalog directly. Blur and Glow each
 * build a small stage with its own camera and canvas: OnDemandCamera makes the camera, and
 * CanvasOf hangs the canvas beneath it, so they are called in this order.
 */
using Engine.Graphics;

namespace Velquin.Content;

/// <summary>What the client's effects count on: the managers of blur and glow, the built-in heads and flags, the panels' centres.</summary>
internal static class EffectTemplates
{
    public const string GlowFactory = "Common/TextGlow/Factory";

    /// <summary>The figures that players can look like; the file host serves their portraits.</summary>
    private static readonly Figure[] Faces = [Figure.Lancer, Figure.Guard, Figure.Archer, Figure.Healer, Figure.Dancer, Figure.Ferry];

    /// <summary>Players know the heads by their place. The seventh stands in for a picture that is still loading.</summary>
    private static readonly Figure[] BuiltInHeads =
    [
        Figure.Lancer, Figure.Guard, Figure.Archer, Figure.Healer, Figure.Tiger,
        Figure.Ferry, Figure.Dancer, Figure.Moth, Figure.Wisp, Figure.Giant,
    ];

    [Template(BlurredBackdrop.ManagerPath)]
    private static void Blur(RectTransform root)
    {
        var manager = root.Add<BgBlurManager>();
        manager._camera = OnDemandCamera(root);
        // The picture lies on the canvas of the manager's own camera, so the Gauss material works
        // on it there and not on the visible screen.
        manager._targetImage = CanvasOf(manager._camera).Child("Capture").Add<RawImage>();
        manager._targetImage.Material = Catalog.Add("Common/Blur/Gauss", UiShaders.NewMaterial(UiShaders.GaussianBlur));
        manager._targetImage.Add<GaussFuzzyTexture>()._TextureSize = 260;
    }

    [Template(GlowFactory)]
    private static void Glow(RectTransform root)
    {
        var factory = root.Add<GlowImageFactory>();
        factory._assistCamera = OnDemandCamera(root).Shown(false);
        // One value for both sides makes the target a square.
        factory._assistCamera.TargetSize = new Vector2(GlowImageFactory.CHAR_WH_UNIT);
        factory._assistText = CanvasOf(factory._assistCamera).Label("Character", "", new TextStyle(36, Color.White, Bold: true)).Centered();
    }

    [Template(GlobalAssets.HeadsPath)]
    private static void Heads(RectTransform root)
    {
        var heads = root.Add<AtlasSaveInfo>();
        heads.m_sprites = [.. BuiltInHeads.Select(Sprites.Head)];
        heads.m_mat = Catalog.Add("Preload/Emblems/RoundHead", UiShaders.NewMaterial(UiShaders.RoundHead));
    }

    [Template(GlobalAssets.UnionFlagsPath)]
    private static void Flags(RectTransform root) => root.Add<AtlasSaveInfo>().m_sprites = Catalog.SpritesOf("ArtRes/Flags/flags");

    [Assets]
    private static void AddPortraits()
    {
        // The file is named by the number of the figure, so renumbering the enum would change
        // which portrait a path leads to.
        foreach (Figure figure in Faces)
            Catalog.AddHostFile($"{Portraits.Folder}/{(int)figure}.png", Catalog.PixelsOf(Sprites.Head(figure)).EncodePng());
    }

    [Assets]
    private static void AddCenters()
    {
        // One unit wide with its origin in the middle, so that scaling a drawer makes it grow
        // evenly to all sides.
        Mesh square = Catalog.Add("Common/Meshes/Square", Meshes.Quad(new Rect(-0.5f, -0.5f, 1, 1), new Vector4(0, 0, 1, 1)));
        // Goes through the enum itself, so a new type gets its template without a change here, in
        // lacquer unless the condition below names it.
        foreach (FillCenterType type in Enum.GetValues<FillCenterType>())
        {
            var drawer = new SceneObject($"{type}") { LayerName = "UI" }.Add<MeshDrawer>();
            drawer.Mesh = square;
            // A material for each type, because the next line colours it. A shared one would leave
            // all drawers with the last colour.
            drawer.SharedMaterial = Catalog.Add($"Common/Meshes/{type}", new Material(Shader.Default));
            drawer.SharedMaterial.Color = type is FillCenterType.Color or FillCenterType.Texture ? Color.White : Palette.Lacquer;
            Catalog.AddBuiltIn($"{FillCenter.TemplateFolder}/{type}", drawer.Owner);
        }
    }

    private static Camera OnDemandCamera(RectTransform root) => root.Child("Camera").Add<Camera>().With(camera =>
    {
        // Disabled, so that it draws when asked and not in every frame. It sees only the layer of
        // its root, which keeps other layers out of the capture.
        camera.IsEnabled = false;
        camera.Orthographic = true;
        camera.LayerMask = LayerMask.Nothing.With(root.Owner.Layer);

        // Far from whatever stands in the world.
        camera.Area().AnchoredPosition3D = new Vector3(0, 0, -5000);
    });

    /// <summary>
    /// In camera mode the canvas is drawn by the camera it hangs under, and goes with it to its
    /// remote place.
    /// </summary>
    private static Canvas CanvasOf(Camera camera) => camera.Child("Canvas").Add<Canvas>().With(canvas =>
    {
        canvas.Mode = CanvasMode.Camera;
        canvas.Camera = camera;
    });
}
