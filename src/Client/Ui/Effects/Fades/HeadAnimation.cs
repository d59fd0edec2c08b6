/*
 * Moves the object between two poses: shown at showScale without a turn, and hidden at a tenth of
 * that size, turned by hideRotation. Created measures showScale once and snaps to the pose that
 * mVisible asks for. Show and Hide flip mVisible first, so a repeated call returns at once, and
 * leave the motion to Turn. The object is switched on before it grows and off only when hiding has
 * completed.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Shows and hides a portrait or a badge with a turn and a change of size.</summary>
public sealed class HeadAnimation : Component
{
    private const float ShowSeconds = 0.5f, HideSeconds = 0.3f, HiddenSize = 0.1f;

    /// <summary>In turns.</summary>
    public float hideRotation = 0.25f;

    [Authored]
    internal bool mVisible;

    [Authored]
    private Vector3 showScale = Vector3.One;

    [Authored]
    private bool _isMeasured;

    private Tween? tween;

    /// <summary>In turns.</summary>
    public float rotation
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // A quarter turn, 0.25, becomes 90 degrees about Z; X and Y are set to 0.
            Transform.LocalEulerAngles = new Vector3(0, 0, 360 * value);
        }
    }

    public override void Created()
    {
        // The copy of a hidden badge is as small as that is.
        if (!_isMeasured)
            showScale = Transform.LocalScale;
        _isMeasured = true;
        (Transform.LocalScale, rotation) = mVisible ? (showScale, 0) : (HiddenSize * showScale, hideRotation);
        Owner.Active = mVisible;
    }

    public override void Destroying() => tween?.Kill();

    public void Show(float delay)
    {
        if (mVisible)
            return;

        Owner.Active = mVisible = true;
        rotation = hideRotation;
        Transform.LocalScale = Vector3.Zero;
        Turn(showScale, 0, ShowSeconds, delay);
    }

    public void Hide()
    {
        if (!mVisible)
            return;

        mVisible = false;
        Turn(HiddenSize * showScale, hideRotation, HideSeconds, delay: 0).OnComplete(() => Owner.Active = false);
    }

    private Tween Turn(Vector3 scale, float turns, float seconds, float delay)
    {
        Tween.KillAllOn(Transform);
        // The turn is a value tween, not one on the Transform, so it has to be stopped through its
        // field.
        tween?.Kill();
        Transform.TweenScale(scale, seconds).Delay(delay);
        tween = Tween.Value(() => rotation, value => rotation = value, turns, seconds).Delay(delay);
        return tween;
    }
}
