using System.Text;
using Engine;

namespace glib;

// Which downloads may run as code. The index proves nothing, since whoever can write a file can write the index too: a script counts
// only while a map with the publisher's signature describes its very bytes. Such maps are kept beside the downloads, so that
// these also run when the server has no signed map to offer: one after a complete update, more while one is half done.
public sealed partial class GVersionSystem
{
    internal const string KeptMapName = "signed-map";

    private const string BetweenKeptMaps = "\n\n";

    private FileMap[]? _keptMaps;

    private FileMap[] KeptMaps => _keptMaps ??= [.. KeptText.Split(BetweenKeptMaps).Select(FileMap.FromKeptText).OfType<FileMap>()];

    private static string KeptText => Encoding.ASCII.GetString(ReadCached(KeptMapName));

    /// <summary>Whether the publisher has signed that content for that version path.</summary>
    internal Origin OriginOf(string versionPath, byte[] content) => OriginBy(map => map.Describes(versionPath, content));

    /// <summary>Whether the publisher has signed that content, which did not come by the update.</summary>
    internal Origin OriginOf(byte[] content) => OriginBy(map => map.Describes(content));

    private static byte[] ReadCached(string relPath)
    {
        byte[] content = [];
        if (LocalVersionManager.GetLocalCachePath(relPath) is var path && File.Exists(path))
            Disk.Try(path, file => content = File.ReadAllBytes(file));
        return content;
    }

    private Origin OriginBy(Func<FileMap, bool> describes) => KeptMaps.Prepend(_latestVersionDetector.Map).OfType<FileMap>()
        .Where(describes).Select(map => map.Origin).DefaultIfEmpty(Origin.Unknown).Max();

    /// <summary>Removes forged and damaged scripts, so that they are fetched again or the package's serve. False on failure.</summary>
    private bool DropUnsignedScripts(WaitAndConfirmInstruction? interupter)
    {
        FileItem[] unsigned = [.. _localVersionManager.Downloads
            .Where(file => file.IsScript && !OriginOf(file.FileLocalName, ReadCached(file.FileRelPath)).MayAct())];
        foreach (FileItem script in unsigned)
            Debug.LogWarning($"The download of {script.FileLocalName} is dropped: no signed file map describes it.");
        return unsigned.Length == 0
            || _localVersionManager.CleanUpVersionFiles(interupter, [.. _localVersionManager.Downloads.Except(unsigned)]);
    }

    /// <summary>
    /// Puts a signed map on the disk, where it must lie before its scripts replace the old ones: false when that fails, and no script
    /// may be stored.
    /// </summary>
    /// <param name="arriving">What is about to be stored.</param>
    private bool KeepIfSigned(FileMap map, params IEnumerable<FileItem> arriving)
    {
        FileItem[] scripts = [.. _localVersionManager.Downloads.Concat(arriving).Where(file => file.IsScript)];
        if (!map.Origin.MayAct() || scripts.Length == 0)
            return true;

        FileItem[] older = [.. scripts.Where(script => !map.Lists(script))];
        FileMap[] maps = [map, .. KeptMaps.Where(kept => older.Any(kept.Lists))];
        string text = string.Join(BetweenKeptMaps, maps.Select(kept => kept.ToKeptText()));
        if (text != KeptText && !LocalVersionManager.TryWrite(KeptMapName, Encoding.ASCII.GetBytes(text)))
            return false;

        _keptMaps = maps;
        return true;
    }
}
