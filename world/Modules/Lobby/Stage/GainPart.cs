/// <summary>One thing that has come out of the chest, with its amount.</summary>
public sealed class GainPart : Part
{
    public required Image icon;
    public required Text amount;

    public void Show(RewardData prize)
    {
        icon.Show(TableRow.Get<ITEM_CONF>((uint)prize.Data1).Icon);
        amount.Content = $"+{Localized.Amount(prize.Data2)}";
    }
}
