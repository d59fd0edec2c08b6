/*
 * Tests the chat link that GNetworkManager keeps beside the game link, against a server with one
 * port for each. Join logs a player in at the game, asks for a chat server and connects to it. The
 * tests then cut the link, refuse connects or replace the server's CrossChatLoginReq handler. They
 * judge the outcome by the logins and connections the server saw, by the result callbacks and by
 * whether a message still gets through.
 */
using glib;
using Pbdef;
using Velquin.Server;

namespace Client.Tests;

public sealed class CrossChatTests : LinkTest
{
    /// <summary>
    /// Read afresh at each use, and covers the logins of both players in order of arrival. The
    /// login made by Join carries 0, the one that follows a cut link carries 1.
    /// </summary>
    private IEnumerable<uint> LoginFlags => Calls<CrossChatLoginReq>().Select(context => ((CrossChatLoginReq)context.Request).Flag);

    [Fact]
    public void Two_players_talk_on_the_second_link_also_after_it_was_dropped()
    {
        // A second manager in the same process plays the other player.
        var other = new GNetworkManager();
        Join(other, "second");
        List<string> heard = Join(Network);
        List<object?> busy = Hear(EventNames.CrossChatNetworkBuzyStateChanged);
        Assert.Equal(0, Say(other, "hello"));
        Await(() => heard.Count == 1);

        // Taken off the chat first, so that the cut hits one player only and adds a single login
        // with flag 1.
        other.DestroyCrossChatServer();
        CutChatLink();
        Run(3);
        Assert.Equal([true, false], busy);
        Assert.Equal([0u, 0u, 1u], LoginFlags);

        Join(other, "second");
        Say(other, "again");
        Await(() => heard.Count == 2);
        Assert.Equal(["hello", "again"], heard);
        Assert.All(Calls<ChatReq>(), context => Assert.Same(Server.Chat, context.Port));
    }

    [Fact]
    public void A_refusal_is_never_taken_for_a_server()
    {
        Join(Network);
        int refusals = 2;
        Server.Requests.Handle<CrossChatLoginReq>((context, _) =>
            refusals-- > 0 ? context.Refuse(ErrorCode.EUnknown) : Naming(Server.Chat, 7));
        List<bool> results = [];

        Network.CrossChatReinitialize(results.Add, false);

        Assert.InRange(SecondsRunUntil(() => results.Count > 0), 2, 3);
        Assert.Equal([true], results);
        Assert.Equal(7u, G.S.DataSystem.Get("CrossChatCurrentRoomId"));
    }

    [Fact]
    public void A_relogin_that_names_another_server_moves_there()
    {
        Join(Network);
        // The game port is named as chat server while the old one stays reachable, so only the new
        // answer can be the reason for moving.
        Server.Requests.Handle<CrossChatLoginReq>((_, _) => Naming(Server.Game, 2));

        CutChatLink();
        Run(5);

        Await(() => Server.Chat.OpenConnections == 0);
        Assert.Same(Server.Game, Calls<CrossChatOnlineReq>()[^1].Port);
    }

    [Fact]
    public void Chat_servers_that_take_turns_do_not_keep_the_client_moving()
    {
        Join(Network);
        int invitations = 0;
        // Odd invitations name the game port, even ones the chat port. If moving itself led to
        // another login, the client would swing between them; one invitation in 60 seconds shows
        // that it settles.
        Server.Requests.Handle<CrossChatLoginReq>((_, _) => Naming(++invitations % 2 == 0 ? Server.Chat : Server.Game, 2));

        CutChatLink();
        Run(60);

        Assert.Equal(1, invitations);
        Assert.Same(Server.Game, Calls<CrossChatOnlineReq>()[^1].Port);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void A_chat_server_that_a_script_has_chosen_is_kept_also_when_the_link_was_cut_before(int secondsDown)
    {
        Join(Network);
        List<object?> busy = Hear(EventNames.CrossChatNetworkBuzyStateChanged);
        CutChatLink();
        // Lets the login caused by the cut finish before the script chooses. The flags then show
        // that the choice itself asked for no further login.
        Run(5);
        List<bool> results = [];

        // With 10 seconds the chosen server refuses at first, and the client must keep trying it
        // instead of returning to the old one.
        Server.Game.Refuse(TimeSpan.FromSeconds(secondsDown));
        Network.CrossChatChangeConnection(Port.Host, (uint)Server.Game.Number, results.Add);
        Run(60);

        Assert.Equal([true], results);
        Assert.Equal([0u, 1u], LoginFlags);
        Assert.Same(Server.Game, Calls<CrossChatOnlineReq>()[^1].Port);
        Assert.Equal(false, busy[^1]);
    }

    [Fact]
    public void Only_a_forced_demand_is_obeyed_within_five_seconds_of_the_last()
    {
        Join(Network);
        // Takes the first demand beyond five seconds from the login. The cases then follow about
        // two seconds apart, so the third is obeyed only because it is forced.
        Run(6);
        int demands = 0;
        Network.AddCrossChatMsgListener((uint)CmdId.CCrossChatNeedRelogin, _ => demands++);

        foreach ((bool forced, int obeyed) in new[] { (false, 1), (false, 0), (true, 1) })
        {
            demands = 0;
            Server.ChatRooms.DemandRelogin(forced);
            Await(() => demands == 1);
            Run(2);
            Assert.Equal(obeyed, TakeErrors("OnCrossChatNeedRelogin"));
        }

        // One connection from Join and one for each of the two demands obeyed.
        Assert.Equal(3, Server.Chat.AcceptedConnections);
        Assert.Equal(0, Say(Network, "still here"));
    }

    [Fact]
    public void A_player_whose_invitation_has_run_out_is_asked_once_to_get_another_and_can_talk()
    {
        // By the time the port accepts connects again, the invitation from the first login no
        // longer holds. The second login carries flag 0, unlike the one after a cut.
        Server.Chat.Refuse(TimeSpan.FromSeconds(31));
        Join(Network);
        Run(20);

        Assert.Equal(1, TakeErrors("OnCrossChatNeedRelogin"));
        Assert.Equal([0u, 0u], LoginFlags);
        Assert.Equal(0, Say(Network, "at last"));
    }

    [Fact]
    public void After_a_reconnect_by_hand_the_player_can_talk_again()
    {
        Join(Network);
        List<bool> results = [];

        Network.CrossChatReconnect(results.Add);
        // Two accepted but one open means that the old connection is gone and not merely joined by
        // a new one.
        Await(() => Server.Chat is { AcceptedConnections: 2, OpenConnections: 1 });
        Run(2);

        Assert.Equal([true], results);
        Assert.Equal(0, Say(Network, "back"));
    }

    [Fact]
    public void A_chat_server_that_stays_down_is_asked_for_again_and_destroying_ends_every_routine()
    {
        Join(Network);
        Server.Chat.Refuse(TimeSpan.FromHours(1));
        CutChatLink();
        Assert.InRange(SecondsRunUntil(() => TakeErrors("OnCrossChatNeedRelogin") > 0), 61, 122);

        List<bool> results = [];
        Network.CrossChatReconnect(results.Add);
        Run(2);
        Network.DestroyCrossChatServer();
        Server.Resume();
        // Longer than the 122 seconds within which a new login was due above, so a routine that
        // outlived the destruction would show up as a login or a connection. The pending callback
        // gets false.
        Run(130);

        Assert.Equal([false], results);
        Assert.Equal([0u, 1u], LoginFlags);
        Assert.Equal(1, Server.Chat.AcceptedConnections);
    }

    /// <summary>
    /// Waits for the log entry and not for the server's count, so that the client has noticed the
    /// loss. An earlier entry still in the log would end the wait at once, so cut only once in a
    /// test.
    /// </summary>
    private void CutChatLink()
    {
        Server.Chat.DropConnections();
        Await(() => Logged.Any(entry => entry.Text.Contains("Server Close")));
    }

    private static CrossChatLoginRsp Naming(Port port, uint room) =>
        new() { ServerIp = Port.Host, ServerPort = (uint)port.Number, ServerIndex = room };

    /// <summary>
    /// Answers the server's result code, 0 when the message was accepted. A time-out gives null and
    /// fails the type check.
    /// </summary>
    private static int Say(GNetworkManager network, string text) => Assert.IsType<ChatRsp>(Ask(
        network.SendCrossChatMessage, new ChatReq { Message = text, ChannelType = (uint)CHAT_CHANNEL_TYPE.ChanneltypeCrossChat })).Ret;

    /// <summary>Logs in to game and chat, and answers the list of what that player hears.</summary>
    private List<string> Join(GNetworkManager network, string guest = "first")
    {
        LogIn(network, guest);
        object? login = null;
        network.ConnectCrossChatServer(answer => login = answer);
        RunUntil(() => login is CrossChatLoginRsp);
        // The login answer only names the chat server; this leaves time to sign on there.
        Run(0.2);

        List<string> heard = [];
        network.AddCrossChatMsgListener(
            PbMsgToCmdIdMapper.GetRecvMsgCmdId(new ChatMessageNotify()), message => heard.Add(((ChatMessageNotify)message!).Msg!.Message));
        return heard;
    }
}
