using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Drag and drop among the elements below it. It only reports which one the dragged element enters, stays on, leaves and is dropped on;
/// moving them back or swapping them is up to the listeners. Call <see cref="InitColliderFunction"/>, listen, then <see cref="Init"/>.
/// </summary>
public sealed class UIDragCollisionDetectGroup : Component, IDragBegin
{
    private const int Everything = 0, ClicksOnly = 2;

    /// <summary>The master switch.</summary>
    public bool enableProcessControll = true;

    /// <summary>The local positions of the elements at <see cref="Init"/>.</summary>
    public readonly List<Vector3> _dragItemDefaultPosList = [];

    private Action<UIDragCollisionDetectItem, UIDragCollisionDetectItem>? firstDragPerformCallback;
    private UIDragCollisionDetectItem? _currentDraggingItem, _currentCollidingItem;

    public DragCollisionDetectGroupEvent? OnCollideEnter { get; private set; }

    public DragCollisionDetectGroupEvent? OnCollideStay { get; private set; }

    public DragCollisionDetectGroupEvent? OnCollideExit { get; private set; }

    /// <summary>Dropped on an element.</summary>
    public DragCollisionDetectGroupEvent? OnDragPerform { get; private set; }

    /// <summary>Dropped on nothing.</summary>
    public DragCollisionDetectGroupEvent? OnDragCancel { get; private set; }

    public DragCollisionDetectGroupEvent? OnItemClick { get; private set; }

    public DragCollisionDetectGroupEvent? OnDragStart { get; private set; }

    /// <summary>In the order in which they are tested. Left empty, it is filled with all that lie below.</summary>
    [Authored("_dragItemList")]
    public UIDragCollisionDetectItem[] DragItemList { get; set; } = [];

    public bool EnableEnter { get; set; }

    public bool EnableStay { get; set; }

    /// <summary>While off, no overlap is tracked at all.</summary>
    public bool EnableExit { get; set; }

    /// <summary>Covers both kinds of drop.</summary>
    public bool EnablePerform { get; set; }

    [ForScripts]
    public bool EnableCancel { get; set; }

    public bool EnableItemClick { get; set; }

    public bool EnableDragStart { get; set; }

    public override void Destroying()
    {
        InitColliderFunction();
        RemoveDragPerformFirstCallBack();
    }

    /// <summary>Makes the events anew, without listeners.</summary>
    public void InitColliderFunction()
    {
        OnCollideEnter = new();
        OnCollideStay = new();
        OnCollideExit = new();
        OnDragPerform = new();
        OnDragCancel = new();
        OnItemClick = new();
        OnDragStart = new();
    }

    public void Init()
    {
        EnableEnter = true;
        EnableStay = true;
        EnableExit = true;
        EnablePerform = true;
        EnableCancel = true;
        EnableDragStart = true;
        ListenToClicks();
        _dragItemDefaultPosList.Clear();
        if (!enableProcessControll)
            return;

        foreach (UIDragCollisionDetectItem item in DragItemList)
        {
            ListenOnce(item.OnItemBeginDrag, OnItemBeginDrag);
            ListenOnce(item.OnItemDrag, OnItemDrag);
            ListenOnce(item.OnItemEndDrag, OnItemEndDrag);
            _dragItemDefaultPosList.Add(item.Transform.LocalPosition);
        }
    }

    /// <param name="enableType">0 is <see cref="Init"/>; 2 reports clicks only.</param>
    public void InitByValues(int enableType)
    {
        if (enableType == Everything)
            Init();
        else if (enableType == ClicksOnly)
            ListenToClicks();
    }

    /// <summary>Runs just before <see cref="OnDragPerform"/>.</summary>
    public void SetDragPerformFirstCallBack(Action<UIDragCollisionDetectItem, UIDragCollisionDetectItem>? callback) =>
        firstDragPerformCallback = callback;

    public void RemoveDragPerformFirstCallBack() => firstDragPerformCallback = null;

    // A drag that begins between the elements is not handed on to a list around the group.
    void IDragBegin.DragBegin(PointerEvent pointer)
    {
    }

    private static void ListenOnce(
        Signal<UIDragCollisionDetectItem, PointerEvent> signal, Action<UIDragCollisionDetectItem, PointerEvent> listener)
    {
        signal.Remove(listener);
        signal.Add(listener);
    }

    private static Vector2 InWorld(RectTransform area, float x, float y) => area.PointToWorld(new Vector3(x, y, 0)).To2D();

    /// <summary>Whether a corner of the one lies in the other, edges included.</summary>
    private static bool Touches(RectTransform dragged, RectTransform other)
    {
        Vector2 min = InWorld(other, other.Rect.XMin, other.Rect.YMin);
        Vector2 max = InWorld(other, other.Rect.XMax, other.Rect.YMax);
        Rect own = dragged.Rect;
        for (int corner = 0; corner < 4; corner++)
        {
            Vector2 point = InWorld(dragged, corner < 2 ? own.XMin : own.XMax, corner % 2 == 0 ? own.YMin : own.YMax);
            if (point.X >= min.X && point.X <= max.X && point.Y >= min.Y && point.Y <= max.Y)
                return true;
        }

        return false;
    }

    private void ListenToClicks()
    {
        EnableItemClick = true;
        if (DragItemList is not { Length: > 0 })
            DragItemList = this.GetAllBelow<UIDragCollisionDetectItem>(inactive: true);

        if (!enableProcessControll)
            return;

        foreach (UIDragCollisionDetectItem item in DragItemList)
            ListenOnce(item.OnItemClick, OnCollisionItemClick);
    }

    private void OnItemBeginDrag(UIDragCollisionDetectItem item, PointerEvent eventData)
    {
        _currentCollidingItem = null;
        if (!enableProcessControll || !EnableDragStart)
            return;

        _currentDraggingItem = item;
        OnDragStart?.Invoke(item, null);
    }

    private void OnItemDrag(UIDragCollisionDetectItem item, PointerEvent eventData)
    {
        if (!enableProcessControll || !EnableExit)
            return;

        if (_currentDraggingItem == null)
            _currentDraggingItem = item;

        if (_currentDraggingItem.Transform is not RectTransform dragged)
            return;

        foreach (UIDragCollisionDetectItem other in DragItemList)
        {
            if (other != null && other != _currentDraggingItem && other.Transform is RectTransform area && Touches(dragged, area))
            {
                PerformItemCollide(other);
                return;
            }
        }

        Leave();
    }

    private void PerformItemCollide(UIDragCollisionDetectItem collideItem)
    {
        if (_currentCollidingItem != collideItem)
            Leave();
        else if (EnableStay)
            OnCollideStay?.Invoke(_currentDraggingItem!, collideItem);

        if (_currentCollidingItem == null && EnableEnter && OnCollideEnter is not null)
        {
            _currentCollidingItem = collideItem;
            OnCollideEnter.Invoke(_currentDraggingItem!, collideItem);
        }
    }

    private void Leave()
    {
        if (_currentCollidingItem != null)
            OnCollideExit?.Invoke(_currentDraggingItem!, _currentCollidingItem);

        _currentCollidingItem = null;
    }

    private void OnItemEndDrag(UIDragCollisionDetectItem item, PointerEvent eventData)
    {
        if (!enableProcessControll || !EnablePerform || _currentDraggingItem is not { } dragged)
            return;

        EndLastDrag();
        if (_currentCollidingItem == null)
        {
            OnDragCancel?.Invoke(dragged, null);
            return;
        }

        firstDragPerformCallback?.Invoke(dragged, _currentCollidingItem);
        OnDragPerform?.Invoke(dragged, _currentCollidingItem);
    }

    private void OnCollisionItemClick(UIDragCollisionDetectItem item, PointerEvent eventData)
    {
        if (enableProcessControll && EnableItemClick && item != null)
            OnItemClick?.Invoke(item, null);
    }

    private void EndLastDrag() => _currentDraggingItem = null;

    /// <summary>Carries the dragged or clicked element, and the other one where there is one.</summary>
    public sealed class DragCollisionDetectGroupEvent : Signal<UIDragCollisionDetectItem, UIDragCollisionDetectItem?>;
}
