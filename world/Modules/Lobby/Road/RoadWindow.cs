using Engine.Tweening;

/// <summary>The road: a lantern for each level. The party's level can be fought from here, and those behind it rehearsed.</summary>
public sealed class RoadWindow : LivePart
{
    public const string Id = "Windows/Road/UIRoad";

    /// <summary>The lobby shows through for so long.</summary>
    public const float OpenSeconds = 0.2f;

    private const float HopSeconds = 0.8f, HopHeight = 60;

    public required RoadScroll scroll;

    /// <summary>The children of these are in the order of the road.</summary>
    public required Transform lanterns, regionNames, dots;

    /// <summary>The party's marks on the road and on the strip.</summary>
    public required Transform party, here;
    public required HeadImage head;
    public required Text litCount;
    public required LevelCardPart card;

    private readonly CoveredWindows _covered = new(Id, BaseLayout.Layer.Content);

    // Ids of levels, which count from 1 along the road; 0 before it has been shown.
    private uint _current, _chosen;

    protected override string[] Keys => [UserDataKey.campaign_Id];

    public static void Open(Action march)
    {
        if (!UIManagerNew.Instance.IsWinOpened(Id))
            UIManager.OpenWinDirectly(Id, data: new ParamDataBusFull { ExtendedData0 = march });
    }

    public void OnOpen(ParamDataBusFull? data)
    {
        card.March = data?.ExtendedData0 as Action;
        head.Show(Global.userData.Head);
        Tween.After(OpenSeconds, _covered.Hide).Id(this);
    }

    public void OnDestroyed()
    {
        Tween.KillAllOn(this);
        _covered.Reveal();
    }

    protected override void Refresh()
    {
        LanternPart[] road = Below<LanternPart>(lanterns);
        uint current = Math.Clamp(Own.Data<uint>(UserDataKey.campaign_Id), 1, (uint)road.Length);
        if (current != _current)
            MoveParty(current, road[current - 1]);

        foreach (var (index, lantern) in road.Index())
        {
            uint id = (uint)index + 1;
            lantern.Show(Rows.Get<LEVEL_CONF>(id), isReached: id <= current, isCurrent: id == current, isChosen: id == _chosen);
            lantern.Clicked = id <= current ? () => Choose(id) : lantern.Refuse;
            dots.Child(index).Get<Graphic>()!.IsEnabled = id <= current;
        }
        here.LocalPosition = dots.Child((int)current - 1).LocalPosition;
        foreach (var (index, name) in Below<RegionNamePart>(regionNames).Index())
            name.Show((uint)index + 1, isReached: index < Rows.Get<LEVEL_CONF>(current).ChapterId);

        litCount.Content = Words.Of("Road.Lit", current, road.Length);
        card.Show(Rows.Get<LEVEL_CONF>(_chosen), isCleared: _chosen < current);
    }

    private void MoveParty(uint level, LanternPart lantern)
    {
        Vector3 place = lantern.sceneObject.Transform.LocalPosition;
        bool hasWalked = _current != 0;
        _current = level;
        _chosen = level;
        Tween.KillAllOn(party);
        if (hasWalked)
            party.TweenLocalJump(place, HopHeight, count: 2, HopSeconds).OnComplete(lantern.Flare);
        else
            party.LocalPosition = place;
        scroll.Show(place.X, atOnce: !hasWalked);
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
