using Pbdef;

namespace Protocol;

/// <summary>The command tables of the schema folder; the generated half of this class lists their entries.</summary>
internal static partial class CommandTables
{
    public static Dictionary<uint, Type> Reverse(Dictionary<Type, CmdId> ids)
    {
        var types = new Dictionary<uint, Type>(ids.Count);
        foreach ((Type type, CmdId id) in ids)
            types.Add((uint)id, type);
        return types;
    }
}
