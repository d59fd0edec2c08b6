using Protocol;

/// <summary>The link asks this class, by name, about the commands that the compiled client does not know.</summary>
public static class HvmPbMsgToCmdIdMapper
{
    public static uint GetSendMsgCmdId(IMessage message) => ScriptCommands.GetSendMsgCmdId(message);

    public static Type? GetRecvMsgType(uint cmdId) => ScriptCommands.GetRecvMsgType(cmdId);
}
