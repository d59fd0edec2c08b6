/// <summary>A record as the player sees it, whichever of its two gamers the player was.</summary>
public sealed class BattleReport(NormalBattleRecordData record)
{
    public NormalBattleRecordData Record => record;

    public NormalBattleGamer Own => WasAttacked ? record.GamerB! : record.GamerA!;

    public NormalBattleGamer Foe => WasAttacked ? record.GamerA! : record.GamerB!;

    /// <summary>The record's own result is the attacker's.</summary>
    public bool IsWon => record.Result == (WasAttacked ? NormalBattleRecordResult.Lost : NormalBattleRecordResult.Win);

    public NormalBattleGamerFormationWarrior? Boss => WarriorsOf(Foe).FirstOrDefault(IsBoss);

    public IList<RewardData> Rewards => record.RewardAndLost?.PrizeInfo?.PrizeDataAry ?? [];

    private bool WasAttacked => record.GamerB!.GamerIndex == Formation.OwnSide;

    /// <summary>Those whom this client can show: known heroes, each in a place of its own.</summary>
    public static IEnumerable<NormalBattleGamerFormationWarrior> WarriorsOf(NormalBattleGamer gamer) =>
        (gamer.GamerFormation?.WarriorList ?? [])
        .Where(warrior => Formation.IsPlace(warrior.PosInFormation) && TableRow.Find<HERONEW_CONF>(warrior.WarriorId) != null)
        .DistinctBy(warrior => warrior.PosInFormation);

    public static bool IsBoss(NormalBattleGamerFormationWarrior warrior) =>
        TableRow.Get<HERONEW_CONF>(warrior.WarriorId).Type == Formation.BossType;
}
