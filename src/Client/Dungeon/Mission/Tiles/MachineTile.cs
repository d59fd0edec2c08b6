using Engine;
using Engine.Graphics;
using Engine.TileMaps;

/// <summary>Describes a machine or a piece of scenery of a mission map; <see cref="TileItemProperty"/> builds it.</summary>
public class MachineTile : TileAsset
{
    public TileType m_TileType;
    public Sprite? m_showSprite;
    public TileMachineType m_TileMachineType;
    public int m_MissionId;
    public int m_MachineId;

    /// <summary>One for each state.</summary>
    public CommonMachineProperty[] m_CommonMachineProperty = [];
    public CommonProcessedMachineProperty[] m_ProcessMachineProperty = [];

    /// <summary>Whether it ends a slide.</summary>
    public bool m_landing;
    public NpcProperty[] m_npcProperty = [];
    public UnderStoneWarningCondtion[] m_underStoneWarningCondtions = [];
    public bool showTips;
    public Cell[] m_littleMonsterPos = [];

    public override void Describe(Cell cell, ref TileInfo info) => info.Sprite = m_showSprite;
}
