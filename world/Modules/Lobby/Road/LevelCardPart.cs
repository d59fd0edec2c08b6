/*
 * Fills the road's card for one level and switches it between two states: an uncleared level shows
 * rewards and the march button, a cleared one its mark and the rehearse button. RoadWindow sets
 * March and Rehearse when it opens, calls Show in each refresh, and calls Rise only after another
 * level has been chosen.
 */
using Engine.Tweening;

/// <summary>The chosen level of the road: who waits there, what a win pays, and the way into its fight or its rehearsal.</summary>
public sealed class LevelCardPart : Part
{
    private const float RiseSeconds = 0.22f, RiseHeight = 12;

    public required CanvasGroup content;
    public required Text number, name, power;
    public required MonsterPart monster;
    public required SlotPart reward;
    public required SceneObject rewards, cleared;
    public required Button march, rehearse;

    private PartList<MonsterPart>? _monsters;
    private PartList<SlotPart>? _rewards;
    private LEVEL_CONF _level = new();

    public Action? March { get; set; }

    public Action<LEVEL_CONF>? Rehearse { get; set; }

    public void OnCreate()
    {
        march.Clicked.Add(() => March?.Invoke());
        rehearse.Clicked.Add(() => Rehearse?.Invoke(_level));
    }

    public void Show(LEVEL_CONF level, bool isCleared)
    {
        // Kept for the rehearse button, whose handler is added once and reads the level at the
        // click.
        _level = level;
        number.Content = Localized.Number(level);
        name.Content = Localized.Name(level);
        power.Content = Localized.Number(level.Score);
        rewards.Active = !isCleared;
        march.Owner.Active = !isCleared;
        cleared.Active = isCleared;
        rehearse.Owner.Active = isCleared;

        // Made at the first Show and reused by later ones.
        _monsters ??= new(monster);
        _monsters.Show(level.LevelNpcList, (part, entry) => part.Show(entry));
        _rewards ??= new(reward);
        _rewards.Show(
            level.LevelRewardList.Where(IsAThing),
            (slot, prize) => slot.Show(TableRow.Get<ITEM_CONF>((uint)prize.Data1), Localized.Amount(prize.Data2)));
    }

    public void Rise()
    {
        // The fade runs on content and the movement on its Transform, so a quick second choice has
        // to stop both.
        Tween.KillAllOn(content);
        Tween.KillAllOn(content.Transform);
        content.TweenAlpha(1, RiseSeconds).From(0);
        // Starts 12 below and ends at 0, the height where the content must rest.
        content.Transform.TweenLocalPosition(TweenAxis.Y, 0, RiseSeconds).From(-RiseHeight);
    }

    // Every level pays experience, and the card has no room for it.
    private static bool IsAThing(RewardItem prize) =>
        (ITEM_TYPE)prize.Data1 is not (ITEM_TYPE.PlayerExperience or ITEM_TYPE.HeroExperience);
}
