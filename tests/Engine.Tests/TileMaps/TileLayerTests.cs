/*
 * Checks that a TileLayer converts between cells and world points consistently, and that a copied
 * layer draws and changes its tiles apart from its original.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.TileMaps;

namespace Engine.Tests;

public sealed class TileLayerTests : DrawingTest
{
    [Fact]
    public void Every_point_belongs_to_the_cell_with_the_nearest_middle()
    {
        var layer = Make<TileLayer>();
        layer.Transform.LocalScale = new Vector3(100);
        // Odd rows are shifted by half a cell: x is -200 + 50, and y is one row of 100 * √3 / 2
        // down.
        Assert.Equal(new Vector3(-150, -86.6f, 0), Vector3.Round(layer.CellToWorld(new Cell(-2, -1)) * 10) / 10);

        Cell[] cells = [.. Enumerable.Range(0, 121).Select(i => new Cell(i % 11 - 5, i / 11 - 5))];
        var random = new Random(1);
        for (int i = 0; i < 500; i++)
        {
            // Points stay within 300, well inside the 11 by 11 cells. The extra 0.03 keeps x off
            // the borders at multiples of 50, where two middles of a row are equally near.
            var point = new Vector3(random.Next(-3000, 3000) + 0.3f, random.Next(-3000, 3000), 0) / 10;
            Assert.Equal(cells.MinBy(cell => Vector3.Distance(layer.CellToWorld(cell), point)), layer.WorldToCell(point));
        }
    }

    [Fact]
    public void A_copy_draws_its_own_tiles_and_follows_a_change()
    {
        OpenWindow();
        var camera = Make<Camera>();
        camera.Orthographic = true;
        camera.Transform.Position = -Vector3.UnitZ;
        var square = new Sprite(Painted(100, (_, _) => Color.White));
        var original = Make<TileDrawer>().Owner.Add<TileLayer>();
        original.SetTile(default, new SpriteTile { Sprite = square, Color = Color.Red });

        var copy = EngineObject.Copy(original.Owner).Get<TileLayer>()!;
        // With the original hidden, the red pixel can come only from the copy.
        original.Owner.Active = false;
        Assert.Equal((Color32)Color.Red, Pixel());
        // This clears the tile set at the default cell, so the third coordinate does not tell
        // tiles apart.
        copy.SetTile(new Cell(0, 0, 7), null);
        Assert.Equal((Color32)Color.Black, Pixel());
        Assert.NotNull(original.TileAt(default));
    }
}
