/*
 * Turns pointer input on one element into movement and into signals for begin, drag, end and
 * click, to which the group listens. The begin of a drag fixes the offset from pointer to element,
 * each step moves the element and then raises its signal, and the end only reports. Clicks are
 * judged apart from drags, by comparing the points of press and release, and each of the two has
 * its own switch.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>An element of a <see cref="UIDragCollisionDetectGroup"/>. It follows the pointer, and stays where it is dropped.</summary>
public sealed class UIDragCollisionDetectItem : Component, IDragBegin, IDrag, IDragEnd, IPointerDown, IPointerUp
{
    /// <summary>Whether it can be dragged.</summary>
    public bool TriggerControllEvent = true;

    /// <summary>Whether it reports a release at the very point of the press.</summary>
    public bool TriggerItemClick = true;

    /// <summary>The last one that it handled.</summary>
    public PointerEvent? ItemPointerEventData;
    public UIDargItemFlag? dragItemFlag;

    private Vector3 m_offset;
    /// <summary>
    /// Null while no press is pending, so a release without a recorded press cannot equal it and
    /// raises no click.
    /// </summary>
    private Vector2? m_downPosition;

    public DragCollisionDetectItemEvent OnItemBeginDrag { get; } = new();

    public DragCollisionDetectItemEvent OnItemDrag { get; } = new();

    public DragCollisionDetectItemEvent OnItemEndDrag { get; } = new();

    public DragCollisionDetectItemEvent OnItemClick { get; } = new();

    /// <summary>Its local position when it was created.</summary>
    public Vector3 InitPosition { get; private set; }

    public Vector3 InitWorldPos { get; private set; }

    public override void Created()
    {
        InitPosition = Transform.LocalPosition;
        InitWorldPos = Transform.Position;
    }

    public override void Destroying()
    {
        // Drops the listeners of the signals, so that they are no longer reached through this
        // element.
        foreach (DragCollisionDetectItemEvent signal in new[] { OnItemBeginDrag, OnItemDrag, OnItemEndDrag, OnItemClick })
            signal.RemoveAll();
    }

    public void ChangeIlBehaviourAdapter(UIDargItemFlag? flag)
    {
        // Null is ignored, so a flag once set stays until another replaces it.
        if (flag != null)
            dragItemFlag = flag;
    }

    /// <summary>
    /// Looks on the flag's object, not on this one; without a flag the answer is null.
    /// </summary>
    public IlBehaviourAdapter? GetIlbehaviour() => dragItemFlag != null ? dragItemFlag.Get<IlBehaviourAdapter>() : null;

    public void SetDraggedPosition(PointerEvent eventData)
    {
        // When the point cannot be converted, the element stays where it is for this step.
        if (Transform.TryScreenToWorld(eventData.Position, eventData.PressCamera, out Vector3 point))
            Transform.Position = point + m_offset;
    }

    public void OnBeginDrag(PointerEvent eventData)
    {
        if (!TriggerControllEvent)
            return;

        // From the press: by the time a drag is recognised, the pointer has already moved on.
        if (Transform.TryScreenToWorld(eventData.PressPosition, eventData.PressCamera, out Vector3 point))
            m_offset = Transform.Position - point;

        Raise(OnItemBeginDrag, eventData);
    }

    public void OnDrag(PointerEvent eventData)
    {
        if (!TriggerControllEvent)
            return;

        // Moves first, so that listeners measure the new place; the group tests its overlaps in
        // this signal.
        SetDraggedPosition(eventData);
        Raise(OnItemDrag, eventData);
    }

    public void OnEndDrag(PointerEvent eventData)
    {
        if (TriggerControllEvent)
            Raise(OnItemEndDrag, eventData);
    }

    public void OnPointerDown(PointerEvent eventData)
    {
        if (!TriggerItemClick)
            return;

        m_downPosition = eventData.Position;
        ItemPointerEventData = eventData;
    }

    public void OnPointerUp(PointerEvent eventData)
    {
        if (!TriggerItemClick)
            return;

        // Exact equality: a release one pixel away is no click, while a pointer that wandered off
        // and came back to the same point still makes one.
        if (eventData.Position == m_downPosition)
            OnItemClick.Invoke(this, eventData);

        m_downPosition = null;
        ItemPointerEventData = eventData;
    }

    void IDragBegin.DragBegin(PointerEvent pointer) => OnBeginDrag(pointer);

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    void IDragEnd.DragEnd(PointerEvent pointer) => OnEndDrag(pointer);

    void IPointerDown.PointerDown(PointerEvent pointer) => OnPointerDown(pointer);

    void IPointerUp.PointerUp(PointerEvent pointer) => OnPointerUp(pointer);

    private void Raise(DragCollisionDetectItemEvent signal, PointerEvent pointer)
    {
        // Listeners run before the field is updated, so during the call it still holds the event
        // handled before; they should use the pointer passed to them.
        signal.Invoke(this, pointer);
        ItemPointerEventData = pointer;
    }

    /// <summary>Carries the element and the pointer.</summary>
    public sealed class DragCollisionDetectItemEvent : Signal<UIDragCollisionDetectItem, PointerEvent>;
}
