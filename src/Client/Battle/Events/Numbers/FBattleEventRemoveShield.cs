using Pbdef;

/// <summary>Whoever stands at the places now loses their shield, without a number.</summary>
public sealed class FBattleEventRemoveShield : FBattleInstantEvent
{
    protected override List<BattleRecordPlayerWarrior> TargetsOf(NormalBattleInstantAction effect) => WarriorsAt(effect.Warriors);

    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect) => warrior.RemoveShield(false);
}
