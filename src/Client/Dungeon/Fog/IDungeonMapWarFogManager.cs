/// <summary>The fog over a map. A fog cell is either covered by a cloud or cleared; every change is saved.</summary>
public interface IDungeonMapWarFogManager
{
    [ForScripts]
    bool EnableWarFog { get; set; }

    /// <inheritdoc cref="DetectNewlyVisibleTiles"/>
    void DoOnRoleWalkThrough(CellPos pos);

    /// <summary>Clears the fog within the map's dispel radius of a cell.</summary>
    void DetectNewlyVisibleTiles(CellPos pos);

    List<CellPos> GetWarFogClearedCells();

    /// <summary>True for a fog cell that is cleared.</summary>
    bool GetWarFogCellState(CellPos pos);

    /// <summary>Puts a cloud on every fog cell but these.</summary>
    void CreateWarFogOnInit(List<CellPos>? clearedCellList);

    /// <summary>Makes the cell a fog cell if it was none.</summary>
    void ClearCellWarFog(CellPos cellPos);

    /// <summary>Passes over what is no fog cell.</summary>
    void ClearCellListWarFog(List<CellPos> cellPoses);

    void CreateCellWarFog(CellPos cellPos);

    void CreateCellListWarFog(List<CellPos> cellPoses);

    void ClearAllWarFog();

    /// <summary>Keeps a copy of the list under a name, for this visit.</summary>
    void DefineWarFogGroup(string? groupName, List<CellPos> evtTargetPosList);

    List<CellPos>? GetWarFogGroup(string? groupName);
}
