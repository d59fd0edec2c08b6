using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Takes each request to its handler. One that has none is answered with success, if a player makes it.</summary>
public sealed class RequestRouter
{
    private static readonly Route Default = new(Access.Player, context => context.Succeed());

    private static readonly HashSet<Type> ForDevelopers =
        [typeof(TestReq), typeof(TestFightWithHeroIdReq), typeof(ReproduceBattleRecordDataReq), typeof(MailSendReq)];

    private readonly GameServer _server;
    private readonly Dictionary<Type, Route> _routes = [];
    private Action? _sendLateAnswer;

    internal RequestRouter(GameServer server) => _server = server;

    /// <summary>Every request that could be read, after it was served or ignored; on a worker thread, under the server's lock.</summary>
    public event Action<RequestContext>? Received;

    /// <summary>Decides what goes wrong with each request; on a worker thread, under the server's lock.</summary>
    public Func<IMessage, RequestFault>? Faults { get; set; }

    /// <summary>Sets the handler of a request, in place of the one it had. The handler returns the answer, or null for none.</summary>
    public void Handle<TRequest>(Func<RequestContext, TRequest, IMessage?> handler, Access access = Access.Player) where TRequest : IMessage
    {
        lock (_server.Gate)
            _routes[typeof(TRequest)] = new Route(access, context => handler(context, (TRequest)context.Request));
    }

    internal void Serve(Connection link, Packet packet)
    {
        if (Commands.RequestType(packet.Command) is not { } type)
        {
            _server.Options.Log($"The command {packet.Command} is not known.");
            return;
        }

        var context = new RequestContext(link, packet, MessageType.Of(type).Create(), _server.Options.Clock.GetUtcNow());
        bool isReadable = TryRead(context.Request, packet.Body);
        _sendLateAnswer?.Invoke();
        _sendLateAnswer = null;

        RequestFault fault = FaultOf(context);
        context.Fault = fault;
        IMessage? answer = fault switch
        {
            RequestFault.Dropped or RequestFault.LinkLost => null,
            RequestFault.Refused => context.Refuse(ErrorCode.ESystemError),
            _ => isReadable ? Answer(context) : context.Refuse(ErrorCode.EProtoUnmarshalErr),
        };
        if (fault == RequestFault.LinkLost)
            link.Close();
        else if (answer != null && fault == RequestFault.Late)
            _sendLateAnswer = () => link.Send(packet.Command, packet.Sequence, answer);
        else if (answer != null && fault != RequestFault.Unanswered)
            link.Send(packet.Command, packet.Sequence, answer);

        if (isReadable)
            Received?.Invoke(context);
    }

    private RequestFault FaultOf(RequestContext context) => context.Port.Faults switch
    {
        { DropOnRequest: true } => RequestFault.LinkLost,
        { Silent: true } => RequestFault.Dropped,
        _ => Faults?.Invoke(context.Request) ?? RequestFault.None,
    };

    private IMessage? Answer(RequestContext context)
    {
        Type type = context.Request.GetType();
        Route route = _routes.GetValueOrDefault(type, Default);
        if (context.Port == _server.Chat)
        {
            if (route.Access != Access.PlayerOnEitherLink)
                return context.Refuse(ErrorCode.EInvliadReq);

            Player? player = context.Link.Player ?? _server.Players.Find(context.ClaimedUid);
            player?.EnterChat(context.Link, context.Now);

            // Clients do not read the refusal that follows: they wait to be asked. Only who is in the game can log in to the chat.
            if (context.Link.Player == null && player?.GameLink != null)
                ChatRooms.DemandRelogin(context.Link);
        }

        if (route.Access != Access.Anyone && context.Link.Player == null)
            return context.Refuse(ErrorCode.EDoesNotLogin);
        if (ForDevelopers.Contains(type) && !_server.Options.TestMode)
            return context.Refuse(ErrorCode.EServiceUnavailable);
        return Run(route, context);
    }

    private IMessage? Run(Route route, RequestContext context)
    {
        try
        {
            IMessage? answer = route.Handler(context);
            context.Link.Player?.Save();
            context.SendPushes();
            return answer;
        }
        catch (Exception error)
        {
            context.Link.Player?.Revert();
            _server.Options.Log($"{context.Request.GetType().Name} failed: {error}");

            // The player can do something about a full disk.
            bool isStorage = error is IOException or UnauthorizedAccessException;
            return context.Refuse(isStorage ? ErrorCode.EMysqlSaveErr : ErrorCode.ESystemError);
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

    private sealed record Route(Access Access, Func<RequestContext, IMessage?> Handler);
}
