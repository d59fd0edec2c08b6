using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.Time;

/// <summary>Counts the hits that one attacker lands in a row, and shows them on the side that takes them.</summary>
public sealed class BattleRecordDoubleEffectManager : Component
{
    /// <summary>The triggers of a counter's animator.</summary>
    public const string Appear = "appear", Disappear = "disappear";

    public BattleEffectItem? leftEffectItem, rightEffectItem;

    private readonly Action<SceneObject> _onAppeared, _onStreakGone, _onHidden;
    private long currentWarrior;
    private int currentWarriorAttackNum;
    private int currentWarriorDamages;
    private bool hasPlayed;
    private BattleEffectItem? currentItem;

    // The game time at which the counter goes, without the pauses of the battle; null while it is hidden or still coming.
    private float? _hideAt;

    public BattleRecordDoubleEffectManager()
    {
        _onAppeared = OnAppeared;
        _onStreakGone = OnStreakGone;
        _onHidden = OnHidden;
    }

    private bool IsWorthShowing => currentWarriorAttackNum > BattleDataSystemUtils.DoubleBattleLowCount
        && Math.Abs((long)currentWarriorDamages) > BattleDataSystemUtils.DoubleBattleLowDamage;

    public override void EachFrame()
    {
        if (BattleRecordPlayerTimelineContext.TimeScale == 0)
            _hideAt += GameClock.Step;
        else if (GameClock.Now >= _hideAt)
            EndStreak();
    }

    /// <param name="targetAttacker">The attacker's side in the upper 32 bits, its position in the lower.</param>
    /// <param name="currentAttackDamage">Negative for harm.</param>
    public void ProcessAttack(long targetAttacker, int attackNum, int currentAttackDamage)
    {
        if (targetAttacker != currentWarrior)
            BeginStreak(targetAttacker);
        currentWarriorAttackNum += attackNum;
        currentWarriorDamages = int.CreateSaturating((long)currentWarriorDamages + currentAttackDamage);
        if (!IsWorthShowing)
            return;

        if (!hasPlayed)
            Show();
        if (currentItem != null)
            currentItem.UpdateNum(currentWarriorAttackNum, currentWarriorDamages);
    }

    [ForScripts]
    public void ActiveEffectObj()
    {
    }

    private static void Hide(SceneObject counter) => counter.Transform.LocalScale = Vector3.Zero;

    private void BeginStreak(long attacker)
    {
        BattleEffectItem? item = currentItem;
        if (item != null)
        {
            item.ResetTarget();
            CancelHiding();
            if (hasPlayed)
                Play(item, Disappear, Hide);
        }
        currentWarrior = attacker;
        currentWarriorAttackNum = 0;
        currentWarriorDamages = 0;
        hasPlayed = false;
    }

    private void Show()
    {
        CancelHiding();
        if (currentItem != null)
            Hide(currentItem.Owner);

        bool isOwn = currentWarrior >> 32 == Formation.OwnSide;
        bool heals = currentWarriorDamages >= 0;
        currentItem = isOwn == heals ? leftEffectItem : rightEffectItem;

        // A hidden counter cannot play its coming, nor would it ever go. It comes with the next hit that is seen.
        if (currentItem == null || !currentItem.Owner.ActiveInScene)
            return;

        hasPlayed = true;
        currentItem.OnHidden = _onHidden;
        currentItem.Transform.LocalScale = Vector3.One;
        currentItem.Get<Animator>()?.Prepare();
        Play(currentItem, Appear, _onAppeared);
    }

    private void OnAppeared(SceneObject counter) => _hideAt = GameClock.Now + BattleDataSystemUtils.DoubleBattlePlayDisappearWaitTime;

    private void EndStreak()
    {
        CancelHiding();
        if (currentItem != null)
            Play(currentItem, Disappear, _onStreakGone);
    }

    private void OnStreakGone(SceneObject counter)
    {
        Hide(counter);
        currentWarrior = 0;
        hasPlayed = false;
    }

    private void OnHidden(SceneObject counter)
    {
        if (currentItem == null || counter != currentItem.Owner)
        {
            Hide(counter);
            return;
        }

        CancelHiding();
        OnStreakGone(counter);
    }

    private static void Play(BattleEffectItem item, string trigger, Action<SceneObject> done)
    {
        if (!item.Owner.ActiveInScene || item.Get<Animator>() is not { } animator)
            return;

        item.Get<CommonAniationComplete>()?.OnAnimationComplete = done;
        animator.ResetTrigger(Appear);
        animator.ResetTrigger(Disappear);
        animator.SetTrigger(trigger);
    }

    private void CancelHiding() => _hideAt = null;
}
