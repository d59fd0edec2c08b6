/// <summary>The backpack: its stacks in a grid, and the chosen one beside it.</summary>
public sealed class BackpackWindow : LivePart
{
    /// <summary>Empty slots fill up the first screenful.</summary>
    private const int LeastSlots = 24;

    /// <summary>What the tabs show, in their order; none stands for everything.</summary>
    private static readonly ITEM_CATEGORY[] Categories = [ITEM_CATEGORY.None, ITEM_CATEGORY.Normalitem, ITEM_CATEGORY.Equip];

    public required ToggleGroup tabs;
    public required SlotPart slot, picture;
    public required SceneObject detail, nothing;
    public required Text name, owned, description, effect;
    public required Button use;

    private PartList<SlotPart> _slots = null!;
    private ITEM_CATEGORY _category;
    private ulong _chosen;

    protected override string[] Keys => [UserDataKey.serverItemPackage];

    public void OnCreate()
    {
        _slots = new(slot);
        use.Clicked.Add(() => ServerRequests.Ask<BackpackItemUseRsp>(
            new BackpackItemUseReq { Sid = _chosen }, _ => AudioPlayer.Play("UI_reward.ogg")));
        tabs.OnChosen(number =>
        {
            _category = Categories[number];
            Refresh();
        });
    }

    protected override void Refresh()
    {
        ItemBase[] stacks =
        [
            .. Own.Items.Select(item => item.BaseInfo!)
                .Where(stack => _category == ITEM_CATEGORY.None || ItemConfigManager.Instance.ItemType(stack.Id) == _category),
        ];
        ItemBase? chosen = Array.Find(stacks, stack => stack.Sid == _chosen) ?? stacks.FirstOrDefault();
        _chosen = chosen?.Sid ?? 0;
        _slots.Show(Enumerable.Range(0, Math.Max(stacks.Length, LeastSlots)).Select(stacks.ElementAtOrDefault), ShowStack);

        (detail.Active, nothing.Active) = (chosen != null, chosen == null);
        if (chosen != null)
            ShowDetail(Rows.Get<ITEM_CONF>(chosen.Id), chosen.Num);
    }

    private void ShowStack(SlotPart place, ItemBase? stack)
    {
        if (stack == null)
            place.ShowEmpty();
        else
            place.Show(Rows.Get<ITEM_CONF>(stack.Id), count: $"{stack.Num}");
        place.chosen.Active = stack?.Sid == _chosen;
        place.Clicked = () =>
        {
            _chosen = stack?.Sid ?? _chosen;
            Refresh();
        };
    }

    private void ShowDetail(ITEM_CONF item, uint count)
    {
        picture.Show(item);
        name.Content = Words.Of(item.Name);
        owned.Content = Words.Of("Backpack.Owned", count);
        description.Content = Words.Of(item.Desc);
        use.Owner.Active = item.CanUse != 0;
        effect.Content = item.CanUse != 0
            ? $"{Words.Of(Rows.Get<ITEM_CONF>(item.Param1).Name)} +{Utils.FormatNum(item.Param2)}"
            : string.Join('\n', Rows.Get<EQUIP_CONF>(item.Id).Attrs
                .Select(bonus => Words.Of("Backpack.PerLevel", Words.Of(Rows.Get<ATTR_CONF>(bonus.Id).Name), bonus.Value)));
    }
}
