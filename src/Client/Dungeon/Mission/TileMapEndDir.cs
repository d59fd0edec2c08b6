using Engine;

/// <summary>The result of a slide on a mission map.</summary>
public sealed class TileMapEndDir
{
    private Cell startPos;
    private Cell landPos;
    private Cell parkPos;
    private List<Cell>? movePos;

    /// <summary>The cell that the player stepped onto.</summary>
    public Cell GetStartPos() => startPos;

    public void SetStartPos(Cell pos) => startPos = pos;

    /// <summary>The cell of the machine that ended the slide.</summary>
    public Cell GetLandPos() => landPos;

    public void SetLandPos(Cell pos) => landPos = pos;

    /// <summary>Where the player comes to rest, just before that machine.</summary>
    public Cell GetParkPos() => parkPos;

    public void SetParkPos(Cell pos) => parkPos = pos;

    /// <summary>The cells passed after the start; null until one was added.</summary>
    public List<Cell>? GetMovePos() => movePos;

    public void AddMovePos(Cell pos)
    {
        movePos ??= [];
        if (!movePos.Contains(pos))
            movePos.Add(pos);
    }

    public void Reset()
    {
        startPos = default;
        landPos = default;
        parkPos = default;
        movePos?.Clear();
    }

    public void Dispose()
    {
        movePos?.Clear();
        movePos = null;
    }
}
