using System.Collections;

namespace glib;

/// <summary>Fetches, checks and unpacks one script module and loads it into the domain. Whatever goes wrong is logged.</summary>
public sealed class GPluginLoader
{
    private const string StartMethod = "__Init";

    public bool LoadSucceed { get; private set; }

    /// <summary>A load that has failed never counts as complete.</summary>
    public bool LoadComplete => LoadSucceed;

    private static ScriptDomain Domain => G.HvmManager.IlDomain!;

    /// <param name="rtPath">The module's runtime name.</param>
    /// <param name="resName">Not used.</param>
    public IEnumerator Load(string rtPath, string? resName)
    {
        string versionPath = VersionSystemConst.ComposeStreamingAssetsFolderPath(GPluginUtils.GetRuntimePath(rtPath));
        byte[]? file = null;
        yield return GPluginUtils.FetchChecked(versionPath, bytes => file = bytes);
        LoadSucceed = file != null && TryLoad(file, versionPath);
    }

    /// <summary>The module itself stays in the domain.</summary>
    public void Unload() => LoadSucceed = false;

    /// <summary>Creates the class and calls its <c>__Init</c>; either may be absent. False when the script fails.</summary>
    internal static bool Start(string runtimeName, string rootClass)
    {
        try
        {
            if (Domain.Instantiate(rootClass) is { } root && Domain.FindMethod(root.GetType(), StartMethod, 0) is { } start)
                Domain.Invoke(start, root);
            return true;
        }
        catch (Exception failure)
        {
            Log.Error($"The script module {runtimeName} failed to start: {failure}");
            return false;
        }
    }

    private static bool TryLoad(byte[] file, string versionPath)
    {
        byte[] image = GPluginUtils.HandleRt(file, versionPath, out int size);
        if (size < 0)
        {
            Log.Error($"{versionPath} is damaged, or was packed with other keys.");
            return false;
        }

        try
        {
            Domain.LoadAssembly(image, size);
            return true;
        }
        catch (Exception failure) when (failure is BadImageFormatException or FileLoadException)
        {
            Log.Error($"{versionPath} is no script module: {failure.Message}");
            return false;
        }
    }
}
