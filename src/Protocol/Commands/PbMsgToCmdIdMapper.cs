using Pbdef;
using Protocol;

/// <summary>Which message travels under which command id, both ways, from schema/commands.txt. Safe on any thread.</summary>
public static class PbMsgToCmdIdMapper
{
    private static readonly Dictionary<Type, CmdId> s_typeIdMapSend = CommandTables.Sent();
    private static readonly Dictionary<Type, CmdId> s_typeIdMapRecv = CommandTables.Received();
    private static volatile Dictionary<uint, Type>? s_idTypeMapSend;
    private static volatile Dictionary<uint, Type>? s_idTypeMapRecv;

    /// <summary>The id under which the client sends this message, or 0.</summary>
    public static uint GetSendMsgCmdId(IMessage message) => (uint)s_typeIdMapSend.GetValueOrDefault(message.GetType());

    /// <summary>The id under which the client receives this message, or 0.</summary>
    public static uint GetRecvMsgCmdId(IMessage message) => (uint)s_typeIdMapRecv.GetValueOrDefault(message.GetType());

    public static Type? GetSendMsgType(uint id)
    {
        RevertSendMap();
        return s_idTypeMapSend!.GetValueOrDefault(id);
    }

    public static Type? GetRecvMsgType(uint id)
    {
        RevertRecvMap();
        return s_idTypeMapRecv!.GetValueOrDefault(id);
    }

    public static void RevertSendMap() => s_idTypeMapSend ??= CommandTables.Reverse(s_typeIdMapSend);

    public static void RevertRecvMap() => s_idTypeMapRecv ??= CommandTables.Reverse(s_typeIdMapRecv);
}
