/*
 * Turns the pointer's position into a cell of the layer and sets the chosen brush there. A press
 * is handled as a drag, so a single click paints too.
 */
using Engine.TileMaps;

/// <summary>Paints the cell under the pointer.</summary>
public sealed class TileMapsDemo : ScriptComponent, IPointerDown, IDrag
{
    public TileLayer Layer = null!;
    public TileAsset[] Brushes = [];
    public int Brush;
    public Text Note = null!;

    public void PointerDown(PointerEvent pointer) => Drag(pointer);

    public void Drag(PointerEvent pointer)
    {
        Cell cell = Layer.WorldToCell(pointer.PressCamera!.ScreenToWorld(pointer.Position.To3D()));
        // Only cells that already hold a tile are painted, so the map cannot grow beyond its
        // shape.
        if (Layer.TileAt(cell) is null)
            return;

        Layer.SetTile(cell, Brushes[Brush]);
        Note.Content = $"Cell {cell.X}, {cell.Y}";
    }
}
