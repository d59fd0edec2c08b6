/*
 * Names the formats for the parser factory; "auto" has no entry in its map, so GetParser returns
 * null for it.
 */
namespace glib;

/// <summary>The names of the configuration formats.</summary>
public static class ConfigSystemConfParserType
{
    public const string Auto = "auto";
    public const string I18NConfParserType_Json = "json";
    public const string I18NConfParserType_Xml = "xml";
    public const string I18NConfParserType_Properties = "properties";
    public const string I18NConfParserType_Pbbytes = "pbbytes";
}
