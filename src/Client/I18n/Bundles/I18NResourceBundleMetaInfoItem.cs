/// <summary>One entry of a meta file: the name by which a file of the bundle is looked up, and what to make of it.</summary>
public sealed class I18NResourceBundleMetaInfoItem
{
    public string? Name { get; set; }

    public string? Path { get; set; }

    /// <summary>One of <see cref="I18NResType"/>.</summary>
    public string? ResType { get; set; }

    [ForScripts]
    public object? ResObject { get; set; }

    public void CreateFromConf(I18NConfItem conf)
    {
        Name = conf.DicKeyValuePair.GetValueOrDefault("name");
        ResType = conf.DicKeyValuePair.GetValueOrDefault("type");
        Path = conf.DicKeyValuePair.GetValueOrDefault("path");
    }

    public string? GetSearchKey() => Name;
}
