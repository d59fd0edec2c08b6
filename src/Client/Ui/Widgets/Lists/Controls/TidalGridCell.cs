using Engine;

/// <summary>The view of a <see cref="TidalGridListControl"/>: one row of slots.</summary>
public sealed class TidalGridCell : TidalScrollerCellView
{
    public TidalGridCellTemplete[] tidalTempletes = [];

    /// <summary>Slots in the row, as the template or a script has set it.</summary>
    public int gridCount;
    public object? data;

    public override void Destroying() => data = null;

    public void SetData(object? item, int gridCount, Action<TidalGridCell>? setAction)
    {
        data = item;
        Guarded.Run(setAction, this, this);
    }
}
