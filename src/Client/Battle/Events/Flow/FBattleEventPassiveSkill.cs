/*
 * Floats the name of a triggered passive skill up from its owner. Setup stores the trigger item,
 * ReadParam finds the owner from it, and HandleTrigger has that warrior play the name.
 */
using glib;
using Pbdef;

/// <summary>The name of a passive skill floats up from its owner.</summary>
public sealed class FBattleEventPassiveSkill : FBattleEvent
{
    private NormalBattlePassiveSkillTriggerItem? _normalBattlePassiveSkillTriggerItem;
    private BattleRecordPlayerWarrior? _warrior;

    public static EventSetup Setup(NormalBattlePassiveSkillTriggerItem passive)
    {
        var setup = EventSetup.For<FBattleEventPassiveSkill>(out ParamDataBusFull slots);
        slots.ExtendedData1 = passive;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (_warrior != null && _normalBattlePassiveSkillTriggerItem is { } passive)
            _warrior.PlaySkillName(passive.SkillId);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _normalBattlePassiveSkillTriggerItem = slots.ExtendedData1 as NormalBattlePassiveSkillTriggerItem;
        // The owner is looked up while the parameters are read, not at the trigger, and needs the
        // item assigned just before.
        _warrior = WarriorAt(_normalBattlePassiveSkillTriggerItem?.Warrior);
    }
}
