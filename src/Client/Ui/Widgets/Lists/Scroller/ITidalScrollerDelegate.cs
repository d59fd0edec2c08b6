using Engine.Scene;

/// <summary>Where a <see cref="TidalScroller"/> gets its cells from.</summary>
public interface ITidalScrollerDelegate
{
    int GetNumberOfCells(TidalScroller scroller);

    /// <summary>Along the scroller's axis, without the spacing.</summary>
    float GetCellViewSize(TidalScroller scroller, int dataIndex);

    /// <summary>
    /// Takes a view from <see cref="TidalScroller.GetCellView"/>, puts it under the parent, gives it its indices and fills it.
    /// Null leaves the cell out.
    /// </summary>
    TidalScrollerCellView? GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent);
}
