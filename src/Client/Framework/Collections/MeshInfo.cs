using System.Numerics;
using Engine;

/// <summary>The vertex data of one inline-sprite graphic. Its lists are taken from the pools when they are first used.</summary>
public sealed class MeshInfo
{
    public bool visable = true;

    private List<Vector3>? _vertices;
    private List<Vector2>? _uvs;
    private List<Color>? _colors;
    private List<int>? _triangles;

    public List<Vector3> Vertices => _vertices ??= ListPool<Vector3>.Get();

    public List<Vector2> UVs => _uvs ??= ListPool<Vector2>.Get();

    public List<Color> Colors => _colors ??= ListPool<Color>.Get();

    public List<int> Triangles => _triangles ??= ListPool<int>.Get();

    public void Clear()
    {
        _vertices?.Clear();
        _uvs?.Clear();
        _colors?.Clear();
        _triangles?.Clear();
    }

    /// <summary>Gives the lists and the record back. Whoever takes the record next finds it like a new one.</summary>
    public void Release()
    {
        GiveBack(ref _vertices);
        GiveBack(ref _uvs);
        GiveBack(ref _colors);
        GiveBack(ref _triangles);
        visable = true;
        Pool<MeshInfo>.Release(this);
    }

    private static void GiveBack<T>(ref List<T>? list)
    {
        if (list != null)
            ListPool<T>.Release(list);
        list = null;
    }
}
