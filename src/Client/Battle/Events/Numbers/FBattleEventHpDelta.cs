using Pbdef;

/// <summary>Healing, or damage that is no hit, such as poison.</summary>
public sealed class FBattleEventHpDelta : FBattleInstantEvent
{
    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect) =>
        ChangeHp(warrior, effect.P1, effect.P1 > 0 ? DamageTextType.Green : DamageTextType.Purple);
}
