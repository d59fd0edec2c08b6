using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// Triangles for a renderer. Assigning a channel copies the values into memory that the mesh keeps, so refilling it every frame allocates
/// nothing. A channel that is shorter than <see cref="Positions"/> reads as zero, or as white, for the remaining vertices.
/// </summary>
public sealed class Mesh : EngineObject
{
    private GrowingArray<Vector3> _positions, _normals;
    private GrowingArray<Vector4> _tangents;
    private GrowingArray<Color32> _colors;
    private GrowingArray<Vector2> _uv0, _uv1, _uv2, _uv3;
    private GrowingArray<int> _indices;

    public ReadOnlySpan<Vector3> Positions { get => _positions.Values; set => Assign(ref _positions, value); }
    public ReadOnlySpan<Vector3> Normals { get => _normals.Values; set => Assign(ref _normals, value); }
    public ReadOnlySpan<Vector4> Tangents { get => _tangents.Values; set => Assign(ref _tangents, value); }
    public ReadOnlySpan<Color32> Colors { get => _colors.Values; set => Assign(ref _colors, value); }
    public ReadOnlySpan<Vector2> Uv0 { get => _uv0.Values; set => Assign(ref _uv0, value); }
    public ReadOnlySpan<Vector2> Uv1 { get => _uv1.Values; set => Assign(ref _uv1, value); }
    public ReadOnlySpan<Vector2> Uv2 { get => _uv2.Values; set => Assign(ref _uv2, value); }
    public ReadOnlySpan<Vector2> Uv3 { get => _uv3.Values; set => Assign(ref _uv3, value); }

    /// <summary>Three vertex numbers for each triangle. A triangle that names a vertex the mesh lacks is not drawn.</summary>
    public ReadOnlySpan<int> Indices { get => _indices.Values; set => Assign(ref _indices, value); }

    public int VertexCount => Positions.Length;

    public Bounds Bounds
    {
        get
        {
            Vector3 min = VertexCount > 0 ? Positions[0] : default, max = min;
            foreach (var position in Positions)
                (min, max) = (Vector3.Min(min, position), Vector3.Max(max, position));
            return Bounds.FromCorners(min, max);
        }
    }

    /// <summary>Grows with every change.</summary>
    internal int Version { get; private set; }

    public void Clear()
    {
        Positions = Normals = [];
        Uv0 = Uv1 = Uv2 = Uv3 = [];
        Tangents = [];
        Colors = [];
        Indices = [];
    }

    internal override EngineObject CopyAsset() => new Mesh
    {
        Positions = Positions,
        Normals = Normals,
        Tangents = Tangents,
        Colors = Colors,
        Uv0 = Uv0,
        Uv1 = Uv1,
        Uv2 = Uv2,
        Uv3 = Uv3,
        Indices = Indices,
    };

    internal void AddTo(MeshBuilder builder)
    {
        for (int i = 0; i < VertexCount; i++)
        {
            builder.AddVertex(new UiVertex(Positions[i], i < Colors.Length ? Colors[i] : Color32.White, At(Uv0, i))
            {
                Uv1 = At(Uv1, i),
                Uv2 = At(Uv2, i),
                Uv3 = At(Uv3, i),
                Normal = At(Normals, i),
                Tangent = At(Tangents, i),
            });
        }
        for (int i = 0; i + 2 < Indices.Length && VertexCount > 0; i += 3)
        {
            if (!Indices.Slice(i, 3).ContainsAnyExceptInRange(0, VertexCount - 1))
                builder.AddTriangle(Indices[i], Indices[i + 1], Indices[i + 2]);
        }
    }

    private static T At<T>(ReadOnlySpan<T> channel, int index)
        where T : struct => index < channel.Length ? channel[index] : default;

    private void Assign<T>(ref GrowingArray<T> channel, ReadOnlySpan<T> values)
    {
        channel.Assign(values);
        Version++;
    }
}
