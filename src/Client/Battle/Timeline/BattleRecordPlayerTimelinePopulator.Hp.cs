using glib;
using Pbdef;

// Shows the defenders' changes hit by hit, and keeps the books on everybody's HP, for deaths and for a skip.
public sealed partial class BattleRecordPlayerTimelinePopulator
{
    /// <summary>From so many hits on, their numbers are shown as a series.</summary>
    private const int HitsOfASeries = 3;

    private const string firstSettleHpKey = "{0}{1}";

    private readonly Dictionary<uint, BattleWarriorState> targetBattleStateDict = [];

    // A skill's side effects are scheduled before its hits, but may play after them. A heal that meets the maximum, or a revival,
    // comes out right only when they are booked in the order in which they play.
    private readonly List<(int Frame, NormalBattleInstantAction Effect)> _unbookedEffects = [];

    // What the hits before the current one have shown of a defender's change.
    private readonly Dictionary<uint, int> areadySettleHp = [];

    private bool hasTribeRestrained;

    /// <summary>Whether the books have a warrior dead or alive.</summary>
    public enum WarriorState
    {
        None,
        Die,
        Alive,
    }

    /// <summary>
    /// For each hit, the indexes of the defenders that it shows: all, or the next in turn. When all hits are in turn and there are too
    /// few of them, the last one also shows those whose turn has not come.
    /// </summary>
    private static int[][] DefendersOfHits(List<TargetHpSettle> hits, int defenderCount)
    {
        int[] all = [.. Enumerable.Range(0, defenderCount)];
        int[][] shown = new int[hits.Count][];
        int turns = 0;
        for (int hit = 0; hit < hits.Count; hit++)
        {
            shown[hit] = all;
            if (hits[hit]._hpSettleIsStepType && defenderCount > 0)
            {
                shown[hit] = [turns % defenderCount];
                turns++;
            }
        }

        if (turns > 0 && turns == hits.Count && turns < defenderCount)
            shown[^1] = all[(turns - 1)..];
        return shown;
    }

    private static bool IsTribeKill(NormalBattleStepWarriorData? attacker, BattleRecordPlayerWarrior? defender) =>
        FBattleEvent.WarriorAt(attacker?.WarriorPos)?.HeroConfig is { } striking && defender?.HeroConfig is { } struck &&
        HeroConfigManager.Instance.IsTribeKill(striking.Tribe, struck.Tribe);

    // The mark that lets the tribe effect show once for a defender in an action.
    private static string TribeMarkOf(NormalBattleStepWarriorPos position) =>
        StringUtils.Format(firstSettleHpKey, position.GamerIndex, position.WarriorPos);

    private static bool HadSettledHpThisStep(NormalBattleStepWarriorPos position) =>
        G.S.DataSystem.Get(TribeMarkOf(position)) is not null;

    private static void SetSettledHpThisStep(NormalBattleStepWarriorPos position) => G.S.DataSystem.Set(TribeMarkOf(position), 1);

    private static void ClearSettledHpThisStep(NormalBattleStepWarriorPos position) => G.S.DataSystem.Set(TribeMarkOf(position), null);

    private void SettleHits(List<TargetHpSettle> hits, NormalBattleSkillStepAction action)
    {
        IReadOnlyList<NormalBattleDefender> defenders = action.Defenders();
        int[][] defendersOfHits = DefendersOfHits(hits, defenders.Count);
        DefenderShares[] shares = [.. defenders.Select(SharesOf)];

        // The last one to play shows what is left and decides on death, wherever the package lists it.
        foreach ((TargetHpSettle hit, int[] shown) in hits.Zip(defendersOfHits).OrderBy(pair => pair.First._actionStartFrame))
        {
            foreach (int index in shown)
                SettleHit(hit, defenders[index], shares[index], isSeries: hits.Count >= HitsOfASeries);
        }
        ClearTribeMarks(action);
        hits.Clear();

        DefenderShares SharesOf(NormalBattleDefender defender, int index) =>
            new(defender.Defender?.DataChange, defendersOfHits.Count(shown => shown.Contains(index)));
    }

    private void SettleHit(in TargetHpSettle hit, NormalBattleDefender defender, DefenderShares shares, bool isSeries)
    {
        if (defender.Defender?.WarriorPos is not { } position)
            return;

        int from = hit._actionStartFrame;
        int to = hit._actionEndFrame;
        (int hp, int shield) = TakeShare(hit, position.Key(), shares);
        if (shield != 0)
            ProcessControlShieldHp(from, to, position, shield);

        bool showsZero = shield == 0 && !hit._hpSettleIsStepType && defender.Defender.DataChange is not null;
        if (hp != 0 || showsZero)
            SettleHp(from, to, hp, position, defender.AttkMode, hit._action.Attacker, isSeries);
        if (shares.IsSettled)
            CheckDiedAfterSettleHp(position, from, to);
    }

    /// <summary>The package's percentages count only for hits on all defenders, and without a shield.</summary>
    private (int Hp, int Shield) TakeShare(in TargetHpSettle hit, uint key, DefenderShares shares)
    {
        if (hit._hpSettleIsStepType || shares.Shield != 0)
            return shares.TakeEqualShare();

        areadySettleHp[key] = shares.HpTaken;
        int hp = GetSettleTargetByIndex(hit._hpSettlePercent, key, shares.Hp, shares.HitsTaken, shares.HitCount);
        shares.TakeHp(hp);
        return (hp, 0);
    }

    /// <summary>What one of several hits shows of a change of HP; the last shows the rest.</summary>
    private int GetSettleTargetByIndex(int percent, uint key, int change, int index, int count) =>
        index < count - 1 ? (int)(change * (percent / 100f)) : change - areadySettleHp.GetValueOrDefault(key);

    /// <summary>For the plain plans: everything at one frame.</summary>
    private void ProcessWarriorHpSettlement(int frame, NormalBattleSkillStepAction action)
    {
        foreach (NormalBattleDefender defender in action.Defenders())
        {
            if (defender.Defender is not { WarriorPos: { } position, DataChange: { } change } ||
                FBattleEvent.WarriorAt(position) is null)
                continue;

            if (change.ShieldDelta != 0)
                ProcessControlShieldHp(frame, frame, position, change.ShieldDelta);
            SettleHp(frame, frame, change.HpDelta, position, defender.AttkMode, action.Attacker, isSeries: false);
        }
        ClearTribeMarks(action);
    }

    private void SettleHp(
        int from, int to, int change, NormalBattleStepWarriorPos position, NormalBattleStepAttackMode mode,
        NormalBattleStepWarriorData? attacker, bool isSeries)
    {
        BattleRecordPlayerWarrior? warrior = FBattleEvent.WarriorAt(position);
        DamageTextType color = DamageTextType.White;
        if (mode == NormalBattleStepAttackMode.NbsattkModeCrit)
        {
            color = DamageTextType.Red;
        }
        else if (IsTribeKill(attacker, warrior))
        {
            color = DamageTextType.Orange;
            hasTribeRestrained = true;
            if (change < 0 && !HadSettledHpThisStep(position))
            {
                Schedule(FBattleEventWarriorPlayDamageEffect.Setup(position), from, to);
                SetSettledHpThisStep(position);
            }
        }

        int frame = _currentStartAt + from;
        BookEffectsUpTo(frame);
        SetBattleState(warrior, position.Key(), change);
        Schedule(FBattleEventWarriorHpDamage.Setup(attacker?.WarriorPos, position, change, color, mode, isSeries, frame), from, to);
    }

    private void ClearTribeMarks(NormalBattleSkillStepAction action)
    {
        if (!hasTribeRestrained)
            return;

        hasTribeRestrained = false;
        foreach (NormalBattleStepWarriorPos position in action.Defenders().Positions())
            ClearSettledHpThisStep(position);
    }

    private void ProcessControlShieldHp(int from, int to, NormalBattleStepWarriorPos position, int change) =>
        Schedule(FBattleEventShieldHpDelta.Setup(position, change), from, to);

    /// <summary>A warrior who is about to become a soul does not die.</summary>
    private void CheckDiedAfterSettleHp(NormalBattleStepWarriorPos position, int from, int to)
    {
        uint key = position.Key();
        bool becomesSoul = from < addedSoulFrame && addedSoulWarriors?.Any(soul => soul.Key() == key) == true;
        if (targetBattleStateDict.GetValueOrDefault(key).currentState == WarriorState.Die && !becomesSoul)
            Schedule(FBattleEventWarriorDied.Setup(position), from + 1, to);
    }

    /// <summary>For the plain plans: each event looks for itself whether its warrior dies. One who has become a soul does not.</summary>
    private void ProcessWarriorCheckDie(int from, int to, NormalBattleSkillStepAction action)
    {
        uint[] souls = [.. action.AllEffects().Where(MakesSouls).SelectMany(effect => effect.Warriors).Select(soul => soul.Key())];
        foreach (NormalBattleStepWarriorPos position in action.Defenders().Positions())
        {
            if (FBattleEvent.WarriorAt(position) is not null && !souls.Contains(position.Key()))
                Schedule(FBattleEventWarriorDied.Setup(position), from, to);
        }
    }

    private void BookEffectsUpTo(int frame)
    {
        if (_unbookedEffects.Count == 0)
            return;

        foreach ((_, NormalBattleInstantAction effect) in _unbookedEffects.Where(due => due.Frame <= frame).OrderBy(due => due.Frame))
            ChangeWarriorInstanceState(effect);
        _unbookedEffects.RemoveAll(due => due.Frame <= frame);
    }

    private void ChangeWarriorInstanceState(NormalBattleInstantAction effect)
    {
        bool revives = effect.Id == (uint)NormalInstanceActionId.ClientActionId_Respawn;
        foreach (NormalBattleStepWarriorPos position in effect.Warriors)
        {
            uint key = position.Key();

            // Whoever comes back has that HP, however much was left.
            if (revives)
                targetBattleStateDict[key] = targetBattleStateDict.GetValueOrDefault(key) with { hp = 0 };
            SetBattleState(FBattleEvent.WarriorAt(position), key, effect.P1);
        }
    }

    private void SetBattleState(BattleRecordPlayerWarrior? warrior, uint key, int change)
    {
        if (_disposed || warrior is null)
            return;

        long before = targetBattleStateDict.TryGetValue(key, out BattleWarriorState booked) ? booked.hp : warrior.CurrentHp;
        int hp = (int)Math.Max(0, Math.Min(before + change, warrior.MaxHp));
        targetBattleStateDict[key] = new BattleWarriorState(hp, booked.currentState, hp > 0 ? WarriorState.Alive : WarriorState.Die);
    }

    private void ShowBookedHp()
    {
        // A copy, as whoever hears of a death may leave the battle.
        foreach ((uint key, BattleWarriorState booked) in targetBattleStateDict.ToArray())
        {
            BattleRecordPlayerWarrior? warrior = BattleRecordPlayerTimelineContext.WarriorManager?.GetWarriorByDict(key);
            if (warrior == null)
                continue;

            // The revival may be among the events that are skipped.
            if (booked.hp > 0 && warrior.CurrentWarriorState != BattleRecordPlayerWarrior.WarriorState.Alive)
                warrior.RespawnByHp(booked.hp);
            warrior.RefreshDead(booked.hp);

            // A soul has no HP, but would go on standing.
            warrior.CheckCanDied();
            warrior.CheckCanDiedSoul();
        }
    }

    /// <summary>A warrior as it will be when all events that are scheduled so far have played.</summary>
    public readonly record struct BattleWarriorState(int hp, WarriorState lastState, WarriorState currentState);
}
