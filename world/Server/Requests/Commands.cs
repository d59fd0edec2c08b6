/*
 * Asks the compiled map first and the scripts' only when that finds nothing, so the compiled entry
 * wins where both know a command.
 */
using Protocol;

namespace Velquin.Server;

/// <summary>The compiled command map and the scripts' as one, seen from the server's side.</summary>
internal static class Commands
{
    public static Type? RequestType(uint command) => PbMsgToCmdIdMapper.GetSendMsgType(command) ?? ScriptCommands.GetSendMsgType(command);

    public static Type? AnswerType(uint command) => PbMsgToCmdIdMapper.GetRecvMsgType(command) ?? ScriptCommands.GetRecvMsgType(command);

    public static uint IdOf(IMessage notification)
    {
        // Zero means not found, so a message in neither map throws instead of leaving under id 0.
        uint id = PbMsgToCmdIdMapper.GetRecvMsgCmdId(notification);
        if (id == 0)
            id = ScriptCommands.GetRecvMsgCmdId(notification);
        return id != 0 ? id : throw new ArgumentException($"No command carries a {notification.GetType().Name} to a client.");
    }
}
