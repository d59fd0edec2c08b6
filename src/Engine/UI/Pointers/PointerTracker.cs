/*
 * Turns one pointer's positions into handler calls. Hover serves an unpressed pointer and Follow a
 * pressed one; both first refresh the topmost graphic and then the hover pair. Press fixes the
 * receivers, Move may withdraw the click and the up once a drag begins, and Release sends what is
 * left and clears them. One PointerEvent carries the state through all these calls.
 */
using System.Numerics;
using Engine.Input;
using Engine.Scene;
using Engine.Time;
using static Engine.UI.PointerEventKind;

namespace Engine.UI;

/// <summary>
/// Follows one pointer and raises its events, within a frame in this order: exit, enter, down, drag begin, drag, up, click, drag end.
/// The last five belong to the press: their receivers are chosen when the pointer goes down.
/// </summary>
internal sealed class PointerTracker(int id)
{
    private const float DragDistance = 10;
    private const float DoubleClickSeconds = 0.4f;

    private readonly PointerEvent _event = new() { PointerId = id };
    private Graphic? _hit;
    private Receiver _enter, _exit, _up, _click, _dragBegin, _drag, _dragEnd;
    /// <summary>
    /// Infinitely long ago, so the first press never counts as a repeat.
    /// </summary>
    private double _pressedAt = double.NegativeInfinity;

    /// <summary>A pointer that is not pressed; null when it points at nothing.</summary>
    public void Hover(Vector2? position)
    {
        _event.Delta = position - _event.Position ?? default;
        UpdateHit(position);
        UpdateHover();
    }

    public void Follow(Finger finger)
    {
        _event.Delta = finger.WentDown ? default : finger.Delta;
        // A press goes to what lay under the finger where it touched down, even when it has moved
        // on within the same frame; the later position is applied after Press.
        UpdateHit(finger.WentDown ? finger.Start : finger.Position);
        UpdateHover();
        if (finger.WentDown)
            Press();
        if (finger.Position != _event.Position)
        {
            _event.Delta = finger.Delta;
            UpdateHit(finger.Position);
        }
        if (finger.Delta != default)
            Move();
        if (finger.WentUp)
            Release(finger.IsCanceled);
    }

    public void Scroll(Vector2 notches)
    {
        _event.Scroll = notches;
        PointerHandlers.Send(Nearest(PointerEventKind.Scroll).Object, PointerEventKind.Scroll, _event);
        _event.Scroll = default;
    }

    private void UpdateHit(Vector2? position)
    {
        // Without a position the last one stays, so exit handlers still read where the pointer
        // was.
        _event.Position = position ?? _event.Position;
        _hit = position is { } point ? UiHits.Top(point) : null;
        _event.Hit = _hit?.Owner;
    }

    private void UpdateHover()
    {
        (Receiver left, Receiver entered) = (_exit, _enter);
        (_exit, _enter) = (Nearest(Exit), Nearest(Enter));
        if (left != _exit)
            Send(left, Exit);
        if (entered != _enter)
            Send(_enter, Enter);
    }

    private void Press()
    {
        // Must run before the new press time and position are stored, since both are compared with
        // the last press. Presses at 1.0, 1.3 and 1.6 seconds on one spot count 1, 2 and 3, as
        // each is measured from the one before.
        bool isRepeat = GameClock.RealNow - _pressedAt < DoubleClickSeconds && !HasLeftPress;
        _event.ClickCount = isRepeat ? _event.ClickCount + 1 : 1;
        _pressedAt = GameClock.RealNow;
        _event.PressPosition = _event.Position;
        _event.PressCamera = _hit?.Canvas?.PointerCamera;

        Receiver down = Nearest(Down);
        _up = Nearest(Up);
        _click = Nearest(Click);
        _dragBegin = Nearest(DragBegin);
        _drag = Nearest(Drag);
        _dragEnd = Nearest(DragEnd);
        _event.Pressed = down.Object ?? _click.Object ?? _up.Object;

        _drag.Object?.Get<ScrollView>()?.StopMovement();
        Selectable.Selected = _event.Hit?.GetAbove<Selectable>() is { IsUsable: true } control ? control : null;
        Send(down, Down);
    }

    private void Move()
    {
        if (!_event.IsDragging && HasLeftPress && (_drag.Object ?? _dragBegin.Object ?? _dragEnd.Object) is not null)
        {
            _event.IsDragging = true;
            Send(_dragBegin, DragBegin);
            // A click survives the start of a drag only on an object that takes part in it. A
            // button inside a scrolling list thus gets its up now and no click later.
            _click = HandlesDrag(_click) ? _click : default;
            if (!HandlesDrag(_up))
            {
                Send(_up, Up);
                _up = default;
            }
        }
        if (_event.IsDragging)
            Send(_drag, Drag);
    }

    private void Release(bool isCanceled)
    {
        // Judged before up is sent, because an up handler may switch off components and so change
        // which object is nearest.
        bool isClick = !isCanceled && Nearest(Click) == _click;
        Send(_up, Up);
        if (isClick)
            Send(_click, Click);
        if (_event.IsDragging)
            Send(_dragEnd, DragEnd);

        _up = _click = _dragBegin = _drag = _dragEnd = default;
        _event.IsDragging = false;
        _event.Pressed = null;
    }

    /// <summary>
    /// From (100, 100) to (106, 108) is exactly 10 pixels and already counts as left.
    /// </summary>
    private bool HasLeftPress => Vector2.Distance(_event.Position, _event.PressPosition) >= DragDistance;

    private bool HandlesDrag(Receiver receiver) => receiver == _drag || receiver == _dragBegin || receiver == _dragEnd;

    private Receiver Nearest(PointerEventKind kind) =>
        PointerHandlers.Nearest(_event.Hit, kind) is { } found ? new Receiver(found, found.Transform.LiveStamp) : default;

    private void Send(Receiver receiver, PointerEventKind kind) => PointerHandlers.Send(receiver.Object, kind, _event);

    /// <summary>An object that is forgotten once it has been inactive, however briefly: a recycled row is another row.</summary>
    private readonly record struct Receiver(SceneObject? Chosen, int Stamp)
    {
        public SceneObject? Object => Chosen is { ActiveInScene: true } && Chosen.Transform.LiveStamp == Stamp ? Chosen : null;
    }
}
