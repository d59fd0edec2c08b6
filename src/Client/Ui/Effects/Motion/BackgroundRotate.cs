using System.Numerics;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Turns a sky about the upright axis, and can let a gust hurry it for a while.</summary>
public sealed class BackgroundRotate : Component
{
    private const float FramesPerSecond = 30;

    /// <summary>Degrees a frame.</summary>
    public float speed;

    private float currentSpeed;
    private Tween? tween;

    public override void FirstFrame() => currentSpeed = speed;

    public override void EachFrame() => Transform.LocalEulerAngles += Vector3.UnitY * currentSpeed;

    public override void Destroying() => tween?.Kill();

    public void SetSpeed(float value) => currentSpeed = value;

    /// <summary>Speeds up for the first half of those frames and slows down for the second.</summary>
    public void RotateClound(int startFrame, int endFrame, float averageSpeed, float delayFrame)
    {
        float seconds = (endFrame - startFrame) / FramesPerSecond;
        tween?.Kill();
        tween = Reach(speed + seconds * averageSpeed).Ease(Ease.OutSine).Delay(delayFrame / FramesPerSecond)
            .OnComplete(() => tween = Reach(speed).Ease(Ease.InSine));

        Tween Reach(float goal) => Tween.Value(() => currentSpeed, SetSpeed, goal, seconds / 2);
    }
}
