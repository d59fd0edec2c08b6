using glib;
using Pbdef;

/// <summary>Applies an instant action of the record to each of its targets that stood there when the event was placed.</summary>
public abstract class FBattleInstantEvent : FBattleEvent
{
    private NormalBattleInstantAction? _instantAction;
    private List<BattleRecordPlayerWarrior> warriors = [];

    public static EventSetup Setup<T>(NormalBattleInstantAction effect) where T : FBattleInstantEvent
    {
        var setup = EventSetup.For<T>(out ParamDataBusFull slots);
        slots.ExtendedData1 = effect;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (_instantAction is null)
            return;

        foreach (BattleRecordPlayerWarrior warrior in TargetsOf(_instantAction).Where(warrior => warrior != null))
            Apply(warrior, _instantAction);
    }

    /// <summary>Shows the number and changes the HP, with death at 0.</summary>
    protected static void ChangeHp(BattleRecordPlayerWarrior warrior, int change, DamageTextType color)
    {
        BattleRecordPlayerTimelineContext.TextManager?.PreformWarriorHpChange(
            warrior, change, color, false, NormalBattleStepAttackMode.NbsattkModeNormal);
        warrior.StrightDied(change);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _instantAction = slots.ExtendedData1 as NormalBattleInstantAction;
        warriors = WarriorsAt(_instantAction?.Warriors ?? []);
    }

    protected virtual List<BattleRecordPlayerWarrior> TargetsOf(NormalBattleInstantAction effect) => warriors;

    protected abstract void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect);
}
