using Engine.Scene;

/// <summary>Feeds a scroller with rows of their own heights, each with the setter that fills a <see cref="CellView"/> from it.</summary>
public sealed class ChatLoopListControll : Component, ITidalScrollerDelegate
{
    public readonly Dictionary<int, Action<CellView>?> ActionOfIndex = [];

    /// <summary>For scripts.</summary>
    public readonly List<CellView> cellViewList = [];
    public TidalScroller scroller = null!;
    public TidalScrollerCellView cellViewTemplate = null!;

    private readonly List<Data> _data = [];

    public override void FirstFrame() => scroller.FedBy(this);

    public override void Destroying()
    {
        _data.ForEach(record => record.Dispose());
        _data.Clear();
        ActionOfIndex.Clear();
        cellViewList.Clear();
    }

    public void AddNewRow(Data record, Action<CellView>? onSet)
    {
        ActionOfIndex[_data.Count] = onSet;
        _data.Add(record);
    }

    /// <summary>Also destroys every view, shown or pooled.</summary>
    public void CleanData()
    {
        scroller.ClearAll();
        _data.ForEach(record => record.cellSize = 0);
        _data.Clear();
        ActionOfIndex.Clear();
    }

    /// <summary>Left for scripts to replace.</summary>
    public void SetDatas(List<object?> list)
    {
    }

    /// <summary>Shows the rows, from the first on.</summary>
    public void FlushData() => scroller.FedBy(this).ReloadData();

    public int GetNumberOfCells(TidalScroller scroller) => _data.Count;

    public float GetCellViewSize(TidalScroller scroller, int dataIndex) => _data[dataIndex].cellSize;

    public TidalScrollerCellView GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent)
    {
        var row = scroller.Seated<CellView>(cellViewTemplate, dataIndex, cellIndex, parent);
        row.SetData(_data[dataIndex], ActionOfIndex.GetValueOrDefault(dataIndex), dataIndex);
        return row;
    }
}
