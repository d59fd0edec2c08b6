/*
 * Builds a list of candidate folders once, in order of preference, and hands out the first.
 * Shared-storage and private places are probed on disk: the folder is created if need be and a
 * throwaway file written, so the first query touches the file system and may log. The list lasts
 * until GameLoop.Resetting drops it and puts Root back; a Root set after the first query does not
 * change persistentDataPath.
 */
using Engine;
using Engine.Platform;

/// <summary>Finds a writable data folder among the well-known places of an Android device. Elsewhere that is the engine's own.</summary>
public static class PersistentDataPathUtil
{
    private static string[]? _persistentDataPaths;

    static PersistentDataPathUtil() => GameLoop.Resetting += () => (_persistentDataPaths, Root) = (null, "/");

    /// <summary>The best folder at the time of the first question.</summary>
    public static string? persistentDataPath => persistentDataPaths.FirstOrDefault();

    public static string? persistentDataPathInternal => Utils.IsEditor
        ? App.PersistentPath
        : ProbeSharedStorage("storage/emulated/0") ?? GetPersistentDataPath("data", "data", App.Identifier, "files");

    /// <summary>The folder on a memory card.</summary>
    public static string? persistentDataPathExternal => Utils.IsEditor
        ? null
        : ProbeSharedStorage("storage/sdcard0") ?? ProbeSharedStorage("storage/sdcard1") ?? ProbeSharedStorage("mnt/sdcard");

    /// <summary>Where the device's file system begins.</summary>
    internal static string Root { get; set; } = "/";

    /// <summary>
    /// Places that fail come as null, which OfType drops. In the editor the internal path is
    /// App.PersistentPath itself, so Distinct leaves one entry.
    /// </summary>
    private static string[] persistentDataPaths => _persistentDataPaths ??=
        [.. new[] { persistentDataPathInternal, persistentDataPathExternal, App.PersistentPath }.OfType<string>().Distinct()];

    public static bool IsDirectoryWritable(string path)
    {
        try
        {
            // DeleteOnClose removes the probe file at Dispose. A missing folder throws here and so
            // counts as not writable.
            File.Create(Path.Combine(path, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return Directory.Exists(path);
        }
        catch (Exception)
        {
            return false;
        }
    }

    public static bool FileExists(string path, string relativePath) =>
        Directory.Exists(path) && File.Exists(Path.Combine(path, relativePath));

    private static string? ProbeSharedStorage(string storage) => GetPersistentDataPath(storage, "Android", "data", App.Identifier, "files");

    private static string? GetPersistentDataPath(params string[] components)
    {
        string path = Path.Combine([Root, .. components]);
        // Only the last folder, "files", may be new; without its parent the place is passed over
        // and nothing is logged.
        if (!Directory.Exists(Path.GetDirectoryName(path)))
            return null;

        try
        {
            Directory.CreateDirectory(path);
            if (IsDirectoryWritable(path))
                return path;
            Debug.LogError("persistent data path not writable: " + path);
        }
        catch (Exception error)
        {
            Debug.LogException(error);
        }
        return null;
    }
}
