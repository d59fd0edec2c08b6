/// <summary>A hero on the drum, with name, stars, gear and power.</summary>
public sealed class HeroStagePart : Part
{
    private const float UnlitStar = 0.22f, GainRise = 46;

    /// <summary>What is worn in the slots, in their order. The slot that is left over stays locked.</summary>
    private static readonly ITEM_TYPE[] Worn =
        [ITEM_TYPE.EquipWeapon, ITEM_TYPE.EquipHelmet, ITEM_TYPE.EquipArmor, ITEM_TYPE.EquipBoots, ITEM_TYPE.GodEquip];

    public required RoleWarrior figure;
    public required Text name, power, gain;
    public required Image tribe, profession;
    public required RewardPart reward;
    public required Transform stars, gear;

    private Counter? _power;
    /// <summary>
    /// The serial and power of the last hero shown. Show measures the next gain against them, so
    /// they belong together: a power alone could come from another hero.
    /// </summary>
    private (ulong Serial, ulong Power) _shown;

    public void OnCreate()
    {
        BattleDataSystemUtils.PreLoadHeroActionSoundConf();
        figure.AddClickEvent(PointerEventKind.Click, () => figure.PlayAnimation("attack", loop: false));
    }

    public void Show(HeroItem hero, HERONEW_CONF row)
    {
        figure.SetUpRoleNotEffects(row, isFlip: false, scaleFactor: 1, hero.BasePartData!.StarLevel, "appear", playActionSound: true);
        name.Content = Localized.Of(row.Name);
        (_power ??= new(power, Localized.Number)).Show((long)hero.PowerCache, hero.BasePartData!.Sid);
        tribe.Show(TableRow.Get<TRIBE_CONF>(row.Tribe).Icon);
        profession.Show($"ArtRes/Icons/profession-{row.Profession}");
        // A star level of 3 lights the stars at index 0 to 2. Inactive ones are fetched too, so
        // the index does not depend on what is visible.
        foreach (var (index, star) in stars.GetAllBelow<Image>(inactive: true).Index())
            star.Color = Color.White.WithAlpha(index < hero.BasePartData!.StarLevel ? 1 : UnlitStar);
        // Zip ends with the shorter side, so a slot beyond the listed types gets neither content
        // nor a click handler here. A type missing from the hero's equipment comes out as null and
        // empties its slot.
        foreach (var (slot, type) in Below<SlotPart>(gear).Zip(Worn))
            ShowGear(slot, hero.HeroEquip?.HeroEquipment.GetValueOrDefault((uint)type));

        // Only the same hero with more power than before has gained: 1200 and then 1350 writes
        // 150. Choosing a stronger hero writes nothing, and the comparison also keeps the unsigned
        // subtraction from wrapping.
        if (hero.BasePartData!.Sid == _shown.Serial && hero.PowerCache > _shown.Power)
            gain.Content = Localized.Of("Heroes.Gained", hero.PowerCache - _shown.Power);
        // Has to come after the comparison above, or no gain would ever be found.
        _shown = (hero.BasePartData.Sid, hero.PowerCache);
    }

    /// <summary>The hero has risen: a pose, a flare of the lamp, and the gain in power floats up.</summary>
    public void Celebrate()
    {
        figure.PlayAnimation("skill_2", loop: false);
        reward.Play();
        // Nothing is reckoned here: what rises is the text that Show wrote at the last gain, so
        // the new power must have been shown before.
        RewardPart.Lift(gain, Vector2.Zero, GainRise);
    }

    /// <summary>
    /// Both branches assign Clicked, because the same slot serves one hero after another and would
    /// otherwise still tell of the earlier one's gear.
    /// </summary>
    private static void ShowGear(SlotPart slot, ItemPackageItemEquipInfo? piece)
    {
        if (piece == null)
        {
            slot.ShowEmpty();
            slot.Clicked = () => Tip.Show("Heroes.NothingWorn");
            return;
        }

        var item = TableRow.Get<ITEM_CONF>(piece.Id);
        slot.Show(item, level: $"{piece.Level}");
        slot.Clicked = () => Tip.Show("Heroes.Worn", Localized.Of(item.Name), Localized.Of(item.Desc));
    }
}
