using Pbdef;

/// <summary>A defender shows that the attacker's tribe beats its own.</summary>
public sealed class FBattleEventWarriorPlayDamageEffect : FBattleWarriorEvent
{
    public static EventSetup Setup(NormalBattleStepWarriorPos defender) =>
        EventSetup.For<FBattleEventWarriorPlayDamageEffect>(out _, defender);

    public override void HandleTrigger(float seconds) => Warrior?.PlayTribeRestrainAnimation();
}
