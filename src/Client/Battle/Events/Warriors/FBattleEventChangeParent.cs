/*
 * Puts a list of warriors, chosen when the event is set up, under another parent at the trigger.
 * Unlike events that keep a place, this one moves those same warriors wherever they stand by then.
 */
using Engine.Scene;
using glib;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Moves warriors into a layer of the boss, or back among the others. They stay where they are on the screen.</summary>
public sealed class FBattleEventChangeParent : FBattleEvent
{
    private TimelineActionDef? actionDef;
    private List<BattleRecordPlayerWarrior>? targetWarriors;

    public static EventSetup Setup(TimelineActionDef definition, List<BattleRecordPlayerWarrior> warriors)
    {
        var setup = EventSetup.For<FBattleEventChangeParent>(out ParamDataBusFull slots);
        slots.ExtendedData1 = definition;
        slots.ExtendedData2 = warriors;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is null || targetWarriors is null)
            return;

        // Numbers 1 to 4 name an anchor of the boss. With another number, such as 0, Find gives
        // null and the warriors go back to the common container.
        Transform? parent = BossAnchors.Find(actionDef.ChangeParentTargetPoint) ?? Context.WarriorManager?.ContainerWarriorTrans;
        if (parent == null)
            return;

        foreach (BattleRecordPlayerWarrior warrior in targetWarriors.Where(warrior => warrior != null))
            warrior.Transform.SetParent(parent, keepWorld: true);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        actionDef = slots.ExtendedData1 as TimelineActionDef;
        targetWarriors = slots.ExtendedData2 as List<BattleRecordPlayerWarrior>;
    }
}
