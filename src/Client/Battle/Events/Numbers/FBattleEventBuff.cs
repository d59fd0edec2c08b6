/*
 * Hands the action's StateList to ChangeBuff on the warrior given to Apply.
 */
using Pbdef;

/// <summary>The buffs of warriors change.</summary>
public sealed class FBattleEventBuff : FBattleInstantEvent
{
    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect) =>
        warrior.ChangeBuff(effect.StateList);
}
