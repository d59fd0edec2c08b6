using Pbdef;

/// <summary>Warriors gain the life that they have drained.</summary>
public sealed class FBattleEventVimpire : FBattleInstantEvent
{
    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect) =>
        ChangeHp(warrior, effect.P1, DamageTextType.Green);
}
