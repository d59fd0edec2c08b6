/*
 * Shows one pooled skill name: SetSkillValue fills in the text and starts the animation, and the
 * end of the animation recycles the object. While enabled it listens for changes of the battle's
 * speed.
 */
using Engine.Animation;
using Engine.Scene;
using Engine.UI;

/// <summary>The name of one skill. It plays at the battle's speed, and returns to its pool when its animation ends.</summary>
public sealed class BattleShowTextItem : Component
{
    public Text? skillNameText;
    public CommonAniationComplete? aniComplete;
    public Animator? animator;

    private readonly Action<object?> _onScaleChanged;

    /// <summary>
    /// Kept in a field so that Disabled removes the very delegate that Enabled added.
    /// </summary>
    public BattleShowTextItem() => _onScaleChanged = FollowSpeed;

    /// <summary>
    /// Subscribed once per object, not per showing, so reuse from the pool does not recycle it
    /// twice.
    /// </summary>
    public override void Created() => aniComplete?.OnAnimationComplete += _ => BattlePool.RecycleShowSkilName(Owner);

    public override void Enabled()
    {
        EventCenter.AddListener(BattleEvents.ScaleChanged, _onScaleChanged);
        FollowSpeed(BattleRecordPlayerTimelineContext.TimeScale);
    }

    public override void Disabled() => EventCenter.RemoveListener(BattleEvents.ScaleChanged, _onScaleChanged);

    public void SetSkillValue(string? value)
    {
        FollowSpeed(BattleRecordPlayerTimelineContext.TimeScale);
        ObjectUtils.SetTextSafe(skillNameText, TableText.Of(value));
        Owner.Active = true;
        animator?.Play(0);
    }

    private void FollowSpeed(object? arg)
    {
        if (arg is not float timeScale)
            return;
        float speed = BattleDataSystemUtils.GetBattleAnimatorSpeedByIndex(BattleDataSystemUtils.GetBattleSpeedIndex(timeScale));
        // A time scale of 0 freezes the name whatever speed the index gives.
        AnimationUtils.SetAnimatiorSpeed(animator, timeScale == 0 ? 0 : speed);
    }
}
