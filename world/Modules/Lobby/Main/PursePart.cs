/// <summary>The three currencies at the head of the lobby.</summary>
public sealed class PursePart : LivePart
{
    public required Text coins, gems, incense;

    private (Counter Label, ITEM_TYPE Currency)[] _amounts = [];

    /// <summary>While set it shows the amounts of before: what has been gained is still on its way to it.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    protected override string[] Keys => [UserDataKey.golds, UserDataKey.diamonds, UserDataKey.player_hero_exp];

    public void OnCreate() => _amounts =
    [
        (new(coins, Localized.Amount), ITEM_TYPE.Gold), (new(gems, Localized.Amount), ITEM_TYPE.Diamond),
        (new(incense, Localized.Amount), ITEM_TYPE.HeroExperience),
    ];

    /// <summary>The icon that a gain of that currency flies to.</summary>
    public SceneObject PlaceOf(ITEM_TYPE currency)
    {
        Text label = currency switch
        {
            ITEM_TYPE.Diamond => gems,
            ITEM_TYPE.HeroExperience => incense,
            _ => coins,
        };
        return label.Transform.Parent!.FindChild("Icon")!.Owner;
    }

    protected override void Refresh()
    {
        if (IsWaiting || sceneObject == null)
            return;

        foreach (var (label, currency) in _amounts)
            label.Show(PlayerData.Amount(currency));
    }
}
