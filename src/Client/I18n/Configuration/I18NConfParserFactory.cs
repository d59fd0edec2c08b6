using glib;
using static I18NConstDefine;

/// <summary>Makes the parser of a format by its file extension.</summary>
public static class I18NConfParserFactory
{
    public static IReadOnlyCollection<string> SupportedParserTypes() => ConfigSystemConfParserFactory.SupportedParserTypes();

    public static bool CheckIfSupportType(string? parserType) => ConfigSystemConfParserFactory.CheckIfSupportType(parserType);

    /// <summary>A new parser; null for an unknown format, and for "pbbytes" without its one argument, the root message's class.</summary>
    public static II18NConfParser? GetParser(string? parserType, params object?[]? paramObjects) => parserType switch
    {
        I18NConfParserType_Json => new I18NConfParser_Json(),
        I18NConfParserType_Xml => new I18NConfParser_Xml(),
        I18NConfParserType_Properties => new I18NConfParser_Properties(),
        I18NConfParserType_Pbbytes when paramObjects is [Type root] => new I18NConfParser_Protobuf(root),
        _ => null,
    };

    /// <summary>Walks the entries of one file, given as bytes or as text. False, and logged, when it cannot be read.</summary>
    internal static bool ReadEntries(string type, Type? messageType, object content, Action<I18NConfItem> iterator)
    {
        using II18NConfParser? parser = GetParser(type, messageType);
        if (parser == null)
        {
            Debug.LogError("ParseMetaInfoConfig:", "Parser Type Invalid:", type);
            return false;
        }

        bool isParsed = true;
        if (content is byte[] bytes)
            parser.ParseConf(bytes, (succ, _, _) => isParsed = succ);
        else
            parser.ParseConf((string)content, (succ, _, _) => isParsed = succ);
        parser.InflateConf(parser.GetValueRetriever(), iterator);
        return isParsed;
    }
}
