using Engine.Platform;

/// <summary>File operations of the loaders that may fail, as on a full disk: the failure is logged and answered. Any thread.</summary>
internal static class Disk
{
    /// <summary>The full path of a file below the folder; null when the path, relative or absolute, leads elsewhere.</summary>
    public static string? Within(string folder, string? path)
    {
        if (string.IsNullOrEmpty(path) || path.Contains('\0'))
            return null;

        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string full = Path.GetFullPath(path, root);
        return full.StartsWith(root, StringComparison.Ordinal) ? full : null;
    }

    /// <summary>Writes the whole file or leaves the old one; never a part, which a later run would take for good.</summary>
    public static bool TryWrite(string path, ReadOnlyMemory<byte> content) => Try(path, file => AtomicFile.Write(file, content.Span));

    public static bool Try(string path, Action<string> operation)
    {
        try
        {
            operation(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debug.LogError($"{path}: {e.Message}");
            return false;
        }
    }
}
