using System.Numerics;

namespace Engine.Graphics;

/// <summary>The part of a vertex that a move changes, as one vector: the colour rides in the fourth lane.</summary>
internal struct VertexPosition(Vector3 position, Color32 color)
{
    public Vector3 Position = position;
    public Color32 Color = color;
}

/// <summary>The part that only a new mesh changes. <paramref name="Unit"/> chooses among the textures of the batch.</summary>
internal record struct VertexUv(Vector2 Uv, int Unit);

/// <summary>The part that few shaders read.</summary>
internal record struct VertexExtras(Vector2 Uv1, Vector2 Uv2, Vector2 Uv3, Vector3 Normal, Vector4 Tangent);

[Flags]
internal enum Streams
{
    None = 0,
    Positions = 1,
    Uvs = 2,
    Indices = 4,
    All = Positions | Uvs | Indices,
}

/// <summary>The vertices and indices of many paints, one after the other, as the graphics card takes them.</summary>
internal sealed class VertexStreams
{
    private GrowingArray<VertexPosition> _local, _positions;
    private GrowingArray<VertexUv> _uvs;
    private GrowingArray<VertexExtras> _extras;
    private GrowingArray<int> _indices;

    /// <summary>In world space.</summary>
    public ReadOnlySpan<VertexPosition> Positions => _positions.Values;

    public ReadOnlySpan<VertexUv> Uvs => _uvs.Values;

    /// <summary>Ends with the last paint whose shader reads them, and means something only for such paints.</summary>
    public ReadOnlySpan<VertexExtras> Extras => _extras.Values;

    public ReadOnlySpan<int> Indices => _indices.Values;

    /// <summary>What has changed since the graphics card last got it.</summary>
    public Streams Unsent { get; set; }

    public void Clear()
    {
        _local.Clear();
        _positions.Clear();
        _uvs.Clear();
        _extras.Clear();
        _indices.Clear();
        Unsent = Streams.All;
    }

    /// <summary>Adds a mesh, still to be moved to its place, and answers the number of its first vertex.</summary>
    public int Append(ReadOnlySpan<UiVertex> vertices, ReadOnlySpan<int> triangles, float opacity, int unit, bool withExtras)
    {
        int first = _local.Count;
        int count = vertices.Length;
        _local.Append(count);
        _positions.Append(count);
        _uvs.Append(count)[0].Unit = unit;
        if (withExtras)
            _extras.Append(_local.Count - _extras.Count);

        Span<int> indices = _indices.Append(triangles.Length);
        for (int i = 0; i < triangles.Length; i++)
            indices[i] = triangles[i] + first;
        Write(vertices, opacity, first);
        return first;
    }

    /// <summary>Writes a mesh over one with the same triangles.</summary>
    public void Write(ReadOnlySpan<UiVertex> vertices, float opacity, int first)
    {
        Span<VertexPosition> local = _local.Values.Slice(first, vertices.Length);
        Span<VertexUv> uvs = _uvs.Values.Slice(first, vertices.Length);
        int unit = uvs[0].Unit;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UiVertex vertex = ref vertices[i];
            local[i] = new VertexPosition(vertex.Position, vertex.Color);
            uvs[i] = new VertexUv(vertex.Uv0, unit);
        }

        if (opacity < 1)
        {
            foreach (ref VertexPosition corner in local)
                corner.Color.A = (byte)(corner.Color.A * opacity + 0.5f);
        }
        for (int i = 0; i < vertices.Length && first + i < _extras.Count; i++)
            _extras.Values[first + i] = new(vertices[i].Uv1, vertices[i].Uv2, vertices[i].Uv3, vertices[i].Normal, vertices[i].Tangent);
        Unsent |= Streams.Uvs;
    }

    /// <summary>Lets a source write its quads over a mesh that reserves their room.</summary>
    public void WriteFrom(IQuadSource source, int first, int count, in Matrix4x4 toWorld, float opacity)
    {
        if (source.Write(_positions.Values.Slice(first, count), _uvs.Values.Slice(first, count), toWorld, opacity))
            Unsent |= Streams.Uvs;
    }

    /// <summary>Void once a mesh is added.</summary>
    public VertexMover Mover() => new(_local.Values, _positions.Values);
}
