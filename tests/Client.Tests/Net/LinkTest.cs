using System.Collections.Concurrent;
using Engine;
using Engine.Platform;
using Engine.Time;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace Client.Tests;

/// <summary>Base of tests that talk to a running server. Both sides live by the stepped clock; the bytes travel in real time.</summary>
public abstract class LinkTest : ClientTest
{
    protected const string Secret = "s3cr3t";

    private readonly ConcurrentQueue<RequestContext> _calls = [];
    private readonly ConcurrentQueue<string> _complaints = [];

    protected LinkTest()
    {
        App.Reachability = Reachability.LocalNetwork;
        Server = GameServer.Start(new ServerOptions
        {
            Protocol = PtlHeader.Settings,
            DataFolder = Path.Combine(TempFolder, "World"),
            Clock = Time,
            Log = _complaints.Enqueue,
        });
        Server.Requests.Received += _calls.Enqueue;
    }

    protected static GNetworkManager Network => GNetworkManager.Instance;

    protected GameServer Server { get; }

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        ConsoleEntry[] leaks = [.. Logged.Where(entry => entry.Text.Contains(Secret))];
        GameLoop.Reset(Time);
        Server.Dispose();
        TakeErrors("Server Close the Connection!");
        base.Dispose();
        Assert.Empty(leaks);
        Assert.Empty(_complaints);
    }

    /// <summary>Lets frames of no length pass until the other threads have done it.</summary>
    protected static void Await(Func<bool> condition)
    {
        StepWhileWorkRuns(condition);
        GameLoop.WaitsForWork = true;
    }

    protected static void RunUntil(Func<bool> condition) => StepUntil(condition, mostFrames: 5000, seconds: 0.05);

    protected static void Run(double seconds) => Pass(seconds, longestFrame: 0.05);

    /// <summary>From now on frames do not wait for answers.</summary>
    protected static void ExpectNoAnswers() => AwaitedAnswers.Patience = TimeSpan.Zero;

    /// <summary>Frames wait until such a request has reached the server, which never answers it.</summary>
    protected void LeaveUnanswered<TRequest>() where TRequest : class, IMessage, new() => Server.Requests.Handle<TRequest>((context, _) =>
    {
        AwaitedAnswers.Excuse(context.Sequence);
        return null;
    }, Access.Anyone);

    protected static List<object?> Hear(string eventName)
    {
        List<object?> heard = [];
        EventCenter.AddListener(eventName, heard.Add);
        return heard;
    }

    /// <summary>A whole packet as a server would send it.</summary>
    protected static byte[] Packet(IMessage message, uint seq = 0, uint? cmdId = null)
    {
        cmdId ??= PbMsgToCmdIdMapper.GetRecvMsgCmdId(message);
        PtlPackage package = PtlPackageUtil.CreatePtlPackage(message, cmdId.Value, seq, false, null);
        return package.ReqHeader!.Frame(package.ReqBody);
    }

    /// <summary>Sends a request and runs until its callback.</summary>
    protected static IMessage? Ask(Action<IMessage, Action<IMessage?>> send, IMessage request)
    {
        List<IMessage?> answers = [];
        send(request, answers.Add);
        RunUntil(() => answers.Count > 0);
        return Assert.Single(answers);
    }

    /// <summary>The requests of that type which the server has read.</summary>
    protected RequestContext[] Calls<TRequest>() => [.. _calls.Where(context => context.Request is TRequest)];

    /// <summary>Does what the login screen does, and answers the player's id.</summary>
    protected ulong LogIn(GNetworkManager? network = null, string guest = "first")
    {
        network ??= Network;
        network.InitHostServer(Server.Game.Address);
        var connecting = RoutineProxy.StartWithoutStop(network.Initialize())!;
        RunUntil(() => connecting.IsDone);

        var login = new LoginReq
        {
            LoginPlatformData = new() { LoginPlatform = LoginPlatform.Guest, GuestId = Secret + guest, AccessToken = Secret },
        };
        ulong uid = Assert.IsType<LoginRsp>(Ask(network.SendMessage, login)).UserData!.PropertyInfo!.Base!.Uid;
        G.GlobalDataSystem.Set(GNetworkManager.LastLoginKey, login);
        G.S.DataSystem.Set("uid", uid);
        return uid;
    }

    /// <summary>Cuts the game's link and runs until the manager has a new one.</summary>
    protected void DropAndReconnect()
    {
        int before = Server.Game.AcceptedConnections;
        Server.Game.DropConnections();
        Await(() => !Network.NetworkConnected());
        RunUntil(Network.NetworkConnected);
        Await(() => Server.Game.AcceptedConnections > before);
        Step();
    }

    /// <summary>A connected channel without a manager.</summary>
    protected TcpCommunicationChannel OpenChannel()
    {
        var channel = new TcpCommunicationChannel();
        channel.Initialize(Port.Host, Server.Game.Number, false, null);
        channel.Connect();
        Await(() => channel.IsConnected() && Server.Game.OpenConnections > 0);
        return channel;
    }

    /// <summary>Runs until the condition holds and answers how many seconds that took.</summary>
    protected static double SecondsRunUntil(Func<bool> condition)
    {
        double began = GameClock.RealNowAsDouble;
        RunUntil(condition);
        return GameClock.RealNowAsDouble - began;
    }
}
