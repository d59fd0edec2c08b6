/*
 * Keeps items and, under the same indices, the callbacks that fill their cells, and serves both to
 * a scroller as its data source. Changing the list draws nothing by itself: FlushData makes the
 * scroller ask again for count, sizes and cells, while FlushCurrentActiveViews only reruns the
 * setters of views already in the window.
 */
using Engine.Scene;

/// <summary>Feeds a scroller with items of one size, each with the setter that fills a <see cref="TidalCell"/> from it.</summary>
public sealed class TidalLoopListControl : Component, ITidalScrollerDelegate
{
    public readonly Dictionary<int, Action<TidalCell>?> ActionOfIndex = [];
    public TidalScroller scroller = null!;
    public TidalScrollerCellView cellViewTemplate = null!;

    private readonly List<object?> _data = [];

    public override void FirstFrame() => scroller.FedBy(this);

    public override void Destroying() => CleanData();

    public void AddData(object? item, Action<TidalCell>? onSet)
    {
        // Must precede the Add, while the count still equals the new item's index.
        ActionOfIndex[_data.Count] = onSet;
        _data.Add(item);
    }

    public void CleanData()
    {
        ActionOfIndex.Clear();
        _data.Clear();
    }

    /// <summary>The later items move up together with their setters.</summary>
    public void RemoveData(int index)
    {
        if (index < 0 || index >= _data.Count)
            return;

        _data.RemoveAt(index);
        // Removing index 1 of 4 leaves 3 items: key 1 takes setter 2, key 2 takes setter 3, and
        // the leftover key 3 is dropped below.
        for (int at = index; at < _data.Count; at++)
            ActionOfIndex[at] = ActionOfIndex.GetValueOrDefault(at + 1);

        ActionOfIndex.Remove(_data.Count);
    }

    /// <summary>Replaces the items; the setters stay.</summary>
    public void SetDatas(List<object?> list)
    {
        _data.Clear();
        _data.AddRange(list);
    }

    public void SetData(int index, object? item)
    {
        if (index < 0 || index >= _data.Count)
            return;

        _data[index] = item;
        // A refresh reruns the setter without asking this list again, so the view's own copy must
        // change too. The scan goes on after a match, since cell indices wrap round the data and
        // can repeat an item.
        for (int place = 0; scroller.GetCellViewByIndex(place) is TidalCell shown; place++)
        {
            if (shown.dataIndex == index)
                shown.data = item;
        }
    }

    public List<object?> GetDatas() => [.. _data];

    /// <summary>Shows the items, from the first on.</summary>
    public void FlushData() => scroller.FedBy(this).ReloadData();

    public void FlushCurrentActiveViews() => scroller.RefreshActiveCellViews();

    public int GetNumberOfCells(TidalScroller scroller) => _data.Count;

    public float GetCellViewSize(TidalScroller scroller, int dataIndex) => scroller.LengthOf(cellViewTemplate);

    public TidalScrollerCellView GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent)
    {
        var cell = scroller.BoundView<TidalCell>(cellViewTemplate, dataIndex, cellIndex, parent);
        // After SetDatas with a longer list, the extra items have no setter and pass null.
        cell.SetData(_data[dataIndex], ActionOfIndex.GetValueOrDefault(dataIndex));
        return cell;
    }
}
