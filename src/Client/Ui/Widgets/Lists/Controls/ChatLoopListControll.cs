using System.Numerics;
using Engine.Scene;

/// <summary>Feeds a scroller with rows of their own heights, each with the setter that fills a <see cref="CellView"/> from it.</summary>
public sealed class ChatLoopListControll : Component, ITidalScrollerDelegate
{
    private const int Idle = -1;

    public readonly Dictionary<int, Action<CellView>?> ActionOfIndex = [];

    [ForScripts]
    public readonly List<CellView> cellViewList = [];
    public TidalScroller scroller = null!;
    public TidalScrollerCellView cellViewTemplate = null!;

    private readonly List<Data> _data = [];
    private int _reloadScrollerFrameCountLeft = Idle;

    public override void FirstFrame() => scroller.FedBy(this);

    public override void LateFrame()
    {
        if (_reloadScrollerFrameCountLeft == Idle)
            return;

        _reloadScrollerFrameCountLeft--;
        if (_reloadScrollerFrameCountLeft != Idle)
            return;

        // Twice: the setters of the first pass may correct their records' heights, which only the second lays out.
        scroller.ReloadData();
        scroller.ReloadData();
    }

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

    [ForScripts]
    public void SetDatas(List<object?> list)
    {
    }

    /// <summary>Shows the rows, from the first on.</summary>
    public void FlushData() => scroller.FedBy(this).ReloadData();

    public int GetNumberOfCells(TidalScroller scroller) => _data.Count;

    public float GetCellViewSize(TidalScroller scroller, int dataIndex) => _data[dataIndex].cellSize;

    public TidalScrollerCellView GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent)
    {
        var row = scroller.BoundView<CellView>(cellViewTemplate, dataIndex, cellIndex, parent);
        row.SetData(_data[dataIndex], ActionOfIndex.GetValueOrDefault(dataIndex), dataIndex);
        return row;
    }

    /// <summary>Fills every row once, so that the setters can measure their words, and reloads when those have been laid out.</summary>
    internal void LoadData()
    {
        var window = (RectTransform)scroller.Transform;
        Vector2 size = window.SizeDelta;
        window.SizeDelta = size with { Y = float.MaxValue };
        FlushData();
        window.SizeDelta = size;
        _reloadScrollerFrameCountLeft = 1;
    }
}
