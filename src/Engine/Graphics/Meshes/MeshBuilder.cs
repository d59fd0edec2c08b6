using System.Numerics;

namespace Engine.Graphics;

/// <summary>Collects the triangles of one graphic or renderer, in its local space.</summary>
public sealed class MeshBuilder
{
    /// <summary>A larger mesh is logged and not drawn.</summary>
    public const int MostVertices = 262_144;

    // More than one, because filling a text can make the font grow, which has other texts filled at once.
    private static readonly Stack<MeshBuilder> Spare = [];

    private GrowingArray<UiVertex> _vertices;
    private GrowingArray<int> _indices;

    public int VertexCount => _vertices.Count;

    /// <summary>To be read and changed in place; void once a vertex is added.</summary>
    public Span<UiVertex> Vertices => _vertices.Values;

    /// <summary>Three vertex numbers for each triangle.</summary>
    public ReadOnlySpan<int> Indices => _indices.Values;

    public ref UiVertex this[int index] => ref Vertices[index];

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
    }

    public void AddVertex(in UiVertex vertex) => _vertices.Add(vertex);

    public void AddVertex(Vector3 position, Color32 color, Vector2 uv) => _vertices.Add(new UiVertex(position, color, uv));

    public void AddTriangle(int first, int second, int third)
    {
        Span<int> indices = _indices.Append(3);
        (indices[0], indices[1], indices[2]) = (first, second, third);
    }

    /// <summary>
    /// Adds that many quads with the triangles (0, 1, 2) and (2, 3, 0) each, and answers their vertices, all of which must be written.
    /// </summary>
    public Span<UiVertex> AddQuads(int count)
    {
        Span<int> indices = _indices.Append(count * 6);
        for (int at = 0, first = VertexCount; at < indices.Length; at += 6, first += 4)
        {
            Span<int> quad = indices.Slice(at, 6);
            (quad[0], quad[1], quad[2], quad[3], quad[4], quad[5]) = (first, first + 1, first + 2, first + 2, first + 3, first);
        }
        return _vertices.Append(count * 4);
    }

    /// <summary>Four corners in their order around the quad.</summary>
    public void AddQuad(ReadOnlySpan<UiVertex> corners) => corners[..4].CopyTo(AddQuads(1));

    /// <summary>An upright quad between two opposite corners, which the texture coordinates follow.</summary>
    public void AddQuad(Vector2 from, Vector2 to, Color32 color, Vector2 uvFrom, Vector2 uvTo)
    {
        Span<UiVertex> corners = AddQuads(1);
        corners[0] = new(new(from, 0), color, uvFrom);
        corners[1] = new(new(from.X, to.Y, 0), color, new(uvFrom.X, uvTo.Y));
        corners[2] = new(new(to, 0), color, uvTo);
        corners[3] = new(new(to.X, from.Y, 0), color, new(uvTo.X, uvFrom.Y));
    }

    /// <summary>The same, with place and texture coordinates given as (left, bottom, right, top).</summary>
    public void AddQuad(Vector4 edges, Color32 color, Vector4 uv) =>
        AddQuad(new Vector2(edges.X, edges.Y), new Vector2(edges.Z, edges.W), color, new Vector2(uv.X, uv.Y), new Vector2(uv.Z, uv.W));

    /// <summary>Replaces the content of the list with three separate vertices for each triangle.</summary>
    public void ToTriangles(List<UiVertex> triangles)
    {
        triangles.Clear();
        foreach (int index in Indices)
            triangles.Add(this[index]);
    }

    /// <summary>Adds a triangle for every three vertices of the list.</summary>
    public void AddTriangles(List<UiVertex> triangles)
    {
        for (int i = 0; i < triangles.Count / 3 * 3; i++)
        {
            _indices.Add(VertexCount);
            _vertices.Add(triangles[i]);
        }
    }

    /// <summary>Repeats the whole mesh until it is there that many times, one copy after the other.</summary>
    public void Repeat(int times)
    {
        (int vertexCount, int indexCount) = (_vertices.Count, _indices.Count);
        for (int copy = 1; copy < times; copy++)
        {
            Span<UiVertex> vertices = _vertices.Append(vertexCount);
            Vertices[..vertexCount].CopyTo(vertices);
            Span<int> indices = _indices.Append(indexCount);
            for (int i = 0; i < indexCount; i++)
                indices[i] = Indices[i] + copy * vertexCount;
        }
    }

    internal static MeshBuilder Rent() => Spare.TryPop(out MeshBuilder? spare) ? spare : new MeshBuilder();

    internal void Return()
    {
        Clear();
        Spare.Push(this);
    }
}
