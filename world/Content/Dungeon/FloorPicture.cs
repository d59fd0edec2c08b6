namespace Velquin.Content.Dungeon;

/// <summary>
/// A floor drawn in text: a character a cell with a blank between two, every second line moved by one. Letters and "@" are places, which
/// the floor's code fills; the other characters are in <see cref="Legend"/>.
/// </summary>
[Helper]
internal sealed class FloorPicture
{
    public const string Water = "water";

    /// <summary>The row of the first line, and the columns left free before the first: no cell may be (0, 0).</summary>
    private const int TopRow = 64, Margin = 2;

    /// <summary>The ground of each character, and what stands on it and blocks it.</summary>
    private static readonly Dictionary<char, (string Ground, string? Scenery)> Legend = new()
    {
        ['.'] = ("grass", null),
        [','] = ("flowers", null),
        [':'] = ("path", null),
        ['~'] = (Water, null),
        ['"'] = (Water, "reeds"),
        ['^'] = ("grass", "peak"),
        ['*'] = ("grass", "pine"),
        ['%'] = ("grass", "bush"),
        ['&'] = ("grass", "stones"),
        ['#'] = ("path", "pavilion"),
    };

    private readonly Dictionary<char, CellPos> _places = [];

    public FloorPicture(string picture)
    {
        foreach (var (line, text) in picture.ReplaceLineEndings("\n").Split('\n').Index())
        {
            foreach (var (column, mark) in text.Index().Where(character => character.Item != ' '))
            {
                if ((line + column) % 2 != 0)
                    throw new ContentException($"'{mark}' in line {line + 1} of the picture stands between two cells");
                Add(mark, new CellPos(Margin + column / 2, TopRow - line));
            }
        }
    }

    /// <summary>The sprite of each cell, from the top row down.</summary>
    public OrderedDictionary<CellPos, string> Ground { get; } = [];

    public Dictionary<CellPos, string> Scenery { get; } = [];

    /// <summary>The places that nobody has asked for.</summary>
    public HashSet<char> Unused { get; } = [];

    public CellPos this[char place]
    {
        get
        {
            Unused.Remove(place);
            return _places.TryGetValue(place, out CellPos cell) ? cell : throw new ContentException($"the picture has no place '{place}'");
        }
    }

    public static IEnumerable<CellPos> Around(CellPos cell) => Enumerable.Range(1, 6).Select(cell.Step);

    /// <summary>As the crane flies.</summary>
    public static int StepsBetween(CellPos one, CellPos other)
    {
        int steps = 0;
        for (HashSet<CellPos> reached = [one]; !reached.Contains(other); steps++)
            reached.UnionWith([.. reached.SelectMany(Around)]);
        return steps;
    }

    /// <summary>Whether the walker could stand there if no thing did.</summary>
    public bool IsLand(CellPos cell) => Ground.GetValueOrDefault(cell, Water) != Water && !Scenery.ContainsKey(cell);

    /// <summary>The cells from one place to another in a straight line, both included.</summary>
    public List<CellPos> Line(char from, char to)
    {
        foreach (int direction in Enumerable.Range(1, 6))
        {
            List<CellPos> line = [this[from]];
            while (Ground.ContainsKey(line[^1]) && line[^1] != this[to])
                line.Add(line[^1].Step(direction));
            if (line.Count > 1 && line[^1] == this[to])
                return line;
        }
        throw new ContentException($"no straight line of cells leads from '{from}' to '{to}'");
    }

    /// <summary>The cells of the floor within so many steps of a place.</summary>
    public List<CellPos> Near(char place, int steps)
    {
        HashSet<CellPos> near = [this[place]];
        for (int step = 0; step < steps; step++)
            near.UnionWith([.. near.SelectMany(Around)]);
        return [.. Ground.Keys.Where(near.Contains)];
    }

    private void Add(char mark, CellPos cell)
    {
        if (Legend.TryGetValue(mark, out var kind))
        {
            Ground[cell] = kind.Ground;
            if (kind.Scenery != null)
                Scenery[cell] = kind.Scenery;
            return;
        }

        if (!char.IsAsciiLetter(mark) && mark != '@')
            throw new ContentException($"there is no ground '{mark}'");
        if (!_places.TryAdd(mark, cell))
            throw new ContentException($"the place '{mark}' is in the picture twice");
        Ground[cell] = "path";
        Unused.Add(mark);
    }
}
