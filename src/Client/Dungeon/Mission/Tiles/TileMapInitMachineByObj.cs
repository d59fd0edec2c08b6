using Engine;

/// <summary>A machine that a mission map starts with.</summary>
[Authored]
public struct TileMapInitMachineByObj
{
    public uint machineId;
    public Cell machinePos;
    public TileMachineType machineType;
}
