using Engine;
using Protocol;

/// <summary>
/// What every channel does between packets and callbacks: it keeps the pending requests, decodes what arrives, matches answers by
/// sequence number and calls back. Requests and packets may come on any thread; listeners and callbacks belong to the main thread
/// and run without a lock. A request leaves the table once, with its answer, at its time-out or at <see cref="Close"/>, so it is
/// called back exactly once.
/// </summary>
/// <param name="scripts">
/// Given, it is asked about unknown commands, and packets that it does not know either are delivered without a message.
/// Otherwise they are skipped.
/// </param>
internal sealed class MessageExchange(string logPrefix, ScriptMapper? scripts = null)
{
    private readonly GameStopwatch _timeoutWatch = new();
    private readonly Dictionary<uint, List<Action<IMessage?>>> _listeners = [];

    // Guards the three below.
    private readonly Lock _lock = new();
    private readonly Dictionary<uint, PtlPackage> _pending = [];
    private bool _isOpen;
    private List<Arrival> _arrived = [];

    // What a dispatch walks. It changes places with the list above.
    private List<Arrival> _batch = [];
    private bool _isDispatching;

    private bool _doSymCrypt;
    private string? _symCryptKey;

    /// <summary>While there is one, every dispatched packet is also added to it.</summary>
    public List<ReceivedPackageItem>? Cache { get; set; }

    /// <summary>Ends a request that cannot be answered. The callback waits for a frame, since it may well ask again.</summary>
    public static void GiveUp(Action<IMessage?>? onResponse)
    {
        if (onResponse != null)
            Loom.RunOnMainThread(() => onResponse(null));
    }

    /// <summary>From now on the owner dispatches and expires requests, so they can be taken.</summary>
    public void Open(bool doSymCrypt, string? symCryptKey)
    {
        lock (_lock)
        {
            _isOpen = true;
            _doSymCrypt = doSymCrypt;
            _symCryptKey = symCryptKey;
        }
    }

    /// <summary>
    /// Gives up every request that has not been called back. Answers that have arrived are dropped too, also those that are just
    /// being dispatched: they belong to a login that is over.
    /// </summary>
    public void Close()
    {
        PtlPackage[] abandoned;
        lock (_lock)
        {
            _isOpen = false;
            abandoned = [.. _batch.Concat(_arrived).Select(arrival => arrival.Request).OfType<PtlPackage>(), .. _pending.Values];
            _batch.Clear();
            _arrived.Clear();
            _pending.Clear();
        }
        if (abandoned.Length > 0)
            Loom.RunOnMainThread(() => EndUnanswered(abandoned));
    }

    /// <summary>Packs the message and begins to wait for its answer; the caller sends the package. Null unless it is open.</summary>
    public PtlPackage? AddRequest(IMessage message, uint cmdId, uint seq, Action<IMessage?>? onResponse, IMessageSender? sender = null)
    {
        PtlPackage package = PtlPackageUtil.CreatePtlPackage(message, cmdId, seq, _doSymCrypt, _symCryptKey);
        package.AddResponseListener(onResponse);
        package.MsgSender = sender;
        package.StartTimeout(_timeoutWatch);
        lock (_lock)
        {
            if (_isOpen)
            {
                _pending[seq] = package;
                return package;
            }
        }
        GiveUp(onResponse);
        return null;
    }

    /// <summary>The same under the next number of the counter. Null, with an error, for a message that the compiled table lacks.</summary>
    public PtlPackage? AddCompiledRequest(IMessage message, ref uint seqCounter, Action<IMessage?>? onResponse)
    {
        uint cmdId = PbMsgToCmdIdMapper.GetSendMsgCmdId(message);
        if (cmdId == 0)
        {
            NetLog.NoCommand(logPrefix, message);
            GiveUp(onResponse);
            return null;
        }
        NetLog.Message(logPrefix, "SendMsg:", message);
        return AddRequest(message, cmdId, Interlocked.Increment(ref seqCounter), onResponse);
    }

    /// <summary>Gives a request its whole time anew. Answers whether it is still pending.</summary>
    public bool RestartTimeout(uint seq)
    {
        lock (_lock)
        {
            if (!_pending.TryGetValue(seq, out PtlPackage? package))
                return false;
            package.ResetTimeout(_timeoutWatch);
            return true;
        }
    }

    public void DisableResends()
    {
        lock (_lock)
        {
            foreach (PtlPackage package in _pending.Values)
                package.DisableResend();
        }
    }

    /// <summary>Calls back, without a message, the requests that have waited too long.</summary>
    public void ExpireRequests()
    {
        List<PtlPackage>? expired = null;
        lock (_lock)
        {
            foreach ((uint seq, PtlPackage package) in _pending)
            {
                if (package.IsTimeout(_timeoutWatch) && _pending.Remove(seq))
                    (expired ??= []).Add(package);
            }
        }
        if (expired != null)
            EndUnanswered(expired);
    }

    /// <summary>Takes a packet as it came over the wire and unscrambles it in place. A damaged one is logged and dropped.</summary>
    public void Receive(PtlHeader header, ArraySegment<byte> body)
    {
        if (Debug.enabled)
            Debug.Log(logPrefix, "OnReceiveMsg,", header.Seq, ",", header.CmdId);
        try
        {
            PtlHeader.Scramble(body);
            if (body.Count > 0 && PtlHeader.Checksum(body) != header.Cksum)
                throw new InvalidDataException("check sum verify failed");
            if (_doSymCrypt)
                body = PtlPackageUtil.GetPtlBody([.. body], _doSymCrypt, _symCryptKey);

            IMessage? message = Decode(header.CmdId, body);
            if (message != null || scripts != null)
                Deliver(header, body, message);
        }
        catch (Exception error)
        {
            Debug.LogError(logPrefix, "Decode rsp error:", header.CmdId, " ", error.Message, error.StackTrace);
        }
    }

    /// <summary>Hands what has arrived to the callbacks of the requests and to the listeners, who see the answers too.</summary>
    public void Dispatch(bool answersFirst)
    {
        if (_isDispatching)
            return;
        _isDispatching = true;
        lock (_lock)
            (_batch, _arrived) = (_arrived, _batch);

        if (answersFirst)
            CallBack();
        for (int i = 0; i < _batch.Count; i++)
        {
            Arrival arrival = _batch[i];
            Notify(arrival.CmdId, arrival.Message);
            Cache?.Add(new ReceivedPackageItem { cmdId = arrival.CmdId, message = arrival.Message });
        }
        if (!answersFirst)
            CallBack();

        _batch.Clear();
        _isDispatching = false;
    }

    public void Notify(uint cmdId, IMessage? message)
    {
        if (_listeners.TryGetValue(cmdId, out List<Action<IMessage?>>? listeners))
            Guarded.RunEach(listeners, message);
    }

    public void AddListener(uint cmdId, Action<IMessage?> listener)
    {
        if (!_listeners.TryGetValue(cmdId, out List<Action<IMessage?>>? listeners))
        {
            listeners = [];
            _listeners[cmdId] = listeners;
        }
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }

    public void RemoveListener(uint cmdId, Action<IMessage?> listener) => _listeners.GetValueOrDefault(cmdId)?.Remove(listener);

    public void ClearListeners()
    {
        // Emptying a list also ends a walk over it.
        foreach (List<Action<IMessage?>> listeners in _listeners.Values)
            listeners.Clear();
        _listeners.Clear();
    }

    private static void EndUnanswered(IEnumerable<PtlPackage> requests)
    {
        foreach (PtlPackage request in requests.OrderBy(request => request.ReqHeader?.Seq))
        {
            request.InvokeResponseOnTimeout();
            request.Dispose();
        }
    }

    private void CallBack()
    {
        // By position, since a callback may close the exchange, which empties the batch.
        for (int i = 0; i < _batch.Count; i++)
        {
            PtlPackage? request = _batch[i].Request;
            request?.InvokeResponseEvent();
            request?.Dispose();
        }
    }

    private IMessage? Decode(uint cmdId, ArraySegment<byte> body)
    {
        Type? type = PbMsgToCmdIdMapper.GetRecvMsgType(cmdId) ?? scripts?.GetRecvMsgType(cmdId);
        if (type == null || Create(type, cmdId) is not { } message)
            return null;
        message.MergeFrom(body.Array!, body.Offset, body.Count);
        NetLog.Message("TcpMsg:", "", message);
        return message;
    }

    private IMessage? Create(Type type, uint cmdId)
    {
        try
        {
            return (IMessage?)Activator.CreateInstance(type, nonPublic: true);
        }
        catch (Exception)
        {
            Debug.LogError(logPrefix, "OnReceiveMsg,", "can not find instance type by cmd id:", cmdId);
            return null;
        }
    }

    private void Deliver(PtlHeader header, ArraySegment<byte> body, IMessage? message)
    {
        lock (_lock)
        {
            if (_pending.Remove(header.Seq, out PtlPackage? request))
            {
                request.RspHeader = PtlHeader.Clone(header);
                request.RspBody = body.ToArray();
                request.DecodedRspMsg = message;
                request.StopTimeout(_timeoutWatch);
            }
            _arrived.Add(new Arrival(header.CmdId, message, request));
        }
    }

    /// <summary>A received packet; <paramref name="Request"/> is the one it answers, if any.</summary>
    private readonly record struct Arrival(uint CmdId, IMessage? Message, PtlPackage? Request);
}
