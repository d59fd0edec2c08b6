/*
 * Turns the tiles of the layer beside it into quads of a single mesh. A tile change reaches
 * Refresh through the layer, which only marks the mesh; FillMesh later asks each tile to describe
 * itself anew and settles the texture as it goes.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.TileMaps;

/// <summary>
/// Draws the <see cref="TileLayer"/> beside it in one mesh, upper rows behind lower ones. Its sprites must share one texture.
/// </summary>
public sealed class TileDrawer : Renderer
{
    private Texture? _sheet;

    protected override Texture? MainTexture => _sheet;

    internal void Refresh() => MarkMesh();

    protected override void FillMesh(MeshBuilder mesh)
    {
        // Forgotten on each fill, so the first sprite drawn now chooses the texture again.
        _sheet = null;
        if (this.Get<TileLayer>() is not { } layer)
            return;

        Sprite? stray = null;
        // The sort is stable: tiles of one row keep the layer's order.
        foreach ((Cell cell, TileAsset tile) in layer.Tiles.OrderByDescending(placed => placed.Cell.Y))
        {
            var info = new TileInfo();
            tile.Describe(cell, ref info);
            if (info.Sprite is not { IsDestroyed: false } sprite)
                continue;

            _sheet ??= sprite.Texture;
            if (sprite.Texture == _sheet)
                AddTile(mesh, sprite, info, layer.CellToLocal(cell));
            else
                stray = sprite;
        }
        if (stray is not null)
            GameConsole.Error($"The tile \"{stray.Name}\" is not drawn: it lies on another texture than the others of its layer.", this);
    }

    private static void AddTile(MeshBuilder mesh, Sprite sprite, in TileInfo info, Vector3 middle)
    {
        mesh.AddQuad(sprite.EdgesAroundPivot, info.Color, sprite.OuterUv);
        // AddQuad has just appended these four corners. Transforming before adding the middle
        // turns and scales the tile about its own cell.
        foreach (ref UiVertex corner in mesh.Vertices[^4..])
            corner.Position = Vector3.Transform(corner.Position, info.Transform) + middle;
    }
}
