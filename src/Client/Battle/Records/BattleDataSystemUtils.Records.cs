/*
 * Parses records from bytes and changes the parsed objects in place. ChangeRecordData walks the
 * lists before the start and then each step, and the public Change methods go down through
 * actions, effects and passive skills until SwapSide exchanges the side of a single position.
 * Swapping is its own inverse, so an action that is passed through twice is back where it began;
 * visit each just once. ChangeRecordDataByRound shifts the rounds and leaves the sides alone.
 */
using glib;
using Pbdef;
using Protocol;

// Decoding a record, and turning it so that the local player is side 1.
public static partial class BattleDataSystemUtils
{
    public static NormalBattleRecordData? GetRecordDataByByte(byte[]? bytes) =>
        bytes == null ? null : NormalBattleRecordData.Parser.ParseFrom(bytes);

    public static byte[]? GetByteStringByData(NormalBattleRecordData? record) => record?.ToByteArray();

    /// <summary>
    /// A copy, so writing to the result leaves the argument untouched.
    /// </summary>
    public static byte[]? GetByteDataByBs(byte[]? bytes) => bytes?.ToArray();

    /// <summary>Decodes a record and puts the local player on side 1; the gamers keep their fields. Null when a side is missing.</summary>
    public static NormalBattleRecordData? ChangeRecordData(byte[]? bytes)
    {
        if (bytes == null)
            return null;

        // Null bytes have returned before this, so they need no login.
        var uid = (ulong)(G.S.DataSystem.Get(UserDataKey.uid) ?? throw new InvalidOperationException("A record cannot be turned before the login."));
        if (GetRecordDataByByte(bytes) is not { GamerA: { } first, GamerB: { } second } record)
            return null;
        // Only a local player in GamerB calls for a turn; if he is GamerA, or neither, the record
        // stays as parsed.
        if (second.GamerId != uid)
            return record;

        // GetLastRecordDataState reads these indices to tell whose list is whose, so they must
        // agree with the positions swapped below.
        first.GamerIndex = Formation.FoeSide;
        second.GamerIndex = Formation.OwnSide;
        ChangeInstanceAction(record.PreStartActions);
        ChangePassiveSkills(record.PreStartPassiveSkills);
        foreach (NormalBattleStep step in record.StepList)
        {
            foreach (NormalBattleCombinedAttackRuntimeData gauge in step.CombinedAttackData)
                gauge.GamerIndex = OtherSide(gauge.GamerIndex);
            ChangeAction(step.Action);
        }
        return record;
    }

    /// <summary>Decodes a record that goes on where another has ended, after that many rounds.</summary>
    public static NormalBattleRecordData? ChangeRecordDataByRound(byte[]? bytes, uint targetRound)
    {
        if (GetRecordDataByByte(bytes) is not { } record)
            return null;
        // After 5 rounds, a step of round 1 becomes one of round 6.
        foreach (NormalBattleStep step in record.StepList)
            step.Round += targetRound;
        return record;
    }

    public static void ChangeAction(NormalBattleSkillStepAction? action)
    {
        if (action == null)
            return;

        SwapSide(action.Attacker?.WarriorPos);
        foreach (NormalBattleDefender defender in action.Defenders())
            SwapSide(defender.Defender?.WarriorPos);
        ChangeInstanceAction(action.InstantActions);
        ChangePassiveSkills(action.PassiveSkills);
        // Additional hits are whole actions that may hold further ones, hence the recursion.
        foreach (NormalBattleSkillStepAction further in action.AdditionalHitActions)
            ChangeAction(further);
    }

    public static void ChangeInstanceAction(NormalBattleInstantActionList? actions)
    {
        foreach (NormalBattleInstantAction effect in actions.AllEffects())
        {
            foreach (NormalBattleStepWarriorPos target in effect.Warriors)
                SwapSide(target);
            SwapSide(effect.AidWarrior);
        }
    }

    public static void ChangePassiveSkills(NormalBattlePassiveSkillList? skills)
    {
        foreach (NormalBattlePassiveSkillTriggerItem skill in skills.Items())
        {
            SwapSide(skill.Warrior);
            ChangeInstanceAction(skill.InstantActions);
        }
    }

    private static void SwapSide(NormalBattleStepWarriorPos? pos) => pos?.GamerIndex = OtherSide(pos.GamerIndex);

    /// <summary>
    /// A number that is neither side is kept, so a position without a side does not gain one.
    /// </summary>
    private static uint OtherSide(uint side) => side switch
    {
        Formation.OwnSide => Formation.FoeSide,
        Formation.FoeSide => Formation.OwnSide,
        _ => side,
    };
}
