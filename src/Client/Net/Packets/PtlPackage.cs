using glib;
using Protocol;

/// <summary>A request in flight: its bytes, its callback, its time-out and, in the end, its answer.</summary>
public sealed class PtlPackage(PtlHeader reqHeader, byte[] reqBody)
{
    public const int RecvTimeout = 15_000;

    /// <summary>The longest body that goes out as one packet, and the size of the chunks of a longer one.</summary>
    public const int MAX_CONTENT_LENGTH = 2016;

    private byte[]? _reqBuffer;
    private bool _resendEnabled = true;
    private Action<IMessage?>? OnResponseEvent;
    private long _timeoutStartMilli;

    public PtlHeader? ReqHeader { get; set; } = reqHeader;

    /// <summary>Already scrambled.</summary>
    public byte[]? ReqBody { get; set; } = reqBody;

    public PtlHeader? RspHeader { get; set; }

    public byte[]? RspBody { get; set; }

    public IMessage? DecodedRspMsg { get; set; }

    public IMessageSender? MsgSender { get; set; }

    public void Dispose()
    {
        // The wire buffer is not wiped: it may still wait in a connection's queue.
        ReqBody.AsSpan().Clear();
        RspBody.AsSpan().Clear();
        _reqBuffer = ReqBody = RspBody = null;
        ReqHeader = RspHeader = null;
        OnResponseEvent = null;
        DecodedRspMsg = null;
        MsgSender = null;
    }

    /// <summary>The request as one packet; null when its body is too long for that.</summary>
    public byte[]? GetBuffer() => ReqBody is { Length: <= MAX_CONTENT_LENGTH } body ? _reqBuffer ??= ReqHeader?.Frame(body) : null;

    /// <summary>The packets that carry the request, whatever its length; none once it is disposed.</summary>
    public List<byte[]> GetSplitBuffer()
    {
        if (GetBuffer() is { } whole)
            return [whole];
        if (ReqHeader == null || ReqBody == null)
            return [];

        List<byte[]> buffers = [];
        PtlHeader header = PtlHeader.Clone(ReqHeader);
        for (int start = 0; start < ReqBody.Length; start += MAX_CONTENT_LENGTH)
        {
            ReadOnlySpan<byte> chunk = ReqBody.AsSpan(start, Math.Min(MAX_CONTENT_LENGTH, ReqBody.Length - start));
            bool isLast = start + chunk.Length == ReqBody.Length;
            header.Flag = (uint)chunk.Length << 2 | (isLast ? PtlHeader.LastChunk : PtlHeader.MoreChunksFollow);
            header.Cksum = PtlHeader.CalcCksum(chunk.ToArray());
            buffers.Add(header.Frame(chunk));
        }
        return buffers;
    }

    /// <summary>There is one listener only: this replaces it, unless the callback is null.</summary>
    public void AddResponseListener(Action<IMessage?>? callback) => OnResponseEvent = callback ?? OnResponseEvent;

    public void InvokeResponseEvent() => Respond(DecodedRspMsg);

    public void InvokeResponseOnTimeout() => Respond(null);

    public void StartTimeout(GameStopwatch stopwatch) => _timeoutStartMilli = stopwatch.ElapsedMilliseconds;

    public void ResetTimeout(GameStopwatch stopwatch) => StartTimeout(stopwatch);

    public void StopTimeout(GameStopwatch stopwatch) => _timeoutStartMilli = long.MaxValue;

    public bool IsTimeout(GameStopwatch stopwatch) => stopwatch.ElapsedMilliseconds - _timeoutStartMilli > RecvTimeout;

    public void DisableResend() => _resendEnabled = false;

    /// <returns>0 when the sender was asked, 1 when resending is disabled, 2 when there is no sender.</returns>
    public int ResendPackage()
    {
        if (!_resendEnabled)
            return 1;
        if (MsgSender == null)
            return 2;
        MsgSender.ResendMsg(this);
        return 0;
    }

    private void Respond(IMessage? message)
    {
        try
        {
            OnResponseEvent?.Invoke(message);
        }
        catch (Exception error)
        {
            Log.Error(error.Message + "\n" + error.StackTrace);
        }
    }
}
