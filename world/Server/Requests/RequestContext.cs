using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>One request while it is served: who asks, when, and the ways to answer.</summary>
public sealed class RequestContext
{
    private readonly List<(Connection Link, IMessage Message)> _pushes = [];

    internal RequestContext(Connection link, Packet packet, IMessage request, DateTimeOffset now)
    {
        Link = link;
        Command = packet.Command;
        Sequence = packet.Sequence;
        ClaimedUid = packet.ClaimedUid;
        Request = request;
        Now = now;
    }

    public Port Port => Link.Port;

    public uint Command { get; }

    public uint Sequence { get; }

    /// <summary>The id in the packet's header. Anyone can write any there: <see cref="Player"/> is who asks.</summary>
    public ulong ClaimedUid { get; }

    public IMessage Request { get; }

    public DateTimeOffset Now { get; }

    /// <summary>What was made to go wrong with it.</summary>
    public RequestFault Fault { get; internal set; }

    /// <summary>The player who is bound to the connection.</summary>
    public Player Player => Link.Player ?? throw new InvalidOperationException("Nobody has logged in on this connection.");

    internal Connection Link { get; }

    /// <summary>Notifies the caller, just before the answer and only once the player's data is saved.</summary>
    public void Push(IMessage notification) => Push(Link, notification);

    /// <summary>The answer with nothing set, which means success. Null for a command that has no answer.</summary>
    public IMessage? Succeed() => Commands.AnswerType(Command) is { } type ? MessageType.Of(type).Create() : null;

    /// <summary>The answer with that code. Null where it has no field for one: silence is better than a seeming success.</summary>
    public IMessage? Refuse(ErrorCode code)
    {
        if (Succeed() is not { } answer || MessageType.Of(answer.GetType()).FindMember("Ret") is not { } result)
            return null;
        result.SetValue(answer, Convert.ChangeType((int)code, result.Type));
        return answer;
    }

    internal void Push(Connection link, IMessage notification) => _pushes.Add((link, notification));

    internal void SendPushes() => _pushes.ForEach(push => push.Link.Push(push.Message));
}
