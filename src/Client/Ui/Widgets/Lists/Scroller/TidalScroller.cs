using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Turns the scroll view beside it into a list of any length, of which only the cells in the window exist. It makes the view's content
/// itself. This file has the settings and the position; the others lay out cells, jump and snap.
/// </summary>
[NeedsRectTransform]
public sealed partial class TidalScroller : Component
{
    public ScrollDirectionEnum scrollDirection;
    public float spacing;
    public Insets padding;

    /// <summary>Lays the data out three times and keeps the window near the middle copy, so that the list has no ends.</summary>
    public bool loop;
    public ScrollbarVisibilityEnum scrollbarVisibility;

    public CellViewVisibilityChangedDelegate? cellViewVisibilityChanged;
    public CellViewWillRecycleDelegate? cellViewWillRecycle;
    public ScrollerScrolledDelegate? scrollerScrolled;
    public ScrollerScrollingChangedDelegate? scrollerScrollingChanged;

    /// <summary>The scroller never calls it.</summary>
    [ForScripts]
    public Action<uint>? OnRefreshAction;

    // Entry i is where cell i ends, counted from the start of the first. Each cell but the first begins with the spacing.
    private readonly List<float> _cellViewOffsetArray = [];
    private RectTransform? _container;
    private StackLayout? _layoutGroup;
    private ITidalScrollerDelegate? _delegate;
    private float _scrollPosition, _lastScrollRectSize;
    private float _loopFirstScrollPosition, _loopLastScrollPosition;
    private bool _reloadData, _refreshActive, _lastLoop;
    private ScrollbarVisibilityEnum _lastScrollbarVisibility;

    // Asked for while views came and went.
    private Action? _dueReload;

    public enum ScrollDirectionEnum { Vertical, Horizontal }

    public enum CellViewPositionEnum { Before, After }

    public enum ScrollbarVisibilityEnum { OnlyIfNeeded, Always, Never }

    public enum ListPositionEnum { First, Last }

    /// <summary>Setting it reloads in the next frame.</summary>
    public ITidalScrollerDelegate? Delegate
    {
        get => _delegate;
        set
        {
            _delegate = value;
            _reloadData = true;
        }
    }

    /// <summary>How far the window is from the start of the content.</summary>
    public float ScrollPosition
    {
        get => _scrollPosition;
        set
        {
            float position = Math.Clamp(value, 0, LastCellStart);
            if (position != _scrollPosition)
                MoveTo(position);
        }
    }

    public bool Loop
    {
        get => loop;
        set
        {
            if (value == loop)
                return;

            loop = value;
            _Resize(keepPosition: true);
        }
    }

    public ScrollbarVisibilityEnum ScrollbarVisibility
    {
        get => scrollbarVisibility;
        set
        {
            scrollbarVisibility = value;
            _lastScrollbarVisibility = value;
            bool isNeeded = !loop && OffsetAt(CellCount - 1) >= ScrollRectSize;
            ScrollBar? bar = IsVertical ? ScrollRect.VerticalBar : ScrollRect.HorizontalBar;
            bar?.Owner.Active = value == ScrollbarVisibilityEnum.Always || (isNeeded && value != ScrollbarVisibilityEnum.Never);
        }
    }

    public Vector2 Velocity
    {
        get => ScrollRect.Velocity;
        set => ScrollRect.Velocity = value;
    }

    public float LinearVelocity
    {
        get => Velocity[Axis];
        set => Velocity = Vector2.Zero.WithElement(Axis, value);
    }

    public bool IsScrolling { get; private set; }

    public int NumberOfCells => _delegate?.GetNumberOfCells(this) ?? 0;

    public ScrollView ScrollRect => field ??= this.GetOrAdd<ScrollView>();

    /// <summary>The length of the window.</summary>
    public float ScrollRectSize => Window.Rect.Size[Axis];

    /// <summary>How far it can scroll.</summary>
    public float ScrollSize => _container is null ? 0 : Math.Max(0, _container.Rect.Size[Axis] - ScrollRectSize);

    internal int Axis => IsVertical ? 1 : 0;

    private bool IsVertical => scrollDirection == ScrollDirectionEnum.Vertical;

    private RectTransform Window => ScrollRect.Viewport != null ? ScrollRect.Viewport : (RectTransform)Transform;

    private int CellCount => _cellViewOffsetArray.Count;

    private float LastCellStart => Math.Max(ScrollSize, OffsetAt(CellCount - 2));

    public override void Created()
    {
        // A copy of a list has the rows of its model, but not their data.
        DestroyNow(ScrollRect.Content?.Owner);
        DestroyNow(_recycledCellViewContainer?.Owner);
        _container = NewRect("Container", Window);
        _firstPadder = NewRect("First Padder", _container).Owner.Add<LayoutElement>();
        _lastPadder = NewRect("Last Padder", _container).Owner.Add<LayoutElement>();
        _recycledCellViewContainer = NewRect("Recycled Cells", Transform);
        _recycledCellViewContainer.Owner.Active = false;

        ScrollRect.Content = _container;
        ScrollRect.HidesIdleBars = false;
        TakeOverSettings();
        _lastScrollRectSize = ScrollRectSize;
        _lastLoop = loop;
        _lastScrollbarVisibility = scrollbarVisibility;
    }

    public override void Enabled()
    {
        ScrollRect.Changed.Add(OnScrolled);

        // Hiding it ends a delayed creation.
        _isRangeStale = CellCount > 0;
        _refreshActive = _isRangeStale;
    }

    public override void Disabled()
    {
        ScrollRect.Changed.Remove(OnScrolled);
        StopCreating();
        AbandonJump();
    }

    public override void EachFrame()
    {
        if (_reloadData)
            ReloadData();

        if (loop != _lastLoop || ScrollRectSize != _lastScrollRectSize)
            _Resize(keepPosition: true);

        if (scrollbarVisibility != _lastScrollbarVisibility)
            ScrollbarVisibility = scrollbarVisibility;

        if (IsScrolling != (LinearVelocity != 0))
        {
            IsScrolling = !IsScrolling;
            scrollerScrollingChanged?.Invoke(this, IsScrolling);
        }

        SnapIfDue();
    }

    public override void LateFrame()
    {
        if (_refreshActive)
            _RefreshActive();

        Action? reload = _dueReload;
        _dueReload = null;
        reload?.Invoke();
    }

    public override void Destroying()
    {
        _delegate = null;
        cellViewVisibilityChanged = null;
        cellViewWillRecycle = null;
        scrollerScrolled = null;
        scrollerScrollingChanged = null;
        scrollerSnapped = null;
        scrollerTweeningChanged = null;
        OnRefreshAction = null;
    }

    /// <summary>Asks the source for everything anew.</summary>
    /// <param name="scrollPositionFactor">Where to put the window: 0 is the start, 1 the end.</param>
    public void ReloadData(float scrollPositionFactor = 0)
    {
        if (_isChangingViews)
        {
            _dueReload = () => ReloadData(scrollPositionFactor);
            return;
        }

        _reloadData = _container is null;
        if (_reloadData)
            return;

        _RecycleAllCells();
        Measure();
        Settle(loop && scrollPositionFactor == 0 ? _loopFirstScrollPosition : ScrollSize * scrollPositionFactor);
    }

    /// <summary>Asks the source for everything anew, but leaves the window where it is and as fast as it is.</summary>
    public void ReloadTest()
    {
        if (_isChangingViews)
        {
            _dueReload ??= ReloadTest;
            return;
        }

        _reloadData = _container is null;
        _RecycleAllCells();
        _Resize(keepPosition: true);
    }

    /// <summary>Asks the source for the sizes anew. Views that stay in the window keep what they show.</summary>
    public void _Resize(bool keepPosition)
    {
        if (_container is null)
            return;

        float withinData = keepPosition ? _scrollPosition - _loopFirstScrollPosition : 0;
        Measure();
        Settle(_loopFirstScrollPosition + withinData);
    }

    public void ToggleLoop() => Loop = !Loop;

    /// <summary>Where a cell begins or ends, without the padding.</summary>
    public float GetScrollPositionForCellViewIndex(int cellViewIndex, CellViewPositionEnum insertPosition)
    {
        if (cellViewIndex >= CellCount)
            return OffsetAt(CellCount - 2);

        return OffsetAt(insertPosition == CellViewPositionEnum.Before ? cellViewIndex - 1 : cellViewIndex);
    }

    public float GetScrollPositionForDataIndex(int dataIndex, CellViewPositionEnum insertPosition) =>
        GetScrollPositionForCellViewIndex(loop ? NumberOfCells + dataIndex : dataIndex, insertPosition);

    /// <summary>The first cell whose end reaches that position.</summary>
    public int GetCellViewIndexAtPosition(float position)
    {
        int pad = IsVertical ? padding.Top : padding.Left;
        (int start, int end) = (0, CellCount - 1);
        while (start < end)
        {
            int middle = (start + end) / 2;
            if (_cellViewOffsetArray[middle] + pad >= position)
                end = middle;
            else
                start = middle + 1;
        }

        return start;
    }

    private static RectTransform NewRect(string name, Transform parent)
    {
        var made = new SceneObject(name, typeof(RectTransform));
        made.Transform.SetParent(parent, keepWorld: false);
        return (RectTransform)made.Transform;
    }

    private float OffsetAt(int index) => index >= 0 && index < CellCount ? _cellViewOffsetArray[index] : 0;

    /// <summary>Lays the container out as the settings say, which may have changed since the last time.</summary>
    private void TakeOverSettings()
    {
        if (_layoutGroup == null || _layoutGroup is ColumnLayout != IsVertical)
            TurnContainer();

        _layoutGroup.Spacing = spacing;
        _layoutGroup.Padding = padding;
    }

    [MemberNotNull(nameof(_layoutGroup))]
    private void TurnContainer()
    {
        _container!.AnchorMin = IsVertical ? Vector2.UnitY : Vector2.Zero;
        _container.AnchorMax = IsVertical ? Vector2.One : Vector2.UnitY;
        _container.Pivot = IsVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        _container.SizeDelta = Vector2.Zero;
        _container.AnchoredPosition = Vector2.Zero;

        // Along the list each row has the length that it asks for: spare room is that of rows which are missing.
        DestroyNow(_layoutGroup);
        _layoutGroup = IsVertical ? _container.Owner.Add<ColumnLayout>() : _container.Owner.Add<RowLayout>();
        _layoutGroup.ExpandWidth = IsVertical;
        _layoutGroup.ExpandHeight = !IsVertical;
        SetScrollRectVertical();
    }

    private void Measure()
    {
        TakeOverSettings();
        _cellViewOffsetArray.Clear();
        float total = _AddCellViewSizes(copies: 1);
        _loopFirstScrollPosition = 0;
        if (loop)
        {
            if (total > 0 && total < ScrollRectSize)
                _AddCellViewSizes(copies: (int)MathF.Ceiling(ScrollRectSize / total));

            int third = CellCount;
            total = _AddCellViewSizes(copies: 2 * third / Math.Max(1, NumberOfCells));
            _loopFirstScrollPosition = OffsetAt(third - 1) + spacing / 2;
            _loopLastScrollPosition = OffsetAt(2 * third - 1) - ScrollRectSize + spacing / 2;
        }

        int pads = IsVertical ? padding.Top + padding.Bottom : padding.Left + padding.Right;
        _container!.SizeDelta = _container.SizeDelta.WithElement(Axis, total + pads);
        _lastScrollRectSize = ScrollRectSize;
        _lastLoop = loop;
        _isRangeStale = true;
        ScrollbarVisibility = scrollbarVisibility;
    }

    /// <summary>Appends the data that many times, and answers the new length. The sum is a double: long lists would drift.</summary>
    private float _AddCellViewSizes(int copies)
    {
        double end = OffsetAt(CellCount - 1);
        for (int copy = 0; copy < copies; copy++)
        {
            for (int index = 0; index < NumberOfCells; index++)
            {
                end += _delegate!.GetCellViewSize(this, index) + (CellCount > 0 ? spacing : 0);
                _cellViewOffsetArray.Add((float)end);
            }
        }

        return (float)end;
    }

    /// <summary>Puts the window at a position of new sizes, and fills it.</summary>
    private void Settle(float position)
    {
        // A window that stays is not written to, which would end its fling.
        if (position != _scrollPosition || position > ScrollSize)
            MoveTo(position);
        else
            FollowContent();

        _RefreshActive();
    }

    private void MoveTo(float position)
    {
        _scrollPosition = Math.Clamp(position, 0, ScrollSize);
        _refreshActive = true;
        float share = ScrollSize > 0 ? _scrollPosition / ScrollSize : 0;
        if (IsVertical)
            ScrollRect.VerticalPosition = 1 - share;
        else
            ScrollRect.HorizontalPosition = share;
    }

    private void OnScrolled(Vector2 position)
    {
        FollowContent();
        scrollerScrolled?.Invoke(this, position, _scrollPosition);
        _isSnapDue = snapping && !_snapJumping;
        SnapIfDue();
        _RefreshActive();
    }

    /// <summary>Takes the position from the content's place: the normalised one is too coarse for a long list.</summary>
    private void FollowContent()
    {
        Vector2 moved = _container!.AnchoredPosition;
        _scrollPosition = Math.Clamp(IsVertical ? moved.Y : -moved.X, 0, ScrollSize);
    }

    /// <summary>The same place in the middle copy, for a position that has strayed a whole window beyond it.</summary>
    private float Wrapped(float position)
    {
        float period = _loopLastScrollPosition + ScrollRectSize - _loopFirstScrollPosition;
        if (!loop || ScrollSize == 0)
            return position;

        if (position < _loopFirstScrollPosition - ScrollRectSize)
            return position + period;

        return position > _loopLastScrollPosition + ScrollRectSize ? position - period : position;
    }
}
