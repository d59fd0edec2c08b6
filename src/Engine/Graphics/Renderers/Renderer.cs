using System.Numerics;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>Base of what draws in the world, outside the layout of a canvas. Its mesh is drawn once with each of its materials.</summary>
public abstract class Renderer : Component, IPainter
{
    private readonly List<Paint> _paints = [];

    [Authored("SharedMaterials")]
    private Material?[] _materials = [];
    private Material? _ownMaterial;
    private bool _isQueued;

    /// <summary>The first material. The first read makes it a copy that belongs to this renderer alone.</summary>
    public Material Material
    {
        get
        {
            if (_ownMaterial is null || !ReferenceEquals(_ownMaterial, SharedMaterial))
                Material = new Material(SharedMaterial ?? Material.Default);
            return _ownMaterial!;
        }
        set => SharedMaterial = _ownMaterial = value;
    }

    /// <summary>The first material as it was assigned; without one the default draws.</summary>
    public Material? SharedMaterial
    {
        get => _materials.FirstOrDefault();
        set => SharedMaterials = [value, .. _materials.Skip(1)];
    }

    /// <summary>Read and written as a copy of the array.</summary>
    public Material?[] SharedMaterials
    {
        get => [.. _materials];
        set
        {
            _materials = [.. value];
            MarkMesh();
        }
    }

    [Authored]
    public string SortingLayer { get; set => DrawOrder.Set(ref field, value); } = SortingLayers.Default;

    [Authored]
    public int SortingOrder { get; set => DrawOrder.Set(ref field, value); }

    /// <summary>The box around its mesh, in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            MeshBuilder mesh = MeshBuilder.Rent();
            FillMesh(mesh);
            var bounds = new Bounds(Transform.PointToWorld(mesh.VertexCount > 0 ? mesh[0].Position : default), Vector3.Zero);
            foreach (ref UiVertex vertex in mesh.Vertices)
                bounds = bounds.Including(Transform.PointToWorld(vertex.Position));
            mesh.Return();
            return bounds;
        }
    }

    /// <summary>Null takes that of the material.</summary>
    protected virtual Texture? MainTexture => null;

    /// <summary>Null takes that of the material.</summary>
    protected virtual Texture? AlphaTexture => null;

    private protected bool HasMaterial => Array.Exists(_materials, static material => material is not null);

    /// <summary>Draws where no material is assigned.</summary>
    private protected virtual Material DefaultMaterial => AlphaTexture is null ? Material.Default : Material.SplitAlpha;

    public override void Enabled()
    {
        DrawOrder.MarkChanged();
        MarkMesh();
    }

    public override void Disabled() => DrawOrder.MarkChanged();

    void IPainter.Submit(ref DrawScope scope)
    {
        DrawScope own = ScopeWithin(scope);
        if (own.HidesGraphics)
            return;

        foreach (Paint paint in _paints)
            DrawOrder.Add(paint, own);
    }

    void IPainter.Rebuild()
    {
        _isQueued = false;
        if (!IsLive)
            return;

        KeepPaints(Math.Max(1, _materials.Length));
        MeshBuilder mesh = MeshBuilder.Rent();
        FillDrawnMesh(mesh);
        for (int i = 0; i < _paints.Count; i++)
        {
            Material? material = i < _materials.Length ? _materials[i] : null;
            _paints[i].Material = material ?? DefaultMaterial;
            (_paints[i].Texture, _paints[i].AlphaTexture) = (MainTexture, AlphaTexture);
            _paints[i].SetMesh(mesh);
        }
        mesh.Return();
    }

    // Clip masks do not reach renderers.
    void IPainter.OnCulled(bool culled)
    {
    }

    internal void Preload(Gpu gpu) => gpu.Preload(SharedMaterial ?? DefaultMaterial, MainTexture);

    /// <summary>Adds the triangles, in local space, to an empty builder.</summary>
    protected abstract void FillMesh(MeshBuilder mesh);

    /// <summary>The mesh as it is drawn, where that is more than the shape itself.</summary>
    private protected virtual void FillDrawnMesh(MeshBuilder mesh) => FillMesh(mesh);

    /// <summary>Has mesh and textures asked for again before the next picture.</summary>
    protected void MarkMesh()
    {
        if (!_isQueued && IsLive)
        {
            _isQueued = true;
            RebuildQueue.Add(this);
        }
    }

    /// <summary>Stores a value on which the mesh depends.</summary>
    protected void SetShape<T>(ref T stored, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(stored, value))
            MarkMesh();
        stored = value;
    }

    /// <summary>No canvas, mask or group alpha reaches a renderer; only a sorting group does.</summary>
    private protected virtual DrawScope ScopeWithin(in DrawScope inherited)
    {
        var own = new DrawScope { Group = inherited.Group };
        own.SortAs(this, SortingLayers.OrderOf(SortingLayer, SortingOrder));
        return own;
    }

    private void KeepPaints(int count)
    {
        if (_paints.Count == count)
            return;
        _paints.Clear();
        while (_paints.Count < count)
            _paints.Add(new Paint(this));
        DrawOrder.MarkChanged();
    }
}
