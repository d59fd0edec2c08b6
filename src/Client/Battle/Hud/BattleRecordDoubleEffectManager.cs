using System.Numerics;
using Engine.Scene;

/// <summary>Counts the hits that one attacker lands in a row, and shows them on the side that takes them.</summary>
public sealed class BattleRecordDoubleEffectManager : Component
{
    /// <summary>The triggers of a counter's animator.</summary>
    public const string Appear = "appear", Disappear = "disappear";

    public BattleEffectItem? leftEffectItem, rightEffectItem;

    private long currentWarrior;
    private int currentWarriorAttackNum;
    private int currentWarriorDamages;
    private bool hasPlayed;
    private BattleEffectItem? currentItem;
    private int? disableIndex;

    private bool IsWorthShowing => currentWarriorAttackNum > BattleDataSystemUtils.DoubleBattleLowCount
        && Math.Abs((long)currentWarriorDamages) > BattleDataSystemUtils.DoubleBattleLowDamage;

    public override void Destroying() => CancelHiding();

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

    /// <summary>For a script to replace.</summary>
    public void ActiveEffectObj()
    {
    }

    private static void Hide(BattleEffectItem item) => item.Transform.LocalScale = Vector3.Zero;

    private void BeginStreak(long attacker)
    {
        BattleEffectItem? item = currentItem;
        if (item != null)
        {
            item.ResetTarget();
            CancelHiding();
            if (hasPlayed)
                Play(item, Disappear, () => Hide(item));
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
            Hide(currentItem);

        bool isOwn = currentWarrior >> 32 == Formation.OwnSide;
        bool heals = currentWarriorDamages >= 0;
        currentItem = isOwn == heals ? leftEffectItem : rightEffectItem;
        hasPlayed = true;
        if (currentItem == null)
            return;

        currentItem.Transform.LocalScale = Vector3.One;
        Play(currentItem, Appear, () =>
        {
            CancelHiding();
            disableIndex = TimeClockManager.AddWait(BattleDataSystemUtils.DoubleBattlePlayDisappearWaitTime, EndStreak);
        });
    }

    private void EndStreak()
    {
        disableIndex = null;
        if (currentItem is not { } item)
            return;
        Play(item, Disappear, () =>
        {
            Hide(item);
            currentWarrior = 0;
            hasPlayed = false;
        });
    }

    private static void Play(BattleEffectItem item, string trigger, Action done)
    {
        AnimationUtils.ResetAnimatorTrigger(item.Owner, Disappear, Appear);
        AnimationUtils.PlayAnimatorByTrigger(item.Owner, trigger, done);
    }

    private void CancelHiding()
    {
        if (disableIndex is { } timer)
            TimeClockManager.RemoveWait(timer);
        disableIndex = null;
    }
}
