using System.Numerics;

namespace Engine.UI;

public partial class ScrollView
{
    // Rates per second; all motion is in closed form, so it is the same at every frame rate.
    private const float SpringRate = 14;
    private const float WheelRate = 18;
    private const float FollowRate = 25;

    /// <summary>How far the content goes beyond an end at the most, as a share of the view, so that some of it stays in sight.</summary>
    private const float MostStretch = 0.99f;

    private Vector2 _velocity;
    private Vector2 _dragged;
    private Vector2 _wheelLeft;
    private int? _dragger;

    /// <summary>Of the content, in units per second. It follows the finger, fades after release and is 0 once below 1.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    public bool IsDragging => _dragger is not null;

    /// <summary>Whether it is still on the way that the wheel has sent it.</summary>
    public bool IsRolling => _wheelLeft != default;

    public void StopMovement() => _velocity = _dragged = _wheelLeft = default;

    public virtual void DragBegin(PointerEvent pointer)
    {
        _dragger = pointer.PointerId;
        StopMovement();
    }

    public virtual void Drag(PointerEvent pointer)
    {
        if (_dragger != pointer.PointerId || Missing(Content)
            || !View.TryScreenToLocal(pointer.Position - pointer.Delta, pointer.PressCamera, out Vector2 from)
            || !View.TryScreenToLocal(pointer.Position, pointer.PressCamera, out Vector2 to))
        {
            return;
        }

        for (int axis = 0; axis < 2; axis++)
        {
            Extent extent = ExtentOn(axis);
            if (!Scrolls(axis) || extent.Range == 0)
                continue;
            float distance = Pulled(extent, Forward(axis) * (to - from)[axis]) - extent.Offset;
            Shift(axis, distance);
            _dragged[axis] += Forward(axis) * distance;
        }
    }

    public virtual void DragEnd(PointerEvent pointer) => _dragger = _dragger == pointer.PointerId ? null : _dragger;

    public virtual void Scroll(PointerEvent pointer)
    {
        // Most wheels turn one way only, which must also serve a view that scrolls the other.
        Vector2 notches = pointer.Scroll;
        bool scrollsDown = Vertical && ExtentOn(1).Range > 0;
        _wheelLeft += WheelStep * (scrollsDown ? new Vector2(notches.X, -notches.Y) : new Vector2(notches.X - notches.Y, 0));
        _velocity = default;
    }

    private void Move(float seconds)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            Extent extent = ExtentOn(axis);
            if (!Scrolls(axis) || extent.Range == 0)
            {
                _velocity[axis] = _wheelLeft[axis] = 0;
                Shift(axis, Scrolls(axis) && Math.Abs(extent.Offset) >= SmallestMove ? -extent.Offset : 0);
            }
            else if (IsDragging || _dragged[axis] != 0)
            {
                float followed = float.Lerp(_dragged[axis] / seconds, _velocity[axis], MathF.Exp(-FollowRate * seconds));
                _velocity[axis] = Math.Abs(followed) < 1 || !(IsDragging || Inertia) ? 0 : followed;
            }
            else
            {
                float speed = Forward(axis) * _velocity[axis];
                float offset = Math.Abs(extent.Beyond) >= SmallestMove ? Spring(extent, ref speed, seconds)
                    : _wheelLeft[axis] != 0 ? Roll(extent, axis, seconds)
                    : Coast(extent, ref speed, seconds);

                // However hard the fling, the content does not leave the view.
                float stretch = Math.Max(0, MostStretch * extent.View);
                Shift(axis, Math.Clamp(offset, -stretch, extent.Range + stretch) - extent.Offset);
                _velocity[axis] = speed == 0 ? 0 : Forward(axis) * speed;
            }
        }
        _dragged = default;
    }

    /// <summary>Beyond an end the content follows less and less, and never leaves the view.</summary>
    private float Pulled(Extent extent, float distance)
    {
        float limit = extent.View;
        if (!Elastic || limit <= 0)
            return Math.Clamp(extent.Offset + distance, 0, extent.Range);

        float stretch = Math.Clamp(extent.Beyond, -MostStretch * limit, MostStretch * limit);
        float pull = 2 * limit * stretch / (limit - Math.Abs(stretch));
        Extent finger = extent with { Offset = extent.Offset - extent.Beyond + pull + distance };
        return finger.Offset - finger.Beyond + limit * finger.Beyond / (2 * limit + Math.Abs(finger.Beyond));
    }

    private float Spring(Extent extent, ref float speed, float seconds)
    {
        float push = speed + SpringRate * extent.Beyond, fade = MathF.Exp(-SpringRate * seconds);
        float beyond = (extent.Beyond + push * seconds) * fade;
        speed = (speed - SpringRate * push * seconds) * fade;

        // No finger and no fling takes the content that far. It has shrunk, and the view would stay empty while it springs back.
        bool isOutOfView = Math.Abs(extent.Beyond) >= extent.View;
        if (!Elastic || isOutOfView || beyond * extent.Beyond < 0 || (Math.Abs(beyond) < 0.1f && speed * beyond <= 0))
            beyond = speed = 0;
        return extent.Offset - extent.Beyond + beyond;
    }

    private float Roll(Extent extent, int axis, float seconds)
    {
        float left = Math.Clamp(_wheelLeft[axis], -extent.Offset, extent.Range - extent.Offset);
        _wheelLeft[axis] = Math.Abs(left) < 0.5f ? 0 : left * MathF.Exp(-WheelRate * seconds);
        return extent.Offset + left - _wheelLeft[axis];
    }

    private float Coast(Extent extent, ref float speed, float seconds)
    {
        if (!Inertia || speed == 0)
        {
            speed = 0;
            return extent.Offset;
        }

        // The last step still moves, so that its report carries the velocity 0.
        float rate = MathF.Log(Math.Clamp(Glide, 0.0001f, 0.9999f)), fade = MathF.Exp(rate * seconds);
        float offset = extent.Offset + speed * (fade - 1) / rate;
        float held = Math.Clamp(offset, 0, extent.Range);
        speed = Math.Abs(speed * fade) < 1 || (!Elastic && held != offset) ? 0 : speed * fade;
        return Elastic ? offset : held;
    }

    private bool Scrolls(int axis) => axis == 0 ? Horizontal : Vertical;

    private void Switch(ref bool setting, bool isOn, Vector2 velocityKept)
    {
        setting = isOn;
        _velocity *= isOn ? Vector2.One : velocityKept;
    }
}
