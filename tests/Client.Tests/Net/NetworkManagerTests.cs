/*
 * Drives the game's network manager against a local test server and checks how it logs in,
 * reconnects, gives up and shuts down. A typical test calls LogIn, disturbs the link through the
 * server, lets time pass with Run, Step or Await, and then compares the requests and events that
 * were recorded. Where the first login must not be counted, listeners are attached after LogIn.
 * Host look-up is tested by replacing DnsResolver.LookUp.
 */
using System.Net;
using Engine;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace Client.Tests;

public sealed class NetworkManagerTests : LinkTest
{
    [Fact]
    public void After_a_drop_the_player_is_logged_in_again()
    {
        ulong uid = LogIn();
        List<object?> busy = Hear(EventNames.NetworkBuzyStateChanged);
        List<IMessage?> logins = [];
        Network.AddMsgListener((uint)CmdId.CLogin, logins.Add);

        Server.Game.DropConnections();
        Await(() => !Network.NetworkConnected());
        Run(3);

        Assert.Equal([true, false], busy);
        Assert.Equal(uid, Assert.Single(Calls<ReLoginReq>()).ClaimedUid);
        Assert.Equal(uid, Assert.IsType<LoginRsp>(Assert.Single(logins)).UserData!.PropertyInfo!.Base!.Uid);
        Assert.Equal(0, ((ChatInitRsp)Ask(Network.SendMessage, new ChatInitReq())!).Ret);
        Assert.Contains(Logged, entry => entry.Text.Contains("AccessToken:***"));
    }

    [Theory]
    [InlineData(EventNames.OnDupLoginKickOutNotify)]
    [InlineData(EventNames.OnBeKickOutNotify)]
    [InlineData(EventNames.OnServerWillShutdownNotify)]
    public void A_farewell_closes_the_link_for_good_and_then_tells_the_screens(string farewell)
    {
        ulong uid = LogIn();
        List<bool> connectedWhenTold = [];
        // The state is read inside the event, so the single false expected below proves that the
        // link was already closed when the screens were told.
        EventCenter.AddListener(farewell, _ => connectedWhenTold.Add(Network.NetworkConnected()));
        List<object?> busy = Hear(EventNames.NetworkBuzyStateChanged);

        if (farewell == EventNames.OnDupLoginKickOutNotify)
            LogIn(new GNetworkManager());
        else if (farewell == EventNames.OnBeKickOutNotify)
            Server.Kick(uid);
        else
            Server.ShutDown();
        Await(() => connectedWhenTold.Count > 0);
        Run(40);

        Assert.Equal([false], connectedWhenTold);
        Assert.Empty(busy);
    }

    [Fact]
    public void A_name_that_fails_at_first_is_looked_up_again_and_found_under_an_alias()
    {
        string known = "";
        IPAddress[] addresses = [IPAddress.IPv6Any, IPAddress.Loopback];
        // The lambda reads known at each call, so look-ups fail until the name is assigned further
        // down. IPv6Any comes first in the result, so the manager must also get to the loopback
        // address behind it.
        DnsResolver.LookUp = name => Task.Run(() => name == known ? addresses : throw new IOException());
        int successes = 0;
        Network.OnConnectSuccess.Add(() => successes++);
        Network.InitHostServer($"game.test:{Server.Game.Number}");
        RoutineProxy.StartWithoutStop(Network.Initialize());
        Run(5);
        Assert.False(Network.NetworkConnected());

        // The configured host is game.test, yet just this prefixed name resolves from now on, so a
        // connection shows that the alias was tried.
        known = "d007.game.test";
        Run(8);

        Assert.True(Network.NetworkConnected());
        Assert.Equal(1, successes);
        Assert.Empty(Calls<ReLoginReq>());
        TakeErrors("Tcp socket create failed:");
    }

    [Fact]
    public void A_look_up_that_never_ends_is_given_up()
    {
        GameLoop.WaitsForWork = false;
        DnsResolver.LookUp = _ => new TaskCompletionSource<IPAddress[]>().Task;
        List<bool> results = [];
        RoutineProxy.StartWithoutStop(DnsResolver.StartResolveHostInRoutine("game.test", (_, succeeded) => results.Add(succeeded), 5));

        Assert.InRange(SecondsRunUntil(() => results.Count > 0), 4.9, 5.1);
        Assert.Equal([false], results);
    }

    [Fact]
    public void A_new_initialize_or_dispose_leaves_no_link_and_no_routine_behind()
    {
        LogIn();
        LogIn();
        Await(() => Server.Game.OpenConnections == 1);

        Server.Stop();
        // With the server stopped, this routine is still under way when Dispose comes, which has
        // to end it as well as the link.
        var waiting = RoutineProxy.StartWithoutStop(Network.Initialize())!;
        Run(5);
        Network.Dispose();
        Server.Resume();
        Run(40);

        Assert.True(waiting.IsDone);
        // One connection for each LogIn makes two. A third would mean that the abandoned routine
        // connected after Resume.
        Assert.Equal(2, Server.Game.AcceptedConnections);
    }

    [Fact]
    public void A_request_that_cannot_be_answered_ends_once_in_the_next_frame()
    {
        List<string> ended = [];
        Send("before any link");
        Network.SendCrossChatMessage(new ChatReq(), answer => ended.Add("without a chat" + answer));
        Network.InitHostServer("no port");
        RoutineProxy.StartWithoutStop(Network.Initialize());
        ExpectError("customHost invalid:no port");
        Send("to a bad host");
        AssertEnded("before any link", "without a chat", "to a bad host");

        LogIn();
        Send("pending");
        Send("queued");
        Network.Dispose();
        AssertEnded("pending", "queued");

        LogIn();
        // The answer handler itself sends a request and then disposes the manager, so the clean-up
        // happens while an answer is being delivered. The deferred request must still end in the
        // following frame.
        Network.SendMessage(new OnlineReq(), _ =>
        {
            Send("deferred");
            Network.Dispose();
        });
        RunUntil(() => !Network.NetworkConnected());
        AssertEnded("deferred");

        // A null answer adds nothing to the name, so the bare names expected by AssertEnded also
        // prove that no message was passed.
        void Send(string name) => Network.SendMessage(new OnlineReq(), answer => ended.Add(name + answer));

        // Checks three moments: nothing has ended yet at the time of the call, the requests have
        // ended after one frame in the order of sending, and 17 seconds later none has ended
        // twice. The list is cleared for the next round.
        void AssertEnded(params string[] names)
        {
            Assert.Empty(ended);
            Step();
            Assert.Equal(names, ended);
            Run(17);
            Assert.Equal(names, ended);
            ended.Clear();
        }
    }

    [Fact]
    public void A_relogin_on_a_dropped_link_logs_nobody_in_on_the_next()
    {
        LogIn();
        ExpectNoAnswers();
        Server.Game.Faults = new LinkFaults { Silent = true };
        DropAndReconnect();

        // From inside a running routine the new link opens in the very frame in which the old one is dropped.
        RoutineProxy.StartWithoutStop(new object?[] { null, Network.Initialize() }.GetEnumerator());
        Run(1);

        Assert.DoesNotContain(Logged.SkipWhile(entry => !entry.Text.Contains("(ReLoginReq)")), entry => entry.Text.Contains("(LoginReq)"));
    }

    [Fact]
    public void A_second_login_that_gets_no_answer_is_sent_again()
    {
        LogIn();
        LeaveUnanswered<LoginReq>();
        Server.Game.DropConnections();
        Await(() => !Network.NetworkConnected());

        RunUntil(() => Calls<LoginReq>().Length == 3);
        TakeErrors("");
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(8, 0)]
    [InlineData(1, 60)]
    public void Relogins_that_were_lost_with_their_links_cause_no_further_login(int hangUps, int secondsDown)
    {
        LogIn();
        Server.Game.Faults = new LinkFaults { DropOnRequest = true };
        Server.Game.DropConnections();
        RunUntil(() => Calls<ReLoginReq>().Length == hangUps);

        Server.Game.Faults = default;
        Server.Game.Refuse(TimeSpan.FromSeconds(secondsDown));
        Run(secondsDown + 60);

        Assert.Equal(0, ((ChatInitRsp)Ask(Network.SendMessage, new ChatInitReq())!).Ret);
        // The first login and the one after the relogin that got through make two, even when eight
        // relogins were sent. A relogin lost with its link must leave nothing behind that logs in
        // later.
        Assert.Equal(2, Calls<LoginReq>().Length);
    }

    [Theory]
    [InlineData(ServerHostConcatScheme.None, "80", "{0}.test")]
    [InlineData(ServerHostConcatScheme.Port, "80", "{0}.test:80")]
    [InlineData(ServerHostConcatScheme.Path, null, "{0}.test/")]
    [InlineData(ServerHostConcatScheme.Domain, "", "dev.test")]
    [InlineData(ServerHostConcatScheme.Domain, "a", "dev.test/a")]
    [InlineData(ServerHostConcatScheme.Max, "a", "")]
    public void Named_hosts_are_joined_by_their_scheme(ServerHostConcatScheme scheme, string? parameter, string expected)
    {
        // In the cases above, the Domain scheme puts the node's name in place of {0} and appends a
        // non-empty parameter as a path, giving dev.test/a. None, Port and Path leave {0}
        // standing, and Max yields an empty host.
        ServerHostConfig.s_ServerConfig["dev"] = new ServerHostNode { Host = "{0}.test", Scheme = scheme };

        Assert.Equal(expected, ServerHostConfig.GetHost("dev", parameter));
    }
}
