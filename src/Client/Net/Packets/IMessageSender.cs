using Protocol;

/// <summary>A channel as a <see cref="PtlPackage"/> sees it.</summary>
public interface IMessageSender
{
    void SendMsg(IMessage? protoMsg, Action<IMessage?>? onResponse);

    PtlPackage? ResendMsg(PtlPackage? package);
}
