/// <summary>Runs one tween of each kind, together in one endless sequence.</summary>
public sealed class TweensDemo : ScriptComponent
{
    public RectTransform Moth = null!, Peach = null!, Chest = null!, Mask = null!;
    public Image Dice = null!;
    public Text Amount = null!;

    private Tween? _round;

    /// <summary>
    /// This is the scale of the whole game clock, not of this page alone, which is why OnDestroyed
    /// sets it back to 1.
    /// </summary>
    public float Speed
    {
        get => GameClock.Scale;
        set => GameClock.Scale = value;
    }

    public bool IsPaused
    {
        get;
        set
        {
            field = value;
            if (value)
                _round?.Pause();
            else
                _round?.Resume();
        }
    }

    public override void OnCreate() => Begin();

    public override void OnDestroyed()
    {
        _round?.Kill();
        Speed = 1;
    }

    /// <summary>A round ends where it began, so completing it puts everything back.</summary>
    public void Restart()
    {
        // The callback is removed first; otherwise completing the round would call Begin, and the
        // line below would start a second round on the same objects.
        _round?.OnComplete(null).Complete();
        Begin();
        // Not idle: the setter runs again and pauses the new round if the old one was paused.
        IsPaused = IsPaused;
    }

    private void Begin()
    {
        Vector3[] eight = [new(70, 60, 0), new(70, -60, 0), new(-70, 60, 0), new(-70, -60, 0), Vector3.Zero];
        // The peach's resting place is read afresh each round, so Begin must only run once the
        // former round has brought it home. Read in mid-jump, it would shift the whole course.
        var (near, die) = (Peach.LocalPosition, Dice.Transform);
        // The times are seconds within the round. The peach crosses to the mirrored side until 1.6
        // and is back at 2.8; the die's inner sequence takes 0.6 + 0.6 + 0.4 + 0.8 = 2.4, as
        // joined tweens run alongside the one before them. The moth's path of 3 is the longest and
        // so sets the length. Begin, as the callback, then builds the next round.
        _round = new TweenSequence()
            .Insert(0, Moth.TweenLocalPath(eight, 3).Ease(Ease.InOutSine))
            .Insert(0, Peach.TweenLocalJump(near with { X = -near.X }, 60, 3, 1.6f).Ease(Ease.Linear))
            .Insert(1.8f, Peach.TweenLocalJump(near, 140, 1, 1).Ease(Ease.Linear))
            .Insert(0.4f, Chest.TweenShake(1.2f, new Vector3(14, 8, 0), 24))
            .Insert(0.2f, Mask.TweenPunchScale(new Vector3(0.5f, 0.5f, 0), 0.9f))
            .Insert(1.6f, Mask.TweenPunchPosition(new Vector3(50, 0, 0), 0.9f))
            .Insert(0, new TweenSequence()
                .Append(die.TweenScale(1.7f, 0.6f).Ease(Ease.OutBack))
                .Append(die.TweenLocalRotation(new Vector3(0, 0, 90), 0.6f)).Join(Dice.TweenColor(Color.FromRgb(0xF0734A), 0.6f))
                .AppendPause(0.4f)
                .Append(die.TweenScale(1, 0.8f)).Join(die.TweenLocalRotation(Vector3.Zero, 0.8f)).Join(Dice.TweenColor(Color.White, 0.8f)))
            .Insert(0, Tween.Value(() => 0L, coins => Amount.Content = $"{coins:N0}", 1_284_000L, 2).Ease(Ease.OutCubic))
            .OnComplete(Begin);
    }
}
