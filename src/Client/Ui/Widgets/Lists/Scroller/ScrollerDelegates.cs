using System.Numerics;

/// <summary>A view has come into a scroller's window, or has been recycled; its <c>active</c> tells which.</summary>
public delegate void CellViewVisibilityChangedDelegate(TidalScrollerCellView cellView);

/// <summary>A view is about to be recycled, and still has its indices.</summary>
public delegate void CellViewWillRecycleDelegate(TidalScrollerCellView cellView);

/// <summary>The scroller has moved: to that normalised position, that far from its start.</summary>
public delegate void ScrollerScrolledDelegate(TidalScroller scroller, Vector2 val, float scrollPosition);

/// <summary>A snap has arrived.</summary>
public delegate void ScrollerSnappedDelegate(TidalScroller scroller, int cellIndex, int dataIndex);

/// <summary>The velocity has left 0, or come back to it.</summary>
public delegate void ScrollerScrollingChangedDelegate(TidalScroller scroller, bool scrolling);

/// <summary>A jump has begun or ended.</summary>
public delegate void ScrollerTweeningChangedDelegate(TidalScroller scroller, bool tweening);
