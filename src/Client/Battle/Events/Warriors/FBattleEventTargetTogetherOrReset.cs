using System.Numerics;
using Engine.Scene;
using glib;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Gathers the living defenders at a point of the boss, or sends them back to their places.</summary>
public sealed class FBattleEventTargetTogetherOrReset : FBattleEvent
{
    private TimelineActionDef? actionDef;
    private List<BattleRecordPlayerWarrior>? defenders;

    public static EventSetup Setup(TimelineActionDef definition, List<BattleRecordPlayerWarrior> defenders)
    {
        var setup = EventSetup.For<FBattleEventTargetTogetherOrReset>(out ParamDataBusFull slots);
        slots.ExtendedData1 = definition;
        slots.ExtendedData2 = defenders;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is null || defenders is null)
            return;

        bool gathers = actionDef.TargetIsTogetherOrReset;
        Transform? parent = gathers ? BossAnchors.Find(actionDef.TargetTogetherIndex) : Context.WarriorManager?.ContainerWarriorTrans;
        if (parent == null)
            return;

        foreach (BattleRecordPlayerWarrior warrior in defenders.Where(CanBeMoved))
        {
            warrior.Transform.SetParent(parent, keepWorld: true);
            warrior.Transform.LocalPosition = gathers ? Vector3.Zero : warrior.GetWarriorOriginalPos;
        }
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        actionDef = slots.ExtendedData1 as TimelineActionDef;
        defenders = slots.ExtendedData2 as List<BattleRecordPlayerWarrior>;
    }

    /// <summary>A boss stands in a layer of his own, to which he would not be sent back.</summary>
    private static bool CanBeMoved(BattleRecordPlayerWarrior warrior) => warrior != null && warrior.IsAlive() && !warrior.IsGuildBoss;
}
