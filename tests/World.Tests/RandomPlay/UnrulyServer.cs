using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>
/// Makes a server that runs on the stepped clock misbehave at random. Every trouble begins with a request, whose answer a stepped
/// frame waits for, so that it meets the same frame in every run of a seed.
/// </summary>
internal sealed class UnrulyServer
{
    private static readonly Mishap[] Mishaps = [.. Enum.GetValues<Mishap>().Except([Mishap.None])];

    /// <summary>In seconds; the last is beyond a request's time-out.</summary>
    private static readonly double[] Durations = [0.2, 0.5, 1, 3, 8, 17];

    private readonly GameServer _server;
    private readonly int _seed;
    private readonly Random _random;
    private readonly Action<string> _note;
    private readonly double _mishapShare;

    // The server's lock guards all below. Each kind of request has its own dice, since those of the two links come in any order.
    private readonly Dictionary<string, Random> _fates = [];
    private readonly Dictionary<Port, DateTimeOffset> _busyUntil = [];
    private DateTimeOffset _slowUntil;
    private Action? _blow;
    private bool _behaves;

    public UnrulyServer(GameServer server, int seed, Action<string> note)
    {
        _server = server;
        _seed = seed;
        _random = new Random(seed);
        _note = note;
        _mishapShare = _random.Pick([0.03, 0.1, 0.3]);
        server.Requests.Mishaps = MishapOf;
        server.Requests.Received += OnServed;
    }

    private DateTimeOffset Now => _server.Options.Clock.GetUtcNow();

    /// <summary>A trouble that does not wait for the player to ask something: a heartbeat is sent to bring it about.</summary>
    public void Strike(ulong player)
    {
        lock (_server.Gate)
        {
            var duration = TimeSpan.FromSeconds(_random.Pick(Durations));
            (string name, _blow) = _random.Next(20) switch
            {
                < 8 => ($"answers {duration.TotalSeconds} s late", () => SlowDown(duration)),
                < 12 => ("hangs up", _server.Game.DropConnections),
                < 16 => ($"is away for {duration.TotalSeconds} s", () => GoAway(duration)),
                < 18 => ("hangs up on the chat", _server.Chat.DropConnections),
                < 19 => ("kicks the player", () => _server.Kick(player)),
                _ => ("shuts down", (Action)(() => ShutDown(duration))),
            };
            _note($"the server {name}");
        }
        G.S.CommunicationSystem.SendMessage(new OnlineReq());
    }

    /// <summary>What is delayed stays so, and an absence runs its course.</summary>
    public void Behave()
    {
        lock (_server.Gate)
            _behaves = true;
    }

    private Mishap MishapOf(IMessage request)
    {
        if (_behaves || Now >= _slowUntil)
            _server.Game.Misbehaviour = default;
        if (_behaves)
            return Mishap.None;

        if (request is OnlineReq)
        {
            _blow?.Invoke();
            _blow = null;
        }

        string kind = request.GetType().Name;
        _fates.TryAdd(kind, new Random(kind.Aggregate(_seed, (hash, letter) => hash * 31 + letter)));
        Mishap mishap = _fates[kind].NextDouble() < _mishapShare ? _fates[kind].Pick(Mishaps) : Mishap.None;
        if (mishap != Mishap.None)
            _note($"{kind}: {mishap}");
        return mishap;
    }

    private void OnServed(Call call)
    {
        // Packets stay in order, so a prompt answer waits behind a slow one.
        DateTimeOffset due = Now + call.Port.Misbehaviour.Delay;
        due = new[] { due, _busyUntil.GetValueOrDefault(call.Port) }.Max();
        _busyUntil[call.Port] = due;

        bool isRefusedInSilence = call.Mishap == Mishap.Refused && call.Refuse(ErrorCode.ESystemError) == null;
        if (isRefusedInSilence || call.Mishap is Mishap.Dropped or Mishap.Unanswered or Mishap.Late)
            AwaitedAnswers.Excuse(call.Sequence);
        else if (due > Now && call.Mishap != Mishap.LinkLost)
            AwaitedAnswers.Excuse(call.Sequence, due - Now);
    }

    private void SlowDown(TimeSpan delay)
    {
        _slowUntil = Now + TimeSpan.FromSeconds(20);
        _server.Game.Misbehaviour = new Misbehaviour { Delay = delay };
    }

    private void GoAway(TimeSpan duration)
    {
        _server.Game.Refuse(duration);
        _server.Game.DropConnections();
    }

    private void ShutDown(TimeSpan duration)
    {
        _server.Game.Push(new ServerWillShutdownNotify { Type = 1 });
        _server.Game.Refuse(duration);
    }
}
