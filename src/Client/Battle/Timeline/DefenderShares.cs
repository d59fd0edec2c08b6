using Pbdef;

/// <summary>Shares one defender's change out over the hits that show it. The last takes the rest, so they always add up.</summary>
internal sealed class DefenderShares(NormalBattleStepWarriorDataChange? change, int hitCount)
{
    private int _shieldTaken;

    public int Hp { get; } = change?.HpDelta ?? 0;

    public int Shield { get; } = change?.ShieldDelta ?? 0;

    public int HitCount => hitCount;

    public int HitsTaken { get; private set; }

    public int HpTaken { get; private set; }

    public bool IsSettled => HitsTaken == hitCount;

    public void TakeHp(int hp)
    {
        HitsTaken++;
        HpTaken += hp;
    }

    /// <summary>All hits take the same amount, first from the shield.</summary>
    public (int Hp, int Shield) TakeEqualShare()
    {
        int hp = Hp - HpTaken;
        int shield = Shield - _shieldTaken;
        bool isLast = HitsTaken == hitCount - 1;
        if (!isLast)
        {
            int share = (int)(((long)Hp + Shield) / hitCount);
            shield = Math.Min(0, Math.Max(shield, share));
            hp = share - shield;
        }

        _shieldTaken += shield;
        TakeHp(hp);
        return (hp, shield);
    }
}
