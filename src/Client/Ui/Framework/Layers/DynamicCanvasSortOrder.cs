using System.Collections;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Holds a block of sorting orders for the canvas on its object and those below it, for as long as the object lives.</summary>
public sealed class DynamicCanvasSortOrder : Component
{
    [Authored]
    internal int _reservedCount = 10;

    [Authored]
    internal bool _autoSetChildCanvasLayer = true;

    private Canvas? _thisCanvas;
    private DynamicCanvasSortOrderMgr? _sortOrderMgr;
    private bool _canvasInited;
    private bool _holdsBlock;

    public Canvas? ThisCanvas => _thisCanvas = _thisCanvas.OrNull() ?? this.Get<Canvas>();

    public int ReservedCount => _reservedCount;

    /// <summary>The first order of the block; 0 without one.</summary>
    public int OrderStartAt { get; private set; }

    public bool AutoSetChildCanvasLayer => _autoSetChildCanvasLayer;

    /// <summary>Also true for what an open window has switched off, and for a hidden main page: both come back as they were.</summary>
    internal bool IsInUse => Owner.ActiveInScene || (_holdsBlock && this.GetAbove<UIWin>(inactive: true) is { IsShown: true });

    /// <summary>Whether it lies above all else that is in use in the layer, and below whatever comes next.</summary>
    internal bool IsOnTop => _sortOrderMgr == null || (_sortOrderMgr.Reserves(this) && !_sortOrderMgr
        .GetAllBelow<DynamicCanvasSortOrder>(inactive: true)
        .Any(other => other.IsInUse && other.OrderStartAt >= OrderStartAt && !other.Transform.IsBelow(Transform)));

    public override void Destroying()
    {
        UnAfterParentSet();
        _thisCanvas = null;
        _sortOrderMgr = null;
    }

    /// <summary>Takes a block from the nearest manager above.</summary>
    public void InitAfterParentSet()
    {
        _sortOrderMgr = FindManager();
        if (_sortOrderMgr != null)
            OrderStartAt = _sortOrderMgr.RegisterDynamicCanvas(this);
        _holdsBlock = true;
        _canvasInited = true;
    }

    /// <summary>Gives the block back.</summary>
    public void UnAfterParentSet()
    {
        _holdsBlock = false;
        _sortOrderMgr ??= FindManager();
        if (_sortOrderMgr != null)
            _sortOrderMgr.UnregisterDynamicCanvas(this);
    }

    public IEnumerator WaitForCanvasInited()
    {
        while (!_canvasInited && this != null)
            yield return null;
    }

    private DynamicCanvasSortOrderMgr? FindManager() => this.GetAbove<DynamicCanvasSortOrderMgr>(inactive: true);
}
