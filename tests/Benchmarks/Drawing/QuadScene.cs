using System.Numerics;

namespace Velquin.Benchmarks;

/// <summary>What every library draws: the same tinted quads of 2 x 2 pixels, in the same order, with the same changes.</summary>
internal sealed class QuadScene
{
    public const int Width = 1334, Height = 750, QuadSize = 2;
    public const int Cell = 32, CellsInARow = 16, AtlasSize = Cell * CellsInARow;
    public const int FirstLetter = 33, LetterCount = 94;

    private const int LabelLength = 12;

    private static readonly Vector2 Room = new(Width - 60, Height - 30);

    private readonly Vector2[] _speeds;
    private readonly string[] _words;
    private int _frame;

    public QuadScene(string name)
    {
        IsText = name == "texts";
        Count = IsText ? 2_000 : 10_000;
        TextureCount = name == "textures" ? 20 : 1;
        ChangeEvery = IsText ? 20 : name == "resting" ? 50 : 1;

        var random = new Random(7);
        Places = Fill(Count, () => new Vector2(random.NextSingle(), random.NextSingle()) * Room);
        _speeds = Fill(Count, () => new Vector2(random.NextSingle(), random.NextSingle()) * 4 - new Vector2(2));
        Cells = Fill(Count, () => random.Next(CellsInARow * CellsInARow));
        Tints = Fill(Count, () => 0xFF404040u | (uint)random.Next(1 << 24));
        _words = Fill(4096, () => new string(Fill(LabelLength, () => (char)(FirstLetter + random.Next(LetterCount)))));
        Labels = IsText ? _words[..Count] : [];
    }

    public bool IsText { get; }
    public int Count { get; }

    public int QuadCount => IsText ? Count * LabelLength : Count;

    /// <summary>Quad i has texture i modulo this.</summary>
    public int TextureCount { get; }

    /// <summary>In each frame every so-manyth quad moves, or label changes.</summary>
    public int ChangeEvery { get; }

    public Vector2[] Places { get; }
    public int[] Cells { get; }

    /// <summary>Red in the lowest byte.</summary>
    public uint[] Tints { get; }

    public string[] Labels { get; }

    public static (int X, int Y) CornerOf(int cell) => (cell % CellsInARow * Cell, cell / CellsInARow * Cell);

    public static byte[] AtlasPixels(int texture)
    {
        byte[] pixels = new byte[AtlasSize * AtlasSize * 4];
        new Random(texture).NextBytes(pixels);
        return pixels;
    }

    /// <summary>One frame of the game's own work; answers the first that has changed.</summary>
    public int Advance()
    {
        int first = ++_frame % ChangeEvery;
        for (int i = first; i < Count; i += ChangeEvery)
        {
            if (IsText)
                Labels[i] = _words[(i * 31 + _frame) % _words.Length];
            else if (Places[i] + _speeds[i] is { X: >= 0, Y: >= 0 } next && next.X <= Room.X && next.Y <= Room.Y)
                Places[i] = next;
            else
                _speeds[i] = -_speeds[i];
        }
        return first;
    }

    private static T[] Fill<T>(int count, Func<T> make) => [.. Enumerable.Range(0, count).Select(_ => make())];
}
