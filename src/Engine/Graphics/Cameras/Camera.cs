using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Platform;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>
/// Draws what lies ahead of its object into the window or a target. Screen points are pixels from the lower left, viewport points run
/// from 0 to 1; the z of both is the distance from the camera's plane.
/// </summary>
public sealed class Camera : Component, IMoveWatcher
{
    public const string MainTag = "MainCamera";

    private static readonly List<Camera> LiveCameras = [];

    private Matrix4x4 _lastWorldToClip;
    private bool _isRendering;
    private RenderTarget? _ownTarget;
    private (Shader Shader, string Tag)? _replacement;

    /// <summary>A camera has moved, or shows more or less than before.</summary>
    internal static event Action? ViewChanged;

    /// <summary>The first live camera on an object tagged "MainCamera".</summary>
    public static Camera? Main => LiveCameras.Find(static camera => camera.Owner.Tag == MainTag);

    /// <summary>Null draws into the window.</summary>
    public RenderTarget? Target { get; set => SetView(ref field, value); }

    /// <summary>
    /// For a template, which cannot hold a target: unless this is zero, the camera makes one of so many pixels when it is created.
    /// </summary>
    [Authored]
    public Vector2 TargetSize { get; set; }

    /// <summary>Cameras draw in rising order of this.</summary>
    [Authored]
    public float Depth { get; set => Picture.Set(ref field, value); }

    [Authored]
    public ClearMode ClearMode { get; set => Picture.Set(ref field, value); }

    [Authored]
    public Color Background { get; set => Picture.Set(ref field, value); } = Color.Black;

    /// <summary>The layers it sees. For all that a canvas holds, the layer of the root canvas counts.</summary>
    [Authored]
    public LayerMask LayerMask { get; set => Picture.Set(ref field, value); } = LayerMask.Everything;

    [Authored]
    public bool Orthographic { get; set => SetView(ref field, value); }

    /// <summary>Half the height of an orthographic view, in world units.</summary>
    [Authored]
    public float OrthographicSize
    {
        get;
        set
        {
            AuthoredSize = HadFirstFrame ? AuthoredSize : value;
            SetView(ref field, value);
        }
    } = 5;

    /// <summary>From the lower to the upper edge of a perspective view, in degrees.</summary>
    [Authored]
    public float FieldOfView { get; set => SetView(ref field, value); } = 60;

    [Authored]
    public float NearDistance { get; set => SetView(ref field, value); } = 0.3f;

    [Authored]
    public float FarDistance { get; set => SetView(ref field, value); } = 1000;

    /// <summary>Of the target or the window.</summary>
    public Vector2 PixelSize => Target is null ? new(Screen.Width, Screen.Height) : new(Target.Width, Target.Height);

    /// <summary>A copy draws into the target that code has given the camera, but makes one of its own where the camera did.</summary>
    [Authored("Target")]
    private RenderTarget? GivenTarget
    {
        get => Target == _ownTarget ? null : Target;
        set => Target = value;
    }

    internal static ReadOnlySpan<Camera> Live => CollectionsMarshal.AsSpan(LiveCameras);

    /// <summary>The <see cref="OrthographicSize"/> with which it began its first frame; what comes later is a zoom.</summary>
    public float AuthoredSize { get; private set; } = 5;

    internal Matrix4x4 WorldToClip
    {
        get
        {
            Vector2 scale = new Vector2(2) / ViewSizeAt(1);
            (float near, float far) = (NearDistance, FarDistance);
            Matrix4x4 projection = Matrix4x4.CreateScale(scale.X, scale.Y, (Orthographic ? 2 : far + near) / (far - near));
            projection.M43 = -(Orthographic ? far + near : 2 * far * near) / (far - near);
            (projection.M34, projection.M44) = Orthographic ? (0, 1) : (1, 0);
            var turnBack = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * turnBack * projection;
        }
    }

    internal bool HasReplacement => _replacement is not null;

    public override void Created()
    {
        if (Target is not null || TargetSize is not { X: >= 1 and <= Texture.MaxSize, Y: >= 1 and <= Texture.MaxSize })
            return;

        _ownTarget = new RenderTarget((int)TargetSize.X, (int)TargetSize.Y);
        Target = _ownTarget;
    }

    public override void Destroying() => _ownTarget?.Release();

    public override void Enabled()
    {
        if (!LiveCameras.Contains(this))
            LiveCameras.Add(this);
        Transform.Watcher ??= this;
        Picture.Invalidate();
    }

    // Overridden so that the loop keeps HadFirstFrame.
    public override void FirstFrame()
    {
    }

    public override void Disabled()
    {
        LiveCameras.Remove(this);
        Picture.Invalidate();
    }

    /// <summary>
    /// From now on it draws only what has a shader with the same value of that tag as this shader, and draws it with this one.
    /// An empty tag takes everything; no shader ends the replacement.
    /// </summary>
    public void SetReplacement(Shader? shader, string tag) => Picture.Set(ref _replacement, shader is null ? null : (shader, tag));

    /// <summary>Draws inside the call, with all changes up to now, even when the camera is disabled.</summary>
    public void RenderNow()
    {
        // Its own hooks would call this without end.
        if (_isRendering)
            return;
        _isRendering = true;
        try
        {
            ViewChanged?.Invoke();
            Picture.RenderNow(this);
        }
        finally
        {
            _isRendering = false;
        }
    }

    public Vector3 WorldToViewport(Vector3 point)
    {
        Vector3 ahead = Transform.DirectionToLocal(point - Transform.Position);
        Vector2 size = ViewSizeAt(ahead.Z);
        return new Vector3((size.Y == 0 ? Vector2.Zero : ahead.To2D() / size) + new Vector2(0.5f), ahead.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point) =>
        Transform.Position + Transform.DirectionToWorld(new Vector3((point.To2D() - new Vector2(0.5f)) * ViewSizeAt(point.Z), point.Z));

    public Vector3 ScreenToViewport(Vector3 point) => point / PixelSize.To3D(1);

    public Vector3 ViewportToScreen(Vector3 point) => point * PixelSize.To3D(1);

    public Vector3 WorldToScreen(Vector3 point) => ViewportToScreen(WorldToViewport(point));

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    /// <summary>From the near plane through a screen point.</summary>
    public Ray RayThrough(Vector2 point)
    {
        Vector3 origin = ScreenToWorld(point.To3D(NearDistance));
        return new Ray(origin, Orthographic ? Transform.Forward : (ScreenToWorld(point.To3D(FarDistance)) - origin).Unit());
    }

    void IMoveWatcher.Moved(int slot) => ViewChanged?.Invoke();

    /// <summary>Fills the list with the live cameras in the order in which they draw.</summary>
    internal static void CollectByDepth(List<Camera> cameras)
    {
        cameras.Clear();
        foreach (Camera camera in Live)
        {
            int place = cameras.Count;
            while (place > 0 && cameras[place - 1].Depth > camera.Depth)
                place--;
            cameras.Insert(place, camera);
        }
    }

    /// <summary>Null leaves out what has that shader.</summary>
    internal Shader? ShaderInPlaceOf(Shader own)
    {
        if (_replacement is not var (shader, tag))
            return own;
        bool matches = own.Source.Tags.TryGetValue(tag, out string? value) && value == shader.Source.Tags.GetValueOrDefault(tag);
        return tag == "" || matches ? shader : null;
    }

    /// <summary>Width and height of what it sees at that distance, in world units.</summary>
    internal Vector2 ViewSizeAt(float distance)
    {
        float height = 2 * (Orthographic ? OrthographicSize : distance * MathF.Tan(float.DegreesToRadians(FieldOfView / 2)));
        return new Vector2(height * PixelSize.X / PixelSize.Y, height);
    }

    /// <summary>Has the picture drawn anew if the view is another than at the last call.</summary>
    internal void NoticeView() => Picture.Set(ref _lastWorldToClip, WorldToClip);

    private static void SetView<T>(ref T stored, T value)
    {
        Picture.Set(ref stored, value);
        ViewChanged?.Invoke();
    }
}
