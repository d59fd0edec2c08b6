namespace Velquin.ContentPacker;

/// <summary>The files that a content folder comes to, in memory.</summary>
/// <param name="Bundles">By name; the manifest's bundle is among them.</param>
/// <param name="BuiltIn">The scenes and their index, by path in the folder of built-in files.</param>
/// <param name="Templates">The asset path of every template.</param>
/// <param name="Data">Tables, texts and loose files, by path in the package.</param>
public sealed record PackedContent(
    IReadOnlyDictionary<string, byte[]> Bundles,
    IReadOnlyList<(string Path, byte[] Content)> BuiltIn,
    IReadOnlyList<string> Templates,
    IReadOnlyList<(string Path, byte[] Content)> Data,
    IReadOnlyList<(string Path, byte[] Content)> HostFiles);
