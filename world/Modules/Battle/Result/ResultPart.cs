/*
 * Shows the end of a battle once the replay has run. Show stores the report, picks the victory or
 * defeat title and starts the timed entrance of rewards and hero rows. Refresh writes the texts
 * that depend on language and fills the rows again from the same report. Both go through
 * ShowHeroes, which only Show asks to animate the bars.
 */
using Engine.Tweening;

/// <summary>How the battle ended: the title, the rewards, and what each hero has done.</summary>
public sealed class ResultPart : LivePart
{
    private const float FadeSeconds = 0.22f, FirstReward = 0.45f, BetweenRewards = 0.08f;
    private const int MostRewards = 8;

    public required CanvasGroup whole;
    public required VictoryPart victory;
    public required DefeatPart defeat;
    public required SceneObject rewardsHeading, noRewards, advice;
    public required SlotPart rewardTemplate;
    public required HeroStatsPart rowTemplate;
    public required Button replay, onward;

    private PartList<SlotPart>? _rewards;
    private PartList<HeroStatsPart>? _rows;
    private BattleReport? _battle;

    protected override string[] Keys => [];

    public void Show(BattleReport battle)
    {
        _battle = battle;
        IsShown = true;
        whole.Alpha = 0;
        whole.TweenAlpha(1, FadeSeconds).Smooth();
        victory.IsShown = battle.IsWon;
        defeat.IsShown = !battle.IsWon;
        victory.rays.Owner.Active = battle.IsWon;
        advice.Active = !battle.IsWon;
        rewardsHeading.Active = battle.IsWon && battle.Rewards.Count > 0;
        noRewards.Active = battle.IsWon && battle.Rewards.Count == 0;

        // Each reward pushes this on, and the hero bars start where it ends: the first reward
        // comes at 0.45 s, the second at 0.53 s, and after eight the bars grow from 1.09 s.
        float delay = FirstReward;
        _rewards ??= new(rewardTemplate);
        _rewards.Show(battle.IsWon ? battle.Rewards.Take(MostRewards) : [], (slot, prize) =>
        {
            slot.Show(TableRow.Get<ITEM_CONF>((uint)prize.Data1), Localized.Amount(prize.Data2));
            slot.sceneObject.Transform.LocalScale = Vector3.Zero;
            slot.sceneObject.Transform.TweenScale(1, FadeSeconds).Ease(Ease.OutBack).Delay(delay);
            delay += BetweenRewards;
        });
        ShowHeroes(row => row.Grow(delay));
    }

    protected override void Refresh()
    {
        // Nothing can be written until Show has stored a report.
        if (_battle == null)
            return;

        victory.label.Content = Localized.Of(_battle.Boss == null ? "Result.Victory" : "Result.Spoils");
        ShowHeroes();
    }

    private void ShowHeroes(Action<HeroStatsPart>? then = null)
    {
        // The whole array goes to each row as its scale. When it is empty no row is filled, so the
        // maxima in HeroStatsPart are not asked of an empty party.
        NormalBattleGamerFormationWarrior[] heroes = [.. BattleReport.WarriorsOf(_battle!.Own).OrderByDescending(hero => hero.DamageStats)];
        _rows ??= new(rowTemplate);
        _rows.Show(heroes, (row, hero) =>
        {
            row.Show(hero, heroes);
            then?.Invoke(row);
        });
    }
}
