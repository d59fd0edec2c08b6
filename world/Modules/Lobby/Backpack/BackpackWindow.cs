/// <summary>The backpack: its stacks in a grid, and the chosen one beside it.</summary>
public sealed class BackpackWindow : LivePart
{
    /// <summary>Empty slots fill up the first screenful.</summary>
    private const int LeastSlots = 24;

    /// <summary>What the tabs show, in their order; none stands for everything.</summary>
    private static readonly ITEM_CATEGORY[] Categories = [ITEM_CATEGORY.None, ITEM_CATEGORY.Normalitem, ITEM_CATEGORY.Equip];

    public required TabGroup tabs;
    public required TidalGridListControl grid;
    public required SlotPart picture;
    public required SceneObject detail;
    public required NoMessageWrapper nothing;
    public required Text name, owned, description, effect;
    public required Button use;
    public required RewardPart reward;

    private ITEM_CATEGORY _category;
    private ItemBase? _chosen;

    protected override string[] Keys => [UserDataKey.serverItemPackage];

    public void OnCreate()
    {
        grid.FlushData();
        use.Clicked.Add(Use);
        tabs.onChanged = number =>
        {
            _category = Categories[number];
            _chosen = null;
            Refresh();
            grid.scroller.ScrollPosition = 0;
        };
    }

    /// <param name="data">May name a currency: <c>uInt0</c> is its type. The window then begins with an item that turns into it.</param>
    public void OnOpen(ParamDataBusFull? data)
    {
        if (data is not { uInt0: not 0 and var currency })
            return;

        // Another tab may be open, which has no such item.
        tabs.SelectedIndex = 0;

        // Where none is left, an empty stack tells what to look for.
        _chosen = PlayerData.Items.Select(item => item.BaseInfo!).FirstOrDefault(stack => Gives(TableRow.Get<ITEM_CONF>(stack.Id)))
            ?? TableRow.All<ITEM_CONF>().Where(Gives).Select(item => new ItemBase { Id = item.Id }).FirstOrDefault();
        Refresh();

        bool Gives(ITEM_CONF item) => item.CanUse != 0 && item.Param1 == currency;
    }

    protected override void Refresh()
    {
        ItemBase[] stacks =
        [
            .. PlayerData.Items.Select(item => item.BaseInfo!)
                .Where(stack => _category == ITEM_CATEGORY.None || ItemConfigManager.Instance.ItemType(stack.Id) == _category),
        ];
        _chosen ??= stacks.FirstOrDefault();
        grid.CleanData();
        for (int first = 0; first < Math.Max(stacks.Length, LeastSlots); first += grid.gridCount)
            grid.AddData(stacks.Skip(first).Take(grid.gridCount).ToArray(), ShowRow);

        grid.scroller.ReloadTest();

        // What is used up stays chosen: a click too many must not use whatever comes next.
        detail.Active = _chosen != null;
        nothing.ShowIf(_chosen == null);
        if (_chosen != null)
            ShowDetail(TableRow.Get<ITEM_CONF>(_chosen.Id), Array.Find(stacks, IsChosen)?.Num ?? 0);
    }

    private bool IsChosen(ItemBase? stack) => stack != null && stack.Sid == _chosen?.Sid;

    private void Use() => ServerRequests.Ask<BackpackItemUseRsp>(new BackpackItemUseReq { Sid = _chosen!.Sid }, _ =>
    {
        if (sceneObject != null)
            reward.Play();
    });

    private void ShowRow(TidalGridCell row)
    {
        foreach (var (column, slot) in row.tidalTempletes.Index())
            ShowStack(On<SlotPart>(slot.Owner), ((ItemBase[])row.data!).ElementAtOrDefault(column));
    }

    private void ShowStack(SlotPart place, ItemBase? stack)
    {
        if (stack == null)
            place.ShowEmpty();
        else
            place.Show(TableRow.Get<ITEM_CONF>(stack.Id), count: $"{stack.Num}");
        place.chosen.Active = IsChosen(stack);
        place.Clicked = () =>
        {
            _chosen = stack ?? _chosen;
            Refresh();
        };
    }

    private void ShowDetail(ITEM_CONF item, uint count)
    {
        picture.Show(item);
        name.Content = Localized.Of(item.Name);
        owned.Content = Localized.Of("Backpack.Owned", count);
        description.Content = Localized.Of(item.Desc);
        use.Owner.Active = item.CanUse != 0;
        use.Interactable = count > 0;
        effect.Content = item.CanUse != 0
            ? $"{Localized.Of(TableRow.Get<ITEM_CONF>(item.Param1).Name)} +{Utils.FormatNum(item.Param2)}"
            : string.Join('\n', TableRow.Get<EQUIP_CONF>(item.Id).Attrs
                .Select(bonus => Localized.Of("Backpack.PerLevel", Localized.Of(TableRow.Get<ATTR_CONF>(bonus.Id).Name), bonus.Value)));
    }
}
