namespace glib;

/// <summary>Gives its owner a logger.</summary>
public sealed class GeneralUtilsWapper
{
    /// <summary>The logger named after this class or, as long as the factory knows none of that name, the default one.</summary>
    public readonly ILogger log = LogSystem.Instance.GetLogger(nameof(GeneralUtilsWapper)) ?? LogSystem.Instance.Default;
}
