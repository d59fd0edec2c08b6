/// <summary>What lies over a floor: its name, the share explored, its goals, the party's health, and what has just been found.</summary>
public sealed class FloorHudPart : Part
{
    private const uint FullHealth = 10_000, Places = 6;
    private const float FadeSeconds = 0.2f, HealingSeconds = 0.5f, HealingInterval = 0.06f, HealingArc = 90;

    public required CanvasGroup group;
    public required Text title, explored;
    public required UIFillSlicedImage exploredBar;
    public required SceneObject goalPanel;
    public required GoalPart goal;
    public required MemberPart member;
    public required LootPart loot;
    public required SparksPart sparks, healingSparks;

    private PartList<GoalPart>? _goalLines;
    private PartList<MemberPart>? _members;
    /// <summary>
    /// Replaced as a whole by each report, so a hero missing from the latest one counts as unhurt.
    /// </summary>
    private Dictionary<ulong, uint> _health = [];
    private FloorGoal[] _goals = [];
    private DUNGEON_CONF? _floor;
    /// <summary>
    /// Kept so that Refresh can write the text again without being told the share.
    /// </summary>
    private int _percent;

    /// <summary>
    /// Places count from 1. Empty ones give null, which OfType drops, so the heroes close up
    /// without gaps.
    /// </summary>
    private static IEnumerable<HeroItemBase> Party =>
        Enumerable.Range(1, (int)Places).Select(place => PlayerData.HeroAt((uint)place)?.BasePartData).OfType<HeroItemBase>();

    public void ShowFloor(DUNGEON_CONF floor, FloorGoal[] goals)
    {
        _floor = floor;
        _goals = goals;
        goalPanel.Active = goals.Length > 0;
        Refresh();
    }

    public void ShowExplored(float share)
    {
        exploredBar.sliceFillAmount = share;
        // Cut off, not rounded: a share of 0.999 still reads 99.
        _percent = (int)(share * 100);
        explored.Content = Localized.Of("Dungeon.Explored", _percent);
    }

    /// <param name="health">In ten-thousandths, by serial number; who is not named is unhurt.</param>
    public void ShowHealth(IEnumerable<KeyValuePair<ulong, uint>> health)
    {
        _health = new(health);
        Refresh();
    }

    /// <summary>A spark flies to each of the party, who then has that health.</summary>
    public void ShowHealing(IEnumerable<KeyValuePair<ulong, uint>> health, Transform source)
    {
        // The new health is stored at once, but each bar waits for its spark. A Refresh in between
        // shows it early.
        _health = new(health);
        // The list exists only after a first Refresh, which ShowFloor and ShowHealth both bring
        // about.
        _members!.Show(Party.Index(), (part, entry) =>
        {
            var (index, hero) = entry;
            float start = index * HealingInterval;
            healingSparks.Send(source, part.head.Transform, HealingSeconds, HealingArc, start);
            // The third hero's spark starts after 0.12 seconds and lands at 0.62. The health is
            // looked up on landing, so a later report counts.
            Tween.After(start + HealingSeconds, () => part.ShowHealed(hero, HealthOf(hero))).EndsWith(sceneObject);
        });
    }

    /// <summary>The displays make way for a story.</summary>
    public void Fade(bool isSeen)
    {
        // Otherwise a fade the other way that is still running would compete for the same alpha.
        Tween.KillAllOn(group);
        group.TweenAlpha(isSeen ? 1 : 0, FadeSeconds);
    }

    /// <summary>
    /// May run before a floor is known: the title is then empty and no goals are listed.
    /// </summary>
    public void Refresh()
    {
        title.Content = _floor == null
            ? ""
            : $"{Localized.Of(_floor.Name)}  <size=19><color=#FFDD94>{Localized.Of(_floor.Desc)}</color></size>";
        explored.Content = Localized.Of("Dungeon.Explored", _percent);
        _goalLines ??= new(goal);
        // The goals belong to the floor's map, which is destroyed at the end of a visit while this
        // display stays, so entries that compare as null are passed over.
        _goalLines.Show(_goals.Where(wanted => wanted != null), (line, wanted) => line.Show(wanted));
        _members ??= new(member);
        _members.Show(Party, (part, hero) => part.Show(hero, HealthOf(hero)));
    }

    /// <summary>
    /// The cast comes before the division, which would otherwise be between integers: 2500 gives
    /// 0.25, not 0.
    /// </summary>
    private float HealthOf(HeroItemBase hero) => (float)_health.GetValueOrDefault(hero.Sid, FullHealth) / FullHealth;
}
