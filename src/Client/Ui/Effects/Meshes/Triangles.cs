using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Graphics;

/// <summary>For mesh effects that treat each triangle by itself.</summary>
internal static class Triangles
{
    /// <summary>
    /// Gives every triangle three vertices of its own and lets the effect change them. One whose texture coordinates are not numbers
    /// is passed over.
    /// </summary>
    public static void Reshape<T>(MeshBuilder mesh, T effect, Action<T, Span<UiVertex>> change)
    {
        List<UiVertex> corners = ListPool<UiVertex>.Get();
        mesh.ToTriangles(corners);
        for (int first = 0; first < corners.Count; first += 3)
        {
            if (!Vector2.AnyWhereAllBitsSet(Vector2.IsNaN(corners[first].Uv0)))
                change(effect, CollectionsMarshal.AsSpan(corners).Slice(first, 3));
        }
        mesh.Clear();
        mesh.AddTriangles(corners);
        ListPool<UiVertex>.Release(corners);
    }
}
