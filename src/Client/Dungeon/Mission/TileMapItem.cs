using Engine;
using Engine.Scene;
using Engine.TileMaps;

/// <summary>One layer of a mission map, with the index of its machines.</summary>
public sealed class TileMapItem : Component
{
    public TileLayer? m_tileMap;
    public TileDrawer? m_tileMapRender;

    /// <summary>The machines, under the keys "(x,y)".</summary>
    public SerializableDictionaryBehaviour? dictBehavior;

    public TileItemProperty? GetMachineTileByPoint(Cell cell) =>
        (dictBehavior?._dictionary?[KeyOf(cell)] as TileItemProperty).OrNull();

    public void AddTileItemProperty(TileItemProperty? property)
    {
        if (property == null)
            return;
        string key = KeyOf(new CellPos(property.MachineIntPosX, property.MachineIntPosY));
        dictBehavior?._dictionary?.entries?.Add(new SerializableDictionary.DictionaryItemEntry(key, property, ""));
    }

    public void ClearProperty() => dictBehavior?._dictionary?.entries?.Clear();

    /// <summary>The tile asset that was authored on a cell.</summary>
    public MachineTile? GetMachineTileByPointEditor(Cell cell) => m_tileMap?.TileAt(cell) as MachineTile;

    /// <summary>Draws the layer among the UI, at that sorting order.</summary>
    public void SetTileMapRenderLayer(int layer)
    {
        m_tileMapRender?.SortingLayer = "UI";
        m_tileMapRender?.SortingOrder = layer;
    }

    private static string KeyOf(CellPos cell) => $"({cell})";
}
