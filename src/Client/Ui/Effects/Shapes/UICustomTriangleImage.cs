/*
 * Draws a mesh from three arrays that are authored or set by script; each setter copies its list,
 * so later changes to the caller's list have no effect. FillMesh leaves the mesh empty unless
 * there are triangles and as many texture coordinates as vertices.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;

/// <summary>An image whose triangles are given, and which is never tinted. After setting them, mark its vertices.</summary>
public sealed class UICustomTriangleImage : OImage
{
    [Authored]
    private Vector2[]? _customVerts, _customUvs;

    [Authored]
    private int[]? _customTriangles;

    public void SetVerts(List<Vector2> verts) => _customVerts = [.. verts];

    public void SetUvs(List<Vector2> uvs) => _customUvs = [.. uvs];

    public void SetTriangles(List<int> triangles) => _customTriangles = [.. triangles];

    public override void FillMesh(MeshBuilder mesh)
    {
        mesh.Clear();
        if (_customVerts is null || _customTriangles is null || _customVerts.Length != _customUvs?.Length || _customVerts.Length == 0)
            return;

        for (int i = 0; i < _customVerts.Length; i++)
            mesh.AddVertex(_customVerts[i].To3D(), Color32.White, _customUvs[i]);
        // Indices left over after the last full three are ignored: 7 give two triangles.
        for (int first = 0; first + 3 <= _customTriangles.Length; first += 3)
        {
            ReadOnlySpan<int> corners = _customTriangles.AsSpan(first, 3);
            // A triangle that names a missing vertex is dropped alone; the others are added with
            // their winding reversed.
            if (!corners.ContainsAnyExceptInRange(0, _customVerts.Length - 1))
                mesh.AddTriangle(corners[0], corners[2], corners[1]);
        }
    }
}
