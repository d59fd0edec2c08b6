using System.Collections;
using System.Collections.Concurrent;
using System.Text;
using Engine;
using Engine.Platform;
using Engine.Time;

/// <summary>
/// Whole files. A write that fails is logged and leaves the old file as it was; a read that fails raises.
/// Writes to one file take effect in the order of the calls, those in the background too.
/// The request to keep a file out of backups means nothing on a desktop.
/// </summary>
public static class FileEx
{
    // The last one to each full path, until it has ended.
    private static readonly ConcurrentDictionary<string, Task> BackgroundWrites = [];

    /// <summary>Creates the folder with its parents. A failure is only logged.</summary>
    public static void EnsureDirectoryExist(string? directory) => LogFailure(() => Directory.CreateDirectory(directory!));

    /// <summary>Writes the text behind the encoding's byte-order mark, if it has one.</summary>
    public static void WriteAllText(string path, string? contents, Encoding encoding, bool setNoBackupFlagOnIOS = false) =>
        LogFailure(() => WriteNow(path, (byte[])[.. encoding.Preamble, .. encoding.GetBytes(contents ?? "")]));

    public static void WriteAllBytes(string path, byte[] bytes, bool setNoBackupFlagOnIOS = false) =>
        LogFailure(() => WriteNow(path, bytes));

    public static void WriteBytes(string path, byte[] bytes, int offset, int count, bool setNoBackupFlagOnIOS = false) =>
        WriteAllBytesByCount(path, bytes, offset, count, setNoBackupFlagOnIOS);

    public static void WriteAllBytesByCount(
        string path, byte[] bytes, int index, int count, bool setNoBackupFlagOnIOS = false, bool ensureDir = true) =>
        LogFailure(() => WriteNow(path, new ArraySegment<byte>(bytes, index, count), ensureDir));

    /// <summary>A routine that writes on a worker thread and ends when the file is closed. Till then the bytes must not change.</summary>
    public static IEnumerator WriteAllBytesByCountAsync(
        string path, byte[] bytes, int index, int count, bool setNoBackupFlagOnIOS = false, bool ensureDir = true)
    {
        Task write = InBackground(path, () => Write(path, new ArraySegment<byte>(bytes, index, count), ensureDir));

        // A quick worker must not make the routine a frame shorter, or stepped runs would differ.
        do
            yield return null;
        while (!write.IsCompleted);

        if (!write.IsCompletedSuccessfully)
            Debug.LogError("WriteAllBytesByCountAsync:", write.Status, "@", path, " ", write.Exception?.InnerException?.Message);
    }

    /// <summary>UTF-8, unless a byte-order mark names another encoding.</summary>
    public static string ReadAllText(string path) => File.ReadAllText(path);

    public static byte[] ReadAllBytes(string path) => File.ReadAllBytes(path);

    /// <summary>In local time; for a missing file, now.</summary>
    public static DateTime GetLastWriteTime(string path) => File.Exists(path) ? File.GetLastWriteTime(path) : GameClock.LocalNow;

    private static void WriteNow(string path, ArraySegment<byte> content, bool ensureDir = true)
    {
        // Its failure is told by its own routine.
        if (BackgroundWrites.TryGetValue(Path.GetFullPath(path), out Task? earlier))
            Task.WaitAny(earlier);
        Write(path, content, ensureDir);
    }

    private static Task InBackground(string path, Action action)
    {
        string file = Path.GetFullPath(path);
        Task earlier = BackgroundWrites.GetValueOrDefault(file, Task.CompletedTask);
        Task write = earlier.ContinueWith(_ => action(), TaskScheduler.Default);
        BackgroundWrites[file] = write;

        IDisposable work = MainThread.Working();
        write.ContinueWith(
            _ =>
            {
                BackgroundWrites.TryRemove(KeyValuePair.Create(file, write));
                work.Dispose();
            },
            TaskScheduler.Default);
        return write;
    }

    private static void Write(string path, ArraySegment<byte> content, bool ensureDir)
    {
        if (!ensureDir && !Directory.Exists(Path.GetDirectoryName(Path.GetFullPath(path))))
            throw new DirectoryNotFoundException($"There is no folder for {path}.");
        AtomicFile.Write(path, content);
    }

    private static void LogFailure(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Debug.LogError(error);
        }
    }
}
