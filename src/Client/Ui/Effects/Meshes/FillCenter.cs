/*
 * Swaps the middle of a nine-slice image for a mesh copied from its type's template. Created makes
 * the copy, works out its overlap with the borders and sets up its material; FirstFrame fits it
 * and enters the component in a static list, and LateFrame keeps it fitted. Enabled and Disabled
 * maintain that list, and a second entry hides the meshes of all in it. The static switch must be
 * on and the container present before Created runs.
 */
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Has the middle of the nine-slice image beside it drawn by a mesh below the scene's object "FillCenter". It works for one image at a
/// time, and removes itself unless a script has set <see cref="fillCenterEnable"/>.
/// </summary>
public sealed class FillCenter : Component
{
    internal const string TemplateFolder = "FillCenter";

    private const string defaultIdentify = "default";

    private static readonly List<FillCenterType> settedTypes = [];
    private static readonly List<FillCenter> fillCenters = [];
    private static readonly Dictionary<FillCenterType, SceneObject?> centerTemplates = [];
    private static int identifyIncrement;
    private static Transform? mContainer;

    public static bool fillCenterEnable;

    public FillCenterType type;
    public Color color;
    public Texture? texture;
    public string identify = defaultIdentify;

    /// <summary>How far the mesh reaches under the borders, so that no seam shows.</summary>
    public Vector2 scaleOffset = new(1.5f);

    private bool isStarted;
    private Image? image;
    private Vector4 border;
    private SceneObject? center;
    private Vector2 positionOffset;

    static FillCenter() => GameLoop.Resetting += () =>
    {
        fillCenterEnable = false;
        identifyIncrement = 0;
        settedTypes.Clear();
        centerTemplates.Clear();
    };

    public static Transform? container
    {
        get
        {
            if (mContainer == null)
                mContainer = SceneObject.Find(nameof(FillCenter))?.Transform;
            return mContainer;
        }
    }

    /// <summary>Whether the mesh shows; else the image draws its own middle.</summary>
    public bool fillEnabled
    {
        get;
        set
        {
            // Kept even while there is no mesh or image, but then nothing else changes.
            field = value;
            if (center == null || image == null)
                return;

            image.FillCenter = !value;
            center.Active = value && Owner.Active;
        }
    }

    public static SceneObject? InstantiateCenter(FillCenterType type)
    {
        // A template is loaded once per type, for example from "FillCenter/Panel1"; one that was
        // not found is sought again at the next call.
        if (centerTemplates.GetValueOrDefault(type) == null)
            centerTemplates[type] = BuiltIn.Load<SceneObject>($"{TemplateFolder}/{type}");
        return centerTemplates[type] is { } template ? Copy(template) : null;
    }

    public override void Created()
    {
        if (!fillCenterEnable || container == null)
        {
            Destroy(this);
            if (fillCenterEnable)
                Debug.LogError("FillCenter container not found.");
            return;
        }

        identify = identify.Trim();
        if (identify is "" or defaultIdentify)
        {
            // Blank and default names become "default0", "default1" and so on; a reset starts
            // again at 0.
            identify = defaultIdentify + identifyIncrement;
            identifyIncrement++;
        }

        image = this.Get<Image>();
        border = image?.Sprite?.Border ?? Vector4.Zero;
        // Axis 0 pairs left with right, axis 1 bottom with top. With borders on both sides the
        // default offset adds 1.5 to the size. With only a left one it adds 3 and moves the mesh
        // by -1.5, so that all 3 reach under the left border and the right edge stays put. Without
        // borders nothing is added.
        for (int axis = 0; axis < 2; axis++)
        {
            int before = border[axis] != 0 ? 1 : 0;
            int after = border[axis + 2] != 0 ? 1 : 0;
            // Needs scaleOffset as it was set, so it comes before the line that multiplies it.
            positionOffset = positionOffset.WithElement(axis, (after - before) * scaleOffset[axis]);
            scaleOffset[axis] *= (before + after) switch { 2 => 1, 1 => 2, _ => 0 };
        }

        center = InstantiateCenter(type);
        center?.Transform.SetParent(container, keepWorld: false);
        if (center?.GetBelow<MeshDrawer>() is { } drawer)
            SetUpMaterial(drawer);
        // Has to follow the setting of image and center, without which the setter shows nothing.
        fillEnabled = true;
    }

    public override void FirstFrame()
    {
        LateFrame();
        // Enabled returns early until this is set, so it is called by hand right after, to enter
        // the list.
        isStarted = true;
        Enabled();
    }

    public override void Enabled()
    {
        if (!isStarted)
            return;

        fillCenters.Add(this);
        if (fillCenters.Count == 1)
        {
            fillEnabled = true;
            return;
        }
        Debug.LogWarning("FillCenter can only active one at the same time. Current total count: " + fillCenters.Count);
        // The list already holds this component, so its own mesh is hidden as well.
        foreach (FillCenter rival in fillCenters)
        {
            Debug.LogWarning(Utils.GetTransformPath(rival.Transform, editorOnly: true));
            rival.fillEnabled = false;
        }
    }

    /// <summary>Fits the mesh to the inside of the borders. A transform ignores writes that change nothing.</summary>
    public override void LateFrame()
    {
        if (center == null || image == null || image.Canvas is null)
            return;

        Transform canvas = image.Canvas.Top.Transform;
        Rect rect = image.RectTransform.Rect;
        Vector4 insets = border / image.PixelsPerUnit;
        Rect centerRect = Rect.FromCorners(rect.Min + new Vector2(insets.X, insets.Y), rect.Max - new Vector2(insets.Z, insets.W));
        // Brings the area inside the borders from the image's scale to the canvas's. At equal
        // scales, a width of 200 with insets of 20 on both sides leaves 160, and 1.5 more rounds
        // to 162.
        Vector2 size = Transform.WorldScale.To2D() * centerRect.Size / canvas.LocalScale.To2D() + scaleOffset;
        center.Transform.LocalScale = Vector2.Round(size).To3D(1);
        center.Transform.LocalPosition = canvas.PointToLocal(Transform.PointToWorld(centerRect.Center.To3D())) + positionOffset.To3D();
    }

    public override void Disabled()
    {
        center?.Active = false;
        fillCenters.Remove(this);
    }

    public override void Destroying() => Destroy(center);

    private void SetUpMaterial(MeshDrawer drawer)
    {
        if (type == FillCenterType.Color)
        {
            drawer.Material.Color = color;
        }
        else if (type == FillCenterType.Texture)
        {
            ShowInsideOf(texture, drawer.Material);
        }
        else if (!settedTypes.Contains(type) && drawer.SharedMaterial is { } shared)
        {
            // The shared material is set up once per type until a reset, with the borders of the
            // first image that uses it.
            settedTypes.Add(type);
            ShowInsideOf(shared.MainTexture, shared);
        }
    }

    private void ShowInsideOf(Texture? picture, Material material)
    {
        if (picture == null)
            return;

        material.MainTexture = picture;
        // Leaves the borders out of the picture: with a texel size of 0.01 and borders of 10 and
        // 30, it starts at 0.1 and spans 0.6.
        material.MainTextureOffset = new Vector2(border.X, border.Y) * picture.TexelSize;
        material.MainTextureScale = Vector2.One - new Vector2(border.X + border.Z, border.Y + border.W) * picture.TexelSize;
    }
}
