/// <summary>One currency of a price: how much is asked, and how much the player has.</summary>
public sealed class PricePart : Part
{
    public required SlotPart slot;
    public required Text name, owned;

    private Counter? _owned;

    public void Show(DeductItem price)
    {
        var currency = TableRow.Get<ITEM_CONF>(price.Data1);
        long amount = PlayerData.Amount((ITEM_TYPE)price.Data1);
        string asked = Localized.Amount(price.Data2);
        slot.Show(currency, count: amount < price.Data2 ? $"<color=#FF8A66>{asked}</color>" : asked);
        name.Content = Localized.Of(currency.Name);
        (_owned ??= new(owned, left => Localized.Of("Heroes.Owned", Localized.Amount(left)))).Show(amount, currency.Id);
    }
}
