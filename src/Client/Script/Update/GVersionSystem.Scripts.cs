using System.Text;

namespace glib;

// Which downloads may run as code. The index proves nothing, since whoever can write a file can write the index too: a script counts
// only while a map with the publisher's signature describes its very bytes. The map of the last complete update is kept beside the
// downloads, so that they also run when the server has no signed map to offer.
public sealed partial class GVersionSystem
{
    internal const string KeptMapName = "signed-map";

    private FileMap? _keptMap;

    /// <summary>Whether the publisher has signed that content for that version path.</summary>
    internal bool IsSigned(string versionPath, byte[] content) =>
        new[] { _latestVersionDetector.Map, _keptMap }.Any(map => map is { IsSigned: true } && map.Describes(versionPath, content));

    private static byte[] ReadCached(string relPath)
    {
        byte[] content = [];
        if (LocalVersionManager.GetLocalCachePath(relPath) is var path && File.Exists(path))
            Disk.Try(path, file => content = File.ReadAllBytes(file));
        return content;
    }

    /// <summary>Removes forged and damaged scripts, so that they are fetched again or the package's serve. False on failure.</summary>
    private bool DropUnsignedScripts(WaitAndConfirmInstruction? interupter)
    {
        _keptMap ??= FileMap.FromKeptText(Encoding.ASCII.GetString(ReadCached(KeptMapName)));
        FileItem[] unsigned =
            [.. _localVersionManager.Downloads.Where(file => file.IsScript && !IsSigned(file.FileLocalName, ReadCached(file.FileRelPath)))];
        foreach (FileItem script in unsigned)
            Debug.LogWarning($"The download of {script.FileLocalName} is dropped: no signed file map describes it.");
        return unsigned.Length == 0
            || _localVersionManager.CleanUpVersionFiles(interupter, [.. _localVersionManager.Downloads.Except(unsigned)]);
    }

    private void KeepIfSigned(FileMap map)
    {
        if (!map.IsSigned)
            return;

        string text = map.ToKeptText();
        if (_localVersionManager.Downloads.Any(file => file.IsScript) && text != Encoding.ASCII.GetString(ReadCached(KeptMapName)))
            LocalVersionManager.TryWrite(KeptMapName, Encoding.ASCII.GetBytes(text));
        _keptMap = map;
    }
}
