using System.Collections;
using System.Text;
using Engine;

namespace glib;

/// <summary>Where script modules lie, and how they are packed: their start is scrambled, then the whole enciphered.</summary>
public static class GPluginUtils
{
    public static readonly string DEFAULT_PLUGIN_XML = "plugins.xml";

    private const int ShortestPacked = 144;
    private const int ScrambledLength = 256;
    private const int TableLength = 16;

    // How the compiler begins every assembly.
    private static readonly byte[] PlainStart =
    [
        .. Convert.FromHexString("4D5A90000300000004000000FFFF0000" + "B8000000000000004000000000000000"), .. new byte[28],
        .. Convert.FromHexString("80000000" + "0E1FBA0E00B409CD21B8014CCD21"), .. "This program cannot be run in DOS mode.\r\r\n$"u8,
        .. new byte[7], .. "PE"u8,
    ];

    public static string GetRuntimePath(string runtimeName) => $"Runtimes/{runtimeName}.mdata.bytes";

    /// <summary>For a module whose symbols are kept apart. Ours carry theirs inside.</summary>
    public static string GetRuntimePdbPath(string runtimeName) => $"Runtimes/{runtimeName}.mpdb.bytes";

    /// <summary>Whether the file is packed.</summary>
    public static bool IsRtMoved(byte[] srcBytes) => srcBytes.Length >= ShortestPacked && !srcBytes.AsSpan().StartsWith(PlainStart);

    /// <summary>Unpacks in place: the first <paramref name="size"/> bytes are the module. The size is negative on failure.</summary>
    /// <param name="path">Its last segment must be the name under which the file was packed.</param>
    public static byte[] HandleRt(byte[] srcBytes, string path, out int size)
    {
        size = srcBytes.Length;
        if (!IsRtMoved(srcBytes))
            return srcBytes;

        string name = Path.GetFileName(path);
        QenCLoader.LineUpIxTextureInSc(srcBytes, QenCLoaderHelper.GetCLoaderOrder(name), out size);
        if (size > 0)
            PRunRt(srcBytes, name, 0, size);
        return srcBytes;
    }

    /// <summary>Scrambles the start of a module, or undoes that. A <paramref name="count"/> of 0 stands for the whole buffer.</summary>
    public static bool PRunRt(byte[] srcBytes, string name, int index, int count)
    {
        byte[] table = ReadTable();
        byte[] nameBytes = Encoding.UTF8.GetBytes(name);
        int end = Math.Min(count == 0 ? srcBytes.Length : count, ScrambledLength);
        for (int i = 0; index + i < end; i++)
            srcBytes[index + i] ^= (byte)(table[i % table.Length] ^ nameBytes[i % nameBytes.Length]);
        return true;
    }

    /// <summary>Fetches a file that decides what code runs. Any copy but the package's must be described by a signed file map.</summary>
    /// <param name="fetched">Is not called on failure, which has been logged by then.</param>
    internal static IEnumerator FetchChecked(string versionPath, Action<byte[]> fetched)
    {
        string url = G.VersionSystem.GetRetrieverUrl(versionPath);
        return FileRetrieverFactory.LoadInRoutine(url, (succeeded, _, bytes) =>
        {
            if (!succeeded || bytes == null)
                return;

            bool isShipped = UnifiedUrl.DetectProtocolTypeByUrl(url) is "StreamingAssets" or "Resources";
            Origin origin = isShipped ? Origin.Publisher : G.VersionSystem.OriginOf(versionPath, bytes);
            if (origin.MayAct())
                fetched(bytes);
            else
                Log.Error($"{versionPath} is refused: the downloaded copy is not the one that a signed file map names.");
        });
    }

    private static byte[] ReadTable() => Convert.FromHexString(KeySettings.Current.PackingTable) is { Length: TableLength } table
        ? table
        : throw new FormatException("The setting keys.packingTable must hold 32 hexadecimal digits.");
}
