using Pbdef;

/// <summary>A warrior dies, if it has no HP left.</summary>
public sealed class FBattleEventWarriorDied : FBattleWarriorEvent
{
    public static EventSetup Setup(NormalBattleStepWarriorPos warrior) => EventSetup.For<FBattleEventWarriorDied>(out _, warrior);

    public override void HandleTrigger(float seconds) => Warrior?.CheckCanDied();
}
