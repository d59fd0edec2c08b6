using System.Numerics;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>What a graphic or renderer hands over to be drawn: a mesh in its local space, a material and textures.</summary>
public sealed class Paint
{
    private GrowingArray<UiVertex> _vertices;
    private GrowingArray<int> _indices;
    private Bounds? _bounds;
    private float _alpha = 1;
    private float _groupAlpha = 1;

    internal Paint(Component owner) => Owner = owner;

    public ReadOnlySpan<UiVertex> Vertices => _vertices.Values;

    public ReadOnlySpan<int> Indices => _indices.Values;

    /// <summary>Null draws nothing.</summary>
    public Material? Material
    {
        get;
        set
        {
            if (field?.DrawQueue != value?.DrawQueue)
                DrawOrder.MarkChanged();
            DrawList.SetBatching(ref field, value);
        }
    }

    /// <summary>Null takes the material's.</summary>
    public Texture? Texture { get; set => DrawList.SetBatching(ref field, value); }

    /// <summary>Stands in for the material's "_AlphaTex".</summary>
    public Texture? AlphaTexture { get; set => DrawList.SetBatching(ref field, value); }

    /// <summary>Multiplies the alpha of every vertex, without a new mesh.</summary>
    public float Alpha
    {
        get => _alpha;
        set => SetOpacity(ref _alpha, value);
    }

    /// <summary>Whether it lies wholly outside its clip mask, and is left out for that reason.</summary>
    public bool IsCulled { get; set => DrawList.SetBatching(ref field, value); }

    internal Component Owner { get; }

    /// <summary>For meshes made to fit the pixels, which blur anywhere between them. It is read when the batches are made.</summary>
    internal bool StaysOnPixels { get; set; }

    internal IQuadSource? QuadSource => Owner as IQuadSource;

    internal float GroupAlpha
    {
        set => SetOpacity(ref _groupAlpha, value);
    }

    internal float Opacity => Math.Clamp(_alpha * _groupAlpha, 0, 1);

    internal bool IsVisible => _indices.Count > 0 && !IsCulled && Opacity > 0 && Material?.Shader is not null;

    /// <summary>Of the mesh, in local space.</summary>
    internal Bounds Bounds => _bounds ??= Measure();

    /// <summary>Copies the mesh. One that is too large, or names a vertex it lacks, is logged and leaves the paint empty.</summary>
    public void SetMesh(MeshBuilder mesh)
    {
        if (mesh.VertexCount <= MeshBuilder.MostVertices && !mesh.Indices.ContainsAnyExceptInRange(0, mesh.VertexCount - 1)
            && (mesh.VertexCount > 0 || mesh.Indices.IsEmpty))
        {
            Store(mesh.Vertices, mesh.Indices);
            return;
        }

        string fault = mesh.VertexCount > MeshBuilder.MostVertices ? $"has {mesh.VertexCount} vertices" : "names a vertex that it lacks";
        GameConsole.Error($"The mesh of {Owner} {fault} and is not drawn.", Owner);
        Store([], []);
    }

    public void Clear()
    {
        Store([], []);
        Material = null;
        Texture = null;
        AlphaTexture = null;
    }

    internal void Reserve(int quads)
    {
        _vertices.Reserve(4 * quads);
        _indices.Reserve(6 * quads);
    }

    private void Store(ReadOnlySpan<UiVertex> vertices, ReadOnlySpan<int> indices)
    {
        if (vertices.Length != _vertices.Count || !indices.SequenceEqual(Indices))
        {
            _indices.Assign(indices);
            DrawList.MarkBatches();
        }
        _vertices.Assign(vertices);
        _bounds = null;
        DrawList.Shared.MarkMesh(Owner.Transform);
    }

    private void SetOpacity(ref float factor, float value)
    {
        if (factor == value)
            return;
        bool wasVisible = IsVisible;
        factor = value;
        if (wasVisible != IsVisible)
            DrawList.MarkBatches();
        else if (Owner.IsLive)
            DrawList.Shared.MarkMesh(Owner.Transform);
    }

    private Bounds Measure()
    {
        Vector3 min = _vertices.Count > 0 ? Vertices[0].Position : default, max = min;
        foreach (ref readonly UiVertex vertex in Vertices)
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        return Bounds.FromCorners(min, max);
    }
}
