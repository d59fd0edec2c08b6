using System.Collections;
using System.Globalization;

namespace glib;

// Fetching and checking files: the passes of a run, and single files on a script's demand.
public sealed partial class GVersionSystem
{
    /// <summary>Fetches and stores one file of the file map, current or not. Nothing happens for a path that the map lacks.</summary>
    /// <param name="callBack">Gets the checked bytes before they are stored, or null.</param>
    public IEnumerator DownloadDynamicResFile(string resPath, Action<byte[]?>? callBack)
    {
        if (_latestVersionDetector.Map is not { } map || map.Find(resPath) is not { } file)
            yield break;

        byte[]? content = null;
        yield return FetchChecked(map, file, done => Report(done, null), bytes => content = bytes);

        // Readers decipher in place.
        callBack?.Invoke(content?.ToArray());
        if (content is null)
        {
            UpdateLog.Failed(file);
            yield break;
        }

        Report(file.Size, "true");
        if (KeepIfSigned(map, file) || !file.IsScript)
        {
            yield return _localVersionManager.PerformSingleResFileToLocal(
                map.CdnRoot, resPath, file.Size, file.Md5, file.FileRelPath, content);
        }

        void Report(int done, string? arrived) => G.GlobalEventBridge.Invoke(
            EventNames.HotUpdateResItemPgsChanged, new ParamDataBusString2Int3(resPath, arrived, done, file.Size));
    }

    /// <param name="resPath">A whole version path.</param>
    public IEnumerator DownloadDynamicResFileInStreamingAssets(string resPath, Action<byte[]?>? callBack) =>
        DownloadDynamicResFile(resPath, callBack);

    /// <param name="resPath">A path among the built-in resources.</param>
    public IEnumerator DownloadDynamicResFileInResourceFolder(string resPath) =>
        DownloadDynamicResFile(VersionSystemConst.ComposeResourceFolderPath(resPath), null);

    /// <summary>Reads "stem_size_md5.ext"; what is not there comes out as the empty text and 0.</summary>
    internal static void ExtractMd5SizeFromDstPath(string dstPath, out string md5, out int size)
    {
        md5 = "";
        size = 0;
        if (dstPath.Split('_') is [_, .., string sizeText, string last])
        {
            md5 = last.Split('.')[0];
            _ = int.TryParse(sizeText, CultureInfo.InvariantCulture, out size);
        }
    }

    private static long SizeOf(List<FileItem> files) => files.Sum(file => (long)file.Size);

    private static void ReportProgress(long done, long total) => G.GlobalEventBridge.Invoke(
        EventNames.HotUpdatePgsChanged, new ParamDataBusInt3(int.CreateSaturating(done), int.CreateSaturating(total)));

    /// <param name="arrived">Is called only with bytes of the map's size and digest.</param>
    private static IEnumerator FetchChecked(FileMap map, FileItem file, Action<int> progress, Action<byte[]> arrived)
    {
        string url = $"{map.CdnRoot}/{file.FileRelPath}";
        byte[]? content = null;
        if (map.Permits(file))
        {
            yield return LatestVersionDetector.Fetch(
                url, FileRetrieverConstDefine.HttpRetryTimes, file.Size, bytes => content = bytes,
                progress: part => progress((int)((double)part * file.Size)));
        }

        if (content != null && map.Describes(file.FileLocalName, content))
        {
            arrived(content);
            yield break;
        }

        string reason = !map.Permits(file) ? "is not allowed" : content is null ? "cannot be fetched" : "arrived damaged";
        Debug.LogError($"Fail download file:{url} ({reason})");
        UpdateLog.Trouble($"{file.FileLocalName} {reason}");
    }

    /// <summary>Tries every missing file once, and leaves those in the list that are not on the disk afterwards.</summary>
    private IEnumerator DownloadPass(FileMap map, List<FileItem> missing, long total, WaitAndConfirmInstruction interupter)
    {
        UpdateLog.Step("Start Download...");
        _localVersionManager.StartDownloadSession();
        long done = total - SizeOf(missing);
        List<FileItem> arrived = [];
        bool mayStoreScripts = KeepIfSigned(map, missing);
        foreach (FileItem file in Enumerable.Reverse(missing))
        {
            byte[]? content = null;
            if (mayStoreScripts || !file.IsScript)
                yield return FetchChecked(map, file, part => ReportProgress(done + part, total), bytes => content = bytes);
            if (content is null)
            {
                UpdateLog.Failed(file);
                continue;
            }

            done += file.Size;
            ReportProgress(done, total);
            _localVersionManager.AddNewFileToCache(map.Version, file.FileLocalName, file.FileRelPath, file.Md5, file.Size, content);
            arrived.Add(file);
            UpdateLog.Line("[OK]" + file.FileRelPath);
        }

        bool isComplete = arrived.Count == missing.Count && !ScriptsRefused;
        yield return _localVersionManager.EndDownloadSession(interupter, map.Version, map.CdnRoot, isComplete);
        foreach (FileItem unsaved in arrived.Where(file => !IsPresent(file)))
            UpdateLog.Failed(unsaved);
        missing.RemoveAll(IsPresent);
    }
}
