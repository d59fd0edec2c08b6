using System.Security.Cryptography;
using System.Text;

namespace Velquin.ContentPacker;

/// <summary>Keeps what is slow to make between runs, under a hash of its sources and of the code that draws and synthesises.</summary>
internal sealed class Cache(string folder)
{
    private static readonly byte[] ToolHash = HashTool();

    private readonly OutputFolder _files = new(folder);

    /// <summary>How many things had to be made in this run.</summary>
    public int MadeCount => _files.ChangedCount;

    /// <summary>May be called from any thread.</summary>
    public byte[] Get(string name, IEnumerable<string> sources, Func<byte[]> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(ToolHash);
        hash.AppendData(Encoding.UTF8.GetBytes(name));
        foreach (string source in sources)
            hash.AppendData(File.ReadAllBytes(source));

        string key = Convert.ToHexStringLower(hash.GetHashAndReset());
        if (_files.Reuse(key) is { } kept)
            return kept;

        byte[] made = make();
        _files.Write(key, made);
        return made;
    }

    public void ForgetUnused() => _files.RemoveLeftovers();

    private static byte[] HashTool()
    {
        var tool = typeof(Cache).Assembly;
        using var code = new MemoryStream();
        foreach (string name in tool.GetManifestResourceNames().Order(StringComparer.Ordinal))
            tool.GetManifestResourceStream(name)!.CopyTo(code);
        return SHA256.HashData(code.ToArray());
    }
}
