using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>One state of one machine on a mission map: its picture, and what scripts need to know of it.</summary>
public sealed class TileItem : Component
{
    public uint machineState;
    public uint machineId;
    public TileType tileType;
    public TileMachineType tileMachineType;

    /// <summary>Whether it ends a slide.</summary>
    public bool landing;
    public bool showTips;
    public MachineTile? machineTile;
    public SceneObject? destroyEffect;
    public CommonProcessedMachineProperty[] m_ProcessMachineProperty = [];
    public NpcProperty[] m_npcProperty = [];
    public UnderStoneWarningCondtion[] m_underStoneWarningCondtions = [];
    public Cell[] m_littleMonsterPos = [];
    public TileItem? nextTileItem;

    public SpriteDrawer? GetSpriteRender() => this.Get<SpriteDrawer>();

    public bool HasSprite() => GetSpriteRender()?.Sprite != null;

    public void RefreshColor(Color color) => GetSpriteRender()?.Color = color;
}
