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
    private static readonly TimeSpan UsualPatience = TimeSpan.FromSeconds(3);

    private readonly Lock _lock = new();
    private readonly HashSet<uint> _owed = [];
    private readonly PtlHeader _header = new();
    private IDisposable? _work;
    private Timer? _giveUp;
    private bool _isLocal;
    private bool _isSilent;

    static AwaitedAnswers() => GameLoop.Resetting += () => Patience = UsualPatience;

    private static event Action<uint>? Excused;

    /// <summary>In real time. A test that silences the server sets it to zero.</summary>
    public static TimeSpan Patience { get; set; } = UsualPatience;

    /// <summary>For a test that knows that its server withholds this answer: the run goes on at once, and waits for all others.</summary>
    public static void Excuse(uint seq) => Excused?.Invoke(seq);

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
            if (!_isLocal || _isSilent || !CompletesRequest(buffer))
                return;
            _owed.Add(_header.Seq);
            if (_work != null)
                return;

            _work = MainThread.Working("a request to the local server");
            _giveUp = new Timer(GiveUp, _work, Patience, Timeout.InfiniteTimeSpan);
            Excused += OnExcused;
        }
    }

    public void Answered(uint seq)
    {
        lock (_lock)
            _owed.Remove(seq);
    }

    /// <summary>Lets the frame begin if nothing is owed. Called after a whole read, so that pushes behind an answer come with it.</summary>
    public void Settle()
    {
        lock (_lock)
        {
            _isSilent = false;
            if (_owed.Count == 0)
                Forget();
        }
    }

    public void Forget()
    {
        lock (_lock)
        {
            Excused -= OnExcused;
            _owed.Clear();
            _giveUp?.Dispose();
            _work?.Dispose();
            (_giveUp, _work) = (null, null);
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

    private void OnExcused(uint seq)
    {
        lock (_lock)
        {
            if (_owed.Remove(seq) && _owed.Count == 0)
                Forget();
        }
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
