using System.Text;

namespace Engine.Platform;

/// <summary>
/// Writes a file beside its place and then renames it, so that a reader, or the next start after a crash, finds the old
/// content or the new and never a part. Missing folders are made. Works on any thread.
/// </summary>
public static class AtomicFile
{
    /// <param name="onlyForUser">Whether other users of the machine are kept from reading the file.</param>
    /// <param name="durable">Whether to wait for the disk, which takes milliseconds: for what cannot be fetched again.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool onlyForUser = false, bool durable = false) =>
        Write(path, content, static (stream, bytes) => stream.Write(bytes), onlyForUser, durable);

    /// <summary>Writes UTF-8 without a byte order mark.</summary>
    public static void WriteText(string path, string text, bool onlyForUser = false, bool durable = false) =>
        Write(path, Encoding.UTF8.GetBytes(text), onlyForUser, durable);

    /// <summary>Lets <paramref name="write"/> fill the file. If it raises, the old file stays as it was.</summary>
    public static void Write(string path, Action<Stream> write, bool onlyForUser = false, bool durable = false) =>
        Write(path, write, static (stream, fill) => fill(stream), onlyForUser, durable);

    /// <summary>Goes by a name of the caller's choice, who can so find what a killed run has left. For one writer at a time.</summary>
    public static void WriteVia(string temporary, string path, ReadOnlySpan<byte> content, bool durable = false) =>
        Write(path, content, static (stream, bytes) => stream.Write(bytes), onlyForUser: false, durable, temporary);

    private static void Write<T>(string path, T content, Action<Stream, T> write, bool onlyForUser, bool durable, string? via = null)
        where T : allows ref struct
    {
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        string temporary = via ?? Path.Combine(folder, $".{Guid.NewGuid():N}.tmp");
        var options = new FileStreamOptions { Mode = via is null ? FileMode.CreateNew : FileMode.Create, Access = FileAccess.ReadWrite };
        if (onlyForUser && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        Directory.CreateDirectory(folder);
        try
        {
            using (var stream = new FileStream(temporary, options))
            {
                write(stream, content);
                if (durable && stream.CanWrite)
                    stream.Flush(flushToDisk: true);
            }
            File.Move(temporary, path, overwrite: true);
        }
        catch
        {
            File.Delete(temporary);
            throw;
        }
    }
}
