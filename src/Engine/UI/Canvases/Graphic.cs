using System.Collections;
using System.Numerics;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;

namespace Engine.UI;

/// <summary>
/// Base of all that draws on a canvas. A change only sets a mark; before the picture is drawn each marked graphic rebuilds its mesh or
/// material once and hands it to its <see cref="Paint"/>. Every step is virtual, for derived classes to extend or replace.
/// </summary>
[NeedsRectTransform]
public abstract partial class Graphic : Component, IMaterialModifier, IPainter
{
    [Authored]
    private Material? _material;
    private bool _verticesAreStale, _materialIsStale, _isQueued;
    private float _meshScale;
    private RoutineHandle? _fade;

    protected Graphic() => Paint = new Paint(this);

    /// <summary>Shared by all, so it ignores every write.</summary>
    public static Material DefaultMaterial => Material.Default;

    /// <summary>What a graphic without a picture draws.</summary>
    public static Texture WhiteTexture
    {
        get => field is { IsDestroyed: false } ? field : Texture.White;
        set;
    }

    public Paint Paint { get; }

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The nearest one at or above its object.</summary>
    public Canvas? Canvas => Canvas.Above(Owner?.Transform);

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    [Authored]
    public bool TakesPointer { get; set; } = true;

    /// <summary>Whether the clip and stencil masks above it count.</summary>
    [Authored]
    public bool Maskable { get; set => DrawOrder.Set(ref field, value); } = true;

    /// <summary>The very object that was assigned, else the default. Assigning null brings the default back.</summary>
    public virtual Material? Material
    {
        get => AssignedMaterial ?? DefaultMaterial;
        set
        {
            if (!ReferenceEquals(_material, value))
            {
                _material = value;
                MarkMaterial();
            }
        }
    }

    /// <summary><see cref="Material"/> after every live <see cref="IMaterialModifier"/> of the object.</summary>
    public virtual Material RenderMaterial => AfterModifiers(Material ?? DefaultMaterial);

    public virtual Texture MainTexture => Material?.MainTexture ?? WhiteTexture;

    /// <summary>Its rectangle in local space; on whole pixels where the canvas snaps to them.</summary>
    public Rect AdjustedRect
    {
        get
        {
            Rect rect = RectTransform.Rect;
            return SnappingCanvas is { } root ? Rect.FromCorners(Snap(rect.Min, root), Snap(rect.Max, root)) : rect;
        }
    }

    /// <summary>What was assigned to <see cref="Material"/>, unless it has been destroyed.</summary>
    protected Material? AssignedMaterial => _material is { IsDestroyed: false } ? _material : null;

    /// <summary>Handed to the paint beside <see cref="MainTexture"/>.</summary>
    protected virtual Texture? AlphaTexture => null;

    private Canvas? SnappingCanvas =>
        Canvas is { } canvas && canvas.Top is var root && (canvas.SnapsToPixels || root.SnapsToPixels) && root.Mode != CanvasMode.World
            ? root
            : null;

    public override void Enabled()
    {
        Register();
        MarkAll();
    }

    public override void Disabled()
    {
        Unregister();
        Paint.Clear();
        MarkLayout();
    }

    /// <summary>The part of <see cref="Enabled"/> that has its place, canvas and masks found, for classes that skip the rest.</summary>
    public void Register() => DrawOrder.MarkChanged();

    /// <summary>The part of <see cref="Disabled"/> that takes it out of the order of drawing and drops what it had pending.</summary>
    public void Unregister()
    {
        DrawOrder.MarkChanged();
        _verticesAreStale = _materialIsStale = false;
        EndRoutine(_fade);
    }

    public virtual void MarkVertices() => Mark(ref _verticesAreStale);

    public virtual void MarkMaterial() => Mark(ref _materialIsStale);

    /// <summary>The size that it would like to have may be another.</summary>
    public virtual void MarkLayout() => LayoutQueue.Mark(Owner?.Transform);

    public virtual void MarkAll()
    {
        MarkLayout();
        MarkVertices();
        MarkMaterial();
    }

    /// <summary>Adds the triangles, in local space, to an empty builder. By default they cover the rectangle.</summary>
    public virtual void FillMesh(MeshBuilder mesh)
    {
        Rect rect = AdjustedRect;
        mesh.Clear();
        mesh.AddQuad(rect.Min, rect.Max, Color, Vector2.Zero, Vector2.One);
    }

    /// <summary>Fills the mesh, passes it through every live <see cref="MeshEffect"/> of the object, and hands it to the paint.</summary>
    public virtual void UpdateMesh()
    {
        _meshScale = Canvas?.ScaleFactor ?? 0;
        MeshBuilder mesh = MeshBuilder.Rent();
        if (RectTransform.Size is { X: >= 0, Y: >= 0 })
            FillMesh(mesh);
        foreach (Component component in Owner.Components)
        {
            if (component is MeshEffect { IsLive: true } effect)
                effect.Modify(mesh);
        }
        FinishMesh(mesh);
        Paint.SetMesh(mesh);
        mesh.Return();
    }

    public virtual void UpdateMaterial()
    {
        Paint.Material = RenderMaterial;
        Paint.Texture = MainTexture;
        Paint.AlphaTexture = AlphaTexture;
    }

    /// <summary>Answers the material as it is: masks are applied in drawing, so they need no copy of it.</summary>
    public virtual Material ModifyMaterial(Material material) => material;

    /// <summary>A local point; on a whole pixel where the canvas snaps to them.</summary>
    public Vector2 AdjustPoint(Vector2 point) => SnappingCanvas is { } root ? Snap(point, root) : point;

    /// <summary>Moves the factor on the colour's alpha to a value, in place of an earlier fade. The colour itself stays.</summary>
    public void FadeAlpha(float to, float seconds, bool realTime = false)
    {
        float from = Paint.Alpha;
        EndRoutine(_fade);
        if (seconds > 0 && IsLive)
            _fade = RunRoutine(Fade(from, to, seconds, realTime));
        else
            Paint.Alpha = to;
    }

    void IPainter.Rebuild()
    {
        (bool vertices, bool material) = (_verticesAreStale, _materialIsStale);
        _verticesAreStale = _materialIsStale = _isQueued = false;
        if (vertices && IsLive)
            UpdateMesh();
        if (material && IsLive)
            UpdateMaterial();
    }

    internal override void OnRectChanged() => MarkVertices();

    internal override void OnAncestryChanged() => FollowCanvas(force: false);

    /// <summary>Glyphs and snapped edges are made for one size of pixel.</summary>
    internal void FollowCanvas(bool force)
    {
        if (IsLive && (force || _meshScale != (Canvas?.ScaleFactor ?? 0)))
            MarkAll();
    }

    /// <summary>Stores a value on which the mesh depends, and answers whether it is another.</summary>
    protected bool SetShape<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
            return false;
        place = value;
        MarkVertices();
        return true;
    }

    /// <summary>Passes a material through every live <see cref="IMaterialModifier"/> of the object.</summary>
    protected Material AfterModifiers(Material material)
    {
        foreach (Component component in Owner.Components)
        {
            if (component is IMaterialModifier modifier && component.IsLive)
                material = modifier.ModifyMaterial(material);
        }
        return material;
    }

    /// <summary>The last word on the mesh, after the effects.</summary>
    private protected virtual void FinishMesh(MeshBuilder mesh)
    {
    }

    private void Mark(ref bool isStale)
    {
        if (!IsLive)
            return;
        isStale = true;
        if (!_isQueued)
            RebuildQueue.Add(this);
        _isQueued = true;
    }

    private Vector2 Snap(Vector2 point, Canvas root)
    {
        (Vector2 corner, float scale) = (((RectTransform)root.Transform).Rect.Min, root.ScaleFactor);
        Vector3 onCanvas = root.Transform.PointToLocal(Transform.PointToWorld(point.To3D()));
        Vector2 snapped = Vector2.Round((onCanvas.To2D() - corner) * scale) / scale + corner;
        return point + Transform.OffsetToLocal(root.Transform.OffsetToWorld((snapped - onCanvas.To2D()).To3D())).To2D();
    }

    /// <summary>However the routine is ended, the alpha does not stay half way.</summary>
    private IEnumerator Fade(float from, float to, float seconds, bool realTime)
    {
        try
        {
            for (float gone = 0; gone < seconds - 0.0001f; gone += realTime ? GameClock.RealStep : GameClock.Step)
            {
                Paint.Alpha = float.Lerp(from, to, gone / seconds);
                yield return null;
            }
        }
        finally
        {
            Paint.Alpha = to;
        }
    }
}
