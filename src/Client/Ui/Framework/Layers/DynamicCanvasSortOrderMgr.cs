using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// On the root of a layer: hands out consecutive blocks of sorting orders, so that later windows draw above earlier ones.
/// </summary>
public sealed class DynamicCanvasSortOrderMgr : Component
{
    [Authored]
    internal int _reservedMinSortOrder;

    private int _currentMaxSortOrderAt;

    public override void Created() => _currentMaxSortOrderAt = _reservedMinSortOrder;

    /// <summary>Answers the first order of the block.</summary>
    public int RegisterDynamicCanvas(DynamicCanvasSortOrder? d)
    {
        if (d == null || d.ThisCanvas is not { } own)
            return 0;

        int order = _currentMaxSortOrderAt;
        own.SortingOrder = order;
        _currentMaxSortOrderAt += d.ReservedCount;
        if (d.AutoSetChildCanvasLayer)
        {
            foreach (Canvas child in d.GetAllBelow<Canvas>(inactive: true).Where(canvas => canvas != own))
                child.SortingOrder = ++order;
        }

        return own.SortingOrder;
    }

    /// <summary>Only the last block is taken back, and with it those below it that nothing in use holds any more.</summary>
    public void UnregisterDynamicCanvas(DynamicCanvasSortOrder? d)
    {
        if (d is null || d.OrderStartAt + d.ReservedCount < _currentMaxSortOrderAt)
            return;

        _currentMaxSortOrderAt = this.GetAllBelow<DynamicCanvasSortOrder>(inactive: true)
            .Where(other => !ReferenceEquals(other, d) && other.IsInUse)
            .Select(other => other.OrderStartAt + other.ReservedCount)
            .Append(_reservedMinSortOrder)
            .Max();
    }

    /// <summary>False once the orders of a hidden canvas have been taken back.</summary>
    internal bool Reserves(DynamicCanvasSortOrder d) => d.OrderStartAt + d.ReservedCount <= _currentMaxSortOrderAt;
}
