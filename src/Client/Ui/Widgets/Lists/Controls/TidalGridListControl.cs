using Engine.Scene;

/// <summary>Feeds a scroller with the rows of a grid, each with the setter that fills a <see cref="TidalGridCell"/> from it.</summary>
public sealed class TidalGridListControl : Component, ITidalScrollerDelegate
{
    public readonly Dictionary<int, Action<TidalGridCell>?> ActionOfIndex = [];
    public TidalScroller scroller = null!;
    public TidalScrollerCellView cellViewTemplate = null!;

    /// <summary>Slots in a row.</summary>
    public int gridCount;

    private readonly List<object?> _data = [];

    public override void FirstFrame() => scroller.FedBy(this);

    public override void Destroying() => CleanData();

    /// <summary>Adds a whole row.</summary>
    public void AddData(object? item, Action<TidalGridCell>? onSet)
    {
        ActionOfIndex[_data.Count] = onSet;
        _data.Add(item);
    }

    public void CleanData()
    {
        ActionOfIndex.Clear();
        _data.Clear();
    }

    /// <summary>Replaces the rows; the setters stay.</summary>
    public void SetDatas(List<object?> list)
    {
        _data.Clear();
        _data.AddRange(list);
    }

    public List<object?> GetDatas() => [.. _data];

    /// <summary>Shows the rows, from the first on.</summary>
    public void FlushData() => scroller.FedBy(this).ReloadData();

    public int GetNumberOfCells(TidalScroller scroller) => _data.Count;

    public float GetCellViewSize(TidalScroller scroller, int dataIndex) => scroller.LengthOf(cellViewTemplate);

    public TidalScrollerCellView GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent)
    {
        var row = scroller.BoundView<TidalGridCell>(cellViewTemplate, dataIndex, cellIndex, parent);
        row.SetData(_data[dataIndex], gridCount, ActionOfIndex.GetValueOrDefault(dataIndex));
        return row;
    }
}
