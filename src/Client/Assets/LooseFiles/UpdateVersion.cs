using System.Collections;
using System.Security.Cryptography;
using System.Text.Json;
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using glib;

/// <summary>
/// Downloads the loose files of a server's "config.txt" into the player's folder, apart from the version system. Scripts drive it and
/// find the files through <see cref="PluginPathControl"/>.
/// </summary>
[BuiltInOnly]
public partial class UpdateVersion : Component
{
    private const string ConfigFileName = "config.txt";
    private const float ListInterval = 0.2f;
    private const float FirstPause = 0.25f;
    private const float LongestPause = 30;
    private const int LongestList = 16 << 20;

    /// <summary>Where in the player's folder a server that runs on this machine keeps its players.</summary>
    public const string WorldFolderName = "World";

    public static UpdateVersion? Instance;

    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    // No signature stands behind a server's list, so it has no say about what the client itself keeps in the player's folder.
    private static readonly HashSet<string> Reserved = new(StringComparer.OrdinalIgnoreCase)
    {
        ConfigFileName, Preferences.FileName, SecretStore.FileName, LocalVersionManager.VSYNC_FOLDER_NAME,
        DownloadHelper.CacheFolderName, HeadImageDownload.CacheFolderName, AssetBundleHelper.TempFolderName, I18NDirectory.RootFolder,
        WorldFolderName,
    };

    /// <summary>Seconds for the version check and the list; a file gets a thousand times as long.</summary>
    public int TimeOut = 5;

    private readonly List<HttpVersionConfig> UpdateList = [];
    private readonly List<HttpVersionConfig> FinishConfigList = [];
    private readonly ProgressInfo progInfo = new();
    private Dictionary<string, HttpVersionConfig> localDic = [];
    private int countTemp;
    private bool updateFinish;

    private static string ListPath => $"{App.PersistentPath}/{ConfigFileName}";

    public override void Created()
    {
        if (Instance != null)
            Destroy(Instance.Owner);
        Instance = this;
        Owner.KeepAcrossScenes();
    }

    public bool GetDownloadFinish() => updateFinish;

    public ProgressInfo GetProgressInfo() => progInfo;

    public void StartCheckUpdate()
    {
        EndRoutines();
        RunRoutine(DownloadConfig(UpdateSettings.Current.PluginFileServer + "tavrel/"));
    }

    /// <summary>
    /// Asks whether app or files are out of date; opens the store page for the one, if <see cref="Trust"/> allows it, and downloads the
    /// other.
    /// </summary>
    public IEnumerator CheckVersion()
    {
        updateFinish = false;
        var versions = new HttpVersionCheckRequest { build_ver = Stored("build_ver", App.Version), res_ver = Stored("res_ver", "0.0.0.1") };
        string url = UpdateSettings.Current.AppCheckUrl, body = JsonSerializer.Serialize(versions, Json);
        using HttpRequest request = Send(HttpRequest.PostText(url, body, "application/json;charset=utf-8"), TimeOut, LongestList);
        yield return request;
        if (request.Error != null)
        {
            Debug.Log(request.Error);
            EndRoutines();
            yield break;
        }

        HttpVersionCheckResponse answer = JsonSerializer.Deserialize<HttpVersionCheckResponse>(request.Text, Json) ?? new();
        string[] stores = [.. new[] { answer.android_path, answer.ios_path }.Where(page => !string.IsNullOrWhiteSpace(page))!];
        bool hasFiles = !string.IsNullOrWhiteSpace(answer.res_path);
        updateFinish = stores.Length == 0 && !hasFiles;
        if (updateFinish)
            yield break;

        // This routine may be among those that end, so nothing after this line may wait.
        EndRoutines();
        if (Trust.OfAnswerFrom(url).MayAct())
            Array.ForEach(stores, page => App.OpenUrl(page));
        else if (stores.Length > 0)
            Debug.LogWarning("The store page is not opened: only a version check on this machine or behind https may name one.");
        if (hasFiles)
            RunRoutine(DownloadConfig(answer.res_path!));
    }

    /// <summary>Compares the server's list with the local one and starts the downloads.</summary>
    /// <param name="url">The server's base address, with a closing slash.</param>
    public IEnumerator DownloadConfig(string url)
    {
        updateFinish = false;
        using HttpRequest request = Send(HttpRequest.Get(url + ConfigFileName), TimeOut, LongestList);
        yield return request;
        if (request.Error != null)
        {
            Debug.LogError("下载版本校验配置文件错误：" + request.Error);
            EndRoutines();
            yield break;
        }

        Dictionary<string, HttpVersionConfig> httpDic = VersionConfigJsonToDictionary(request.Bytes);
        localDic = ReadLocalList();
        FinishConfigList.Clear();
        UpdateList.Clear();
        UpdateList.AddRange(httpDic.Values.Where(file => IsOutOfDate(file) && IsAllowed(file)));
        RunRoutine(DownloadResources(url));
    }

    /// <summary>Downloads what <see cref="DownloadConfig"/> has found. Files that fail are tried again, ever more rarely.</summary>
    public IEnumerator DownloadResources(string url)
    {
        RunRoutine(UpdateLocalConfig());
        var failed = new Queue<HttpVersionConfig>();
        foreach (HttpVersionConfig file in UpdateList.ToArray())
            yield return Download(url, file, failed, isRetry: false);

        for (float pause = FirstPause; failed.Count > 0; pause = Math.Min(2 * pause, LongestPause))
        {
            yield return Wait.RealSeconds(pause);
            for (int left = failed.Count; left > 0; left--)
                yield return Download(url, failed.Dequeue(), failed, isRetry: true);
        }
    }

    /// <summary>Keeps the local list and the progress current while files arrive.</summary>
    public IEnumerator UpdateLocalConfig()
    {
        progInfo.Count = UpdateList.Count;
        progInfo.Done = 0;
        while (progInfo.Done < progInfo.Count)
        {
            yield return Wait.Seconds(ListInterval);
            FinishConfigList.ForEach(file => localDic[file.Key] = file);
            if (FinishConfigList.Count > 0)
                WriteConfigToFile();
            progInfo.Done += FinishConfigList.Count;
            FinishConfigList.Clear();
        }

        if (progInfo.Count > 0)
            Debug.Log("更新完毕");

        // Without a local list the files that are known already stay known.
        if (localDic.Count > 0)
            PluginPathControl.LocalPlugins = new(localDic);
        updateFinish = true;
    }

    /// <exception cref="JsonException">The bytes are no list.</exception>
    public Dictionary<string, HttpVersionConfig> VersionConfigJsonToDictionary(byte[] json)
    {
        Dictionary<string, HttpVersionConfig> files = [];
        HttpVersionConfig?[] list = JsonSerializer.Deserialize<HttpVersionConfigList>(StringUtils.DecodeFile(json), Json)?.list ?? [];
        foreach (HttpVersionConfig file in list.OfType<HttpVersionConfig>())
        {
            file.path = (file.path ?? "").Replace('\\', '/').Replace("//", "/");
            if (files.ContainsKey(file.Key))
                Debug.LogError("配置表中存在相同的路径+文件名，请检查网络和本地的配置表");
            files[file.Key] = file;
        }
        return files;
    }

    private static string Stored(string key, string fallback) => Preferences.Get(key, "") is { Length: > 0 } value ? value : fallback;

    private static HttpRequest Send(HttpRequest request, float seconds, int mostBytes = HttpRequest.UsualMostBytes)
    {
        request.TimeoutSeconds = seconds;
        request.WebOnly = true;
        request.MostBytes = mostBytes;
        return request.Send();
    }

    /// <summary>Null outside the player's folder, and for a place of the client's own.</summary>
    private static string? PlaceOf(HttpVersionConfig file)
    {
        string relative = $"{file.path}/{file.real_name}".TrimStart('/');
        string? top = relative.Split('/').Select(name => name.TrimEnd('.', ' ')).FirstOrDefault(name => name != "");
        return App.IsSafeRelativePath(relative) && top != null && !Reserved.Contains(top)
            ? Disk.Within(App.PersistentPath, relative)
            : null;
    }

    private static bool IsAllowed(HttpVersionConfig file)
    {
        if (PlaceOf(file) is null)
            Debug.LogError($"下载配置资源 {file.real_name} 时出错：the folder {file.path} is not allowed");
        return PlaceOf(file) != null;
    }

    private Dictionary<string, HttpVersionConfig> ReadLocalList()
    {
        try
        {
            if (File.Exists(ListPath))
                return VersionConfigJsonToDictionary(File.ReadAllBytes(ListPath));
            Debug.LogWarning("本地没有配置表文件，即将使用服务器配置表文件做全资源更新下载");
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Debug.LogError("读取本地配置表时发生错误：" + e.Message);
            Disk.Try(ListPath, File.Delete);
            Debug.LogWarning("已删除本地配置表，即将使用服务器配置表文件做全资源更新下载");
        }
        return [];
    }

    private bool IsOutOfDate(HttpVersionConfig file)
    {
        bool isKnown = localDic.TryGetValue(file.Key, out HttpVersionConfig? local), isSame = isKnown && local!.md5 == file.md5;
        if (isSame)
            Debug.Log($"服务器配置表中的配置{file.Key}与本地MD5相同，无需更新");
        else if (isKnown)
            Debug.LogWarning($"服务器配置表中的配置{file.Key}与本地MD5不同，需要更新下载");
        else if (localDic.Count > 0)
            Debug.LogWarning($"服务器配置表中的配置{file.Key}在本地不存在，需要更新下载");
        return !isSame;
    }

    private IEnumerator Download(string url, HttpVersionConfig file, Queue<HttpVersionConfig> failed, bool isRetry)
    {
        using HttpRequest request = Send(HttpRequest.Get(url + file.Key), TimeOut * 1000f);
        yield return request;

        string place = PlaceOf(file)!;
        bool isIntact = Convert.ToHexString(MD5.HashData(request.Bytes)).Equals(file.md5, StringComparison.OrdinalIgnoreCase);
        if ((request.Error ?? (!isIntact ? "wrong MD5" : Disk.TryWrite(place, request.Bytes) ? null : "not written")) is { } error)
        {
            Debug.LogError($"{(isRetry ? "重新" : "")}下载配置资源 {file.real_name} 时出错：{error}");
            failed.Enqueue(file);
            yield break;
        }

        Debug.Log(isRetry ? $"成功下载配置资源{file.real_name}" : $"成功下载配置资源:{file.real_name}");
        Debug.Log(isRetry ? $"成功写入配置资源{file.real_name}" : $"成功写入配置资源:{file.real_name} 至路径:{place}");
        FinishConfigList.Add(file);
    }

    private void WriteConfigToFile()
    {
        Debug.Log($"开始更新配置表部分资源更新情况{++countTemp}");
        if (Disk.TryWrite(ListPath, JsonSerializer.SerializeToUtf8Bytes(new HttpVersionConfigList { list = [.. localDic.Values] }, Json)))
            Debug.Log($"完成配置表部分资源更新情况修改{countTemp}");
    }
}
