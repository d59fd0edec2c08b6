using Protocol;

/// <summary>
/// March and the guild's boss. The server owes what a battle has won until it is collected: when the player goes on, and after every
/// login, in case the last battle never came to that.
/// </summary>
public sealed class CampaignPart : Part
{
    public required Button march, guild, road;
    public required LobbyEntry dungeon;

    // From the click until the player has gone on.
    private bool _isAway;

    /// <summary>The client has one field, and the dungeon's own battles and dialogues may open at any moment.</summary>
    private bool IsStageTaken => LobbyModule.IsFighting || dungeon.IsEntered;

    public void OnCreate()
    {
        march.Clicked.Add(March);
        guild.Clicked.Add(FightBoss);
        road.Clicked.Add(() => RoadWindow.Open(March, Rehearse));
    }

    public void OnStart() => CollectLate(null);

    public void OnEnabled()
    {
        EventCenter.AddListener(EventNames.LoginSuccess, CollectLate);
        EventCenter.AddListener(BattleTestWindow.SparringWanted, Spar);
    }

    public void OnDisabled()
    {
        EventCenter.RemoveListener(EventNames.LoginSuccess, CollectLate);
        EventCenter.RemoveListener(BattleTestWindow.SparringWanted, Spar);
    }

    /// <summary>Fights the level at which the party stands.</summary>
    public void March() => Fight<CampaignBossBattleRsp>(new CampaignBossBattleReq(), answer => answer.Data, () => Collect());

    /// <summary>Once the road has opened it takes clicks, even if a battle or the dungeon is still on its way.</summary>
    private void Rehearse(LEVEL_CONF level)
    {
        if (!IsStageTaken)
            RehearsalWindow.Open(level);
    }

    private void FightBoss() => Fight<GuildBossFightRsp>(new GuildBossFightReq(), answer => answer.Record,
        () => ServerRequests.Ask<GuildBossFightConfirmRsp>(new GuildBossFightConfirmReq()));

    private void Spar(object? _) => Fight<FightNpcRsp>(new FightNpcReq(), answer => answer.Data?.ByteAry);

    private void Fight<TAnswer>(IMessage request, Func<TAnswer, byte[]?> recordOf, Action? collect = null) where TAnswer : IMessage
    {
        if (_isAway || IsStageTaken)
            return;

        _isAway = true;
        ServerRequests.Ask<TAnswer>(request, Show, onFailure: () => _isAway = false);

        void Show(TAnswer answer)
        {
            if (!IsStageTaken)
            {
                Battles.Play(recordOf(answer), GoOn);
                return;
            }

            // The player has not waited for a slow server.
            _isAway = false;
            Tip.Show("Battle.Unreadable");
            CollectLate(null);
        }

        void GoOn()
        {
            _isAway = false;
            BgMusicUtils.FadeInOutMusic(LobbyWindow.Music);
            collect?.Invoke();
        }
    }

    private void CollectLate(object? _)
    {
        if (!_isAway)
            Collect(reward => EventCenter.Invoke(PlayerPushes.Received, reward.PrizeDataAry));
    }

    private static void Collect(Action<RewardInfo>? onPaid = null) =>
        ServerRequests.Ask<CampaignConfirmBattleRsp>(new CampaignConfirmBattleReq { IsConfirm = true }, answer =>
        {
            G.S.DataSystem.Set(UserDataKey.chapter_Id, answer.ChapterId);
            G.S.DataSystem.Set(UserDataKey.campaign_Id, answer.CampaignId);
            if (answer.Reward != null)
                onPaid?.Invoke(answer.Reward);
        });
}
