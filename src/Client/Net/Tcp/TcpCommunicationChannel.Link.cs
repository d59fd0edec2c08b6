using System.Collections;
using Engine;
using Engine.Platform;
using Engine.Routines;
using glib;
using Pbdef;
using Protocol;

public sealed partial class TcpCommunicationChannel
{
    private const int ChecksPerHeartbeat = 18;
    private const int LongestSilence = 60_000;
    private const int LongestHarmlessPause = 15_000;

    // How long a reconnect is left alone, in milliseconds. It doubles with each attempt, once the link has been up.
    private const int FirstWindow = 1_000;
    private const int ShortestWindow = 2_000;
    private const int LongestWindow = 30_000;

    private static readonly Wait ReconnectDelay = Wait.RealSeconds(1);

    private readonly GameStopwatch _stopwatch = new();
    private Reachability _networkReachability = App.Reachability;
    private IMessage? _onlineReq;
    private int _onlineWaitSeconds;
    private long _pauseAt;
    private long _reconnectStartAt;
    private RoutineHandle? _reconnectRoutine;

    // The thread that completes a connect uses these too.
    private volatile bool _currentlyOpen;
    private volatile bool _reconnecting;
    private volatile int _reconnectTimeout;
    private long _lastOnlineRspDateTime;

    /// <summary>A reconnect has connected; after the first one, any later connect too. Raised on a worker thread.</summary>
    public event Action? OnReconnectedEvent;

    /// <summary>True on the main thread when an attempt begins, false on a worker thread when one has connected.</summary>
    public event Action<bool>? OnReconnectStateChangedEvent;

    /// <summary>Returns at once. From now until <see cref="Close"/> the channel keeps its link up by itself.</summary>
    public void Connect()
    {
        _currentlyOpen = true;
        _networkReachability = App.Reachability;
        StartConnection();
    }

    public void Open()
    {
        if (!_currentlyOpen)
            Connect();
    }

    /// <summary>Opens the channel and waits for that many tries. It stays open, and goes on trying, when they have all failed.</summary>
    /// <param name="autoReconnect">Has no effect.</param>
    public IEnumerator OpenInRoutine(bool autoReconnect, int retryTimes)
    {
        if (_currentlyOpen)
            yield break;
        _currentlyOpen = true;
        yield return LinkRules.TryToConnect(retryTimes, IsOpening, StartConnection, IsConnected, _connection.Disconnect);
    }

    /// <summary>Pending requests run into their time-outs.</summary>
    public void Close()
    {
        _currentlyOpen = false;
        StopReconnectRoutine();
        _connection.Disconnect();
    }

    /// <summary>Whether the owner wants the link up.</summary>
    public bool IsOpening() => _currentlyOpen;

    public bool IsConnected() => _currentlyOpen && _connection.IsConnected();

    /// <summary>Takes effect at the next connect.</summary>
    public void ResetRemoteHost(string? serverIp, int serverPort) => _connection.ResetRemoteHost(serverIp, serverPort);

    /// <summary>Replaces the heartbeat's request; null brings back the usual one, whose answer also sets the server's clock.</summary>
    public void SetOnlineReq(IMessage? req) => _onlineReq = req;

    /// <summary>Time-outs, the heartbeat, and the decision to reconnect.</summary>
    public void CheckPerSecond()
    {
        _exchange.ExpireRequests();

        bool isUp = _connection.IsConnected();
        _onlineWaitSeconds = isUp ? _onlineWaitSeconds + 1 : 0;
        if (_onlineWaitSeconds == ChecksPerHeartbeat)
        {
            _onlineWaitSeconds = 0;
            SendOnlineMsg();
        }

        if (!_currentlyOpen || (isUp && !LinkRules.NetworkChanged(ref _networkReachability) && !HasFallenSilent()))
            return;

        bool isWithinWindow = _stopwatch.ElapsedMilliseconds - _reconnectStartAt < Math.Max(_reconnectTimeout, ShortestWindow);
        if (_reconnectRoutine != null || (_reconnecting && isWithinWindow))
            return;
        _reconnectTimeout = Math.Min(LongestWindow, 2 * _reconnectTimeout);
        _reconnectRoutine = RoutineProxy.StartWithoutStop(DelayReconnect(isUp));
    }

    private void StartConnection()
    {
        StopReconnectRoutine();
        PtlPackageUtil.RememberUid();

        // A check may see the new link before its connect handler has run, and must not charge it with the old one's silence.
        NoteSignOfLife();
        _connection.Connect();
    }

    private void OnConnected()
    {
        NoteSignOfLife();
        ResetReconnectTimeout();
        lock (_recvHeadCritical)
        {
            _reader.Reset();
            _progress.ReportComplete();
        }
    }

    /// <summary>Has nothing to do: the check of the next second finds the loss by itself.</summary>
    [ForScripts]
    private void OnClosed()
    {
    }

    private void OnReconnected()
    {
        _reconnecting = false;
        Guarded.Raise(OnReconnectedEvent);
        Guarded.Raise(OnReconnectStateChangedEvent, false);
    }

    private void OnApplicationPause(bool pause)
    {
        if (pause)
        {
            _pauseAt = _stopwatch.ElapsedMilliseconds;
        }
        else if (_currentlyOpen && _stopwatch.ElapsedMilliseconds - _pauseAt > LongestHarmlessPause)
        {
            Debug.Log("(DateTime.Now - _pauseAt).TotalSeconds > 15.0");
            ResetReconnectTimeout();
            Reconnect();
            Guarded.Raise(OnReconnectStateChangedEvent, _reconnecting);
        }
    }

    private void ReplaceInconsistentLink()
    {
        if (!_currentlyOpen)
            return;

        // One that is pending may mean to keep the link.
        StopReconnectRoutine();
        ResetReconnectTimeout();
        _reconnectRoutine = RoutineProxy.StartWithoutStop(DelayReconnect(wasUp: true));
    }

    /// <param name="wasUp">What the decision saw; a connect may have come through since.</param>
    private IEnumerator DelayReconnect(bool wasUp)
    {
        yield return ReconnectDelay;
        _reconnectRoutine = null;

        // A connect that was only slow is not thrown away now that it has come through.
        if (wasUp || !_connection.IsConnected())
            Reconnect();
    }

    private void Reconnect()
    {
        Debug.Log(LogPrefix, "Start Reconnect");
        _connection.Disconnect();
        _reconnecting = true;
        _reconnectStartAt = _stopwatch.ElapsedMilliseconds;
        _exchange.DisableResends();
        _connection.OnConnectedEvent -= OnReconnected;
        _connection.OnConnectedEvent += OnReconnected;
        Guarded.Raise(OnReconnectStateChangedEvent, true);
        if (_currentlyOpen)
            StartConnection();
    }

    private void ResetReconnectTimeout() => _reconnectTimeout = FirstWindow;

    private void StopReconnectRoutine()
    {
        RoutineProxy.Stop(_reconnectRoutine);
        _reconnectRoutine = null;
    }

    private void SendOnlineMsg() => SendMsg(_onlineReq ?? new OnlineReq(), _onlineReq == null ? OnOnlineRsp : OnCustomOnlineRsp);

    private void OnOnlineRsp(IMessage? message)
    {
        OnCustomOnlineRsp(message);
        if (message is OnlineRsp answer)
            G.S.TimeService.UpdateServerMilli(answer.ServerTime);
    }

    private void OnCustomOnlineRsp(IMessage? message)
    {
        if (message != null)
            NoteSignOfLife();
    }

    private void NoteSignOfLife() => Volatile.Write(ref _lastOnlineRspDateTime, _stopwatch.ElapsedMilliseconds);

    private bool HasFallenSilent() => _stopwatch.ElapsedMilliseconds - Volatile.Read(ref _lastOnlineRspDateTime) > LongestSilence;
}
