/// <summary>The three charms of the shrine whose spot <c>uInt0</c> names. It closes with the chosen charm's index and gift.</summary>
public sealed class ShrineWindow : Part
{
    /// <summary>Its children are buttons, each with a slot and a label.</summary>
    public required Transform charms;

    public void OnOpen(ParamDataBusFull data)
    {
        var spot = TableRow.Get<DUNGEON_MECHANISM_CONF>(data.uInt0);
        foreach (var (index, id) in ((uint[])[spot.Param1, spot.Param2, spot.Param3]).Index())
        {
            var gift = TableRow.Get<DUNGEON_REWARD_CONF>(id);
            RewardItem prize = gift.Reward.FirstOrDefault() ?? new();
            var item = TableRow.Get<ITEM_CONF>(prize.Data1);
            Transform charm = charms.Child(index);
            On<SlotPart>(charm.FindChild("Slot")!.Owner).Show(item, Localized.Amount(prize.Data2));
            charm.FindChild("Label")!.Get<Text>()!.Content = Localized.Of(item.Name);
            charm.Get<Button>()!.Clicked.Add(() => Take(index, gift));
        }
    }

    private void Take(int index, DUNGEON_REWARD_CONF gift)
    {
        if (sceneObject.Get<UIWin>() is { IsOpened: true } window)
            window.Close((index, gift));
    }
}
