/*
 * Runs a battle from the entry of two teams to its finished record. The constructor enrols the
 * standing fighters and sorts them by speed; Play gives out opening buffs, then repeats BeginRound
 * and one TakeTurn each until a side has nobody standing or the rounds run out. Act covers the
 * skill, the soul's countdown and the joint art. Steps reach the record through Write, which also
 * cleans up the fallen, so state changes must be written before the next fighter is looked at.
 */
using Pbdef;

namespace Velquin.Server;

/// <summary>
/// Fights a battle and writes its record. Each round everybody acts once, the fastest first; the same teams and seed give the same record.
/// </summary>
public sealed partial class Fight
{
    public const uint MostRounds = 15;

    /// <summary>The skills' descriptions tell these too.</summary>
    public const int DisableChance = 50, MightPercent = 115, TakenForAnotherPercent = 70;
    /// <summary>
    /// BurnPercent counts per layer: three layers burn with 90 percent of the source's attack.
    /// </summary>
    public const int SoulTurns = 2, BurnPercent = 30, DebtPercent = 300;

    /// <summary>
    /// Sides count from 1 and double as GamerIndex in the record, so subtract 1 to index the teams.
    /// </summary>
    private const uint AttackingSide = 1, DefendingSide = 2;
    /// <summary>
    /// From an empty gauge, seven turns give 91 and the eighth fills it, capped at 100.
    /// </summary>
    private const uint FullGauge = 100, GaugePerTurn = 13, JointArtPlace = 1000;

    private readonly Tables _tables;
    private readonly Random _random;
    private readonly Team[] _teams;
    private readonly Fighter[] _fighters;
    private readonly NormalBattleRecordData _record;
    private uint _round;

    private Fight(Tables tables, Team[] teams, int seed)
    {
        _tables = tables;
        _random = new Random(seed);
        _teams = teams;
        _record = new() { GamerA = teams[0].Gamer, GamerB = teams[1].Gamer };
        // The sort is stable: at equal speed attackers go before defenders, and teammates keep
        // their order. It is done once and holds for the whole fight.
        _fighters = [.. teams.SelectMany((team, index) => Enter(team, (uint)index + 1)).OrderByDescending(fighter => fighter.Speed)];
    }

    /// <summary>
    /// Souls do not stand, so a side with only souls left has lost.
    /// </summary>
    private bool IsDecided => !Standing(AttackingSide).Any() || !Standing(DefendingSide).Any();

    /// <summary>The attackers lose when the rounds run out. A team fights once, and is left with its wounds.</summary>
    public static NormalBattleRecordData Play(Tables tables, Team attackers, Team defenders, int seed, uint rounds = MostRounds) =>
        new Fight(tables, [attackers, defenders], seed).Play(rounds);

    private static Fighter[] Enter(Team team, uint side)
    {
        // Those already down when the battle begins get no turn, no entry in the formation and no
        // revival.
        Fighter[] present = [.. team.Fighters.Where(fighter => fighter.Stands)];
        team.Gamer.GamerIndex = side;
        team.Gamer.GamerFormation = new();
        foreach (Fighter fighter in present)
        {
            fighter.Side = side;
            fighter.Hp = Math.Min(fighter.Hp, fighter.MaxHp);
            fighter.Entry.CurrentHp = (uint)fighter.Hp;
            fighter.Entry.MaxHp = (uint)fighter.MaxHp;
            team.Gamer.GamerFormation.WarriorList.Add(fighter.Entry);
        }
        if (team.IsPlayer)
            team.Gamer.GamerFormation.CombineAttackEntities.Add(new CombineBattleDataItem { Skillid = (uint)Skill.JointArt });
        return present;
    }

    private NormalBattleRecordData Play(uint rounds)
    {
        BuffNeighbours();
        while (_round < rounds && !IsDecided)
        {
            BeginRound();
            // The test runs before each turn, so nobody acts after the deciding blow, nor at all
            // if burning has settled the battle.
            foreach (Fighter fighter in _fighters.TakeWhile(_ => !IsDecided))
                TakeTurn(fighter);
        }
        // A battle may end while souls still have turns left; the replay must be told that they
        // go.
        foreach (Fighter soul in _fighters.Where(fighter => fighter.IsSoul))
            Fade(soul);

        // Has to follow the last step. CurrentHp keeps the health at entry, LastHp that at the
        // end.
        foreach (Fighter fighter in _fighters)
            fighter.Entry.LastHp = (uint)fighter.Hp;
        bool isWon = Standing(AttackingSide).Any() && !Standing(DefendingSide).Any();
        _record.Result = isWon ? NormalBattleRecordResult.Win : NormalBattleRecordResult.Lost;
        _record.MetaData = new()
        {
            RecordType = _teams[1].IsPlayer ? NormalBattleRecordType.NbrtPvp : NormalBattleRecordType.NbrtPve,
            MaxRoundCount = rounds,
        };
        return _record;
    }

    /// <summary>Whoever has warm hands gives might to the ally in the same column.</summary>
    private void BuffNeighbours()
    {
        _record.PreStartPassiveSkills = new();
        foreach (Fighter owner in _fighters.Where(fighter => fighter.Skills.Contains(Skill.WarmHands)))
        {
            if (Standing(owner.Side).FirstOrDefault(ally => ally != owner && ally.Column == owner.Column) is not { } neighbour)
                continue;

            // This action is not written as a step. Only its effects are taken, and they hang on
            // the passive skill's entry.
            var action = new ActionBuilder(TIME_POINT.BattleStart);
            // Works in rounds 1 and 2 and is removed when round 3 begins.
            action.AddBuff(Buff.Might, new ActiveBuff(1, owner, LastRound: 2), neighbour);
            NormalBattlePassiveSkillTriggerItem passive = action.TriggerPassive(Skill.WarmHands, owner);
            passive.InstantActions = action.Effects;
            _record.PreStartPassiveSkills.PassiveSkills.Add(passive);
        }
    }

    private void BeginRound()
    {
        _round++;
        var action = new ActionBuilder(TIME_POINT.RoundStart);
        foreach (Fighter fighter in _fighters.Where(fighter => fighter.Stands))
        {
            // Buffs run out before the burn is applied, so one whose last round has passed does no
            // more damage. The copy is needed because RemoveBuff changes the dictionary.
            foreach (Buff over in fighter.Buffs.Keys.Where(buff => fighter.Buffs[buff].LastRound < _round).ToArray())
                action.RemoveBuff(over, fighter);
            if (fighter.Buffs.TryGetValue(Buff.Burn, out ActiveBuff burn))
                action.AddDamage(burn.Source, fighter, RollDamage(burn.Source.Attack, BurnPercent * burn.Layers, fighter));
        }
        // A quiet round start leaves no empty step in the record.
        if (action.Effects.Effects.Count > 0)
            Write(action);
    }

    private void TakeTurn(Fighter fighter)
    {
        // Debt falls due before the fighter may act, and its damage passes shields. Whoever it
        // fells is cleared by Write and then fails the check for standing below.
        if (fighter.Buffs.TryGetValue(Buff.Debt, out ActiveBuff debt))
        {
            var payment = new ActionBuilder(TIME_POINT.ActionStart);
            payment.RemoveBuff(Buff.Debt, fighter);
            payment.AddDamage(debt.Source, fighter, RollDamage(debt.Source.Attack, DebtPercent, fighter));
            Write(payment);
        }

        // Shaking off the disables costs the whole turn; the fighter can act again next round.
        if (fighter.Disables is [_, ..] disables)
        {
            var release = new ActionBuilder(TIME_POINT.ActionStart);
            foreach (Buff disable in disables)
                release.RemoveBuff(disable, fighter);
            Write(release);
        }
        else if (fighter.Stands || fighter.IsSoul)
        {
            Act(fighter);
        }
    }

    private void Act(Fighter fighter)
    {
        Team team = _teams[fighter.Side - 1];
        if (team.IsPlayer)
            team.Gauge = Math.Min(team.Gauge + GaugePerTurn, FullGauge);
        Write(Use(Choose(fighter), fighter));
        // Counted after the action, including the turn on which the soul fades. With SoulTurns at
        // 2, a fallen hero acts twice more.
        if (fighter.IsSoul)
        {
            fighter.SoulTurns--;
            if (fighter.SoulTurns == 0)
                Fade(fighter);
        }

        // A full gauge is kept until both partners stand, and the art then follows a teammate's
        // turn as an extra step.
        if (team.Gauge == FullGauge && !IsDecided && Partners(fighter.Side).Length == 2)
        {
            // Emptied first, because Write copies the gauge into the step.
            team.Gauge = 0;
            Write(JointArt(fighter.Side));
        }
    }

    /// <summary>The soul is named as the attacker, since the replay lets it fall at the end of an attacker's step.</summary>
    private void Fade(Fighter soul)
    {
        var action = new ActionBuilder(TIME_POINT.ActionStart);
        action.Message.Attacker = new() { WarriorPos = soul.Position };
        action.RemoveBuff(Buff.Soul, soul);
        Write(action);
    }

    private void Write(ActionBuilder action)
    {
        // The fallen lose their buffs in the replay without being told.
        foreach (Fighter fallen in _fighters.Where(fighter => !fighter.Stands && !fighter.IsSoul))
        {
            // Done with each step, so no later round start or debt finds buffs on someone who has
            // fallen.
            fallen.Buffs.Clear();
            fallen.Shield = 0;
        }

        var step = new NormalBattleStep { Round = _round, Action = action.Message };
        step.CombinedAttackData.AddRange(_teams.Where(team => team.IsPlayer)
            .Select(team => new NormalBattleCombinedAttackRuntimeData { GamerIndex = team.Gamer.GamerIndex, ActionValue = team.Gauge }));
        _record.StepList.Add(step);
    }

    /// <summary>
    /// Lazy, and in team order rather than by speed. Health is read while enumerating, so copy the
    /// result to an array before blows or revivals that should not affect it.
    /// </summary>
    private IEnumerable<Fighter> Standing(uint side) => _teams[side - 1].Fighters.Where(fighter => fighter.Stands);
}
