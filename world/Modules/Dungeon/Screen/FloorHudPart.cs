/// <summary>What lies over a floor: its name, the share explored, its goals, the party's health, and what has just been found.</summary>
public sealed class FloorHudPart : Part
{
    private const uint FullHealth = 10_000, Places = 6;
    private const float LootSeconds = 1.8f, LootFadeSeconds = 0.25f;

    public required Text title, explored;
    public required UIFillSlicedImage exploredBar;
    public required GoalPart goal;
    public required MemberPart member;
    public required CanvasGroup loot;
    public required SlotPart lootSlot;

    private PartList<GoalPart>? _goalLines;
    private PartList<MemberPart>? _members;
    private PartList<SlotPart>? _lootSlots;
    private Dictionary<ulong, uint> _health = [];
    private FloorGoal[] _goals = [];
    private DUNGEON_CONF? _floor;
    private int _percent;

    public void ShowFloor(DUNGEON_CONF floor, FloorGoal[] goals)
    {
        _floor = floor;
        _goals = goals;
        Refresh();
    }

    public void ShowExplored(float share)
    {
        exploredBar.sliceFillAmount = share;
        _percent = (int)(share * 100);
        explored.Content = Words.Of("Dungeon.Explored", _percent);
    }

    /// <param name="health">In ten-thousandths, by serial number; who is not named is unhurt.</param>
    public void ShowHealth(IEnumerable<KeyValuePair<ulong, uint>> health)
    {
        _health = new(health);
        Refresh();
    }

    public void ShowLoot(IEnumerable<(uint Item, long Count)> prizes)
    {
        _lootSlots ??= new(lootSlot);
        _lootSlots.Show(prizes, (slot, prize) => slot.Show(Rows.Get<ITEM_CONF>(prize.Item), Words.Amount(prize.Count)));
        AudioPlayer.Play("UI_reward.ogg");
        Tween.KillAllOn(loot);
        loot.Alpha = 1;
        loot.TweenAlpha(0, LootFadeSeconds).Delay(LootSeconds);
        loot.Transform.LocalScale = new Vector3(0.4f);
        loot.Transform.TweenScale(1, LootFadeSeconds).Ease(Ease.OutBack);
    }

    public void Refresh()
    {
        title.Content = _floor == null ? "" : $"{Words.Of(_floor.Name)}  <size=19><color=#FFDD94>{Words.Of(_floor.Desc)}</color></size>";
        explored.Content = Words.Of("Dungeon.Explored", _percent);
        _goalLines ??= new(goal);
        _goalLines.Show(_goals.Where(wanted => wanted != null), (line, wanted) => line.Show(wanted));

        var party = Enumerable.Range(1, (int)Places).Select(place => Own.HeroAt((uint)place)?.BasePartData).OfType<HeroItemBase>();
        _members ??= new(member);
        _members.Show(party, (part, hero) => part.Show(hero, (float)_health.GetValueOrDefault(hero.Sid, FullHealth) / FullHealth));
    }
}
