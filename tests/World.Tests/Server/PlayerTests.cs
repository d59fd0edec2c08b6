/*
 * Checks how the server keeps, identifies and drops its players, by talking to it through raw
 * clients and by looking at the files in its folder. Restart separates what was stored from what
 * was only in memory. Many tests take the single file in the folder for that of the one player who
 * has logged in so far, so a second login has to come after that lookup. A second player is often
 * logged in after a restart to see that an existing number isn't given out again.
 */
using Pbdef;
using Protocol;

namespace World.Tests;

public sealed class PlayerTests : GameServerTest
{
    /// <summary>
    /// Lists the folder anew at each access, so it shows the files of that moment.
    /// </summary>
    private string[] Files => Directory.GetFiles(Folder, "*", SearchOption.AllDirectories);

    [Fact]
    public void Answers_every_known_request()
    {
        RawClient client = LoggedIn("ann");
        // Takes in the whole enumeration and the numbers 7900001 to 7900099; those that neither
        // mapper knows are skipped below.
        uint[] commands = [.. Enum.GetValues<CmdId>().Select(id => (uint)id), .. Enumerable.Range(7900001, 99).Select(id => (uint)id)];
        List<string> refused = [];
        int answered = 0;
        foreach (uint command in commands)
        {
            Type? request = PbMsgToCmdIdMapper.GetSendMsgType(command) ?? ScriptCommands.GetSendMsgType(command);
            if (request == null || request == typeof(TestReq))
                continue;
            // An empty body is a valid message with all fields at their defaults, so each handler
            // has to cope with missing values.
            client.Send(command, []);

            // What a request changes is pushed before its answer.
            (uint answeredCommand, uint seq, IMessage answer) = client.Receive();
            // Pushes carry the sequence 0 and answers that of their request.
            while (seq == 0)
                (answeredCommand, seq, answer) = client.Receive();
            Assert.Equal(command, answeredCommand);
            answered++;
            // An answer type without a Ret member yields null, which converts to 0 and counts as a
            // success.
            if (Convert.ToInt64(MessageType.Of(answer.GetType()).FindMember("Ret")?.GetValue(answer)) != 0)
                refused.Add(request.Name);
        }

        // Guards against a loop that passes because it skipped nearly everything.
        Assert.True(answered > 500);
        // These refuse a request of mere defaults. A handler that starts or stops doing so changes
        // this list, which is kept in ordinal order.
        Assert.Equal(
            [
                "BackpackItemUseReq", "ChatGetHistoryMessageReq", "ChatReq", "CrossChatChangeRoomReq", "HeroUpgradeLevelReq", "LoginReq",
                "MailReadReq", "MailSendReq", "PropertyChangeNameReq", "QuicklyLoginReq", "RegisterReq",
                "ReproduceBattleRecordDataReq", "SendValidationCodeReq", "TestFightWithHeroIdReq", "UserDungeonChoiseRelicReq",
                "UserDungeonClientExtraDataChangeReq", "UserDungeonCommonSplotReq", "UserDungeonDoResetReq", "UserDungeonHeroAttrChangeReq",
                "UserDungeonItemDetailReq", "UserDungeonSplotBattleSpecialReq", "UserDungeonSplotTakeRewardReq",
            ],
            refused.Order(StringComparer.Ordinal));
        Assert.Empty(Log);
    }

    [Fact]
    public void Believes_no_claimed_identity()
    {
        RawClient ann = LoggedIn("ann"), bob = LoggedIn("bob"), stranger = Connect();
        ulong bobsUid = bob.Uid;
        // Only the headers lie from here on; the server has to go by the login made on each link.
        stranger.Uid = bob.Uid = ann.Uid;

        AssertCode(ErrorCode.EDoesNotLogin, stranger.Ask<ReLoginRsp>(new ReLoginReq()).Ret);
        AssertCode(ErrorCode.EDoesNotLogin, stranger.Ask<ChatInitRsp>(new ChatInitReq()).Ret);
        var unverified = new LoginPlatformData { LoginPlatform = LoginPlatform.MobilePhone, PhoneNumber = "1" };
        AssertCode(ErrorCode.EAccountVerifyFailed, stranger.Ask<LoginRsp>(new LoginReq { LoginPlatformData = unverified }).Ret);
        // The sender is Bob although his header claims Ann's number.
        Assert.Equal(bobsUid, bob.Ask<ChatRsp>(new ChatReq { ChannelType = 1, Message = "Hello" }).NewMsg!.SenderUid);
    }

    [Fact]
    public void Keeps_players_across_a_restart_and_their_secrets_nowhere()
    {
        // The secret has the form of a path, so using it in a file name would show in where the
        // file lands as well as in what it is called.
        const string Secret = "../guest-secret";
        RawClient client = Connect();
        Assert.True(client.LogIn(Secret).UserData!.IsNewUsr);
        Server.Change(client.Uid, data => data.SkipGuide = 7);
        byte[] pushed = client.Notification<UserDataChangeNotify>().Data!.ToByteArray();

        string file = Assert.Single(Files);
        // The player is stored as the plain bytes of the message that was pushed.
        Assert.Equal(pushed, File.ReadAllBytes(file));
        Assert.DoesNotContain("guest-secret", file + File.ReadAllText(file));

        Restart();
        // Bob comes first, so he would be given the number if the restarted server had forgotten
        // it.
        Assert.NotEqual(client.Uid, LoggedIn("bob").Uid);
        Pbdef.UserData again = Connect().LogIn(Secret).UserData!;
        Assert.Equal((client.Uid, 7u, false), (again.BaseInfo!.Uid, again.SkipGuide, again.IsNewUsr));
    }

    /// <summary>
    /// An empty file is the harder case, because zero bytes parse as a valid message of defaults; 9
    /// bytes are the mere beginning of the data.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    public void Leaves_a_damaged_file_alone(int length)
    {
        ulong uid = LoggedIn("ann").Uid;
        string file = Assert.Single(Files);
        byte[] damaged = File.ReadAllBytes(file)[..length];
        File.WriteAllBytes(file, damaged);

        Restart();
        // The login must fail rather than start a new player, which would overwrite what may still
        // be rescued.
        AssertCode(ErrorCode.EGetUserinfoNil, Connect().LogIn("ann").Ret);
        Assert.NotEqual(uid, LoggedIn("bob").Uid);
        Assert.Equal(damaged, File.ReadAllBytes(file));
        Assert.NotEmpty(Log);
        Assert.All(Log, line => Assert.Contains(file, line));
    }

    [Fact]
    public void A_file_that_was_in_use_at_the_start_is_read_at_the_login()
    {
        ulong uid = LoggedIn("ann").Uid;
        // The lock lasts just as long as the restart, so the server can't open the file then but
        // can at the login.
        using (new FileStream(Assert.Single(Files), FileMode.Open, FileAccess.Read, FileShare.None))
            Restart();

        Assert.Equal(uid, LoggedIn("ann").Uid);
    }

    [Fact]
    public void A_backup_takes_neither_the_place_of_its_player_nor_gives_the_number_away()
    {
        ulong uid = LoggedIn("ann").Uid;
        string file = Assert.Single(Files), name = Path.GetFileNameWithoutExtension(file);
        // The two states differ in SkipGuide, so a 7 after the restart proves that the player's
        // own file was read and not a copy.
        byte[] before = File.ReadAllBytes(file);
        Server.Change(uid, data => data.SkipGuide = 7);
        byte[] now = File.ReadAllBytes(file);

        // Files are listed in any order, on some systems in that of their making, so the player's own comes among many copies.
        File.Delete(file);
        IEnumerable<int> numbers = Enumerable.Range(2, 9);
        // Eleven copies are written before the player's own file and nine after it, so neither
        // taking the first nor the last file found would pass reliably.
        string[] copies = [$"{name} - Copy", $"Copy of {name}", .. numbers.Select(number => $"{name} (copy {number})")];
        foreach (string made in (string[])[.. copies, name, .. numbers.Select(number => $"{name}.old{number}")])
            File.WriteAllBytes(file.Replace(name, made), made == name ? now : before);
        Restart();
        Assert.Equal(7u, Connect().LogIn("ann").UserData!.SkipGuide);

        // With only copies left, Ann's number still has to count as taken.
        File.Delete(file);
        Restart();
        Assert.NotEqual(uid, LoggedIn("bob").Uid);
    }

    /// <summary>
    /// The handler changes the player and pushes before it fails or succeeds, so a failure has both
    /// a change and a push to take back.
    /// </summary>
    [Theory]
    [InlineData("nothing", 1u, ErrorCode.ESuccess)]
    [InlineData("handler", 0u, ErrorCode.ESystemError)]
    [InlineData("disk", 0u, ErrorCode.EMysqlSaveErr)]
    public void A_request_takes_effect_wholly_or_not_at_all(string failing, uint expected, ErrorCode code)
    {
        Server.Requests.Handle<DeviceInfoReq>((context, _) =>
        {
            context.Player.Data.SkipGuide = 1;
            context.Push(new SystemMessageNotify());
            return failing == "handler" ? throw new InvalidOperationException() : context.Succeed();
        });
        RawClient client = LoggedIn("ann");
        string file = Assert.Single(Files);
        // A directory of this name keeps a file from being created there, which makes the save
        // fail.
        if (failing == "disk")
            Directory.CreateDirectory(file + ".new");

        client.Send(new DeviceInfoReq());
        // In the failing cases the push must not arrive at all: the answer is expected as the very
        // next message.
        if (expected == 1)
            client.Notification<SystemMessageNotify>();
        AssertCode(code, client.Answer<DeviceInfoRsp>().Ret);

        // The file and the player in memory are checked separately, as either could keep half of a
        // failed request.
        Assert.Equal(expected, Pbdef.UserData.Parser.ParseFrom(File.ReadAllBytes(file)).SkipGuide);
        Server.Change(client.Uid, data => Assert.Equal(expected, data.SkipGuide));
    }

    [Fact]
    public void A_second_login_throws_the_first_out()
    {
        RawClient first = LoggedIn("ann"), second = LoggedIn("ann");
        Assert.Equal(1, first.Notification<SystemOfflineNotify>().Type);
        // The clock is moved by hand, so the two seconds pass without waiting.
        Clock.Advance(TimeSpan.FromSeconds(2));
        first.AssertHungUp();

        Server.Kick(second.Uid, "Go to bed");
        Assert.Equal("Go to bed", second.Notification<BeKickOutNotify>().AdditionalMessage);
        // Nobody is reachable under the number after the kick, which the push reports by returning
        // false.
        Assert.False(Server.Push(second.Uid, new SystemMessageNotify()));
    }

    [Fact]
    public void A_link_may_change_its_player()
    {
        RawClient client = LoggedIn("ann");
        ulong ann = client.Uid;
        // The same link now belongs to Bob, and Ann's number must lose it.
        client.LogIn("bob");
        Assert.False(Server.Push(ann, new SystemMessageNotify()));

        // Ann's login on another link must not throw out this one, which was hers before. LogIn
        // has set client.Uid to Bob's number, so the push below goes to him.
        LoggedIn("ann");
        Assert.True(Server.Push(client.Uid, new SystemMessageNotify { Message = "Still here" }));
        Assert.Equal("Still here", client.Notification<SystemMessageNotify>().Message);
    }

    [Fact]
    public void Nobody_enters_during_maintenance()
    {
        Server.Entrance.VersionAnswer = new CheckUpdateRsp { ServerMaintain = 1 };
        RawClient client = Connect();
        Assert.Equal(1u, client.Ask<CheckUpdateRsp>(new CheckUpdateReq()).ServerMaintain);
        AssertCode(ErrorCode.EServerStateNotNoamal, client.LogIn("ann").Ret);
    }
}
