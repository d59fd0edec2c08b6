/*
 * Shows a counter-attack as a number and a text on the attacker and an attack animation on the
 * defender. ReadParam takes the data from slots 1 to 3, and HandleTrigger plays all of it at once.
 */
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Shows a counter-attack in brief, and changes no HP. The populator plays one as a skill of its own.</summary>
[ForScripts]
public sealed class FBattleEventCounterAttack : FBattleEvent
{
    private NormalBattleWarriorCounterAttack? _counterAttack;
    private BattleRecordPlayerWarrior? attacker;
    private BattleRecordPlayerWarrior? defender;

    public override void HandleTrigger(float seconds)
    {
        // Data and attacker are required; a missing defender only leaves out the animation.
        if (_counterAttack?.CounterAttkData is not { } change || attacker == null)
            return;

        Context.TextManager?.PreformWarriorHpChange(
            attacker, change.HpDelta, DamageTextType.White, false, NormalBattleStepAttackMode.NbsattkModeNormal);
        attacker.PlayTextEffect("反击");
        // The defender is the one striking back, so it plays the attack.
        if (defender != null)
            defender.PlayAnimation(RoleActionAniNames.ATTACK, false);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _counterAttack = slots.ExtendedData1 as NormalBattleWarriorCounterAttack;
        // The attacker comes as a position and is looked up here, while the defender comes as the
        // warrior itself.
        attacker = WarriorAt((slots.ExtendedData2 as NormalBattleStepWarriorData)?.WarriorPos);
        defender = slots.ExtendedData3 as BattleRecordPlayerWarrior;
    }
}
