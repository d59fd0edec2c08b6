using System.Collections.Concurrent;
using Engine.Platform;

namespace Velquin.ContentPacker;

/// <summary>An output folder that ends up holding just the files of this run; those that are the same as before are not touched.</summary>
public sealed class OutputFolder(string folder)
{
    private readonly ConcurrentDictionary<string, bool> _changedByPath = [];

    public string Folder { get; } = Path.GetFullPath(folder);

    /// <summary>The files of this run so far, relative to the folder.</summary>
    public IEnumerable<string> Files => _changedByPath.Keys.Select(Relative).Order(StringComparer.Ordinal);

    public int ChangedCount => _changedByPath.Count(file => file.Value);

    /// <summary>May be called from any thread.</summary>
    public void Write(string relativePath, byte[] content)
    {
        var file = new FileInfo(Path.Combine(Folder, relativePath));
        bool changed = !file.Exists || file.Length != content.Length || !File.ReadAllBytes(file.FullName).AsSpan().SequenceEqual(content);
        if (!_changedByPath.TryAdd(file.FullName, changed))
            throw new ContentException($"{relativePath} is written twice");
        if (!changed)
            return;

        // Neither a running game nor the run after an interrupted one may meet half a file.
        AtomicFile.Write(file.FullName, content);
    }

    /// <summary>What an earlier run wrote there, which is then kept; null when there is no such file.</summary>
    internal byte[]? Reuse(string relativePath)
    {
        var file = new FileInfo(Path.Combine(Folder, relativePath));
        if (!file.Exists)
            return null;

        _changedByPath[file.FullName] = false;
        return File.ReadAllBytes(file.FullName);
    }

    /// <summary>Deletes what this run has not written.</summary>
    public void RemoveLeftovers()
    {
        Directory.CreateDirectory(Folder);
        foreach (string file in Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Except(_changedByPath.Keys))
            File.Delete(file);

        foreach (string inner in Directory.GetDirectories(Folder, "*", SearchOption.AllDirectories).OrderByDescending(path => path.Length))
        {
            if (!Directory.EnumerateFileSystemEntries(inner).Any())
                Directory.Delete(inner);
        }
    }

    private string Relative(string path) => Path.GetRelativePath(Folder, path).Replace('\\', '/');
}
