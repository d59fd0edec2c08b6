using static glib.ConfigSystemConfParserType;

namespace glib;

/// <summary>Makes the parser of a format by its name.</summary>
public static class ConfigSystemConfParserFactory
{
    private static readonly Dictionary<string, Func<object?[]?, IConfigSystemConfParser?>> _dicParserMap = new()
    {
        [I18NConfParserType_Json] = _ => new ConfigSystemConfParser_Json(),
        [I18NConfParserType_Xml] = _ => new ConfigSystemConfParser_Xml(),
        [I18NConfParserType_Properties] = _ => new ConfigSystemConfParser_Properties(),
        [I18NConfParserType_Pbbytes] = args => args is [Type root] ? new ConfigSystemConfParser_Protobuf(root) : null,
    };

    public static IReadOnlyCollection<string> SupportedParserTypes() => _dicParserMap.Keys;

    public static bool CheckIfSupportType(string? type) => type != null && _dicParserMap.ContainsKey(type);

    /// <summary>A new parser; null for an unknown format, and for "pbbytes" without its one argument, the root message's class.</summary>
    public static IConfigSystemConfParser? GetParser(string? type, params object?[]? args) =>
        CheckIfSupportType(type) ? _dicParserMap[type!](args) : null;
}
