using System.Net.Sockets;
using Protocol;

/// <summary>The log lines that all channels and connections have in common; each begins with its writer's prefix.</summary>
internal static class NetLog
{
    public static void Failure(string prefix, Exception error) => Debug.LogWarning(prefix, error is SocketException socketError
        ? $"Socket Exception, ErrCode={socketError.ErrorCode}, Info={error}"
        : $"NetworkMgr Exception: Type={error.GetType()}, Info={error}");

    public static void NoCommand(string prefix, IMessage message) =>
        Debug.LogError(prefix, "Can not find msg cmd:", message.GetType().Name);

    /// <param name="cmdId">Named where the caller has chosen it.</param>
    public static void Message(string prefix, string operation, IMessage message, uint? cmdId = null)
    {
        if (!Debug.enabled)
            return;
        Type type = message.GetType();
        Debug.Log(prefix, operation, "(", cmdId == null ? "" : $"{cmdId},", type.Name, "):", ProtocolHelper.ToString(type, message, 0));
    }
}
