/// <summary>The player's card in the lobby's corner.</summary>
public sealed class ProfilePart : LivePart
{
    public required HeadImage head;
    public required EllipsisOnOverflowText name;
    public required Text vip, power, level;
    public required UIFillSlicedImage experience;

    private Counter? _power;

    protected override string[] Keys =>
        [UserDataKey.head, UserDataKey.name, UserDataKey.vipInfo, UserDataKey.fighting_power, UserDataKey.lv, UserDataKey.player_exp];

    protected override void Refresh()
    {
        UserData player = Global.userData;
        head.Show(player.Head);
        name.text = player.Nick_name ?? "";
        // Missing VIP data counts as rank 0, which hides the label's whole parent below, not just
        // its text.
        long rank = PlayerData.Data<UserVipData>(UserDataKey.vipInfo)?.VipLevel ?? 0;
        vip.Content = $"VIP {rank}";
        vip.Transform.Parent!.Owner.Active = rank > 0;
        (_power ??= new(power, Localized.Number)).Show(PlayerData.Data<uint>(UserDataKey.fighting_power));
        level.Content = Localized.Level(player.Level);

        // At least 1, so that the division below never meets a zero from the table.
        float needed = Math.Max(TableRow.Get<PLAYER_CONF>(player.Level).UpgradeNeedExp, 1);
        // The bar is a share from 0 to 1: 150 of 200 gives 0.75, and 250 of 200 stays at 1.
        experience.sliceFillAmount = Math.Min(PlayerData.Amount(ITEM_TYPE.PlayerExperience) / needed, 1);
    }
}
