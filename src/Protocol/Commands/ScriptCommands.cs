using Pbdef;

namespace Protocol;

/// <summary>
/// The commands that <see cref="PbMsgToCmdIdMapper"/> does not know, from schema/script-commands.txt: the one table behind the
/// scripts' own mapper and the local server. Safe on any thread.
/// </summary>
public static class ScriptCommands
{
    private static readonly Dictionary<Type, CmdId> SentIds = CommandTables.SentByScripts();
    private static readonly Dictionary<Type, CmdId> ReceivedIds = CommandTables.ReceivedByScripts();
    private static readonly Dictionary<uint, Type> SentTypes = CommandTables.Reverse(SentIds);
    private static readonly Dictionary<uint, Type> ReceivedTypes = CommandTables.Reverse(ReceivedIds);

    public static uint GetSendMsgCmdId(IMessage message) => (uint)SentIds.GetValueOrDefault(message.GetType());

    public static uint GetRecvMsgCmdId(IMessage message) => (uint)ReceivedIds.GetValueOrDefault(message.GetType());

    public static Type? GetSendMsgType(uint id) => SentTypes.GetValueOrDefault(id);

    public static Type? GetRecvMsgType(uint id) => ReceivedTypes.GetValueOrDefault(id);
}
