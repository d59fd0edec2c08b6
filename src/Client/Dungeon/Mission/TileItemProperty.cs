using System.Globalization;
using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>The machine on one cell of a mission map. It has an item for each of its states, which count from 1, and shows one.</summary>
public sealed class TileItemProperty : Component
{
    internal const uint FirstState = 1;

    public int MachineIntPosX;
    public int MachineIntPosY;
    public int m_MissionId;

    /// <summary>A state without a picture leaves a gap.</summary>
    public TileItem?[] m_machineTileItems = [];
    public TileItem? CurrentTileItem;

    /// <summary>0 until one is set.</summary>
    public uint CurrentState;

    internal TileItem? FirstItem => m_machineTileItems.FirstOrDefault().OrNull();

    /// <summary>Builds the items that a tile describes, and shows the first.</summary>
    /// <param name="order">Their sorting order.</param>
    public void UpdatePropertyByItem(Cell tilePos, MachineTile? targetTile, int order)
    {
        if (targetTile == null)
        {
            Debug.LogError("有错误！！！targetTile为空");
            return;
        }

        (MachineIntPosX, MachineIntPosY) = (tilePos.X, tilePos.Y);
        m_MissionId = targetTile.m_MissionId;
        if (targetTile is { m_TileType: TileType.Machine, m_CommonMachineProperty: [_, ..] states })
        {
            m_machineTileItems = new TileItem?[states.Length];
            for (int i = 0; i < states.Length; i++)
                m_machineTileItems[i] = BuildState(ref states[i], i, order);
        }
        else if (targetTile.m_showSprite != null)
        {
            m_machineTileItems = [BuildItem(targetTile, FirstState, 0, order)];
        }

        if (FirstItem is { } first)
        {
            CurrentTileItem = first;
            CurrentState = first.machineState;
        }
    }

    public TileItem? GetTileItem(uint state) => Array.Find(m_machineTileItems, item => item != null && item.machineState == state);

    /// <summary>A machine without a state is put into the first.</summary>
    public uint GetNextState()
    {
        CurrentState = Math.Max(CurrentState, FirstState);
        return CurrentState + 1;
    }

    /// <inheritdoc cref="GetNextState"/>
    public TileItem? GetNextTileItem() => GetTileItem(GetNextState());

    /// <summary>Shows the items of a state and hides all others.</summary>
    public void Refresh(uint state)
    {
        CurrentState = state;
        CurrentTileItem = Array.FindLast(m_machineTileItems, item => item != null && item.machineState == state);
        foreach (TileItem? item in m_machineTileItems)
            item?.Owner.Active = item.machineState == state;
    }

    /// <summary>Takes a state without switching items, and tints the one that shows.</summary>
    public void RefreshColor(uint state, Color color)
    {
        CurrentState = state;
        CurrentTileItem?.RefreshColor(color);
    }

    private TileItem? BuildState(ref CommonMachineProperty state, int index, int order)
    {
        if (state.machineTile == null || state.machineTile.m_showSprite == null)
            return null;
        TileItem item = BuildItem(state.machineTile, (uint)state.machineState, index, order);
        item.destroyEffect = state.destroyEffect;
        state.machineTileObj = item.Owner;
        return item;
    }

    private TileItem BuildItem(MachineTile tile, uint state, int index, int order)
    {
        var child = new SceneObject(index.ToString(CultureInfo.InvariantCulture)) { LayerName = Utils.GameLayer };
        child.Active = index == 0;
        ObjectUtils.ResetParentAndTransformToRaw(child, Owner);

        var picture = child.Add<SpriteDrawer>();
        picture.Sprite = tile.m_showSprite;
        picture.SortingLayer = Utils.GameLayer;
        picture.SortingOrder = order;

        var item = child.Add<TileItem>();
        item.machineState = state;
        item.machineTile = tile;
        item.machineId = (uint)tile.m_MachineId;
        item.tileType = tile.m_TileType;
        item.tileMachineType = tile.m_TileMachineType;
        item.landing = tile.m_landing;
        item.showTips = tile.showTips;
        item.m_ProcessMachineProperty = tile.m_ProcessMachineProperty;
        item.m_npcProperty = tile.m_npcProperty;
        item.m_underStoneWarningCondtions = tile.m_underStoneWarningCondtions;
        item.m_littleMonsterPos = tile.m_littleMonsterPos;
        return item;
    }
}
