using Pbdef;

/// <summary>Shares one defender's change out over the hits that show it. The last takes the rest, so they always add up.</summary>
internal sealed class DefenderShares(NormalBattleStepWarriorDataChange? change, int hitCount)
{
    private readonly long _total = (long)(change?.HpDelta ?? 0) + (change?.ShieldDelta ?? 0);
    private int _hpLeft = change?.HpDelta ?? 0;
    private int _shieldLeft = change?.ShieldDelta ?? 0;
    private int _hitsTaken;

    public bool IsSettled => _hitsTaken == hitCount;

    /// <summary>
    /// The percentage counts only for a hit on all defenders and without a shield; other hits are equal, and the shield goes first.
    /// </summary>
    public (int Hp, int Shield) Take(in TargetHpSettle hit)
    {
        _hitsTaken++;
        int hp = _hpLeft;
        int shield = _shieldLeft;
        if (!IsSettled)
        {
            bool byPercent = !hit._hpSettleIsStepType && change is { ShieldDelta: 0 };
            int share = byPercent ? (int)(_total * (hit._hpSettlePercent / 100f)) : (int)(_total / hitCount);
            shield = Math.Min(0, Math.Max(_shieldLeft, share));
            hp = share - shield;
        }

        _hpLeft -= hp;
        _shieldLeft -= shield;
        return (hp, shield);
    }
}
