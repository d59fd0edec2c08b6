/// <summary>One hero in the roster.</summary>
public sealed class RosterEntryPart : Part
{
    public required Button button;
    public required Image back, head, tribe;
    public required SceneObject chosen;
    public required Text level, chosenLevel;

    private Action? _choose;

    public void OnCreate() => button.Clicked.Add(() => _choose?.Invoke());

    public void Show(HeroItemBase hero, bool isChosen, Action<ulong> choose)
    {
        var row = Rows.Get<HERONEW_CONF>(hero.Hid);
        back.Show($"ArtRes/Common/portrait-back-{Math.Min(hero.StarLevel + 1, 6)}");
        head.Show(row.Card);
        tribe.Show(Rows.Get<TRIBE_CONF>(row.Tribe).Icon);
        level.Content = chosenLevel.Content = Words.Level(hero.Level);
        chosen.Active = isChosen;
        _choose = () => choose(hero.Sid);
    }
}
