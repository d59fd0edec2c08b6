/// <summary>The three currencies at the head of the lobby.</summary>
public sealed class PursePart : LivePart
{
    public required Text coins, gems, incense;

    protected override string[] Keys => [UserDataKey.golds, UserDataKey.diamonds, UserDataKey.player_hero_exp];

    protected override void Refresh()
    {
        coins.Content = Words.Amount(Own.Amount(ITEM_TYPE.Gold));
        gems.Content = Words.Amount(Own.Amount(ITEM_TYPE.Diamond));
        incense.Content = Words.Amount(Own.Amount(ITEM_TYPE.HeroExperience));
    }
}
