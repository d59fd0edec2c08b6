using Pbdef;

/// <summary>A warrior faces the other way for as long as this lasts.</summary>
public sealed class FBattleEventChangeDir : FBattleWarriorEvent
{
    public static EventSetup Setup(NormalBattleStepWarriorPos warrior) => EventSetup.For<FBattleEventChangeDir>(out _, warrior);

    public override void HandleTrigger(float seconds) => Warrior?.ChangeDir(-1);

    public override void HandleFinish() => Warrior?.ChangeDir(1);
}
