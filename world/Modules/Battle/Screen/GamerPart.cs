/// <summary>The card of one side in a corner of the battle screen.</summary>
public sealed class GamerPart : Part
{
    public required Image head;
    public required EllipsisOnOverflowText name;
    public required Text detail;

    public void Show(NormalBattleGamer gamer)
    {
        head.ShowHead(gamer.GamerHead);

        // Monsters are named by a key of the texts.
        name.text = gamer.GamerType == NormalBattleGamerType.NbgtNpc ? TableText.Of(gamer.GamerName) : gamer.GamerName;
        string? power = gamer.CommonKeyValueStr?.Data.FirstOrDefault(pair => pair.Key == "power")?.Value;
        detail.Content = BattleReport.WarriorsOf(gamer).Any(BattleReport.IsBoss) ? Words.Of("Battle.Boss", gamer.GamerLevel)
            : long.TryParse(power, out long amount) ? Words.Of("Battle.Power", Words.Number(amount))
            : Words.Level(gamer.GamerLevel);
    }
}
