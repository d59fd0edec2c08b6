using Engine;

namespace glib;

/// <summary>One copy of a versioned file: in the package, among the downloads, or as a file map offers it.</summary>
/// <param name="FilePos">1 for a file of the package, 2 for a download.</param>
/// <param name="FileLocalName">The version path.</param>
/// <param name="FileRelPath">The version path again for a file of the package, else the download path.</param>
public readonly record struct FileItem(uint FilePos, int Size, string Md5, string FileLocalName, string FileRelPath)
{
    internal bool IsDownload => FilePos == LocalVersionManager.FILE_POS_LOCAL_DATA;

    internal bool IsScript => VersionSystemConst.IsScriptPath(FileLocalName);

    /// <summary>Whether <see cref="Trust"/> has a say: a script, a bundle with its templates, or the list of the game's servers.</summary>
    internal bool Acts => IsScript || FileLocalName == VersionSystemConst.ServerTable
        || FileLocalName.StartsWith(VersionSystemConst.BundlesPrefix, StringComparison.Ordinal);
}
