using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Time;

// Jumps to an item, and snapping.
public sealed partial class TidalScroller
{
    /// <summary>Whether the cell under the watch point is brought into place once the list has slowed down.</summary>
    public bool snapping;
    public float snapVelocityThreshold;

    /// <summary>Shares of the window: where the watch point lies, and where the cell is brought.</summary>
    public float snapWatchOffset, snapJumpToOffset;

    /// <summary>The share of the cell that is brought there.</summary>
    public float snapCellCenterOffset;
    public bool snapUseCellSpacing;
    public TweenType snapTweenType;
    public float snapTweenTime;

    public ScrollerSnappedDelegate? scrollerSnapped;
    public ScrollerTweeningChangedDelegate? scrollerTweeningChanged;

    private RoutineHandle? _jump;
    private Action? _jumpComplete;
    private int _snapCellViewIndex, _snapDataIndex;
    private bool _snapJumping, _snapInertia, _isSnapDue;

    public enum TweenType
    {
        immediate, linear, spring,
        easeInQuad, easeOutQuad, easeInOutQuad,
        easeInCubic, easeOutCubic, easeInOutCubic,
        easeInQuart, easeOutQuart, easeInOutQuart,
        easeInQuint, easeOutQuint, easeInOutQuint,
        easeInSine, easeOutSine, easeInOutSine,
        easeInExpo, easeOutExpo, easeInOutExpo,
        easeInCirc, easeOutCirc, easeInOutCirc,
        easeInBounce, easeOutBounce, easeInOutBounce,
        easeInBack, easeOutBack, easeInOutBack,
        easeInElastic, easeOutElastic, easeInOutElastic,
    }

    public bool IsTweening { get; private set; }

    /// <summary>
    /// Brings an item to a point of the window, in real time. A jump that is under way gives way, and is complete together with this one.
    /// </summary>
    /// <param name="scrollerOffset">That point, as a share of the window.</param>
    /// <param name="cellOffset">The share of the cell that is brought there.</param>
    public void JumpToDataIndex(
        int dataIndex, float scrollerOffset, float cellOffset, bool useSpacing, TweenType tweenType, float tweenTime, Action? jumpComplete)
    {
        float cellSize = cellOffset != 0 ? _delegate?.GetCellViewSize(this, dataIndex) ?? 0 : 0;
        if (useSpacing)
            cellSize += dataIndex > 0 && dataIndex < NumberOfCells - 1 ? 2 * spacing : spacing;

        float target = NearestCopy(dataIndex, cellSize * cellOffset - ScrollRectSize * scrollerOffset);
        target = Math.Max(0, Math.Min(target, LastCellStart) - (useSpacing ? spacing : 0));
        EndRoutine(_jump);

        // A snap that gives way has not brought its cell into place.
        _jumpComplete -= SnapJumpComplete;
        _jumpComplete += jumpComplete;
        if (tweenType == TweenType.immediate || tweenTime <= 0 || !IsLive)
            Arrive(target, _jumpComplete);
        else
            _jump = RunRoutine(TweenPosition(tweenType, tweenTime, ScrollPosition, target, _jumpComplete));
    }

    /// <summary>Puts the window at the start or the end of an item at once.</summary>
    public void JumpToDataIndex(int dataIndex, CellViewPositionEnum position = CellViewPositionEnum.Before, bool useSpacing = true) =>
        ScrollPosition = GetScrollPositionForDataIndex(dataIndex, position);

    public void Snap()
    {
        if (NumberOfCells == 0)
            return;

        EndSnap();
        _snapJumping = true;
        _snapInertia = ScrollRect.Inertia;
        ScrollRect.Inertia = false;
        _snapCellViewIndex = GetCellViewIndexAtPosition(ScrollPosition + ScrollRectSize * Math.Clamp(snapWatchOffset, 0, 1));
        _snapDataIndex = DataIndexOf(_snapCellViewIndex);
        JumpToDataIndex(
            _snapDataIndex, snapJumpToOffset, snapCellCenterOffset, snapUseCellSpacing, snapTweenType, snapTweenTime, SnapJumpComplete);
    }

    /// <summary>A snap waits for the finger, the wheel and any jump, instead of pulling against them.</summary>
    private void SnapIfDue()
    {
        if (!_isSnapDue || IsTweening || ScrollRect.IsDragging || ScrollRect.IsRolling || Math.Abs(LinearVelocity) > snapVelocityThreshold)
            return;

        _isSnapDue = false;
        Snap();
    }

    private float NearestCopy(int dataIndex, float offset)
    {
        float nearest = GetScrollPositionForCellViewIndex(dataIndex, CellViewPositionEnum.Before) + offset;
        for (int cell = dataIndex + NumberOfCells; loop && NumberOfCells > 0 && cell < CellCount; cell += NumberOfCells)
        {
            float other = GetScrollPositionForCellViewIndex(cell, CellViewPositionEnum.Before) + offset;
            if (Math.Abs(other - _scrollPosition) <= Math.Abs(nearest - _scrollPosition))
                nearest = other;
        }

        return nearest;
    }

    private IEnumerator TweenPosition(TweenType tweenType, float time, float start, float end, Action? tweenComplete)
    {
        ScrollRect.StopMovement();
        IsTweening = true;
        scrollerTweeningChanged?.Invoke(this, true);
        for (float gone = 0; gone < time; gone += GameClock.RealStep)
        {
            float position = float.Lerp(start, end, ScrollerEasing.Evaluate(tweenType, gone / time));
            float wrapped = Wrapped(position);
            if (wrapped != position)
            {
                Debug.Log($"name: {Name} went past the {(wrapped < position ? "last" : "first")} jump trigger, looping back around");
                start += wrapped - position;
                end += wrapped - position;
            }

            ScrollPosition = wrapped;
            yield return null;
        }

        Arrive(end, tweenComplete);
    }

    private void Arrive(float position, Action? tweenComplete)
    {
        _jumpComplete = null;
        ScrollPosition = Wrapped(position);
        EndSnap();
        IsTweening = false;
        scrollerTweeningChanged?.Invoke(this, false);

        // Last, because it may begin the next jump.
        Guarded.Raise(tweenComplete);
    }

    private void SnapJumpComplete() => scrollerSnapped?.Invoke(this, _snapCellViewIndex, _snapDataIndex);

    private void EndSnap()
    {
        if (_snapJumping)
            ScrollRect.Inertia = _snapInertia;

        _snapJumping = false;
    }

    private void AbandonJump()
    {
        EndRoutine(_jump);
        _jumpComplete = null;
        EndSnap();
        IsTweening = false;
    }
}
