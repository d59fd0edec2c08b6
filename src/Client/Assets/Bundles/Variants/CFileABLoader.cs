using System.Collections;
using System.Text;
using Engine;
using Engine.Assets;
using Engine.Platform;

/// <summary>Loads a local file; an enciphered one by way of a temporary file.</summary>
public sealed class CFileABLoader(string assetBundleName, string? filePath) : ABLoaderInterface
{
    public string unpackFilePath = "";
    public bool unpacked;

    private bool _hasStarted;

    public BundleOperation? abRequest { get; private set; }

    public bool isDone => abRequest?.IsDone ?? _hasStarted;

    public float progress => abRequest?.Progress ?? 0;

    public Bundle? assetBundle => abRequest?.Bundle;

    public string error => "";

    public IEnumerator Start()
    {
        var plainPath = new StringBuilder();
        yield return AssetBundleHelper.ProcessAbToPath(assetBundleName, filePath, plainPath);
        unpackFilePath = plainPath.ToString();
        unpacked = unpackFilePath != "";

        // A file that is missing or cannot be deciphered has been reported by now.
        if (unpacked || IsPlainFile())
            abRequest = Bundle.FromFileAsync(unpacked ? unpackFilePath : filePath!, Origin.Publisher, assetBundleName);
        _hasStarted = true;
    }

    public void UnloadAssetBundleOnTimeout() => abRequest?.Abandon();

    public void DoOnAbLoaded() => AssetBundleHelper.DeleteTempFile(unpackFilePath);

    public void Dispose()
    {
        abRequest = null;
        AssetBundleHelper.DeleteTempFile(unpackFilePath);
    }

    private bool IsPlainFile()
    {
        try
        {
            using var file = new BinaryReader(File.OpenRead(Address.LocalPath(filePath) ?? throw new FileNotFoundException()));
            return !AssetBundleHelper.IsAbMoved(file.ReadBytes(AssetBundleHelper.ShortestBundle));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
