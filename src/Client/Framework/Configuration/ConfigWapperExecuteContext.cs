namespace glib;

/// <summary>What a <see cref="ConfigWapper"/> is to read.</summary>
public sealed class ConfigWapperExecuteContext
{
    public string key = "";
    public string url = "";

    /// <summary>Empty or "auto" lets the scheme of the address decide.</summary>
    public string retrieverType = "";

    /// <summary>One of <see cref="ConfigSystemConfParserType"/>.</summary>
    public string parserType = "";
}
