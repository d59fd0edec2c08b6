/*
 * Both lookups go through Ask, which finds the mapper's method by name, keeps it in the field
 * passed by reference and invokes it. Without a script domain, mapper class or method, Ask gives
 * null, which GetSendMsgCmdId turns into 0.
 */
using System.Collections.Concurrent;
using System.Reflection;
using glib;
using Protocol;

/// <summary>Asks the scripts' own mapper about commands that the compiled tables lack. It may be loaded at any time. Any thread.</summary>
internal sealed class ScriptMapper
{
    private const string ClassName = "HvmPbMsgToCmdIdMapper";

    private readonly ConcurrentDictionary<uint, Type> _recvTypes = [];
    private MethodInfo? _methodGetSendMsgCmdId;
    private MethodInfo? _methodGetRecvMsgType;

    public uint GetSendMsgCmdId(IMessage message) => Ask(ref _methodGetSendMsgCmdId, "GetSendMsgCmdId", message) as uint? ?? 0;

    public Type? GetRecvMsgType(uint cmdId)
    {
        // Only found types are kept, so an unknown command is asked about again.
        if (!_recvTypes.TryGetValue(cmdId, out Type? type) && Ask(ref _methodGetRecvMsgType, "GetRecvMsgType", cmdId) is Type found)
        {
            type = found;
            _recvTypes[cmdId] = type;
        }
        return type;
    }

    private static object? Ask(ref MethodInfo? method, string name, object argument)
    {
        if (G.HvmManager.IlDomain is not { } domain)
            return null;
        // A failed search leaves the field null, so the next call searches again.
        method ??= domain.FindType(ClassName) is { } mapper ? domain.FindMethod(mapper, name, 1) : null;
        return method == null ? null : domain.Invoke(method, null, argument);
    }
}
