/*
 * Runs once the last HP settlement of a turn has ended, since deaths are not judged by the single
 * hits. The turn schedules it with the list of defenders, and it goes through that list at its
 * trigger.
 */
using System.Numerics;
using glib;

/// <summary>The defenders of the endless fight that have no HP left fall, and drop their coins.</summary>
public sealed class FBattleEventLevelWarriorDied : FBattleEvent
{
    private LevelFightControll? levelFightControll;
    private List<BattleRecordPlayerWarrior>? defendList;

    public static EventSetup Setup(LevelFightControll fight, List<BattleRecordPlayerWarrior> defenders)
    {
        var setup = EventSetup.For<FBattleEventLevelWarriorDied>(out ParamDataBusFull slots);
        slots.ExtendedData0 = fight;
        slots.ExtendedData1 = defenders;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        BattleLevelRewardManager? drops = levelFightControll != null ? levelFightControll.levelRewardManager : null;
        // Where is lazy and reads the list during the loop, so nothing called in here may add to
        // or remove from it.
        foreach (BattleRecordPlayerWarrior defender in defendList?.Where(warrior => warrior != null) ?? [])
        {
            defender.CheckCanDied();
            // Life is asked about after CheckCanDied, so the drop follows the state which that
            // call leaves behind.
            if (LevelFightBattleRecordPlayerTimelineContext.ShowLevelDropReward && !defender.IsAlive() && drops != null)
                drops.CreateReward(Vector3.Zero, defender.Transform);
        }
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        levelFightControll = slots.ExtendedData0 as LevelFightControll;
        defendList = slots.ExtendedData1 as List<BattleRecordPlayerWarrior>;
    }
}
