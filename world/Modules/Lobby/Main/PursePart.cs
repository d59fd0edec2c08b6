/// <summary>The three currencies at the head of the lobby.</summary>
public sealed class PursePart : LivePart
{
    public required Text coins, gems, incense;

    private (Counter Label, ITEM_TYPE Currency)[] _amounts = [];

    protected override string[] Keys => [UserDataKey.golds, UserDataKey.diamonds, UserDataKey.player_hero_exp];

    public void OnCreate() => _amounts =
    [
        (new(coins, Words.Amount), ITEM_TYPE.Gold), (new(gems, Words.Amount), ITEM_TYPE.Diamond),
        (new(incense, Words.Amount), ITEM_TYPE.HeroExperience),
    ];

    protected override void Refresh()
    {
        foreach (var (label, currency) in _amounts)
            label.Show(Own.Amount(currency));
    }
}
