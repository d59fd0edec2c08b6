/// <summary>One hero in the roster.</summary>
public sealed class RosterEntryPart : PressablePart
{
    private const uint BestQuality = 6;

    public required Image back, ring, head, tribe;
    public required SceneObject chosen;
    public required Text level, chosenLevel;

    public void Show(HeroItemBase hero, bool isChosen, Action<ulong> choose)
    {
        var row = TableRow.Get<HERONEW_CONF>(hero.Hid);
        // The pictures are numbered from 1, so a star level of 0 takes picture 1, and 5 or more
        // takes picture 6.
        uint quality = Math.Min(hero.StarLevel + 1, BestQuality);
        back.Show($"ArtRes/Common/portrait-back-{quality}");
        ring.Show($"ArtRes/Common/portrait-ring-{quality}");
        head.Show(row.Card);
        tribe.Show(TableRow.Get<TRIBE_CONF>(row.Tribe).Icon);
        level.Content = Localized.Level(hero.Level);
        chosenLevel.Content = level.Content;
        chosen.Active = isChosen;
        // Assigned, not added: an entry that is shown again for another hero must report only that
        // hero's serial.
        Clicked = () => choose(hero.Sid);
    }
}
