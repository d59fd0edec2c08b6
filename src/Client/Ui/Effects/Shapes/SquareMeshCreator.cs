/*
 * Builds a grid mesh in lists that are kept between builds, so CreateMeshs empties them first.
 * CreateMesh then walks the points column by column and adds position, texture coordinate and
 * normal in step, so that one index means the same point in all three. Both parts of size should
 * be whole numbers of at least 2, because AddUVs divides by the cell count and AddTriangles uses
 * size.Y as the stride.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;

/// <summary>Gives the mesh drawer beside it a flat grid around its origin, at the first frame and whenever S is pressed.</summary>
public sealed class SquareMeshCreator : Component
{
    /// <summary>From one point of the grid to the next.</summary>
    public float unitLength = 0.0003f;
    public Vector2 ratio = Vector2.One;

    /// <summary>Points along each side.</summary>
    public Vector2 size = new(100);

    private readonly List<Vector3> vertices = [], normals = [];
    private readonly List<Vector2> uvs = [];
    private readonly List<int> triangleNodes = [];

    private Vector2 Cells => size - Vector2.One;

    public override void FirstFrame() => CreateMeshs();

    public override void EachFrame()
    {
        if (Keys.WentDown(Key.S))
            CreateMeshs();
    }

    public void CreateMeshs()
    {
        ResetData();
        this.Get<MeshDrawer>()?.Mesh = CreateMesh();
    }

    private void ResetData()
    {
        vertices.Clear();
        normals.Clear();
        uvs.Clear();
        triangleNodes.Clear();
    }

    private Mesh CreateMesh()
    {
        for (int x = 0; x < size.X; x++)
        {
            for (int y = 0; y < size.Y; y++)
            {
                var point = new Vector2(x, y);
                AddVert(point);
                AddUVs(point);
                AddNormals(point);
                // The last column and row have no neighbour further on: 100 by 100 points give 99
                // by 99 cells.
                if (x < Cells.X && y < Cells.Y)
                    AddTriangles(point);
            }
        }
        return new Mesh
        {
            Positions = vertices.ToArray(),
            Indices = triangleNodes.ToArray(),
            Uv0 = uvs.ToArray(),
            Normals = normals.ToArray(),
        };
    }

    /// <summary>
    /// Taking off half the cells centres the grid: 100 points run from -49.5 to 49.5 steps.
    /// </summary>
    private void AddVert(Vector2 point) => vertices.Add(((point - Cells / 2) * unitLength * ratio).To3D());

    private void AddUVs(Vector2 point) => uvs.Add(point / Cells);

    private void AddNormals(Vector2 point) => normals.Add(-Vector3.UnitZ);

    private void AddTriangles(Vector2 point)
    {
        // With size.Y at 100, point (1, 2) is vertex 102 and its right neighbour is 202.
        int here = (int)(point.X * size.Y + point.Y);
        int right = (int)((point.X + 1) * size.Y + point.Y);
        triangleNodes.AddRange(here + 1, right, here, here + 1, right + 1, right);
    }
}
