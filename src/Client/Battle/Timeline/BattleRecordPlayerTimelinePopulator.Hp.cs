using glib;
using Pbdef;

// Shows the defenders' changes hit by hit, and keeps the books on everybody's HP, for deaths and for a skip.
public sealed partial class BattleRecordPlayerTimelinePopulator
{
    /// <summary>From so many hits on, their numbers are shown as a series.</summary>
    private const int HitsOfASeries = 3;

    private const string firstSettleHpKey = "{0}{1}";

    private readonly Dictionary<uint, BattleWarriorState> targetBattleStateDict = [];

    // A skill's side effects are placed before its hits, but may play after them. A heal that meets the maximum, or a revival,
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

    /// <summary>Whether a hit shows a defender. The last one also shows those whose turn never came.</summary>
    private static bool Shows(List<TargetHpSettle> hits, int hit, int defender, int defenderCount)
    {
        if (!hits[hit]._hpSettleIsStepType)
            return true;

        int turn = hits.Take(hit).Count(earlier => earlier._hpSettleIsStepType);
        bool areAllInTurn = turn == hits.Count - 1;
        return turn % defenderCount == defender || (areAllInTurn && defender > turn);
    }

    private static bool IsTribeKill(NormalBattleStepWarriorData? attacker, BattleRecordPlayerWarrior? defender) =>
        (attacker?.WarriorPos).Warrior()?.HeroConfig is { } striking && defender?.HeroConfig is { } struck &&
        HeroConfigManager.Instance.IsTribeKill(striking.Tribe, struck.Tribe);

    // The mark that lets the tribe effect show once for a defender in an action.
    private static string TribeMarkOf(NormalBattleStepWarriorPos place) =>
        StringUtils.Format(firstSettleHpKey, place.GamerIndex, place.WarriorPos);

    private static bool HadSettledHpThisStep(NormalBattleStepWarriorPos place) => G.S.DataSystem.Get(TribeMarkOf(place)) is not null;

    private static void SetSettledHpThisStep(NormalBattleStepWarriorPos place) => G.S.DataSystem.Set(TribeMarkOf(place), 1);

    private static void ClearSettledHpThisStep(NormalBattleStepWarriorPos place) => G.S.DataSystem.Set(TribeMarkOf(place), null);

    private void SettleHits(List<TargetHpSettle> hits, NormalBattleSkillStepAction action)
    {
        IReadOnlyList<NormalBattleDefender> defenders = action.Defenders();
        DefenderShares[] shares =
            [.. defenders.Select((defender, index) => new DefenderShares(defender.Defender?.DataChange, HitsOn(index)))];
        for (int hit = 0; hit < hits.Count; hit++)
        {
            for (int defender = 0; defender < defenders.Count; defender++)
            {
                if (Shows(hits, hit, defender, defenders.Count))
                    SettleHit(hits[hit], defenders[defender], shares[defender], isSeries: hits.Count >= HitsOfASeries);
            }
        }
        ClearTribeMarks(action);
        hits.Clear();

        int HitsOn(int defender) => Enumerable.Range(0, hits.Count).Count(hit => Shows(hits, hit, defender, defenders.Count));
    }

    private void SettleHit(in TargetHpSettle hit, NormalBattleDefender defender, DefenderShares shares, bool isSeries)
    {
        if (defender.Defender?.WarriorPos is not { } place)
            return;

        int from = hit._actionStartFrame;
        int to = hit._actionEndFrame;
        (int hp, int shield) = TakeShare(hit, place.Key(), shares);
        if (shield != 0)
            ProcessControlShieldHp(from, to, place, shield);

        bool showsZero = shield == 0 && !hit._hpSettleIsStepType && defender.Defender.DataChange is not null;
        if (hp != 0 || showsZero)
            SettleHp(from, to, hp, place, defender.AttkMode, hit._action.Attacker, isSeries);
        if (shares.IsSettled)
            CheckDiedAfterSettleHp(place, from, to);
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
            if (defender.Defender is not { WarriorPos: { } place, DataChange: { } change } || place.Warrior() is null)
                continue;

            if (change.ShieldDelta != 0)
                ProcessControlShieldHp(frame, frame, place, change.ShieldDelta);
            SettleHp(frame, frame, change.HpDelta, place, defender.AttkMode, action.Attacker, isSeries: false);
        }
        ClearTribeMarks(action);
    }

    private void SettleHp(
        int from, int to, int change, NormalBattleStepWarriorPos place, NormalBattleStepAttackMode mode,
        NormalBattleStepWarriorData? attacker, bool isSeries)
    {
        BattleRecordPlayerWarrior? warrior = place.Warrior();
        DamageTextType color = DamageTextType.White;
        if (mode == NormalBattleStepAttackMode.NbsattkModeCrit)
        {
            color = DamageTextType.Red;
        }
        else if (IsTribeKill(attacker, warrior))
        {
            color = DamageTextType.Orange;
            hasTribeRestrained = true;
            if (change < 0 && !HadSettledHpThisStep(place))
            {
                Place(FBattleEventWarriorPlayDamageEffect.Order(place), from, to);
                SetSettledHpThisStep(place);
            }
        }

        int frame = _currentStartAt + from;
        BookEffectsUpTo(frame);
        SetBattleState(warrior, place.Key(), change);
        Place(FBattleEventWarriorHpDamage.Order(attacker?.WarriorPos, place, change, color, mode, isSeries, frame), from, to);
    }

    private void ClearTribeMarks(NormalBattleSkillStepAction action)
    {
        if (!hasTribeRestrained)
            return;

        hasTribeRestrained = false;
        foreach (NormalBattleStepWarriorPos place in action.Defenders().Places())
            ClearSettledHpThisStep(place);
    }

    private void ProcessControlShieldHp(int from, int to, NormalBattleStepWarriorPos place, int change) =>
        Place(FBattleEventShieldHpDelta.Order(place, change), from, to);

    /// <summary>A warrior who is about to become a soul does not die.</summary>
    private void CheckDiedAfterSettleHp(NormalBattleStepWarriorPos place, int from, int to)
    {
        bool becomesSoul = from < addedSoulFrame && addedSoulWarriors?.Any(soul => soul.Key() == place.Key()) == true;
        if (targetBattleStateDict.GetValueOrDefault(place.Key()).currentState == WarriorState.Die && !becomesSoul)
            Place(FBattleEventWarriorDied.Order(place), from + 1, to);
    }

    /// <summary>For the plain plans: each event looks for itself whether its warrior dies. One who has become a soul does not.</summary>
    private void ProcessWarriorCheckDie(int from, int to, NormalBattleSkillStepAction action)
    {
        uint[] souls = [.. action.AllEffects().Where(MakesSouls).SelectMany(effect => effect.Warriors).Select(soul => soul.Key())];
        foreach (NormalBattleStepWarriorPos place in action.Defenders().Places())
        {
            if (place.Warrior() is not null && !souls.Contains(place.Key()))
                Place(FBattleEventWarriorDied.Order(place), from, to);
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
        foreach (NormalBattleStepWarriorPos place in effect.Warriors)
        {
            // Whoever comes back has that HP, however much was left.
            if (revives)
                targetBattleStateDict[place.Key()] = targetBattleStateDict.GetValueOrDefault(place.Key()) with { hp = 0 };
            SetBattleState(place.Warrior(), place.Key(), effect.P1);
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
        foreach ((uint key, BattleWarriorState booked) in targetBattleStateDict)
        {
            BattleRecordPlayerWarrior? warrior = BattleRecordPlayerTimelineContext.WarriorManager?.GetWarriorByDict(key);
            if (warrior == null)
                continue;

            // The revival may be among the events that are skipped.
            if (booked.hp > 0 && !warrior.IsAlive())
                warrior.RespawnByHp(booked.hp);
            warrior.RefreshDead(booked.hp);
            warrior.CheckCanDied();
            warrior.CheckCanDiedSoul();
        }
    }

    /// <summary>A warrior as it will be when all events placed so far have played.</summary>
    public readonly record struct BattleWarriorState(int hp, WarriorState lastState, WarriorState currentState);
}
