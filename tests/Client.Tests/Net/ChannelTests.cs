/*
 * Drives a TcpCommunicationChannel against a real server in the same process, over loopback
 * sockets but on a stepped clock. The constructor opens the channel, and _attempts then records
 * when reconnects begin. A test typically sets Server.Game.Faults, stops the server or changes
 * App.Reachability, lets frames pass with Run, Await or Ask, and then checks answers, attempts and
 * logged errors. Run moves the clock, while Await lets frames of no length pass until the other
 * threads have caught up, so exact times can be asserted. Intercept and LoadScriptMapper stand in
 * for what scripts do to the client.
 */
using System.Reflection;
using System.Reflection.Emit;
using Engine;
using Engine.Platform;
using Engine.Time;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace Client.Tests;

public sealed class ChannelTests : LinkTest
{
    /// <summary>
    /// OnlineReq and its answer share this id: listeners register under it, and request packets
    /// built by hand carry it.
    /// </summary>
    private const uint Online = (uint)CmdId.COnline;

    /// <summary>
    /// Static because the hook that fills it must be a static method; Intercept reads it right
    /// after sending.
    /// </summary>
    private static PtlPackage? _intercepted;

    private readonly TcpCommunicationChannel _channel;
    /// <summary>
    /// Clock readings in seconds, one for each time the channel reports that reconnecting has
    /// begun; the report that it ended is left out.
    /// </summary>
    private readonly List<double> _attempts = [];

    public ChannelTests()
    {
        _channel = OpenChannel();
        // Subscribed only once the channel is connected, so nothing of the first connect is
        // counted.
        _channel.OnReconnectStateChangedEvent += reconnecting =>
        {
            if (reconnecting)
                _attempts.Add(GameClock.RealNowAsDouble);
        };
    }

    public override void Dispose()
    {
        // The channel closes before the base class takes the server down, so that shutdown is not
        // met as a lost link.
        _channel.Close();
        base.Dispose();
    }

    [Fact]
    public void Answers_come_in_the_frame_of_their_request_and_requests_are_120_milliseconds_apart()
    {
        List<long> answeredAt = [];
        for (int i = 0; i < 3; i++)
            _channel.SendMsg(new OnlineReq(), _ => answeredAt.Add(GameClock.Milliseconds));

        // Frames of 10 ms put the answers exactly on frames 12, 24 and 36. An answer handled one
        // frame late would read 130 instead of 120.
        Step(50, 0.01);

        Assert.Equal([120, 240, 360], answeredAt);
    }

    [Fact]
    public void A_listener_that_removes_itself_keeps_the_message_from_no_other()
    {
        List<string> heard = [];
        // Registered first, so that it removes itself while the second listener is still waiting
        // for the same message.
        _channel.AddMsgListener(Online, HearOnce);
        _channel.AddMsgListener(Online, _ => heard.Add("always"));
        Ask(_channel.SendMsg, new OnlineReq());
        Ask(_channel.SendMsg, new OnlineReq());

        Assert.Equal(["once", "always", "always"], heard);

        void HearOnce(IMessage? message)
        {
            heard.Add("once");
            _channel.RemoveMsgListener(Online, HearOnce);
        }
    }

    [Fact]
    public void One_that_listens_anew_hears_each_message_and_each_frame_once()
    {
        List<string> heard = [];
        _channel.AddMsgListener(Online, _ => _channel.AddMsgListener(Online, HearToo));
        ListenAnew();
        Ask(_channel.SendMsg, new OnlineReq());
        Ask(_channel.SendMsg, new OnlineReq());
        // The first message gives "anew" and "too", so HearToo hears the very message during which
        // it was added, while the new closure waits for the next. The second gives "too" and
        // "anew", and adding HearToo again has not doubled it.
        Assert.Equal(["anew", "too", "too", "anew"], heard);

        int frames = 0;
        WaitAnew();
        Step(3, 0.01);
        Assert.Equal(3, frames);

        void HearToo(IMessage? message) => heard.Add("too");

        // Each time with a closure of its own, as scripts do it.
        void ListenAnew()
        {
            // Assigned in two steps because the lambda has to name itself in order to be removed.
            Action<IMessage?> hear = null!;
            hear = _ =>
            {
                heard.Add("anew");
                _channel.RemoveMsgListener(Online, hear);
                // The limit turns an endless loop into a failed assertion, should a dispatch also
                // call the closures that are added while it runs.
                if (heard.Count < 10)
                    ListenAnew();
            };
            _channel.AddMsgListener(Online, hear);
        }

        void WaitAnew()
        {
            Action count = null!;
            count = () =>
            {
                frames++;
                // Removed and replaced within its own frame; the replacement must wait for the
                // next one, so three frames count three.
                CommunicationCheckStub.Instance.UnregPerFrameCallback(count);
                if (frames < 10)
                    WaitAnew();
            };
            CommunicationCheckStub.Instance.RegPerFrameCallback(count);
        }
    }

    [Fact]
    public void The_callback_comes_before_the_listeners_and_a_failure_ends_only_itself()
    {
        List<string> order = [];
        // The failing listener stands before the good one, so "listener" in the result proves that
        // the dispatch went on after the exception.
        _channel.AddMsgListener(Online, _ => throw new InvalidOperationException("bad listener"));
        _channel.AddMsgListener(Online, _ => order.Add("listener"));
        _channel.SendMsg(new OnlineReq(), _ =>
        {
            order.Add("callback");
            // Sent just before the callback throws: the request must survive the exception, and
            // its answer can only come after the listeners of the current message.
            _channel.SendMsg(new CheckUpdateReq(), _ => order.Add("follow-up"));
            throw new InvalidOperationException("bad callback");
        });

        Run(1);

        Assert.Equal(["callback", "listener", "follow-up"], order);
        ExpectError("bad callback");
        ExpectError("bad listener");
    }

    [Fact]
    public void A_long_request_arrives_whole_and_a_long_answer_in_any_pieces()
    {
        // The numbers 0 to 2999 in a row make 10 + 180 + 2700 + 8000 = 10890 digits. As they count
        // upwards, a lost or swapped piece would change the text.
        string text = string.Concat(Enumerable.Range(0, 3000));
        Server.Requests.Handle<ChatReq>((_, request) => new ChatRsp { NewMsg = new() { Message = request.Message } }, Access.Anyone);
        Server.Game.Faults = new LinkFaults { CutEvery = 1 };

        Assert.Equal(text, ((ChatRsp)Ask(_channel.SendMsg, new ChatReq { Message = text })!).NewMsg!.Message);
    }

    [Fact]
    public void A_wrong_checksum_ends_in_the_time_out()
    {
        Server.Game.Faults = new LinkFaults { WrongChecksum = true };

        // An answer that fails the check is dropped instead of being handed on, so the callback
        // gets null only when the 15 seconds are over. The range leaves one second and one frame
        // of 0.05 for that to be noticed.
        Assert.Null(Ask(_channel.SendMsg, new OnlineReq()));

        Assert.InRange(GameClock.RealNowAsDouble, 15.001, 16.05);
        ExpectError("Decode rsp error:1000 check sum verify failed");
    }

    /// <summary>
    /// Eight pieces ten seconds apart stretch the answer over 80 seconds, well past the 15 seconds
    /// of a request and the minute after which a silent server is left. Arriving bytes must
    /// therefore hold off both limits.
    /// </summary>
    [Fact]
    public void An_answer_that_is_still_arriving_neither_times_out_nor_costs_the_link()
    {
        ExpectNoAnswers();
        Server.Game.Faults = new LinkFaults { Silent = true };
        List<IMessage?> answers = [];
        _channel.SendMsg(new CheckUpdateReq(), answers.Add);
        Run(1);
        Await(() => Calls<CheckUpdateReq>().Length == 1);
        List<object?> progress = Hear(EventNames.MessageRecvingStateChanged);

        // The sequence comes from the request the server has read, since that is what ties the
        // answer to the waiting callback.
        byte[] packet = Packet(new CheckUpdateRsp { ResUrlRoot = new string('x', 3000) }, Calls<CheckUpdateReq>()[0].Sequence);
        foreach (byte[] piece in packet.Chunk(400))
        {
            Run(10);
            // Counted before sending, so that the next piece goes out only after this one was
            // reported. Otherwise two pieces could be read together and a fraction would be
            // missing.
            int reports = progress.Count;
            Server.Game.SendRaw(piece);
            Await(() => progress.Count > reports);
        }

        Await(() => answers.Count > 0);
        Assert.IsType<CheckUpdateRsp>(Assert.Single(answers));
        Assert.Equal([0.12, 0.26, 0.39, 0.52, 0.66, 0.79, 0.92, 1], progress.Select(fraction => Math.Round((float)fraction!, 2)));
        Assert.Empty(_attempts);
    }

    [Fact]
    public void A_callback_that_disposes_the_channel_ends_the_requests_whose_answers_came_in_the_same_frame()
    {
        ExpectNoAnswers();
        Server.Game.Faults = new LinkFaults { Silent = true };
        List<IMessage?> answers = [];
        _channel.SendMsg(new CheckUpdateReq(), _ => _channel.Dispose());
        _channel.SendMsg(new CheckUpdateReq(), answers.Add);
        Run(1);
        Await(() => Calls<CheckUpdateReq>().Length == 2);

        // Both answers go out in one write, so that the second is already there when the first
        // callback disposes the channel.
        Server.Game.SendRaw([.. Calls<CheckUpdateReq>().SelectMany(context => Packet(new CheckUpdateRsp(), context.Sequence))]);
        Await(() => answers.Count > 0);
        // Runs past the 15 second limit to show that the null given at disposal is not followed by
        // another at the time-out.
        Run(17);

        Assert.Equal([null], answers);
    }

    [Fact]
    public void What_is_sent_after_a_new_connect_outlives_the_old_connections_end()
    {
        // The channel has to be gone first, because the test counts the server's open connections
        // and wants only the bare one below.
        _channel.Close();
        Await(() => Server.Game.OpenConnections == 0);
        var connection = new TcpConnection();
        connection.Initialize(Port.Host, Server.Game.Number, true);
        connection.Connect();
        Await(() => connection.IsConnected() && Server.Game.OpenConnections == 1);

        // A server that hangs up with something unread resets the connection, which is told in other words.
        connection.Send(Packet(new OnlineReq(), 1, Online));
        Await(() => HaveArrived(1));
        GameConsole.Written += ConnectAnew;

        Server.Game.DropConnections();
        Await(() => HaveArrived(2));

        connection.Disconnect();

        // Time has to pass as well, since a connection leaves a pause between two sends.
        bool HaveArrived(int count)
        {
            Run(0.05);
            return Calls<OnlineReq>().Length == count;
        }

        // The failure is logged between the end of the old socket and its report.
        void ConnectAnew(ConsoleEntry entry)
        {
            if (!entry.Text.Contains("Server Close the Connection!"))
                return;
            // Unsubscribed before connecting, so that the handler acts once and does not stay on a
            // static event after the test.
            GameConsole.Written -= ConnectAnew;
            connection.Connect();
            connection.Send(Packet(new OnlineReq(), 2, Online));
        }
    }

    [Fact]
    public void An_oversized_length_replaces_the_link_once_however_much_follows()
    {
        Server.Game.Faults = new LinkFaults { OversizedLength = true };
        _channel.SendMsg(new OnlineReq());
        Run(0.2);
        // Only the first answer carries the bad length; the answer asked for at the end must come
        // through whole on the new link.
        Server.Game.Faults = default;

        for (int i = 0; i < 4; i++)
        {
            // More bytes after the bad length must neither log the error again nor begin a second
            // attempt.
            Server.Game.SendRaw(new byte[10]);
            Run(0.2);
        }
        Run(0.3);

        Assert.Single(_attempts);
        Assert.Equal(1, TakeErrors("body length exceed buffer size!"));
        Assert.IsType<OnlineRsp>(Ask(_channel.SendMsg, new OnlineReq()));
    }

    [Fact]
    public void Heartbeats_set_the_server_clock_even_while_game_time_stands_still()
    {
        // Stops scaled game time only; heartbeats and clock must go by real time. Beats 18 seconds
        // apart give five in 100 seconds, as the sixth would be due at 108.
        GameClock.Scale = 0;
        List<long> beats = [];
        _channel.AddMsgListener(Online, _ => beats.Add(GameClock.Milliseconds / 1000));

        Run(100);

        Assert.Equal([18, 36, 54, 72, 90], beats);
        Assert.InRange(Time.GetUtcNow().ToUnixTimeMilliseconds() - (long)G.S.TimeService.GetCurrentServerMilli(), 0, 50);
        Assert.Empty(_attempts);
    }

    [Fact]
    public void A_silent_server_holds_up_one_frame_at_most_and_is_left_after_a_minute()
    {
        // Caps the real time for which a frame waits for an owed answer, as this server reads the
        // heartbeats but stays silent.
        AwaitedAnswers.Patience = TimeSpan.FromMilliseconds(50);
        Server.Game.Faults = new LinkFaults { Silent = true };

        Assert.InRange(SecondsRunUntil(() => _attempts.Count > 0), 61, 62.1);
    }

    [Fact]
    public void Attempts_grow_farther_apart_and_begin_anew_after_a_success()
    {
        Server.Stop();
        Await(() => !_channel.IsConnected());
        RunUntil(() => _attempts.Count == 7);
        // The gaps follow 2, 4, 8 and 16 seconds plus one, then stay at 30 plus one instead of
        // reaching 33.
        Assert.Equal([3, 5, 9, 17, 31, 31], _attempts.Zip(_attempts.Skip(1), (earlier, later) => Math.Round(later - earlier)));

        Step(1, 0);
        Server.Resume();
        Assert.IsType<OnlineRsp>(AskOnceConnected());
        Server.Stop();
        Await(() => !_channel.IsConnected());
        // The eighth attempt is the one that succeeded, so the ninth and tenth are awaited here.
        // With the first gap back at 3 seconds they fit into 4 to 5.1; a gap of 31 would not.
        Assert.InRange(SecondsRunUntil(() => _attempts.Count == 10), 4, 5.1);
    }

    [Fact]
    public void The_rest_of_an_old_request_or_answer_does_not_spoil_the_next_link()
    {
        _channel.SendMsg(new ChatReq { Message = new string('x', 100_000) });
        // Leaves the client with the first 33 bytes of a packet. If they outlived the link, the
        // next answer would be read as their continuation.
        Server.Game.SendRaw(Packet(new OnlineRsp { ServerTime = 1 })[..33]);
        Run(1);

        // Changing from the local network to the carrier is what makes the channel replace a link
        // that still works.
        App.Reachability = Reachability.Carrier;
        RunUntil(() => _attempts.Count == 1);

        Assert.IsType<OnlineRsp>(AskOnceConnected());
    }

    /// <summary>
    /// The limit is exclusive: exactly 15 seconds keeps the link, one millisecond more replaces it.
    /// No frame runs after the pause, so the attempt has to begin within NotifyPaused(false)
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(15.000, false)]
    [InlineData(15.001, true)]
    public void A_long_pause_reconnects_at_once(double seconds, bool reconnects)
    {
        GameLoop.NotifyPaused(true);
        Time.Advance(seconds);
        GameLoop.NotifyPaused(false);

        Assert.Equal(reconnects, _attempts.Count > 0);
        TakeErrors("TotalSeconds > 15.0");
    }

    [Fact]
    public void Closing_cancels_a_reconnect_that_is_already_decided()
    {
        Server.Game.DropConnections();
        Await(() => !_channel.IsConnected());
        // Long enough for the loss to be noticed, but too short for the attempt to begin. The ten
        // seconds after closing would have had room for it and for the next, 3 seconds later.
        Run(1.5);

        _channel.Close();
        Run(10);

        Assert.Empty(_attempts);
    }

    [Fact]
    public void A_connect_that_comes_through_during_the_delay_is_kept()
    {
        // Several times, because a connect on loopback may win the race against the check.
        for (int i = 0; i < 20; i++)
        {
            _channel.Connect();
            // Checking right after Connect usually finds the link not yet up and plans a
            // reconnect. When the delay ends, the link is connected and the plan must be dropped.
            _channel.CheckPerSecond();
            Run(1.5);
        }

        Assert.True(_channel.IsConnected());
        Assert.Empty(_attempts);
    }

    [Fact]
    public void Opening_in_a_routine_gives_up_after_its_tries()
    {
        _channel.Close();
        Server.Stop();

        var opening = RoutineProxy.StartWithoutStop(_channel.OpenInRoutine(true, 3))!;

        // Three failed tries of about 5.2 seconds each. Giving up ends the routine but does not
        // close the channel, which still counts as opening.
        Assert.InRange(SecondsRunUntil(() => opening.IsDone), 15.5, 15.8);
        Assert.Equal(3, TakeErrors("Connect Failed, retryTimes="));
        Assert.True(_channel.IsOpening());
    }

    [Fact]
    public void Fifty_thousand_small_messages_arrive_within_a_second()
    {
        // Logging is switched off so that its cost does not enter the measurement, which is in
        // real milliseconds.
        Debug.enabled = false;
        byte[] packet = Packet(new OnlineRsp { ServerTime = 1 });
        byte[] stream = [.. Enumerable.Repeat(packet, 50_000).SelectMany(bytes => bytes)];
        int heard = 0;
        _channel.AddMsgListener(Online, _ => heard++);

        // The best of several tries, since the machine may be busy.
        Assert.InRange(Enumerable.Range(1, 5).Min(round =>
        {
            long began = Environment.TickCount64;
            Server.Game.SendRaw(stream);
            // The counter runs on through the rounds, so round 2 is complete at 100,000.
            Await(() => heard == round * 50_000);
            return Environment.TickCount64 - began;
        }), 0, 1000);
    }

    [Fact]
    public void A_package_can_be_sent_again_until_the_link_is_replaced()
    {
        ExpectNoAnswers();
        Server.Game.Faults = new LinkFaults { Silent = true };
        List<IMessage?> answers = [];
        PtlPackage package = Intercept(() => _channel.SendMsg(new CheckUpdateReq(), answers.Add));
        Run(10);

        // The result is 0 when the package was sent again and 1 when its link has been replaced. A
        // repeat keeps its sequence, so the server sees two requests with one number.
        Assert.Equal(0, package.ResendPackage());
        Run(1);
        Await(() => Calls<CheckUpdateReq>().Length == 2);
        Assert.Single(Calls<CheckUpdateReq>().DistinctBy(context => context.Sequence));

        App.Reachability = Reachability.Carrier;
        RunUntil(() => _attempts.Count == 1);
        Assert.Equal(1, package.ResendPackage());
        RunUntil(() => answers.Count > 0);
        // Sending again at 10 seconds starts the 15 second limit afresh, hence 25; the refused
        // repeat does not extend it.
        Assert.InRange(GameClock.RealNowAsDouble, 25, 26.1);
        Assert.Equal([null], answers);
    }

    [Fact]
    public void Cached_packets_reach_listeners_that_come_later()
    {
        List<IMessage?> heard = [];
        _channel.StartCacheNotify();
        Ask(_channel.SendMsg, new CheckUpdateReq());
        IMessage? answer = Ask(_channel.SendMsg, new OnlineReq());

        _channel.AddMsgListener(Online, heard.Add);
        _channel.StopCacheNotifyAndTrigger();
        // The second call must find the cache empty, or the listener would hear the answer twice.
        _channel.StopCacheNotifyAndTrigger();

        Assert.Equal([answer], heard);
    }

    [Fact]
    public void An_oversized_length_replaces_a_link_that_has_just_come_through()
    {
        for (int round = 1; round <= 5; round++)
        {
            _channel.Connect();
            // Plans a reconnect that the finished connect makes needless, as in the test of the
            // delay above. The bad length must still replace the link, with exactly one attempt a
            // round.
            _channel.CheckPerSecond();
            Await(_channel.IsConnected);
            Server.Game.Faults = new LinkFaults { OversizedLength = true };
            _channel.SendMsg(new OnlineReq());
            RunUntil(() => Logged.Any(entry => entry.IsError));
            ExpectError("body length exceed buffer size!");
            Server.Game.Faults = default;
            Run(1.5);
            Assert.Equal(round, _attempts.Count);
        }
    }

    [Fact]
    public void Commands_of_the_scripts_work_once_their_mapper_is_loaded()
    {
        var request = new RegisterReq { Password = Secret };
        Assert.Null(Ask(_channel.SendMsg, request));
        ExpectError("Can not find msg cmd:RegisterReq");
        Assert.Null(Ask((message, done) => _channel.SendMsgCustomCmdId(message, (uint)CmdId.CRegister, done), request));
        // Shows that both nulls came at once and not from the 15 second time-out.
        Assert.True(GameClock.RealNowAsDouble < 1);

        LoadScriptMapper();

        Assert.IsType<RegisterRsp>(Ask(_channel.SendMsg, request));
    }

    /// <summary>Gets hold of the package of a request as a script would, through a replacement slot.</summary>
    private static PtlPackage Intercept(Action send)
    {
        // Works only if the send reaches StartTimeout before it returns, because no frame runs
        // before the field is read.
        MethodInfo spy = typeof(ChannelTests).GetMethod(nameof(OnStartTimeout), BindingFlags.Static | BindingFlags.NonPublic)!;
        Assert.True(Hotfixer.FixRaw(nameof(PtlPackage), "__Hotfix_StartTimeout", spy));
        send();
        return _intercepted!;
    }

    private static void OnStartTimeout(PtlPackage package, GameStopwatch stopwatch)
    {
        // The slot is emptied first; otherwise the call to StartTimeout below would land here
        // again without end. It also means that only one package is caught.
        Hotfixer.FixRaw(nameof(PtlPackage), "__Hotfix_StartTimeout", null);
        (_intercepted = package).StartTimeout(stopwatch);
    }

    /// <summary>
    /// Builds an assembly in memory whose mapper type forwards two methods to ScriptCommands, then
    /// loads it into the script domain.
    /// </summary>
    private static void LoadScriptMapper()
    {
        var module = new PersistedAssemblyBuilder(new AssemblyName("Mapper"), typeof(object).Assembly);
        TypeBuilder mapper = module.DefineDynamicModule("Mapper").DefineType("HvmPbMsgToCmdIdMapper", TypeAttributes.Public);
        foreach (string name in new[] { "GetSendMsgCmdId", "GetRecvMsgType" })
        {
            MethodInfo table = typeof(ScriptCommands).GetMethod(name)!;
            Type parameter = table.GetParameters()[0].ParameterType;
            // Copying the attributes keeps the forwarder static like its target, so argument 0 is
            // the parameter and not an instance.
            ILGenerator code = mapper.DefineMethod(name, table.Attributes, table.ReturnType, [parameter]).GetILGenerator();
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Call, table);
            code.Emit(OpCodes.Ret);
        }
        mapper.CreateType();

        var image = new MemoryStream();
        module.Save(image);
        // GetBuffer returns the whole backing array, which may be longer than the image, so the
        // true length goes along.
        G.HvmManager.IlDomain!.LoadAssembly(image.GetBuffer(), (int)image.Length);
    }

    private IMessage? AskOnceConnected()
    {
        // An attempt is recorded when it begins, so the link may not be up yet when a test has
        // seen it.
        RunUntil(_channel.IsConnected);
        return Ask(_channel.SendMsg, new OnlineReq());
    }
}
