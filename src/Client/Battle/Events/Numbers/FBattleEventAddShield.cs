/*
 * Passes P1 to a warrior twice, first as the shield's maximum, then to ControlShield.
 */
using Pbdef;

/// <summary>Warriors get a shield.</summary>
public sealed class FBattleEventAddShield : FBattleInstantEvent
{
    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect)
    {
        warrior.InitShieldMaxHp(effect.P1);
        warrior.ControlShield(effect.P1);
    }
}
