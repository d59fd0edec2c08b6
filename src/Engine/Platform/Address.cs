using System.Diagnostics.CodeAnalysis;

namespace Engine.Platform;

/// <summary>Tells web addresses from local files, for every place that takes either.</summary>
public static class Address
{
    /// <summary>Whether the text is an absolute http or https address.</summary>
    public static bool TryWeb(string? text, [NotNullWhen(true)] out Uri? address) =>
        Uri.TryCreate(text, UriKind.Absolute, out address) && address.Scheme is "http" or "https";

    /// <summary>The file that a plain path, "file://" + path or "File:" + path names; null for any other address.</summary>
    public static string? LocalPath(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        if (!text.StartsWith("file:", StringComparison.OrdinalIgnoreCase))
            return text.Contains("://", StringComparison.Ordinal) ? null : text;

        // Callers put a path behind the prefix as it is; only a real URL has escapes.
        string path = text["file:".Length..].TrimStart('/');
        if (!(OperatingSystem.IsWindows() && Path.IsPathFullyQualified(path)))
            path = "/" + path;
        return Path.Exists(path) ? path : Uri.UnescapeDataString(path);
    }
}
