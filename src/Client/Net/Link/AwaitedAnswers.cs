using System.Net;
using Engine;
using Engine.Time;

/// <summary>
/// Holds back the next frame of a stepped run while a server on this machine owes an answer, so that the answer always comes in
/// the same frame. A server that lets <see cref="Patience"/> pass is not waited for again until it has sent something.
/// Does nothing in real time. Any thread.
/// </summary>
internal sealed class AwaitedAnswers
{
    private static readonly TimeSpan UsualPatience = TimeSpan.FromSeconds(30);

    private readonly Lock _lock = new();
    private readonly HashSet<uint> _owed = [];
    private readonly HashSet<uint> _delayed = [];
    private readonly PtlHeader _header = new();
    private IDisposable? _work;
    private Timer? _giveUp;
    private bool _isLocal;
    private bool _isSilent;

    static AwaitedAnswers() => GameLoop.Resetting += () => Patience = UsualPatience;

    private static event Action<uint, TimeSpan?>? Excused;

    /// <summary>In real time. A test that silences the server sets it to zero.</summary>
    public static TimeSpan Patience { get; set; } = UsualPatience;

    /// <summary>For a test that knows that its server withholds this answer: the run goes on at once, and waits for all others.</summary>
    /// <param name="delay">The stepped time after which the answer is due, and waited for again; null if it never is.</param>
    public static void Excuse(uint seq, TimeSpan? delay = null) => Excused?.Invoke(seq, delay);

    public void Watch(IPEndPoint server)
    {
        lock (_lock)
            _isLocal = IPAddress.IsLoopback(server.Address);
    }

    /// <summary>Takes note of a buffer that is about to be sent, if it completes a request.</summary>
    public void Expect(byte[] buffer)
    {
        if (TimeSource.Current is not ManualTimeSource || Patience <= TimeSpan.Zero || buffer.Length < PtlHeader.HEADER_LENGTH)
            return;

        lock (_lock)
        {
            if (_isLocal && !_isSilent && CompletesRequest(buffer))
                WaitFor(_header.Seq);
        }
    }

    public void Answered(uint seq)
    {
        lock (_lock)
        {
            _owed.Remove(seq);
            _delayed.Remove(seq);
        }
    }

    /// <summary>Lets the frame begin if nothing is owed. Called after a whole read, so that pushes behind an answer come with it.</summary>
    public void Settle()
    {
        lock (_lock)
        {
            _isSilent = false;
            if (_owed.Count == 0)
                Release();
        }
    }

    public void Forget()
    {
        lock (_lock)
        {
            _owed.Clear();
            _delayed.Clear();
            Release();
        }
    }

    private void WaitFor(uint seq)
    {
        _owed.Add(seq);
        if (_work != null)
            return;

        _work = MainThread.Working("a request to the local server");
        _giveUp = new Timer(GiveUp, _work, Patience, Timeout.InfiniteTimeSpan);
        Excused += OnExcused;
    }

    private void Release()
    {
        if (_work is null)
            return;

        Excused -= OnExcused;
        _giveUp?.Dispose();
        _work.Dispose();
        _giveUp = null;
        _work = null;
    }

    private void OnExcused(uint seq, TimeSpan? delay)
    {
        lock (_lock)
        {
            if (!_owed.Remove(seq))
                return;

            if (delay is { } dueIn)
            {
                _delayed.Add(seq);
                TimeSource.Current.CreateTimer(_ => WaitAgainFor(seq), null, dueIn, Timeout.InfiniteTimeSpan);
            }
            if (_owed.Count == 0)
                Release();
        }
    }

    private void WaitAgainFor(uint seq)
    {
        lock (_lock)
        {
            if (_delayed.Remove(seq))
                WaitFor(seq);
        }
    }

    private bool CompletesRequest(byte[] buffer)
    {
        // The length tells a packet from a preamble whose random bytes happen to hold the magic number.
        _header.ReadFrom(buffer);
        uint length = _header.Flag == 0 ? _header.BodyLength : _header.Flag >> 2;
        return _header.Magic == PtlHeader.MagicNumber
            && length == buffer.Length - PtlHeader.HEADER_LENGTH
            && (_header.Flag & PtlHeader.MoreChunksFollow) == 0;
    }

    private void GiveUp(object? work)
    {
        lock (_lock)
        {
            if (work != _work)
                return;
            _isSilent = true;
            Forget();
        }
    }
}
