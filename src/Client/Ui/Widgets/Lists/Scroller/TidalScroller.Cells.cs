using System.Collections;
using System.Numerics;
using Engine;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

// The views: which are in the window, and the pool of the others.
public sealed partial class TidalScroller
{
    /// <summary>Seconds between two new cells; 0 makes them all at once.</summary>
    public float delayed_Seconds;

    private readonly SmallList<TidalScrollerCellView> _activeCellViews = new(), _recycledCellViews = new();
    private LayoutElement _firstPadder = null!, _lastPadder = null!;

    [Authored]
    private RectTransform _recycledCellViewContainer = null!;

    private RoutineHandle? start_Cortinue;

    // The cells that have been asked for. While creation is delayed, they are fewer than those in the window.
    private int _firstMade, _lastMade;
    private bool _isRangeStale;

    // While a view comes or goes, setters and listeners run. What they ask of the list is served after the frame's updates.
    private bool _isChangingViews;

    public int StartCellViewIndex { get; private set; }

    /// <summary>The last cell in the window.</summary>
    public int EndCellViewIndex { get; private set; }

    public int StartDataIndex => DataIndexOf(StartCellViewIndex);

    public int EndDataIndex => DataIndexOf(EndCellViewIndex);

    /// <summary>For the data source: a pooled view with the template's identifier, else a new one.</summary>
    public TidalScrollerCellView GetCellView(TidalScrollerCellView cellTemplate)
    {
        for (int index = 0; index < _recycledCellViews.Count; index++)
        {
            if (_recycledCellViews[index] != null && _recycledCellViews[index].cellIdentifier == cellTemplate.cellIdentifier)
                return _recycledCellViews.RemoveAt(index)!;
        }

        SceneObject made = Copy(cellTemplate.Owner, _container);
        made.Transform.LocalPosition = Vector3.Zero;
        made.Transform.LocalRotation = Quaternion.Identity;
        made.Active = true;
        return made.Get<TidalScrollerCellView>()!;
    }

    /// <summary>By its place among the views in the window.</summary>
    public TidalScrollerCellView? GetCellViewByIndex(int index) =>
        index >= 0 && index < _activeCellViews.Count ? _activeCellViews[index] : null;

    public void RefreshActiveCellViews() => RefreshEach(null);

    /// <summary>Also tells the views how to remove themselves.</summary>
    public void RefreshActiveCellView() => RefreshEach(RemoveData);

    /// <summary>Destroys a view whose item the source has already dropped, and closes the gap.</summary>
    public void RemoveData(object? item)
    {
        if (item is not TidalScrollerCellView view)
            return;

        _activeCellViews.Remove(view);
        _recycledCellViews.Remove(view);
        DestroyNow(view.Owner);
        ReloadTest();
    }

    /// <summary>The index is a place among the views in the window and in the pool, not one of the data.</summary>
    public void ClearData(int index)
    {
        ClearActiveData(index);
        ClearRecycledData(index);
    }

    public void ClearActiveData(int index) => DestroyAt(_activeCellViews, index);

    public void ClearRecycledData(int index) => DestroyAt(_recycledCellViews, index);

    public void ClearAll()
    {
        ClearActive();
        ClearRecycled();
    }

    public void ClearActive()
    {
        while (_activeCellViews.Count > 0)
            ClearActiveData(0);
    }

    public void ClearRecycled()
    {
        while (_recycledCellViews.Count > 0)
            ClearRecycledData(0);
    }

    public void SetDelayedSeconds(float value) => delayed_Seconds = value;

    private static void DestroyAt(SmallList<TidalScrollerCellView> views, int index)
    {
        if (index >= 0 && index < views.Count)
            DestroyNow(views.RemoveAt(index)!.Owner);
    }

    private int DataIndexOf(int cellIndex) => NumberOfCells > 0 ? cellIndex % NumberOfCells : 0;

    private void RefreshEach(Action<object?>? remove)
    {
        // Over a copy, because a view may remove itself.
        foreach (TidalScrollerCellView view in _activeCellViews.data?[.._activeCellViews.Count] ?? [])
        {
            if (view != null && _activeCellViews.Contains(view))
                view.RefreshCellView(remove);
        }
    }

    private void _RefreshActive()
    {
        _refreshActive = _isChangingViews;
        if (_isChangingViews)
            return;

        float wrapped = Wrapped(_scrollPosition);
        if (wrapped != _scrollPosition)
        {
            Vector2 velocity = Velocity;
            MoveTo(wrapped);
            Velocity = velocity;
        }

        int start = GetCellViewIndexAtPosition(_scrollPosition);
        int end = GetCellViewIndexAtPosition(_scrollPosition + ScrollRectSize);
        if (!_isRangeStale && start == StartCellViewIndex && end == EndCellViewIndex)
            return;

        (StartCellViewIndex, EndCellViewIndex) = (start, end);
        _ResetVisibleCellViews();
    }

    private void _ResetVisibleCellViews()
    {
        StopCreating();
        _isRangeStale = false;

        // From the ends, and looked up each time, because a listener may remove others.
        while (_activeCellViews.Last() is { } last && (last.cellIndex > EndCellViewIndex || last.cellIndex >= CellCount))
            _RecycleCell(last);
        while (_activeCellViews.First() is { } first && first.cellIndex < StartCellViewIndex)
            _RecycleCell(first);

        _firstMade = _activeCellViews.First()?.cellIndex ?? StartCellViewIndex;
        _lastMade = _activeCellViews.Last()?.cellIndex ?? StartCellViewIndex - 1;
        if (delayed_Seconds > 0 && IsLive)
        {
            if (_activeCellViews.Count == 0)
                HoldScrolling();

            start_Cortinue = RunRoutine(StartCreating());
        }
        else
        {
            while (AddNextCell())
                continue;
        }

        _SetPadders();
    }

    private IEnumerator StartCreating()
    {
        while (AddNextCell())
        {
            _SetPadders();
            yield return Yielders.GetWaitForSeconds(delayed_Seconds);
        }
    }

    private void StopCreating() => EndRoutine(start_Cortinue);

    private void HoldScrolling()
    {
        ScrollRect.Horizontal = false;
        ScrollRect.Vertical = false;
        CancelCalls(SetScrollRectVertical);
        CallLater(SetScrollRectVertical, 3 * delayed_Seconds);
    }

    private void SetScrollRectVertical()
    {
        ScrollRect.Horizontal = !IsVertical;
        ScrollRect.Vertical = IsVertical;
    }

    /// <summary>Answers false when the window is full.</summary>
    private bool AddNextCell()
    {
        if (CellCount == 0 || NumberOfCells == 0)
            return false;

        if (_firstMade > StartCellViewIndex)
        {
            _firstMade--;
            _AddCellView(_firstMade, ListPositionEnum.First);
            return true;
        }

        if (_lastMade < EndCellViewIndex)
        {
            _lastMade++;
            _AddCellView(_lastMade, ListPositionEnum.Last);
            return true;
        }

        return false;
    }

    private void _AddCellView(int cellIndex, ListPositionEnum listPosition)
    {
        _isChangingViews = true;
        try
        {
            TidalScrollerCellView? view = _delegate!.GetCellView(this, DataIndexOf(cellIndex), cellIndex, _container!);

            // The comparison also finds a view that its own setter has removed.
            if (view != null)
                Show(view, cellIndex, listPosition);
        }
        finally
        {
            _isChangingViews = false;
        }
    }

    private void Show(TidalScrollerCellView view, int cellIndex, ListPositionEnum listPosition)
    {
        view.IsSizedByScroller |= view.Get<LayoutElement>() is null;
        if (view.IsSizedByScroller)
            SetLength(view.GetOrAdd<LayoutElement>(), _delegate!.GetCellViewSize(this, DataIndexOf(cellIndex)));

        // A new view comes in behind the last padder.
        _lastPadder.Transform.MoveLast();
        bool isFirst = listPosition == ListPositionEnum.First;
        _activeCellViews.Insert(view, isFirst ? 0 : _activeCellViews.Count);
        view.Transform.SiblingIndex = isFirst ? 1 : _container!.ChildCount - 2;
        TellVisibility(view);
    }

    private void _RecycleAllCells()
    {
        StopCreating();
        while (_activeCellViews.First() is { } view)
            _RecycleCell(view);
    }

    private void _RecycleCell(TidalScrollerCellView view)
    {
        _isChangingViews = true;
        Guarded.Run(static told => told.cellViewWillRecycle?.Invoke(told.view), (cellViewWillRecycle, view), this);
        _activeCellViews.Remove(view);
        _recycledCellViews.Add(view);
        view.Transform.SetParent(_recycledCellViewContainer, keepWorld: false);
        view.dataIndex = 0;
        view.cellIndex = 0;
        view.active = false;
        TellVisibility(view);
        _isChangingViews = false;
    }

    private void TellVisibility(TidalScrollerCellView view) =>
        Guarded.Run(static told => told.cellViewVisibilityChanged?.Invoke(told.view), (cellViewVisibilityChanged, view), this);

    private void _SetPadders()
    {
        SetPadder(_firstPadder, OffsetAt(_firstMade - 1));
        SetPadder(_lastPadder, OffsetAt(CellCount - 1) - OffsetAt(_lastMade));
    }

    private void SetPadder(LayoutElement padder, float length)
    {
        SetLength(padder, length);
        padder.Owner.Active = length > 0;
    }

    private void SetLength(LayoutElement element, float length)
    {
        // The element may have its last length from before the list was turned.
        element.MinWidth = IsVertical ? null : length;
        element.MinHeight = IsVertical ? length : null;
    }
}
