/*
 * Carries one hit from Setup, through the slots, to the moment when it lands. ReadParam must read
 * each slot as Setup fills it. HandleTrigger then finds the defender by place, feeds the combo
 * count, shows the number and, if asked to, changes the HP.
 */
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>One hit: its number, the combo count and the change of HP. Death is another event.</summary>
public sealed class FBattleEventWarriorHpDamage : FBattleEvent
{
    public DamageTextType _damageTextType = DamageTextType.White;

    private uint _attackerIndex;
    private uint _attackerPos;
    private uint _warriorIndex;
    private uint _warriorPos;
    private int _hpDamage;
    private NormalBattleStepAttackMode attackMode = NormalBattleStepAttackMode.NbsattkModeNormal;
    private bool settleRealHp;
    private bool isContinue;
    private int currentStart;

    public static EventSetup Setup(
        NormalBattleStepWarriorPos? attacker, NormalBattleStepWarriorPos defender, int change, DamageTextType color,
        NormalBattleStepAttackMode mode, bool isSeries, int frame, bool changesHp = true)
    {
        var setup = EventSetup.For<FBattleEventWarriorHpDamage>(out ParamDataBusFull slots, attacker, defender);
        slots.Int0 = change;
        slots.Int1 = (int)mode;
        slots.Int2 = frame;
        slots.bool0 = changesHp;
        slots.bool1 = isSeries;
        slots.ExtendedData4 = color;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // An empty place drops the whole hit, so that it does not count towards the combo either.
        if (WarriorAt(_warriorIndex, _warriorPos) is not { } warrior)
            return;

        // The side fills the upper 32 bits and the position the lower: side 1, position 3 gives
        // 4294967299. The cast comes before the shift, as a uint shifted by 32 would stay
        // unchanged.
        long attackerKey = (long)_attackerIndex << 32 | _attackerPos;
        Context.ProcessDoubleAttack(attackerKey, 1, _hpDamage);
        Context.TextManager?.PreformWarriorHpChange(warrior, _hpDamage, _damageTextType, isContinue, attackMode);
        // Without this the hit is display only: number and combo appear, but the HP stay.
        if (settleRealHp)
            warrior.PreformHpChange(_hpDamage, WarriorAt(_attackerIndex, _attackerPos), currentStart);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        (_attackerIndex, _attackerPos) = (slots.uInt0, slots.uInt1);
        (_warriorIndex, _warriorPos) = (slots.uInt2, slots.uInt3);
        _hpDamage = slots.Int0;
        attackMode = (NormalBattleStepAttackMode)slots.Int1;
        currentStart = slots.Int2;
        settleRealHp = slots.bool0;
        isContinue = slots.bool1;
        _damageTextType = slots.ExtendedData4 as DamageTextType? ?? _damageTextType;
    }
}
