/// <summary>One attribute of a hero. Its bar compares it with the best of the player's heroes.</summary>
public sealed class AttributePart : Part
{
    public required Image icon;
    public required Text name, value, fromGear;
    public required UIFillSlicedImage share;

    private Counter? _value;

    public void Show(HeroItem hero, uint id)
    {
        var row = TableRow.Get<ATTR_CONF>(id);
        // A piece adds its bonus times its own level: a bonus of 5 on a piece of level 3 counts
        // 15. Without HeroEquip the chain is null and becomes 0.
        long gear = hero.HeroEquip?.HeroEquipment.Values
            .Sum(piece => TableRow.Get<EQUIP_CONF>(piece.Id).Attrs
                .Where(bonus => bonus.Id == id)
                .Sum(bonus => bonus.Value * piece.Level)) ?? 0;
        icon.Show(row.Icon);
        name.Content = Localized.Of(row.Name);
        (_value ??= new(value, Localized.Number)).Show(hero.Attribute[id], hero.BasePartData!.Sid);
        fromGear.Content = gear == 0 ? "" : Localized.Of("Heroes.FromGear", Utils.FormatNum(gear));
        // A hero who lacks the attribute counts as 0, and the floor of 1 avoids a division by
        // zero. 300 against a best of 400 fills 0.75.
        share.sliceFillAmount = hero.Attribute[id] / Math.Max(PlayerData.Heroes.Max(own => own.Attribute.GetValueOrDefault(id)), 1f);
    }
}
