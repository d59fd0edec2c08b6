using Engine;

/// <summary>One answer to an NPC, and the tile that it leads to.</summary>
[Authored]
public struct NpcProperty
{
    public uint chooseId;
    public MachineTile? chooseTile;
}
