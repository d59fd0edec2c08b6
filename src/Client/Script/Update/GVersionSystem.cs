using System.Collections;
using System.Text.Json.Nodes;
using Engine;
using Engine.Platform;

namespace glib;

/// <summary>
/// Keeps the client's files up to date and knows where the current copy of each lies. A run tells its course on the global event
/// bridge: "HotUpdateNewLog", "HotUpdatePgsChanged" and, when every file is current, "HotUpdateSucceed".
/// </summary>
public sealed partial class GVersionSystem : IInitializable, IRoutineInitializable
{
    /// <summary>The preference that names the version of the last complete download.</summary>
    public const string VERSION_KEY = "__global__.hot_update_res_version";

    private const string NoHotUpdate = "-";

    private readonly LatestVersionDetector _latestVersionDetector = new();
    private readonly LocalVersionManager _localVersionManager = new();
    private bool _updateComplete;

    /// <summary>The version server's answer; null before the first.</summary>
    public JsonNode? LatestVersionJsonData => _latestVersionDetector.VersionData;

    /// <summary>The last run refused newer files that act, as their file map has no valid signature. The player must be told.</summary>
    public bool ScriptsRefused { get; private set; }

    public void Initialize(object? context)
    {
    }

    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    public IEnumerator StartUpInRoutine(object? context)
    {
        yield break;
    }

    /// <summary>The hot update. It ends in success, in a failure told to <paramref name="interupter"/>, or on the player's no.</summary>
    public IEnumerator DetectLatestVersionInRoutine(WaitAndConfirmInstruction? interupter)
    {
        ScriptsRefused = false;
        UpdateLog.Step("Checking Version...");
        yield return _latestVersionDetector.DetectLatestVersionInRoutine(interupter);
        if (LatestVersionJsonData is null)
        {
            UpdateLog.Line("!version get failed");
            interupter?.DoHandleException(new IOException("can not retrieve version!"));
            yield break;
        }

        UpdateLog.Line("#ver=" + _latestVersionDetector.VersoinJsonContent);
        AdoptGameServer(_latestVersionDetector.Answered("game"), _latestVersionDetector.Origin);
        string version = _latestVersionDetector.Answered("v");
        if (version == NoHotUpdate)
        {
            Preferences.Set(VERSION_KEY, "");
            Succeed();
            yield break;
        }

        if (version != "")
            yield return _latestVersionDetector.DownloadLatestVersionConfig(interupter);
        UpdateLog.Step("Read Local Files...");
        yield return _localVersionManager.ReadPackageContent(interupter);
        yield return _localVersionManager.ReadLocalContent(interupter);
        if (!DropUnsignedScripts(interupter))
            yield break;

        if (version == "")
            EndUpToDate();
        else if (_latestVersionDetector.Map is { } map)
            yield return CatchUpWith(map, version, interupter);
    }

    public IEnumerator WaitForUpdateComplete()
    {
        while (!_updateComplete)
            yield return null;
    }

    /// <summary>The recovery: deletes and forgets every download, so that the next run starts from the package.</summary>
    public IEnumerator ClearLocalCacheForce() => _localVersionManager.RemoveLocalCacheForce();

    /// <summary>The address under which a file retriever finds the current copy of a version path.</summary>
    public string GetRetrieverUrl(string originPath) => _localVersionManager.GetRetrieverUrl(originPath);

    /// <summary>The path or file address of the current copy of a version path.</summary>
    public string GetRealFilePath(string originPath) => _localVersionManager.GetRealFilePath(originPath);

    /// <summary>Also true for a path that no list knows.</summary>
    public bool IsFileInPackage(string originPath) => _localVersionManager.IsFileInPackage(originPath);

    public bool IsFileInPackageOrDownloaded(string originPath) => _localVersionManager.IsFileInPackageOrDownloaded(originPath);

    public bool IsFileInLocalData(string originPath) => _localVersionManager.IsFileInLocalData(originPath);

    /// <summary>Whether the file map lists the path and its current copy is no download; a copy in the package does not count.</summary>
    public bool IsFileNeedDownload(string resPath) =>
        _latestVersionDetector.Map?.Find(resPath.Replace('\\', '/')) is { } file && !IsFileInLocalData(file.FileLocalName);

    private static void AdoptGameServer(string address, Origin origin)
    {
        if (address == "")
            return;

        if (!origin.MayAct())
        {
            Debug.LogWarning($"The game server {address} is passed over: only a version host on this machine or behind https may name one.");
            return;
        }

        HostSettings.Current.DevelopmentGame = HostSettings.Current.ProductionGame = address;
        ServerHostConfig.SetupPlatformServer();
    }

    private IEnumerator CatchUpWith(FileMap map, string version, WaitAndConfirmInstruction? interupter)
    {
        if (!CleanUp(map, interupter))
            yield break;

        List<FileItem> missing = [.. map.Files.Where(file => !IsPresent(file))];
        ScriptsRefused = missing.RemoveAll(file => !map.Governs(file)) > 0;
        if (ScriptsRefused)
        {
            const string Refusal = "The file map has no valid signature: script modules, bundles and the list of servers are not updated.";
            Debug.LogWarning(Refusal);
            UpdateLog.Trouble(Refusal);
        }

        missing.ForEach(file => Debug.Log(file.FileLocalName));
        long total = SizeOf(missing);
        if (total == 0)
        {
            KeepIfSigned(map);
            EndUpToDate();
            yield break;
        }

        UpdateLog.Step($"Total File Download Size{total}");
        interupter?.DoConfirmAction(int.CreateSaturating(total), _localVersionManager.GetCurrentVersion(), map.Version);
        while (interupter != null && missing.Count > 0)
        {
            yield return interupter;
            if (!interupter.Confirmed)
                yield break;

            yield return DownloadPass(map, missing, total, interupter);
            if (missing.Count > 0)
                interupter.DoConfirmOnFailedAction(int.CreateSaturating(SizeOf(missing)));
        }

        if (missing.Count > 0)
            yield break;

        KeepIfSigned(map);
        Debug.Log("latestVersion...3");
        UpdateLog.Step("End Download...");
        if (!ScriptsRefused)
            Preferences.Set(VERSION_KEY, version);
        Succeed();
    }

    // What a map has no say about, it cannot remove either.
    private bool CleanUp(FileMap map, WaitAndConfirmInstruction? interupter) => _localVersionManager.CleanUpVersionFiles(
        interupter, [.. map.Files.Where(map.Governs), .. _localVersionManager.Downloads.Where(file => !map.Governs(file))]);

    private bool IsPresent(FileItem file) => _localVersionManager.IsLocalFileExist(file.FileLocalName, file.Size, file.Md5);

    private void EndUpToDate()
    {
        Debug.Log("latestVersion...2");
        UpdateLog.Step("All File Up to date");
        Succeed();
    }

    private void Succeed()
    {
        _updateComplete = true;
        G.GlobalEventBridge.Invoke(EventNames.HotUpdateSucceed);
    }
}
