/*
 * Replays only the HP changes of a record, step by step, and writes the results into the record's
 * own warriors. GetLastRecordDataState finds out which list belongs to side 1 and hands each step
 * that has damage to Settle, which applies the early effects, then the hits, then the remaining
 * effects. The Calc methods serve one side per call, so Settle calls them once for either side,
 * and ChangeHp ignores a target that stands on the other. The order matters, because HP is clamped
 * after each change.
 */
using Pbdef;
using Protocol;

// Everybody's HP at the end of a record, worked out without playing it.
public static partial class BattleDataSystemUtils
{
    /// <summary>
    /// Calls back with the warriors of GamerA and of GamerB, whose CurrentHp is then the last one. It uses the record up, and leaves
    /// out grouped effects, additional hits and what happens before the first step.
    /// </summary>
    public static void GetLastRecordDataState(NormalBattleRecordData? record, Action<object, object>? callBack)
    {
        // Without steps, or with an empty side, there is nothing to work out, and the callback is
        // not called at all.
        if (record is not
            {
                StepList.Count: > 0,
                GamerA.GamerFormation.WarriorList: { Count: > 0 } first,
                GamerB.GamerFormation.WarriorList: { Count: > 0 } second,
            })
        {
            return;
        }

        // In a record that ChangeRecordData has turned, GamerA is the foe. The lists are exchanged
        // for Settle, but the callback still gets GamerA's first.
        bool isTurned = record.GamerA.GamerIndex == Formation.FoeSide;
        foreach (NormalBattleStep step in record.StepList)
        {
            if (step.Action is { Damage: not null } action)
                Settle(action, own: isTurned ? second : first, foes: isTurned ? first : second);
        }
        callBack?.Invoke(first, second);
    }

    public static void CalcInstanceDetla(
        uint gamerIndex, NormalBattleInstantAction? action, ref RepeatedField<NormalBattleGamerFormationWarrior> warriors)
    {
        if (action == null || !ChangesHp((NormalInstanceActionId)action.Id))
            return;
        foreach (NormalBattleStepWarriorPos target in action.Warriors)
            ChangeHp(gamerIndex, target, action.P1, warriors);
    }

    /// <summary>The attacker takes what the defender strikes back with.</summary>
    public static void CalcCounterAttack(
        uint gamerIndex, NormalBattleStepWarriorData? attacker, NormalBattleDefender? defender,
        ref RepeatedField<NormalBattleGamerFormationWarrior> warriors) =>
        ChangeHp(gamerIndex, attacker?.WarriorPos, defender?.CounterAttk?.CounterAttkData?.HpDelta ?? 0, warriors);

    public static void CalcHpDetla(
        uint gamerIndex, NormalBattleDefender? defender, ref RepeatedField<NormalBattleGamerFormationWarrior> warriors) =>
        ChangeHp(gamerIndex, defender?.Defender?.WarriorPos, defender?.Defender?.DataChange?.HpDelta ?? 0, warriors);

    /// <summary>
    /// With a maximum of 100, 30 HP and a change of -50 give 0, and 90 HP and +50 give 100.
    /// </summary>
    public static uint GetHpDetla(int hpDelta, uint currentHp, uint maxHp) => (uint)Math.Clamp((long)currentHp + hpDelta, 0, maxHp);

    private static void Settle(
        NormalBattleSkillStepAction action,
        RepeatedField<NormalBattleGamerFormationWarrior> own, RepeatedField<NormalBattleGamerFormationWarrior> foes)
    {
        RepeatedField<NormalBattleInstantAction> effects = action.InstantActions?.Effects ?? [];
        // Runs backwards so that RemoveAt does not shift entries still to be visited. What is
        // removed here is not applied again below.
        for (int index = effects.Count - 1; index >= 0; index--)
        {
            if (effects[index].TimePoint > (uint)TIME_POINT.SkillBeAttack)
                continue;
            Apply(effects[index]);
            effects.RemoveAt(index);
        }

        foreach (NormalBattleDefender defender in action.Damage!.DefenderList)
        {
            // For each defender, the blow struck back is settled before the defender's own loss.
            CalcCounterAttack(Formation.OwnSide, action.Attacker, defender, ref own);
            CalcCounterAttack(Formation.FoeSide, action.Attacker, defender, ref foes);
            CalcHpDetla(Formation.OwnSide, defender, ref own);
            CalcHpDetla(Formation.FoeSide, defender, ref foes);
        }

        var passiveEffects = action.PassiveSkills.Items().SelectMany(skill => skill.InstantActions?.Effects ?? []);
        // Reversed as a whole: the effects left over come first, from last to first, and then the
        // passive ones. With 10 of 100 HP, +20 and then -25 leaves 5, while the other order leaves
        // 20.
        foreach (NormalBattleInstantAction effect in passiveEffects.Concat(effects).Reverse())
            Apply(effect);

        void Apply(NormalBattleInstantAction effect)
        {
            CalcInstanceDetla(Formation.OwnSide, effect, ref own);
            CalcInstanceDetla(Formation.FoeSide, effect, ref foes);
        }
    }

    /// <summary>
    /// Relies on the order of the enum: an id counts if it lies between these two, both included.
    /// </summary>
    private static bool ChangesHp(NormalInstanceActionId kind) =>
        kind is >= NormalInstanceActionId.ClientActionId_HpDelta and <= NormalInstanceActionId.ClientActionId_ConsumeHp;

    private static void ChangeHp(
        uint side, NormalBattleStepWarriorPos? target, int change, RepeatedField<NormalBattleGamerFormationWarrior> warriors)
    {
        if (change == 0 || target?.GamerIndex != side)
            return;
        foreach (NormalBattleGamerFormationWarrior warrior in warriors)
        {
            if (warrior.PosInFormation == target.WarriorPos)
                warrior.CurrentHp = GetHpDetla(change, warrior.CurrentHp, warrior.MaxHp);
        }
    }
}
