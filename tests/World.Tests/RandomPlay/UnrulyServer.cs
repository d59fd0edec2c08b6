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
    private static readonly RequestFault[] Faults = [.. Enum.GetValues<RequestFault>().Except([RequestFault.None])];

    /// <summary>In seconds; the last is beyond a request's time-out.</summary>
    private static readonly double[] Durations = [0.2, 0.5, 1, 3, 8, 17];

    private static readonly TimeSpan SlowSpell = TimeSpan.FromSeconds(20);

    private readonly GameServer _server;
    private readonly int _seed;
    private readonly Random _random;
    private readonly Action<string> _note;
    private readonly double _faultShare;

    /// <summary>With a lag the player is often somewhere else by the time an answer comes.</summary>
    private readonly LinkFaults _habit;

    // The server's lock guards all below. Each kind of request has its own dice, since those of the two links come in any order.
    private readonly Dictionary<string, Random> _fates = [];
    private readonly Dictionary<Port, DateTimeOffset> _busyUntil = [];
    private DateTimeOffset _spellEnd;
    private Connection? _garbled;
    private Action? _blow;

    public UnrulyServer(GameServer server, int seed, Action<string> note)
    {
        _server = server;
        _seed = seed;
        _random = new Random(seed);
        _note = note;
        _faultShare = _random.Pick([0.03, 0.1, 0.3]);
        _habit = new LinkFaults { Delay = TimeSpan.FromSeconds(_random.Pick([0, 0, 0.4, 1.5])) };
        server.Requests.Faults = FaultOf;
        server.Requests.Received += OnServed;
    }

    /// <summary>No new trouble begins. What is delayed stays so, and an absence runs its course.</summary>
    public bool Behaves
    {
        get { lock (_server.Gate) return field; }
        set { lock (_server.Gate) field = value; }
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
                < 7 => ($"answers {duration.TotalSeconds} s late", () => Misbehave(new() { Delay = duration }, SlowSpell)),
                < 8 => ("garbles an answer", () => Misbehave(new() { OversizedLength = true }, TimeSpan.Zero)),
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

    private RequestFault FaultOf(IMessage request)
    {
        if (Behaves)
        {
            _server.Game.Faults = default;
            return RequestFault.None;
        }

        if (Now >= _spellEnd)
            _server.Game.Faults = _habit;
        if (request is OnlineReq)
        {
            _blow?.Invoke();
            _blow = null;
        }

        string kind = request.GetType().Name;
        _fates.TryAdd(kind, new Random(kind.Aggregate(_seed, (hash, letter) => hash * 31 + letter)));
        RequestFault fault = _fates[kind].NextDouble() < _faultShare ? _fates[kind].Pick(Faults) : RequestFault.None;
        if (fault != RequestFault.None)
            _note($"{kind}: {fault}");
        return fault;
    }

    private void OnServed(RequestContext context)
    {
        // Packets stay in order, so a prompt answer waits behind a slow one.
        DateTimeOffset due = Now + context.Port.Faults.Delay;
        due = new[] { due, _busyUntil.GetValueOrDefault(context.Port) }.Max();
        _busyUntil[context.Port] = due;

        bool isRefusedInSilence = context.Fault == RequestFault.Refused && context.Refuse(ErrorCode.ESystemError) == null;
        if (isRefusedInSilence || context.Link == _garbled
            || context.Fault is RequestFault.Dropped or RequestFault.Unanswered or RequestFault.Late)
        {
            AwaitedAnswers.Excuse(context.Sequence);
        }
        else if (due > Now && context.Fault != RequestFault.LinkLost)
            AwaitedAnswers.Excuse(context.Sequence, due - Now);

        // The client hears nothing more on this link, and replaces it.
        if (context.Port.Faults.OversizedLength && context.Fault == RequestFault.None)
            _garbled = context.Link;
    }

    private void Misbehave(LinkFaults how, TimeSpan spell)
    {
        _spellEnd = Now + spell;
        _server.Game.Faults = how;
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
