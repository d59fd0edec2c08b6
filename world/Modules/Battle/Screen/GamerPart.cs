/// <summary>The card of one side in a corner of the battle screen.</summary>
public sealed class GamerPart : Part
{
    public required Image head;
    public required EllipsisOnOverflowText name;
    public required Text detail;

    public void Show(NormalBattleGamer gamer)
    {
        head.Show(TableRow.Get<HERONEW_CONF>(uint.TryParse(gamer.GamerHead, out uint hero) ? hero : 0).Card);

        // Monsters are named by a key of the texts.
        name.text = gamer.GamerType == NormalBattleGamerType.NbgtNpc && Language.TryGetText(gamer.GamerName, out string? text)
            ? text
            : gamer.GamerName;
        string? power = gamer.CommonKeyValueStr?.Data.FirstOrDefault(pair => pair.Key == "power")?.Value;
        detail.Content = BattleReport.WarriorsOf(gamer).Any(BattleReport.IsBoss) ? Localized.Of("Battle.Boss", gamer.GamerLevel)
            : long.TryParse(power, out long amount) ? Localized.Of("Battle.Power", Localized.Number(amount))
            : Localized.Level(gamer.GamerLevel);
    }
}
