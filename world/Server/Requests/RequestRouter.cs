using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Takes each request to its handler. One that has none is answered with success, if a player makes it.</summary>
public sealed class RequestRouter
{
    private static readonly Route Default = new(Access.Player, call => call.Succeed());

    private static readonly HashSet<Type> ForDevelopers =
        [typeof(TestReq), typeof(TestFightWithHeroIdReq), typeof(ReproduceBattleRecordDataReq), typeof(MailSendReq)];

    private readonly GameServer _server;
    private readonly Dictionary<Type, Route> _routes = [];
    private Action? _sendLateAnswer;

    internal RequestRouter(GameServer server) => _server = server;

    /// <summary>Every request that could be read, after it was served or ignored; on a worker thread, under the server's lock.</summary>
    public event Action<Call>? Received;

    /// <summary>Decides what goes wrong with each request; on a worker thread, under the server's lock.</summary>
    public Func<IMessage, Mishap>? Mishaps { get; set; }

    /// <summary>Sets the handler of a request, in place of the one it had. The handler returns the answer, or null for none.</summary>
    public void Handle<TRequest>(Func<Call, TRequest, IMessage?> handler, Access access = Access.Player) where TRequest : IMessage
    {
        lock (_server.Gate)
            _routes[typeof(TRequest)] = new Route(access, call => handler(call, (TRequest)call.Request));
    }

    internal void Serve(Connection link, Packet packet)
    {
        if (Commands.RequestType(packet.Command) is not { } type)
        {
            _server.Options.Log($"The command {packet.Command} is not known.");
            return;
        }

        var call = new Call(link, packet, MessageType.Of(type).Create(), _server.Options.Clock.GetUtcNow());
        bool isReadable = TryRead(call.Request, packet.Body);
        _sendLateAnswer?.Invoke();
        _sendLateAnswer = null;

        Mishap mishap = MishapOf(call);
        call.Mishap = mishap;
        IMessage? answer = mishap switch
        {
            Mishap.Dropped or Mishap.LinkLost => null,
            Mishap.Refused => call.Refuse(ErrorCode.ESystemError),
            _ => isReadable ? Answer(call) : call.Refuse(ErrorCode.EProtoUnmarshalErr),
        };
        if (mishap == Mishap.LinkLost)
            link.Close();
        else if (answer != null && mishap == Mishap.Late)
            _sendLateAnswer = () => link.Send(packet.Command, packet.Sequence, answer);
        else if (answer != null && mishap != Mishap.Unanswered)
            link.Send(packet.Command, packet.Sequence, answer);

        if (isReadable)
            Received?.Invoke(call);
    }

    private Mishap MishapOf(Call call) => call.Port.Misbehaviour switch
    {
        { DropOnRequest: true } => Mishap.LinkLost,
        { Silent: true } => Mishap.Dropped,
        _ => Mishaps?.Invoke(call.Request) ?? Mishap.None,
    };

    private IMessage? Answer(Call call)
    {
        Type type = call.Request.GetType();
        Route route = _routes.GetValueOrDefault(type, Default);
        if (call.Port == _server.Chat)
        {
            if (route.Access != Access.PlayerOnEitherLink)
                return call.Refuse(ErrorCode.EInvliadReq);
            (call.Link.Player ?? _server.Players.Find(call.ClaimedUid))?.EnterChat(call.Link, call.Now);
        }

        if (route.Access != Access.Anyone && call.Link.Player == null)
            return call.Refuse(ErrorCode.EDoesNotLogin);
        if (ForDevelopers.Contains(type) && !_server.Options.TestMode)
            return call.Refuse(ErrorCode.EServiceUnavailable);
        return Run(route, call);
    }

    private IMessage? Run(Route route, Call call)
    {
        try
        {
            IMessage? answer = route.Handler(call);
            call.Link.Player?.Save();
            call.SendPushes();
            return answer;
        }
        catch (Exception error)
        {
            call.Link.Player?.Revert();
            _server.Options.Log($"{call.Request.GetType().Name} failed: {error}");

            // The player can do something about a full disk.
            bool isStorage = error is IOException or UnauthorizedAccessException;
            return call.Refuse(isStorage ? ErrorCode.EMysqlSaveErr : ErrorCode.ESystemError);
        }
    }

    private bool TryRead(IMessage request, byte[] body)
    {
        try
        {
            request.MergeFrom(body);
            return true;
        }
        catch (WireFormatException error)
        {
            _server.Options.Log($"A {request.GetType().Name} cannot be read: {error.Message}");
            return false;
        }
    }

    private sealed record Route(Access Access, Func<Call, IMessage?> Handler);
}
