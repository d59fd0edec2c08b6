using System.Collections;
using Engine;
using Engine.Routines;
using Pbdef;
using Protocol;

namespace glib;

// The second link, to the chat server that the game server names. It mends itself: after a reconnect, when the chat server asks
// for it, and when it has been down for a minute or two, the game server is asked again.
public sealed partial class GNetworkManager
{
    private const ulong NeedReloginInterval = 5_000;

    private TcpCommunicationChannel? _tcpCommunicationChannelCrossChat;

    // The last accepted answer, with the server's address in place of its name.
    private CrossChatLoginRsp? _currentCrossChatLoginRsp;

    private RoutineHandle? _currentCrossChatConnectRoutine;
    private RoutineHandle? _crossChatLoginRoutine;
    private RoutineHandle? _delayReloginRoutine;
    private ChatLink _chatLink;
    private ulong _lastCrossChatNeedReloginTime;

    /// <summary>Sets up the chat link, in place of any earlier one, as soon as the game's link is up.</summary>
    /// <param name="onComplete">Gets the accepted <see cref="CrossChatLoginRsp"/>; add the chat's listeners then.</param>
    public void ConnectCrossChatServer(Action<object?>? onComplete = null)
    {
        DestroyCrossChatServer();
        _currentCrossChatConnectRoutine = RoutineProxy.StartWithoutStop(ConnectCrossChatServerInRoutine(onComplete, true));
    }

    public void DestroyCrossChatServer()
    {
        Stop(ref _currentCrossChatConnectRoutine);
        Stop(ref _crossChatLoginRoutine);
        Stop(ref _delayReloginRoutine);
        if (_tcpCommunicationChannelCrossChat is not { } chat)
            return;

        chat.OnReconnectedEvent -= OnCrossChatNetworkReconnected;
        chat.OnReconnectStateChangedEvent -= OnCrossChatReconnectStateChanged;
        DropChannel(chat);
        _tcpCommunicationChannelCrossChat = null;
    }

    public void SendCrossChatMessage(IMessage? protoMsg, Action<IMessage?>? onResponse = null) =>
        Carrier(_tcpCommunicationChannelCrossChat, onResponse)?.SendMsg(protoMsg, onResponse);

    public void AddCrossChatMsgListener(uint cmdId, Action<IMessage?> msgListener) =>
        _tcpCommunicationChannelCrossChat?.AddMsgListener(cmdId, msgListener);

    public void RemoveCrossChatMsgListener(uint cmdId, Action<IMessage?> onNotify) =>
        _tcpCommunicationChannelCrossChat?.RemoveMsgListener(cmdId, onNotify);

    /// <summary>Connects to the same chat server anew.</summary>
    /// <param name="onComplete">Here and below: gets false when there is no chat link, or it was destroyed meanwhile.</param>
    public void CrossChatReconnect(Action<bool>? onComplete = null)
    {
        if (_currentCrossChatLoginRsp is { } login)
            CrossChatChangeConnection(login.ServerIp, login.ServerPort, onComplete);
        else
            CrossChatReinitialize(onComplete, false);
    }

    public void CrossChatChangeConnection(string serverIp, uint port, Action<bool>? onComplete = null) =>
        RoutineProxy.StartWithoutStop(CrossChatChangeConnectionInRoutine(serverIp, port, onComplete));

    public IEnumerator CrossChatChangeConnectionInRoutine(string serverIp, uint port, Action<bool>? onComplete)
    {
        TcpCommunicationChannel? chat = _tcpCommunicationChannelCrossChat;
        string[] host = [serverIp];
        yield return ResolveDns(host);
        if (IsChat(chat))
        {
            Stop(ref _crossChatLoginRoutine);
            _currentCrossChatLoginRsp!.ServerIp = host[0];
            _currentCrossChatLoginRsp.ServerPort = port;
            yield return JoinChatServer(chat!, NewOnlineReq());
        }
        onComplete?.Invoke(IsChat(chat));
    }

    /// <summary>Asks the game server for a chat server again, and connects to that one.</summary>
    public void CrossChatReinitialize(Action<bool>? onComplete, bool isFirstTimeConnect) =>
        RoutineProxy.StartWithoutStop(CrossChatReinitializeInRoutine(onComplete, isFirstTimeConnect));

    public IEnumerator CrossChatReinitializeInRoutine(Action<bool>? onComplete, bool isFirstTimeConnect)
    {
        TcpCommunicationChannel? chat = _tcpCommunicationChannelCrossChat;
        yield return AskForChatServer(1, isFirstTimeConnect, () => IsChat(chat));
        if (IsChat(chat))
        {
            Stop(ref _crossChatLoginRoutine);
            yield return JoinChatServer(chat!, NewOnlineReq());
        }
        onComplete?.Invoke(IsChat(chat));
    }

    private static CrossChatOnlineReq NewOnlineReq() => new() { ServerId = G.S.DataSystem.Get(UserDataKey.serverId) as uint? ?? 0 };

    private static void Stop(ref RoutineHandle? routine)
    {
        RoutineProxy.Stop(routine);
        routine = null;
    }

    private static void ReportChatBusy(bool isBusy)
    {
        EventCenter.Invoke(EventNames.CrossChatNetworkBuzyStateChanged, isBusy);
        G.S.DataSystem.Set(EventNames.CrossChatNetworkBuzyStateChanged, isBusy);
    }

    private bool IsChat(TcpCommunicationChannel? channel) => channel != null && channel == _tcpCommunicationChannelCrossChat;

    private IEnumerator ConnectCrossChatServerInRoutine(Action<object?>? onComplete, bool isFirstTimeConnect)
    {
        while (!NetworkConnected())
            yield return null;

        CrossChatOnlineReq online = NewOnlineReq();
        yield return DoSendCrossChatReloginOnReconnected(online, 1.5f, isFirstTimeConnect);

        var chat = new TcpCommunicationChannel { ConnectionFlag = "CrossChat" };
        _tcpCommunicationChannelCrossChat = chat;
        chat.OnReconnectedEvent += OnCrossChatNetworkReconnected;
        chat.OnReconnectStateChangedEvent += OnCrossChatReconnectStateChanged;
        chat.AddMsgListener((uint)CmdId.CCrossChatNeedRelogin, OnCrossChatNeedRelogin);
        chat.SetOnlineReq(online);
        chat.Initialize(_currentCrossChatLoginRsp!.ServerIp, (int)_currentCrossChatLoginRsp.ServerPort, false, null);
        yield return JoinChatServer(chat, online);
        onComplete?.Invoke(_currentCrossChatLoginRsp);
    }

    private IEnumerator DoSendCrossChatReloginOnReconnected(CrossChatOnlineReq online, float interval, bool isFirstTimeConnect)
    {
        (string?, uint?) before = (_currentCrossChatLoginRsp?.ServerIp, _currentCrossChatLoginRsp?.ServerPort);
        yield return null;
        yield return AskForChatServer(interval, isFirstTimeConnect, () => true);

        bool hasMoved = before != (_currentCrossChatLoginRsp!.ServerIp, _currentCrossChatLoginRsp.ServerPort);
        if (_tcpCommunicationChannelCrossChat is { } chat && hasMoved)
        {
            yield return JoinChatServer(chat, online);
            yield break;
        }
        _tcpCommunicationChannelCrossChat?.SendMsg(online);
        ReportChatBusy(false);
    }

    /// <summary>Asks the game server until it accepts, then keeps its answer and publishes the room.</summary>
    private IEnumerator AskForChatServer(float interval, bool isFirstTimeConnect, Func<bool> isWanted)
    {
        while (isWanted())
        {
            bool hasEnded = false;
            IMessage? answer = null;
            SendMessage(new CrossChatLoginReq { Flag = isFirstTimeConnect ? 0u : 1u }, message => (hasEnded, answer) = (true, message));
            while (!hasEnded)
                yield return null;

            if (answer is CrossChatLoginRsp { Ret: 0 } login)
            {
                string[] host = [login.ServerIp];
                yield return ResolveDns(host);
                if (isWanted())
                    Accept(login, host[0]);
                yield break;
            }

            if (answer == null && isWanted())
                Debug.LogError("timeout while send login to chat server!");
            yield return Wait.RealSeconds(interval);
        }
    }

    private void Accept(CrossChatLoginRsp login, string address)
    {
        login.ServerIp = address;
        _currentCrossChatLoginRsp = login;
        G.S.DataSystem.Set(DataSystemKeys.CrossChatCurrentRoomId, login.ServerIndex);
    }

    /// <summary>Connects anew to the server of the kept answer and announces the player there, which ends a busy state.</summary>
    private IEnumerator JoinChatServer(TcpCommunicationChannel chat, CrossChatOnlineReq online)
    {
        _chatLink = ChatLink.Joining;
        chat.Close();
        yield return ConnectAndWait(chat, _currentCrossChatLoginRsp!.ServerIp, (int)_currentCrossChatLoginRsp.ServerPort);
        if (!IsChat(chat))
            yield break;

        _chatLink = ChatLink.Joined;
        chat.SendMsg(online);

        // Posted, since the report that the state has begun may still be on its way.
        PostWhileChatLives(() =>
        {
            if (G.S.DataSystem.Get(EventNames.CrossChatNetworkBuzyStateChanged) is true)
                ReportChatBusy(false);
        });
    }

    private void OnCrossChatNetworkReconnected() => PostWhileChatLives(() =>
    {
        if (_chatLink != ChatLink.Lost)
            return;
        Stop(ref _crossChatLoginRoutine);
        _crossChatLoginRoutine = RoutineProxy.StartWithoutStop(DoSendCrossChatReloginOnReconnected(NewOnlineReq(), 1, false));
    });

    private void OnCrossChatReconnectStateChanged(bool reconnecting)
    {
        // Not posted, so that a join that begins in the same frame counts as later.
        if (reconnecting && _chatLink == ChatLink.Joined)
            _chatLink = ChatLink.Lost;

        PostWhileChatLives(() =>
        {
            if (reconnecting)
            {
                _delayReloginRoutine ??= RoutineProxy.StartWithoutStop(CrossChatDelayReloginInRoutine());
                ReportChatBusy(true);
            }
            else
            {
                Stop(ref _delayReloginRoutine);
            }
        });
    }

    private void PostWhileChatLives(Action action)
    {
        TcpCommunicationChannel? chat = _tcpCommunicationChannelCrossChat;
        Loom.RunOnMainThread(() =>
        {
            if (IsChat(chat))
                action();
        });
    }

    private IEnumerator CrossChatDelayReloginInRoutine()
    {
        // At random, so that the players of a chat server that has failed do not all ask at once.
        yield return Wait.RealSeconds(RandomSource.Shared.Range(60, 120));
        _delayReloginRoutine = null;
        Debug.LogError("OnCrossChatNeedRelogin");
        CrossChatReinitialize(null, false);
    }

    private void OnCrossChatNeedRelogin(IMessage? message)
    {
        ulong now = G.S.TimeService.GetCurrentServerMilli();
        bool isForced = message is CommonRsp { Uint32Data0: 1 };
        if (!isForced && now - _lastCrossChatNeedReloginTime <= NeedReloginInterval)
            return;

        _lastCrossChatNeedReloginTime = now;
        Debug.LogError("OnCrossChatNeedRelogin");
        CrossChatReinitialize(null, true);
    }

    /// <summary>Why the chat channel connects, which its events do not tell.</summary>
    private enum ChatLink
    {
        /// <summary>The manager has chosen the server, and the channel tries until it is there.</summary>
        Joining,
        Joined,

        /// <summary>The channel restores the link by itself; then the game server is asked where to go.</summary>
        Lost,
    }
}
