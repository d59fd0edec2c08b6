namespace glib;

/// <summary>Reads retriever addresses.</summary>
public static class UnifiedUrl
{
    /// <summary>The text before the first "://"; empty without one.</summary>
    public static string DetectProtocolTypeByUrl(string? url) =>
        url?.IndexOf("://", StringComparison.Ordinal) is int end and >= 0 ? url[..end] : "";
}
