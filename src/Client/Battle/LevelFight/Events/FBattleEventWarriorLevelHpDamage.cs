/*
 * Applies one precomputed change of HP to one defender. The turn rolls the amount while it lays
 * out the timeline, so nothing is calculated at the trigger; a loss arrives as a negative number,
 * for example -275.
 */
using glib;
using Pbdef;

/// <summary>One hit of the endless fight: its number and the change of HP. Death is another event.</summary>
public sealed class FBattleEventWarriorLevelHpDamage : FBattleEvent
{
    public DamageTextType _damageTextType = DamageTextType.White;

    private BattleRecordPlayerWarrior? _warrior;
    private LevelFightControll? _levelFightControll;
    private int _hpDamage;
    private NormalBattleStepAttackMode attackMode = NormalBattleStepAttackMode.NbsattkModeNormal;

    public static EventSetup Setup(LevelFightControll fight, BattleRecordPlayerWarrior defender, int change)
    {
        var setup = EventSetup.For<FBattleEventWarriorLevelHpDamage>(out ParamDataBusFull slots);
        slots.ExtendedData0 = defender;
        slots.ExtendedData1 = fight;
        slots.ExtendedData2 = DamageTextType.White;
        slots.Int0 = change;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (_warrior == null || _levelFightControll == null)
            return;

        // The number is optional: without a text manager the HP below still changes.
        if (_levelFightControll.damageTextmanager != null)
            _levelFightControll.damageTextmanager.PreformWarriorHpChange(_warrior, _hpDamage, _damageTextType, false, attackMode);
        _warrior.PreformHpChange(_hpDamage, null, 0);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _warrior = slots.ExtendedData0 as BattleRecordPlayerWarrior;
        _levelFightControll = slots.ExtendedData1 as LevelFightControll;
        // The cast to a nullable enum gives null for an empty slot or another type, and the colour
        // already in the field is then kept.
        _damageTextType = slots.ExtendedData2 as DamageTextType? ?? _damageTextType;
        _hpDamage = slots.Int0;
        attackMode = (NormalBattleStepAttackMode)slots.Int1;
    }
}
