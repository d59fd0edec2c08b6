/*
 * Plays the lobby's requests as the guest "ann" over a raw connection and checks each
 * notification, each answer and what is stored in the end. The constructor logs in anew for each
 * test case, and _start keeps the data of that login as the yardstick for later values. Messages
 * are read strictly in order of arrival, so whatever a step makes the server push must be consumed
 * before the next answer is read. Arrange, Use and Pushes do that reading, and AfterRestart
 * fetches the player again from a restarted server.
 */
using Pbdef;
using Protocol;

namespace World.Tests;

/// <summary>The requests of the lobby's windows, against the packed tables.</summary>
public sealed class LobbyRequestTests : GameServerTest
{
    private const uint Dancer = 10005, Peach = 101, Journal = 103, Casket = 105, Key = 201;

    private readonly RawClient _ann;
    private readonly Pbdef.UserData _start;

    public LobbyRequestTests()
    {
        _ann = Connect();
        _start = _ann.LogIn("ann").UserData!;
    }

    [Fact]
    public void Raising_a_hero_costs_its_price_and_is_news_at_every_fifth_level()
    {
        // Bob has to be online before the raise, or the news would have nobody else to reach.
        RawClient bob = LoggedIn("bob");
        _ann.Send(new HeroUpgradeLevelReq { HeroSid = Hero(_start).BasePartData!.Sid });

        // The reads follow the order of the pushes: experience falls from 860 to 720, gold from
        // 128,400 to 122,800, then come the hero, the news and at last the answer.
        Assert.Equal((ITEM_TYPE.HeroExperience, 860 - 140), NextAmount());
        Assert.Equal((ITEM_TYPE.Gold, 128_400 - 5_600), NextAmount());
        HeroItem raised = Assert.Single(_ann.Notification<HeroDataChangeNotify>().UpdateHeroData!.Heros);
        // Ann receives her own news as well; left unread, it would be taken for the answer.
        _ann.Notification<ChatMessageNotify>();
        Assert.Equal(15u, _ann.Answer<HeroUpgradeLevelRsp>().CurrLevel);
        DbChatMessage news = bob.Notification<ChatMessageNotify>().Msg!;
        Assert.Equal(("News.HeroLevel Hero.Dancer", 15u, _ann.Uid), (news.Message, news.Param1, news.SenderUid));

        Pbdef.UserData saved = AfterRestart();
        // The difference is unsigned, so a loss of power would wrap to a huge number and fail the
        // range check below.
        ulong gain = raised.PowerCache - Hero(_start).PowerCache;
        Assert.InRange(gain, 1u, 1000u);
        Assert.Equal(raised.ToByteArray(), Hero(saved).ToByteArray());
        Assert.Equal(_start.PropertyInfo!.Base!.FightingPower + gain, saved.PropertyInfo!.Base!.FightingPower);
        Assert.Equal(122_800, saved.AssetsValues[(int)ITEM_TYPE.Gold]);
    }

    /// <summary>
    /// The first two cases are one short of the price of 140 and 5,600; the third has plenty of
    /// both, so that only the top level of 60 can refuse it.
    /// </summary>
    [Theory]
    [InlineData(14, 139, 5_600, ErrorCode.EAssetNotEnoughHeroExperience)]
    [InlineData(14, 140, 5_599, ErrorCode.EAssetNotEnoughGold)]
    [InlineData(60, 99_999, 99_999, ErrorCode.EHeroUpLevelReachMax)]
    public void A_refused_raise_takes_nothing(uint level, long incense, long coins, ErrorCode expected)
    {
        Arrange(data => Hero(data).BasePartData!.Level = level, incense, coins);
        AssertCode(expected, _ann.Ask<HeroUpgradeLevelRsp>(new HeroUpgradeLevelReq { HeroSid = Hero(_start).BasePartData!.Sid }).Ret);

        Pbdef.UserData saved = AfterRestart();
        Assert.Equal(
            (level, incense, coins),
            (Hero(saved).BasePartData!.Level, saved.AssetsValues[(int)ITEM_TYPE.HeroExperience], saved.AssetsValues[(int)ITEM_TYPE.Gold]));
    }

    [Fact]
    public void The_heroes_red_point_burns_while_one_can_be_raised()
    {
        Assert.True(IsLit(_start.NewMsgHint!.BoolHints, NEW_MSG_HINT_TYPE.Herolobbyhint));
        // The incense pays for exactly one raise while 94,399 coins remain, so the hint goes out
        // for want of incense alone.
        Arrange(_ => { }, incense: 140, coins: 99_999);
        var afterRaise = Pushes<HeroUpgradeLevelRsp>(new HeroUpgradeLevelReq { HeroSid = Hero(_start).BasePartData!.Sid });
        Assert.False(IsLit(afterRaise.OfType<NewMsgHintInfoNotify>().Single().NewBoolHints, NEW_MSG_HINT_TYPE.Herolobbyhint));
        Assert.True(IsLit(Use(Peach).OfType<NewMsgHintInfoNotify>().Single().NewBoolHints, NEW_MSG_HINT_TYPE.Herolobbyhint));
    }

    [Fact]
    public void An_item_is_used_only_as_often_as_it_is_owned()
    {
        Assert.Equal(3u, Use(Peach).OfType<BackpackDiffChangeNotify>().Single().BackPackUpdateItems.Single().BaseInfo!.Num);
        // The last one of an item is reported by its serial among the removed, not as an entry
        // with a count of zero.
        Assert.Equal([Serial(Casket)], Use(Casket).OfType<BackpackDiffChangeNotify>().Single().BackPackRemoveItems);
        AssertCode(ErrorCode.EBackpackItemDoesNotExist, _ann.Ask<BackpackItemUseRsp>(new BackpackItemUseReq { Sid = Serial(Casket) }).Ret);
        AssertCode(ErrorCode.EInvliadReq, _ann.Ask<BackpackItemUseRsp>(new BackpackItemUseReq { Sid = Serial(Key) }).Ret);

        Pbdef.UserData saved = AfterRestart();
        // The two refused uses may leave no trace: 300 diamonds are gained once, and only the
        // casket's entry is gone.
        Assert.Equal(3_460 + 300, saved.AssetsValues[(int)ITEM_TYPE.Diamond]);
        Assert.Equal(_start.ItemPackage!.Items.Count - 1, saved.ItemPackage!.Items.Count);
    }

    /// <summary>
    /// The first case shows that the journal adds 80, as 19 becomes 99. So 20 makes 100, which is
    /// the price of level 2 with nothing left, and 175 makes 255, which pays 100 and 150 and leaves
    /// 5 at level 3.
    /// </summary>
    [Theory]
    [InlineData(19, 1u, 99)]
    [InlineData(20, 2u, 0)]
    [InlineData(175, 3u, 5)]
    public void Experience_becomes_levels(long before, uint level, long left)
    {
        Arrange(data => data.AssetsValues[(int)ITEM_TYPE.PlayerExperience] = before);
        List<IMessage> pushes = Use(Journal);

        // A jump over two levels is announced once, with the level reached; without a new level
        // there is no announcement.
        Assert.Equal(level == 1 ? [] : [level], pushes.OfType<PlayerLevelUpNotify>().Select(push => push.CurrentLevel));
        Assert.Equal(left, pushes.OfType<AssetUpdateNotify>().Single().UpdateItems.Single().CurrentValue);
        Assert.Equal(level, AfterRestart().PropertyInfo!.Base!.Level);
    }

    [Fact]
    public void The_boards_red_point_goes_out_with_the_last_notice()
    {
        var notices = _ann.Ask<MailGetRsp>(new MailGetReq()).MailList;
        Assert.True(IsLit(_start.NewMsgHint!.BoolHints, NEW_MSG_HINT_TYPE.Mail));
        // While the first notice is unread the hint doesn't change, so reading the others must
        // push nothing.
        foreach (DbMailItem notice in notices.Skip(1))
            Assert.Empty(Pushes<MailReadRsp>(new MailReadReq { Sid = notice.Sid }));

        Restart();
        RawClient again = LoggedIn("ann");
        Assert.Equal([false, true, true], again.Ask<MailGetRsp>(new MailGetReq()).MailList.Select(notice => notice.Readed));
        // The serial from before the restart must still name the same notice.
        again.Send(new MailReadReq { Sid = notices[0].Sid });
        Assert.False(IsLit(again.Notification<NewMsgHintInfoNotify>().NewBoolHints, NEW_MSG_HINT_TYPE.Mail));
    }

    /// <summary>
    /// "Fifteen letters" is 15 characters long. The name with the extra spaces and small letters
    /// counts as Ann's own, so spacing and case don't make a name different. The last two are
    /// refused as taken although no player chose them in this test.
    /// </summary>
    [Theory]
    [InlineData("  ", ErrorCode.EPropertyNameEmpty)]
    [InlineData("<b>Bob</b>", ErrorCode.EPropertyNameErr)]
    [InlineData("Bob\nthe Bold", ErrorCode.EPropertyNameErr)]
    [InlineData("Fifteen letters", ErrorCode.EPropertyNameErr)]
    [InlineData(" 沈星遥   ann", ErrorCode.EPropertyNameRepeat)]
    [InlineData("wanderer 10003", ErrorCode.EPropertyNameRepeat)]
    [InlineData("行者 10003", ErrorCode.EPropertyNameRepeat)]
    public void A_name_is_plain_short_and_nobody_elses(string name, ErrorCode expected)
    {
        var pushed = Pushes<PropertyChangeNameRsp>(new PropertyChangeNameReq { NewName = "沈星遥 Ann" }).OfType<UserDataChangeNotify>();
        Assert.Equal("沈星遥 Ann", pushed.Single().Data!.PropertyInfo!.Base!.Name);
        AssertCode(expected, LoggedIn("bob").Ask<PropertyChangeNameRsp>(new PropertyChangeNameReq { NewName = name }).Ret);
    }

    private static HeroItem Hero(Pbdef.UserData data) => data.HeroInfo!.Heros.Single(hero => hero.BasePartData!.Hid == Dancer);

    /// <summary>
    /// The hint's number is the position of its bit: for number 3, hints of 8 shift down to 1,
    /// which is lit. Numbers must stay below 64, since a larger shift would wrap around.
    /// </summary>
    private static bool IsLit(ulong hints, NEW_MSG_HINT_TYPE hint) => (hints >> (int)hint & 1) == 1;

    /// <summary>
    /// Looks in the data of the first login, so it still gives the serial of an item that has been
    /// used up since.
    /// </summary>
    private ulong Serial(uint itemId) => _start.ItemPackage!.Items.Single(item => item.BaseInfo!.Id == itemId).BaseInfo!.Sid;

    private List<IMessage> Use(uint itemId) => Pushes<BackpackItemUseRsp>(new BackpackItemUseReq { Sid = Serial(itemId) });

    /// <summary>What arrives before the answer.</summary>
    private List<IMessage> Pushes<TAnswer>(IMessage request)
    {
        _ann.Send(request);
        List<IMessage> pushes = [];
        // The pattern binds any message and ends the loop at the first of the answer's type. That
        // answer is dropped without a look at its code, so a refusal shows only in the missing
        // pushes.
        while (_ann.Receive().Message is var message and not TAnswer)
            pushes.Add(message);
        return pushes;
    }

    /// <summary>
    /// Fails unless the very next message is an asset update with a single entry; the value is the
    /// new total, not the change.
    /// </summary>
    private (ITEM_TYPE, long) NextAmount()
    {
        AssetUpdateItem update = Assert.Single(_ann.Notification<AssetUpdateNotify>().UpdateItems);
        return ((ITEM_TYPE)update.Type, update.CurrentValue);
    }

    private void Arrange(Action<Pbdef.UserData> change, long incense = 1_000, long coins = 100_000)
    {
        Server.Change(_ann.Uid, data =>
        {
            (data.AssetsValues[(int)ITEM_TYPE.HeroExperience], data.AssetsValues[(int)ITEM_TYPE.Gold]) = (incense, coins);
            // Runs after the two amounts are set, so a test's own change has the last word.
            change(data);
        });
        // The change is pushed to the player, and unread it would stand in the way of the next
        // answer.
        _ann.Notification<UserDataChangeNotify>();
    }

    private Pbdef.UserData AfterRestart()
    {
        Restart();
        return Connect().LogIn("ann").UserData!;
    }
}
