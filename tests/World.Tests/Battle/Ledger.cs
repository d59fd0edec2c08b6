/*
 * Replays a battle record as plain arithmetic, giving tests a second opinion on how every warrior
 * ends. The constructor opens an account for each warrior, books the passive skills that fire
 * before the start, then walks the steps in order. Both Book overloads turn actions and effects
 * into calls to Change or direct settings of an account, and skill actions recurse into their
 * additional hits. Order matters, because Change refuses to touch a warrior whose Hp is already 0.
 */
using Pbdef;
using static NormalInstanceActionId;

namespace World.Tests;

/// <summary>Reads a record by the rules of its format alone, and keeps the books of each warrior.</summary>
internal sealed class Ledger
{
    public Ledger(NormalBattleRecordData record)
    {
        // Must come before any booking, since the indexer looks accounts up here. Two warriors
        // with the same side and place would make ToDictionary throw.
        Accounts = record.Warriors()
            .ToDictionary(warrior => (warrior.Side, warrior.Entry.PosInFormation), warrior => new Account(warrior.Entry));
        foreach (NormalBattlePassiveSkillTriggerItem passive in record.PreStartPassiveSkills!.PassiveSkills)
        {
            Seen.Add($"{(Velquin.Server.Skill)passive.SkillId}");
            Book(passive.InstantActions!);
        }
        foreach (NormalBattleStep step in record.StepList)
            Book(step.Action!);
    }

    public Dictionary<(uint Side, uint Place), Account> Accounts { get; }

    /// <summary>The names of the skills, buffs and turns of events that occur.</summary>
    public HashSet<string> Seen { get; } = [];

    /// <summary>
    /// A null position or one with no warrior in the formation throws, so a record that names a
    /// stranger fails the test.
    /// </summary>
    private Account this[NormalBattleStepWarriorPos? at] => Accounts[(at!.GamerIndex, at.WarriorPos)];

    /// <summary>
    /// Books one action in a fixed order: blows on the defenders, instant effects, counter blows on
    /// the attacker, then additional hits by recursion. Changing the order could let a blow land on
    /// someone who has already fallen and trip the assertion in Change.
    /// </summary>
    private void Book(NormalBattleSkillStepAction action)
    {
        Seen.Add(action.Attacker == null ? "no attacker" : $"{(Velquin.Server.Skill)action.SkillId}");
        Seen.UnionWith(action.PassiveSkills?.PassiveSkills.Select(passive => $"{(Velquin.Server.Skill)passive.SkillId}") ?? []);
        NormalBattleDefender[] defenders = [.. action.Damage?.DefenderList ?? []];
        foreach (NormalBattleDefender blow in defenders)
        {
            Seen.UnionWith([$"{blow.AttkMode}", $"{blow.DefendMode}"]);
            Change(blow.Defender!.WarriorPos, blow.Defender.DataChange);
        }
        Book(action.InstantActions!);
        // A counter blow is charged to the attacker, not to the defender who dealt it.
        foreach (NormalBattleDefender blow in defenders.Where(blow => blow.CounterAttk != null))
        {
            Seen.Add("counter");
            Change(action.Attacker!.WarriorPos, blow.CounterAttk!.CounterAttkData);
        }
        foreach (NormalBattleSkillStepAction hit in action.AdditionalHitActions)
            Book(hit);
    }

    private void Book(NormalBattleInstantActionList list)
    {
        foreach (NormalBattleInstantAction effect in list.Effects.Concat(list.GroupEffects.SelectMany(group => group.Effects)))
        {
            var kind = (NormalInstanceActionId)effect.Id;
            Seen.Add(effect.AidWarrior == null ? $"{kind}" : "aid");
            // Only the low 20 bits of a state word name the buff: 0x300005 & 0xFFFFF gives 5.
            Seen.UnionWith(effect.StateList.Select(word => $"{(Velquin.Server.Buff)(word & 0xFFFFF)}"));
            // Every listed warrior receives the full amount; it is not shared out. Kinds that
            // match no branch below leave the accounts as they are.
            foreach (NormalBattleStepWarriorPos at in effect.Warriors)
            {
                if (kind is ClientActionId_HpDelta or ClientActionId_Vimpire)
                    Change(at, new() { HpDelta = effect.P1, ShieldDelta = effect.P2 });
                else if (kind is ClientActionId_AddShield)
                    Change(at, new() { ShieldDelta = effect.P1 });
                else if (kind is ClientActionId_RemoveShield)
                    this[at].Shield = 0;
                else if (kind is ClientActionId_Respawn)
                    this[at].Hp = effect.P1;
            }
        }
    }

    /// <summary>
    /// Applies one change to both the state and the sums of numbers that the screen should show.
    /// Removed shields and respawns bypass it: they add no numbers, and a respawn would fail the
    /// assertion here because its warrior has 0 Hp.
    /// </summary>
    private void Change(NormalBattleStepWarriorPos? at, NormalBattleStepWarriorDataChange? change)
    {
        if (change == null)
            return;

        Account account = this[at];
        Assert.True(account.Hp > 0, "Something has reached a warrior who has fallen.");
        account.Hp = Math.Clamp(account.Hp + change.HpDelta, 0, account.Entry.MaxHp);
        // The sum takes the full delta although Hp is clamped: a blow of -50 on 30 Hp leaves 0 but
        // adds -50, and +25 on 90 of 100 leaves 100 but adds +25.
        account.HpNumbers += change.HpDelta;

        // Who falls is seen to lose what is left of a shield.
        long shield = account.Hp == 0 ? 0 : account.Shield + change.ShieldDelta;
        // Books the real movement of the shield, so a warrior who falls with 20 left adds -20
        // whatever ShieldDelta says.
        account.ShieldNumbers += shield - account.Shield;
        account.Shield = shield;
    }

    public sealed class Account(NormalBattleGamerFormationWarrior entry)
    {
        public NormalBattleGamerFormationWarrior Entry => entry;

        public long Hp { get; set; } = entry.CurrentHp;

        public long Shield { get; set; }

        public long HpNumbers { get; set; }

        public long ShieldNumbers { get; set; }
    }
}
