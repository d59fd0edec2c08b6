using System.Collections;
using Engine.Tweening;

/// <summary>The road: a lantern for each level. The party's level can be fought from here, and those behind it rehearsed.</summary>
public sealed class RoadWindow : ScreenWindow
{
    public const string Id = "Windows/Road/UIRoad";

    private const float OpenSeconds = 0.2f, HopSeconds = 0.8f, HopHeight = 60;

    /// <summary>Lets the lobby show through until the road is there.</summary>
    public required CanvasGroup whole;
    public required RoadScroll scroll;

    /// <summary>The children of these are in the order of the road.</summary>
    public required Transform lanterns, regionNames, dots;

    /// <summary>The party's marks on the road and on the strip.</summary>
    public required Transform party, here;
    public required HeadImage head;
    public required Text litCount;
    public required LevelCardPart card;

    private readonly CoveredWindows _covered = new(Id, BaseLayout.Layer.Content);

    // How many levels the road has shown as won; null before it has been shown.
    private uint? _won;
    private uint _chosen;

    protected override string[] Keys => [UserDataKey.campaign_Id];

    protected override bool IsLoading => scroll.IsLoading;

    public static void Open(Action march, Action<LEVEL_CONF> rehearse)
    {
        if (!UIManagerNew.Instance.IsWinOpened(Id))
            UIManager.OpenWinDirectly(Id, data: new ParamDataBusFull { ExtendedData0 = march, ExtendedData1 = rehearse });
    }

    public void OnOpen(ParamDataBusFull? data)
    {
        card.March = data?.ExtendedData0 as Action;
        card.Rehearse = data?.ExtendedData1 as Action<LEVEL_CONF>;
        head.Show(Global.userData.Head);
        ILBAUtils.ILBA_StartRoutineOnTarget(this, Appear());
    }

    public void OnDestroyed() => _covered.Reveal();

    protected override void Refresh()
    {
        LanternPart[] road = Below<LanternPart>(lanterns);
        uint last = (uint)road.Length;
        uint won = Math.Min(Road.Won, last);
        uint current = Math.Min(won + 1, last);
        if (won != _won)
            MoveParty(current, road[current - 1], walks: _won != null);
        _won = won;

        foreach (var (index, lantern) in road.Index())
        {
            uint id = (uint)index + 1;
            lantern.Show(TableRow.Get<LEVEL_CONF>(id), isWon: id <= won, isCurrent: id == current, isChosen: id == _chosen);
            lantern.Clicked = id <= current ? () => Choose(id) : lantern.Refuse;
            dots.Child(index).Get<Graphic>()!.IsEnabled = id <= current;
        }
        here.LocalPosition = dots.Child((int)current - 1).LocalPosition;
        foreach (var (index, name) in Below<RegionNamePart>(regionNames).Index())
            name.Show((uint)index + 1, isReached: index < TableRow.Get<LEVEL_CONF>(current).ChapterId);

        litCount.Content = Localized.Of("Road.Lit", won, last);
        card.Show(TableRow.Get<LEVEL_CONF>(_chosen), isCleared: _chosen < current);
    }

    private IEnumerator Appear()
    {
        yield return WaitUntilLoaded();
        whole.Interactable = true;
        yield return whole.TweenAlpha(1, OpenSeconds).Smooth();
        _covered.Hide();
    }

    /// <summary>After the last level the party hops where it stands.</summary>
    private void MoveParty(uint level, LanternPart lantern, bool walks)
    {
        Vector3 place = lantern.sceneObject.Transform.LocalPosition;
        _chosen = level;
        Tween.KillAllOn(party);
        if (walks)
            party.TweenLocalJump(place, HopHeight, count: 2, HopSeconds).OnComplete(lantern.Flare);
        else
            party.LocalPosition = place;
        scroll.Show(place.X, atOnce: !walks);
    }

    private void Choose(uint level)
    {
        if (level == _chosen)
            return;
        _chosen = level;
        Refresh();
        card.Rise();
    }
}
