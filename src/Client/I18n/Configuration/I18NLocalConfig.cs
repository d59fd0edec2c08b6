/// <summary>One language of the root configuration: where its table of bundles lies.</summary>
public sealed class I18NLocalConfig
{
    public string? Name { get; set; }

    /// <summary>Its extension names the format.</summary>
    public string? ResourcePath { get; set; }

    public string? RetrieverType { get; set; }

    public static I18NLocalConfig CopyFromProtobuf(Pbdef.I18NLocalConfig? localConfig) =>
        new() { Name = localConfig?.Name, ResourcePath = localConfig?.ResourcePath, RetrieverType = localConfig?.RetrieverType };
}
