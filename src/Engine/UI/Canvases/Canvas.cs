using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;

namespace Engine.UI;

/// <summary>
/// The plane on which the graphics below it are drawn; disabled, it hides them. Unless it lies in the world, a root canvas writes its own
/// rectangle and place. A nested one answers with the settings of its root, and may only sort by itself.
/// </summary>
[NeedsRectTransform]
public sealed class Canvas : Component, IDrawSetting, IDrawSpace
{
    private static readonly List<Canvas> LiveCanvases = [];

    [Authored]
    private CanvasMode _mode;
    [Authored]
    private Camera? _camera;
    [Authored]
    private float _scaleFactor = 1;
    private float _announcedScale;
    private bool _isFitting;

    // What stood in the rectangle before the canvas took it over as a root. It comes back once the canvas is none any more,
    // unless that was put into the world, where it stays as it is.
    [Authored]
    private RectPlacement? _ownPlacement;

    static Canvas()
    {
        Screen.Resized += FitAll;
        Camera.ViewChanged += FitAll;
    }

    /// <summary>Whether meshes and materials are being rebuilt at this moment.</summary>
    public static bool IsBuilding => RebuildQueue.IsRunning;

    public CanvasMode Mode
    {
        get => Top._mode;
        set
        {
            // On the screen texts lie on whole pixels, in the world they do not.
            if (value != _mode)
                DrawList.MarkBatches();
            SetPlacement(ref _mode, value);
        }
    }

    /// <summary>Draws a camera canvas, and tells where the pointer meets one in the world.</summary>
    public Camera? Camera
    {
        get => Top._camera is { IsDestroyed: false } camera ? camera : null;
        set => SetPlacement(ref _camera, value);
    }

    [Authored]
    public float PlaneDistance { get; set => SetPlacement(ref field, value); } = 100;

    /// <summary>Keeps the size it has at the camera's first orthographic size, so that a zoom shows on it.</summary>
    [Authored]
    public bool ZoomsWithCamera { get; set => SetPlacement(ref field, value); }

    /// <summary>Pixels for each unit. An enabled <see cref="CanvasScaler"/> on the root overrules what is written here.</summary>
    public float ScaleFactor
    {
        get => Top.OwnScaleFactor();
        set => SetPlacement(ref _scaleFactor, value > 0 ? value : 1);
    }

    /// <summary>Lets a nested canvas draw by its own layer and order, outside the masks above it.</summary>
    [Authored]
    public bool OverrideSorting { get; set => DrawOrder.Set(ref field, value); }

    [Authored]
    public string SortingLayer { get; set => DrawOrder.Set(ref field, value); } = SortingLayers.Default;

    [Authored]
    public int SortingOrder { get; set => DrawOrder.Set(ref field, value); }

    /// <summary>Whether graphics put their edges on whole pixels, as they lie when their mesh is built.</summary>
    [Authored]
    public bool SnapsToPixels
    {
        get;
        set
        {
            field = value;
            TellGraphics(force: true);
        }
    }

    /// <summary>Only remembered: the shader decides which channels are sent.</summary>
    [Authored]
    public int ExtraChannels { get; set; }

    public bool IsRoot => Above(Transform.Parent) is null;

    /// <summary>The root canvas.</summary>
    public Canvas Top => Above(Owner?.Transform.Parent)?.Top ?? this;

    /// <summary>Whether it is drawn over the window, after all cameras; world points are then screen points.</summary>
    public bool IsOverlay => Mode == CanvasMode.Overlay || Mode == CanvasMode.Camera && Camera is null;

    /// <summary>The camera that turns screen points into points of this canvas; null for an overlay.</summary>
    public Camera? PointerCamera => IsOverlay ? null : Camera ?? Camera.Main;

    private Vector2 PixelSize => _mode == CanvasMode.Camera && Camera is { } camera ? camera.PixelSize : new(Screen.Width, Screen.Height);

    public override void Enabled()
    {
        if (!LiveCanvases.Contains(this))
            LiveCanvases.Add(this);
        DrawOrder.MarkChanged();
        Fit();
    }

    public override void Disabled()
    {
        LiveCanvases.Remove(this);
        DrawOrder.MarkChanged();
    }

    public override void Destroying()
    {
        DrawOrder.MarkChanged();
        if (IsLeaving)
            GiveRectangleBack();
    }

    void IDrawSetting.Apply(ref DrawScope scope)
    {
        if (scope.Space is null || OverrideSorting)
            scope.SortAs(this, SortingLayers.OrderOf(SortingLayer, SortingOrder));
        scope.Space ??= this;
        scope.HidesGraphics |= !IsEnabled;
    }

    bool IDrawSpace.IsDrawnBy(Camera? camera) => camera is null || IsOverlay
        ? camera is null && IsOverlay
        : camera.LayerMask.Contains(Owner.Layer) && (_mode == CanvasMode.World || camera == _camera);

    Matrix4x4 IDrawSpace.OnWholePixel(in Matrix4x4 world)
    {
        ref readonly Matrix4x4 own = ref Transform.LocalToWorld;
        float tolerance = own.M11 / 1000;
        if (_mode == CanvasMode.World || !(Math.Abs(world.M11 - own.M11) + Math.Abs(world.M22 - own.M11) + Math.Abs(world.M12) < tolerance))
            return world;

        // A shade beyond the half, so that rounding errors do not make a text that lies just there jump to and fro.
        float pixel = own.M11 / _announcedScale;
        Vector2 corner = own.Translation.To2D() + ((RectTransform)Transform).Rect.Min * own.M11;
        Vector2 place = corner + Vector2.Round((world.Translation.To2D() - corner) / pixel + new Vector2(0.02f)) * pixel;
        return world with { M41 = place.X, M42 = place.Y };
    }

    /// <summary>The nearest canvas at or above a transform, live or not.</summary>
    internal static Canvas? Above(Transform? transform)
    {
        for (; transform is not null; transform = transform.Parent)
        {
            foreach (Component component in transform.Owner.Components)
            {
                if (component is Canvas canvas)
                    return canvas;
            }
        }
        return null;
    }

    // A copy is often made at the top level, and gets its parent then; it may have been hidden meanwhile.
    internal override void OnAncestryChanged()
    {
        if (IsRoot)
            Fit();
        else
            GiveRectangleBack();
    }

    /// <summary>Brings a root canvas in line with screen, camera and scaler.</summary>
    internal void Fit()
    {
        // Placing the canvas may move a camera that hangs below it, which asks for this again.
        if (!IsLive || _isFitting)
            return;
        if (!IsRoot)
        {
            GiveRectangleBack();
            return;
        }

        _isFitting = true;
        float scale = OwnScaleFactor();
        if (_mode != CanvasMode.World)
            Place((RectTransform)Transform, scale);
        else
            _ownPlacement = null;
        _isFitting = false;
        if (scale != _announcedScale)
        {
            _announcedScale = scale;
            TellGraphics(force: false);
        }
    }

    internal static void FitAll()
    {
        for (int i = 0; i < LiveCanvases.Count; i++)
            LiveCanvases[i].Fit();
    }

    private float OwnScaleFactor() =>
        _mode != CanvasMode.World && Owner?.Get<CanvasScaler>() is { IsEnabled: true } scaler ? scaler.FactorFor(PixelSize) : _scaleFactor;

    private void GiveRectangleBack()
    {
        _ownPlacement?.PutBack((RectTransform)Transform);
        _ownPlacement = null;
    }

    private void Place(RectTransform rect, float pixelsPerUnit)
    {
        _ownPlacement ??= new RectPlacement(rect);
        Vector2 pixels = PixelSize;
        Vector3 position = (pixels / 2).To3D();
        Quaternion rotation = Quaternion.Identity;
        float scale = pixelsPerUnit;
        if (!IsOverlay && Camera is { } camera)
        {
            float height = ZoomsWithCamera && camera.Orthographic ? 2 * camera.AuthoredSize : camera.ViewSizeAt(PlaneDistance).Y;
            position = camera.Transform.Position + camera.Transform.Forward * PlaneDistance;
            (rotation, scale) = (camera.Transform.Rotation, height / pixels.Y * pixelsPerUnit);
            if (camera.Transform.IsBelow(rect))
                (position, rotation) = (rect.Position, rect.Rotation);
        }

        rect.AnchorMin = rect.AnchorMax = Vector2.Zero;
        rect.Pivot = new Vector2(0.5f);
        rect.SizeDelta = pixels / pixelsPerUnit;
        rect.SetWorldPlacement(position, rotation, new Vector3(scale));
    }

    private void TellGraphics(bool force)
    {
        if (!IsLive)
            return;
        foreach (Graphic graphic in this.GetAllBelow<Graphic>())
            graphic.FollowCanvas(force);
    }

    private void SetPlacement<T>(ref T place, T value)
    {
        Picture.Set(ref place, value);
        Fit();
    }
}
