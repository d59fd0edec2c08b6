using System.Collections;
using System.Text;
using Engine.Assets;
using Engine.Platform;
using Engine.Routines;

/// <summary>Tells enciphered bundles from plain ones and deciphers them into temporary files, which their loaders delete.</summary>
public static class AssetBundleHelper
{
    internal const string TempFolderName = "upg";
    internal const int ShortestBundle = 33;
    private const int OldestVersion = 6;

    private static readonly char[] s_separatorArr = ['\\', '/'];

    private static readonly byte[] PlainStart = [.. Encoding.ASCII.GetBytes(Bundle.Signature), 0, 0, 0, 0];

    public static string TempFolder => Path.Combine(App.PersistentPath, TempFolderName);

    /// <summary>Whether the bytes of a bundle are enciphered.</summary>
    public static bool IsAbMoved(byte[]? srcBytes) => srcBytes is { Length: >= ShortestBundle }
        && !(srcBytes.AsSpan().StartsWith(PlainStart) && srcBytes[PlainStart.Length] >= OldestVersion);

    /// <summary>Deletes what an earlier run has left behind.</summary>
    public static void InitTempFolder()
    {
        foreach (string file in Directory.Exists(TempFolder) ? Directory.GetFiles(TempFolder) : [])
            Disk.Try(file, File.Delete);
    }

    /// <summary>
    /// When the file is an enciphered bundle, writes the plain one to a temporary file and puts that path into
    /// <paramref name="unpackFilePath"/>. In every other case, failures included, the builder stays as it was.
    /// </summary>
    public static IEnumerator ProcessAbToPath(string name, string? filePath, StringBuilder unpackFilePath)
    {
        if (string.IsNullOrEmpty(filePath))
            yield break;

        byte[]? content = null;
        using (var retriever = new FileRetriever_Http(0))
            yield return retriever.RetriveResourceByPath(filePath, false, (_, _, bytes) => content = bytes);
        if (!IsAbMoved(content))
            yield break;

        byte[] key = QenCLoaderHelper.GetCLoaderOrder(name[(name.LastIndexOfAny(s_separatorArr) + 1)..]);
        string path = NewTempPath();
        var writing = new BackgroundWork<bool>(() => WritePlain(path, name, content!, key));
        yield return writing;
        if (writing.Result)
            unpackFilePath.Clear().Append(path);
    }

    /// <summary>Writes a downloaded bundle, deciphered if need be, to a temporary file. Answers its path, or "" on failure.</summary>
    public static string ProcessStreamToPath(string? fullPath, string fileName, byte[]? content)
    {
        if (content is null)
            return "";

        string path = NewTempPath();
        bool written = IsAbMoved(content)
            ? WritePlain(path, fullPath ?? fileName, content, QenCLoaderHelper.GetCLoaderOrder(fileName))
            : Disk.TryWrite(path, content);
        return written ? path : "";
    }

    /// <summary>Passes over an empty path and a file that has gone already.</summary>
    internal static void DeleteTempFile(string path)
    {
        if (File.Exists(path))
            Disk.Try(path, File.Delete);
    }

    private static string NewTempPath() => Path.Combine(TempFolder, Guid.NewGuid().ToString());

    private static bool WritePlain(string path, string name, byte[] content, byte[] key)
    {
        QenCLoader.LineUpIxTextureInSc(content, key, out int length);
        if (length >= 0)
            return Disk.TryWrite(path, content.AsMemory(0, length));

        Debug.LogError($"The bundle {name} is damaged or was packed with another key.");
        return false;
    }
}
