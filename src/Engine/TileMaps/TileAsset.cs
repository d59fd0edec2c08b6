using Engine.Assets;

namespace Engine.TileMaps;

/// <summary>A kind of tile, which any number of cells share. By itself it shows nothing; see <see cref="SpriteTile"/>.</summary>
public class TileAsset : DataAsset
{
    /// <summary>Asked whenever the layer is drawn anew.</summary>
    public virtual void Describe(Cell cell, ref TileInfo info)
    {
    }

    /// <summary>Told when it is put into a cell or taken out of it.</summary>
    public virtual void Refresh(Cell cell, TileLayer layer) => layer.RefreshCell(cell);
}
