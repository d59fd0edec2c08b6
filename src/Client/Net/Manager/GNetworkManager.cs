using System.Collections;
using System.Globalization;
using System.Net;
using Engine;
using Engine.Assets;
using Engine.Time;
using Pbdef;
using Protocol;

namespace glib;

/// <summary>
/// The one object through which the game talks to its servers, shared by all sessions. It connects, logs the player in again after
/// a reconnect, and turns the server's farewells into events. Before <see cref="Initialize"/> and after <see cref="Dispose"/>
/// listening does nothing, and requests end without an answer. Main thread only.
/// </summary>
[BuiltInOnly]
public sealed partial class GNetworkManager : Singleton<GNetworkManager>
{
    /// <summary>The key of the global store under which the login screen keeps its last successful <see cref="LoginReq"/>.</summary>
    public const string LastLoginKey = UserDataKey.last_succ_login_req;

    private const int MostRelogins = 5;
    private const float LookUpTimeout = 5;
    private const long LookUpInterval = 3_000;

    /// <summary>Raised by each run of <see cref="Initialize"/> once it is connected.</summary>
    public Signal OnConnectSuccess = new();

    private volatile TcpCommunicationChannel? _tcpCommunicationChannel;
    private int _currentReloginRetryTimes;

    // Set by the first answer on the present link that does not ask for a login.
    private volatile bool _isReloginOver;

    public GNetworkManager() => GameLoop.Resetting += EndWithLoop;

    /// <summary>A name or an IPv4 address, a colon, and the port.</summary>
    public string? HostServer { get; private set; }

    public void InitHostServer(string? hostServer) => HostServer = hostServer;

    /// <summary>
    /// Connects to <see cref="HostServer"/>, in place of any earlier link, and keeps trying until that succeeds or the manager is
    /// disposed. Add listeners after this has begun.
    /// </summary>
    public IEnumerator Initialize()
    {
        DropChannel(_tcpCommunicationChannel);
        var channel = new TcpCommunicationChannel();
        _tcpCommunicationChannel = channel;
        string[] hostPort = HostServer?.Split(':') ?? [];
        if (hostPort.Length < 2)
        {
            Debug.LogErrorFormat("GNetworkManager:customHost invalid:{0}", HostServer);
            yield break;
        }

        int port = int.Parse(hostPort[1], CultureInfo.InvariantCulture);
        yield return ResolveDns(hostPort);
        if (!IsInUse(channel))
            yield break;
        channel.Initialize(hostPort[0], port, doSymCrypt: false, symCryptKey: null);
        yield return ConnectAndWait(channel, hostPort[0], port);

        if (IsInUse(channel))
            OnConnectSuccess.Invoke();
        if (IsInUse(channel))
            Watch(channel);
    }

    /// <summary>Ends both links. Pending requests end without an answer.</summary>
    public void Dispose()
    {
        DropChannel(_tcpCommunicationChannel);
        _tcpCommunicationChannel = null;
        DestroyCrossChatServer();
    }

    /// <summary>Replaces the name in the first element by its address, or by that of one of its aliases. It stays when all fail.</summary>
    public static IEnumerator ResolveDns(string[] hostPort)
    {
        string name = hostPort[0];
        if (IsAddress(name))
            yield break;
        yield return DnsResolver.StartResolveHostInRoutine(name, Taking("DnsResolveSucceed"), LookUpTimeout);
        if (!IsAddress(hostPort[0]))
            yield return DnsResolver.TryExtraDnsHost(name, Taking("TryExtraDnsHost Succeed"), LookUpTimeout);

        Action<string?, bool> Taking(string how) => (address, succeeded) =>
        {
            if (!succeeded)
                return;
            Debug.Log($"GNetworkManager:{how}, Using: {name}->{address}");
            hostPort[0] = address!;
        };
    }

    public bool NetworkConnected() => _tcpCommunicationChannel?.IsConnected() == true;

    /// <summary>Takes effect at the next reconnect.</summary>
    public void ResetRemoteHost(string serverIp, uint port) => _tcpCommunicationChannel?.ResetRemoteHost(serverIp, (int)port);

    /// <param name="onResponse">
    /// Is called once, and never inside this call: with the answer, whose type the server chooses, or with null after 15 s or when
    /// the link is ended.
    /// </param>
    public void SendMessage(IMessage? protoMsg, Action<IMessage?>? onResponse = null) =>
        Carrier(_tcpCommunicationChannel, onResponse)?.SendMsg(protoMsg, onResponse);

    public void SendMsgCustomCmdId(IMessage? protoMsg, uint cmdId, Action<IMessage?>? onResponse = null) =>
        Carrier(_tcpCommunicationChannel, onResponse)?.SendMsgCustomCmdId(protoMsg, cmdId, onResponse);

    public void AddMsgListener(uint cmdId, Action<IMessage?> onNotify) => _tcpCommunicationChannel?.AddMsgListener(cmdId, onNotify);

    public void RemoveMsgListener(uint cmdId, Action<IMessage?> onNotify) => _tcpCommunicationChannel?.RemoveMsgListener(cmdId, onNotify);

    public void StartCacheNotify() => _tcpCommunicationChannel?.StartCacheNotify();

    public void StopCacheNotifyAndTrigger() => _tcpCommunicationChannel?.StopCacheNotifyAndTrigger();

    private static bool IsAddress(string host) => IPAddress.TryParse(host, out _);

    /// <summary>The channel for a request; where there is none, the request is given up.</summary>
    private static TcpCommunicationChannel? Carrier(TcpCommunicationChannel? channel, Action<IMessage?>? onResponse)
    {
        if (channel == null)
            MessageExchange.GiveUp(onResponse);
        return channel;
    }

    private static void DropChannel(TcpCommunicationChannel? channel)
    {
        channel?.ClearAllListeners();
        channel?.Close();
        channel?.Dispose();
    }

    /// <summary>A routine asks this after every wait: its channel may have been dropped meanwhile.</summary>
    private bool IsInUse(TcpCommunicationChannel channel) =>
        channel == _tcpCommunicationChannel || channel == _tcpCommunicationChannelCrossChat;

    /// <summary>The channel retries by itself, but it takes addresses only: a name that had none is looked up again here.</summary>
    private IEnumerator ConnectAndWait(TcpCommunicationChannel channel, string host, int port)
    {
        channel.ResetRemoteHost(host, port);
        channel.Connect();

        string[] resolved = [host];
        bool isName = !IsAddress(host);
        long lookedUpAt = GameClock.Milliseconds;
        while (IsInUse(channel) && !channel.IsConnected())
        {
            yield return null;
            if (!isName || GameClock.Milliseconds - lookedUpAt < LookUpInterval)
                continue;

            yield return ResolveDns(resolved);
            lookedUpAt = GameClock.Milliseconds;
            isName = !IsAddress(resolved[0]);
            if (!isName)
                channel.ResetRemoteHost(resolved[0], port);
        }
    }

    private void Watch(TcpCommunicationChannel channel)
    {
        channel.AddMsgListener((uint)CmdId.CSystemOfflineNotify, OnOfflineNotify);
        channel.AddMsgListener((uint)CmdId.CServerWillShutdownNotify, OnServerWillShutdownNotify);
        channel.AddMsgListener((uint)CmdId.CBeKickOutNotify, OnBeKickOutNotify);
        channel.OnReconnectedEvent += OnNetworkReconnected;
        channel.OnReconnectStateChangedEvent += OnReconnectStateChanged;
        EventCenter.AddListener(EventNames.WantExitOnNetworkInterrupted, OnWantExitOnNetworkInterrupted);
    }

    private void OnOfflineNotify(IMessage? message) => CloseAndRaise(EventNames.OnDupLoginKickOutNotify, null);

    private void OnServerWillShutdownNotify(IMessage? message) => CloseAndRaise(EventNames.OnServerWillShutdownNotify, message);

    private void OnBeKickOutNotify(IMessage? message) => CloseAndRaise(EventNames.OnBeKickOutNotify, message);

    private void CloseAndRaise(string eventName, IMessage? message)
    {
        _tcpCommunicationChannel?.Close();
        Loom.RunOnMainThread(() => EventCenter.Invoke(eventName, message));
    }

    private void OnReconnectStateChanged(bool reconnecting) =>
        Loom.RunOnMainThread(() => EventCenter.Invoke(EventNames.NetworkBuzyStateChanged, reconnecting));

    /// <summary>Runs on the thread that has completed the connect.</summary>
    private void OnNetworkReconnected()
    {
        _isReloginOver = false;
        _currentReloginRetryTimes = 0;
        SendForLogin(new ReLoginReq(), OnReLoginRsp);
    }

    /// <summary>The end of a request on a dropped channel must not log the former player in on its successor.</summary>
    private void SendForLogin(IMessage request, Action<IMessage?> onEnd)
    {
        if (_tcpCommunicationChannel is not { } channel || !channel.IsOpening())
            return;
        channel.SendMsg(request, answer =>
        {
            if (IsInUse(channel) && channel.IsOpening())
                onEnd(answer);
        });
    }

    private void OnReLoginRsp(IMessage? message)
    {
        // What was lost with an earlier link no longer matters when the player is back, and a link that is down has its relogin to come.
        if (message is null && (_isReloginOver || !NetworkConnected()))
            return;
        if (message is not (null or ReLoginRsp { Ret: (int)ErrorCode.EDoesNotLogin }))
        {
            _isReloginOver = true;
            return;
        }

        if (Interlocked.Increment(ref _currentReloginRetryTimes) <= MostRelogins && G.GlobalDataSystem.Get(LastLoginKey) is LoginReq login)
            SendForLogin(login, OnLoginRsp);
        else
            ErrorCodeHelper.ShowTip("无法登陆服务器，请退出重试！");
    }

    private void OnLoginRsp(IMessage? message)
    {
        // Heartbeats are answered without a login, so nothing else would notice that this one got lost.
        if (message is null)
            OnReLoginRsp(null);
        else
            _isReloginOver = true;
    }

    private void OnWantExitOnNetworkInterrupted(object? argument) => Utils.QuitGame();

    private void EndWithLoop()
    {
        GameLoop.Resetting -= EndWithLoop;
        Dispose();
    }
}
