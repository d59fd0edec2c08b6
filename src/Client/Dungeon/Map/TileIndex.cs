/// <summary>
/// Knows which tile stands on a cell, and which cells map-wide passes visit. A pass may be under way when a tile moves or goes, so the
/// cells that it walks over change only in <see cref="ApplyPending"/>, before the next one.
/// </summary>
/// <param name="tiles">By cell. A tile that was removed or has moved on keeps its entry for the rest of the pass.</param>
/// <param name="pending">False drops the entry of a cell that was vacated; true lets passes visit a cell that they did not know.</param>
/// <param name="visits">Whether passes visit a cell, in the order in which they do.</param>
/// <param name="latestVisits">The same where it has changed since. It binds the running pass too.</param>
/// <param name="passCells">The cells of the running pass.</param>
internal sealed class TileIndex(
    OrderedDictionary<CellPos, DungeonTile> tiles, OrderedDictionary<CellPos, bool> pending,
    OrderedDictionary<CellPos, bool> visits, OrderedDictionary<CellPos, bool> latestVisits, List<CellPos> passCells)
{
    private const int HasRunInPass = 1;

    /// <summary>Every tile on the map, once.</summary>
    public DungeonTile[] All() => [.. tiles.Values.Where(tile => tile.IsOnMap).Distinct()];

    /// <summary>The tile that stands on a cell.</summary>
    public DungeonTile? At(CellPos cell) =>
        tiles.GetValueOrDefault(cell) is { IsOnMap: true } tile && !IsVacated(cell) ? tile : null;

    /// <summary>The same, but one that was removed counts until it is destroyed.</summary>
    public DungeonTile? EntryOf(CellPos cell) => tiles.GetValueOrDefault(cell);

    /// <summary>Enters a tile where it stands, while the map is set up.</summary>
    public void Add(DungeonTile tile)
    {
        tiles[tile.Pos] = tile;
        if (tile.HasTriggers)
            visits[tile.Pos] = true;
    }

    /// <summary>Lets a tile stand on another cell.</summary>
    public void Move(DungeonTile tile, CellPos cell)
    {
        Vacate(tile);
        Put(tile, cell);
        tile.StandOn(cell);
        if (tile.HasTriggers)
            pending[cell] = true;
    }

    /// <summary>Enters a tile under a cell.</summary>
    public void Put(DungeonTile tile, CellPos cell)
    {
        tiles[cell] = tile;
        if (tile.HasTriggers)
            latestVisits[cell] = true;
    }

    /// <summary>Takes a tile off its cell, unless another has entered that already.</summary>
    public void Vacate(DungeonTile tile)
    {
        if (!ReferenceEquals(tiles.GetValueOrDefault(tile.Pos), tile))
            return;
        pending[tile.Pos] = false;
        EndVisits(tile.Pos);
    }

    /// <summary>Marks the tile of a cell as removed.</summary>
    public void Remove(CellPos cell)
    {
        if (!IsVacated(cell))
            tiles.GetValueOrDefault(cell)?.__removed = true;
        EndVisits(cell);
    }

    /// <summary>Lets passes visit a cell whose tile may have got triggers, from the next one on.</summary>
    public void VisitLater(CellPos cell) => pending[cell] = true;

    public void ApplyPending()
    {
        foreach ((CellPos cell, bool isVisited) in pending)
        {
            if (isVisited)
                visits.TryAdd(cell, true);
            else if (IsVacated(cell))
                tiles.Remove(cell);
        }
        pending.Clear();

        foreach ((CellPos cell, bool isVisited) in latestVisits)
            visits[cell] = isVisited;
    }

    /// <summary>
    /// Gives the tiles of a pass one by one, each as it stands when its turn comes. A pass within the pass lists the cells and marks the
    /// tiles anew, for both.
    /// </summary>
    public IEnumerable<DungeonTile> TilesToVisit()
    {
        passCells.Clear();
        passCells.AddRange(visits.Keys);
        foreach (CellPos cell in passCells)
            tiles.GetValueOrDefault(cell)?.__devFlag = 0;

        for (int i = 0; i < passCells.Count; i++)
        {
            CellPos cell = passCells[i];
            bool isVisited = visits.GetValueOrDefault(cell) && latestVisits.GetValueOrDefault(cell, true);
            if (!isVisited || At(cell) is not { } tile || tile.Current == null || (tile.__devFlag & HasRunInPass) != 0)
                continue;
            tile.__devFlag |= HasRunInPass;
            yield return tile;
        }
    }

    public void Clear()
    {
        tiles.Clear();
        pending.Clear();
        visits.Clear();
        latestVisits.Clear();
        passCells.Clear();
    }

    /// <summary>Whether the entry of a cell names a tile that has moved on.</summary>
    private bool IsVacated(CellPos cell) => !pending.GetValueOrDefault(cell, true) && tiles.GetValueOrDefault(cell)?.Pos != cell;

    private void EndVisits(CellPos cell)
    {
        if (visits.ContainsKey(cell))
            latestVisits[cell] = false;
    }
}
