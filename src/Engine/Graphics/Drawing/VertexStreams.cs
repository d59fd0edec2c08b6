using System.Numerics;

namespace Engine.Graphics;

/// <summary>The part of a vertex that a move changes, as one vector: the colour rides in the fourth lane.</summary>
internal struct Place(Vector3 position, Color32 color)
{
    public Vector3 Position = position;
    public Color32 Color = color;
}

/// <summary>The part that only a new mesh changes. <paramref name="Unit"/> chooses among the textures of the batch.</summary>
internal record struct Skin(Vector2 Uv, int Unit);

/// <summary>The part that few shaders read.</summary>
internal record struct Extras(Vector2 Uv1, Vector2 Uv2, Vector2 Uv3, Vector3 Normal, Vector4 Tangent);

[Flags]
internal enum Streams
{
    None = 0,
    Places = 1,
    Skins = 2,
    Indices = 4,
    All = Places | Skins | Indices,
}

/// <summary>The vertices and indices of many paints, one after the other, as the graphics card takes them.</summary>
internal sealed class VertexStreams
{
    private Channel<Place> _local, _places;
    private Channel<Skin> _skins;
    private Channel<Extras> _extras;
    private Channel<int> _indices;

    /// <summary>In world space.</summary>
    public ReadOnlySpan<Place> Places => _places.Values;

    public ReadOnlySpan<Skin> Skins => _skins.Values;

    /// <summary>Ends with the last paint whose shader reads them, and means something only for such paints.</summary>
    public ReadOnlySpan<Extras> Extras => _extras.Values;

    public ReadOnlySpan<int> Indices => _indices.Values;

    /// <summary>What has changed since the graphics card last got it.</summary>
    public Streams Unsent { get; set; }

    public void Clear()
    {
        _local.Clear();
        _places.Clear();
        _skins.Clear();
        _extras.Clear();
        _indices.Clear();
        Unsent = Streams.All;
    }

    /// <summary>Adds a mesh, still to be moved to its place, and answers the number of its first vertex.</summary>
    public int Append(ReadOnlySpan<UiVertex> vertices, ReadOnlySpan<int> triangles, float opacity, int unit, bool withExtras)
    {
        (int first, int count) = (_local.Count, vertices.Length);
        _local.Append(count);
        _places.Append(count);
        _skins.Append(count)[0].Unit = unit;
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
        Span<Place> local = _local.Values.Slice(first, vertices.Length);
        Span<Skin> skins = _skins.Values.Slice(first, vertices.Length);
        int unit = skins[0].Unit;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UiVertex vertex = ref vertices[i];
            local[i] = new Place(vertex.Position, vertex.Color);
            skins[i] = new Skin(vertex.Uv0, unit);
        }

        if (opacity < 1)
        {
            foreach (ref Place place in local)
                place.Color.A = (byte)(place.Color.A * opacity + 0.5f);
        }
        for (int i = 0; i < vertices.Length && first + i < _extras.Count; i++)
            _extras.Values[first + i] = new(vertices[i].Uv1, vertices[i].Uv2, vertices[i].Uv3, vertices[i].Normal, vertices[i].Tangent);
        Unsent |= Streams.Skins;
    }

    /// <summary>Void once a mesh is added.</summary>
    public VertexMover Mover() => new(_local.Values, _places.Values);
}
