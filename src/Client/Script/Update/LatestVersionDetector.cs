using System.Collections;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Engine.Platform;
using Engine.Routines;

namespace glib;

/// <summary>Asks the version server for the latest version and fetches its file map. An answer stays when a later query fails.</summary>
public sealed class LatestVersionDetector
{
    private const float ResolveSeconds = 5;
    private const int LongestAnswer = 64 << 10;
    private const int LongestMap = 64 << 20;
    private const float AnswerSeconds = 20;
    private const float MapSeconds = 300;

    private FileMap? _map;

    /// <summary>The version answer: "v" the version, "r" and "p" root and path of its file map, "game" the game server.</summary>
    public JsonNode? VersionData { get; private set; }

    public string? VersoinJsonContent { get; private set; }

    /// <summary>Who vouches for the version answer.</summary>
    internal Origin Origin { get; private set; }

    public JsonNode? FileMapConf => _map?.Document;

    /// <summary>The map of the version that was answered last; never that of an earlier one.</summary>
    internal FileMap? Map => _map?.Url == MapUrl ? _map : null;

    private string MapUrl => $"{Answered("r")}/{Answered("p")}/ver_{Answered("v")}_{VersionSystemConst.PlatformShortcut}.json";

    /// <summary>Tries the server, then the addresses of its aliases, then the mirror.</summary>
    public IEnumerator DetectLatestVersionInRoutine(WaitAndConfirmInstruction? interupter)
    {
        string url = ComposeQueryUrl();
        Debug.Log("UpdateUrl:" + url);
        if (!Address.TryWeb(url, out Uri? uri))
            yield break;

        byte[]? answer = null;
        string source = url;
        yield return Fetch(url, FileRetrieverConstDefine.HttpRetryTimes, LongestAnswer, bytes => answer = bytes, AnswerSeconds);

        List<string> addresses = [];
        if (answer is null && uri.HostNameType == UriHostNameType.Dns)
            yield return DnsResolver.ResolveNameToMultipleHost(uri.Host, (found, _) => addresses = found, ResolveSeconds);

        // Where an alias leads is DNS's word alone, and whoever has an address can get a certificate for it: nobody vouches for the answer.
        foreach (string alias in Utils.FallbackUrls(uri, addresses, withMirror: false).TakeWhile(_ => answer is null))
        {
            source = "";
            yield return Fetch(alias, 0, LongestAnswer, bytes => answer = bytes, AnswerSeconds);
        }
        foreach (string mirror in Utils.FallbackUrls(uri, [], withMirror: true).TakeWhile(_ => answer is null))
        {
            source = mirror;
            yield return Fetch(mirror, 0, LongestAnswer, bytes => answer = bytes, AnswerSeconds);
        }

        if (answer != null)
            TakeAnswer(StringUtils.DecodeFile(answer), Trust.OfAnswerFrom(source), interupter);
    }

    /// <summary>Fetches the file map with its signature, and reports once when there is none to be had.</summary>
    public IEnumerator DownloadLatestVersionConfig(WaitAndConfirmInstruction? interupter)
    {
        if (VersionData is null)
            yield break;

        string url = MapUrl;
        byte[]? map = null, signature = null;

        // Side by side, so that the signature costs no start a round trip of its own.
        RoutineHandle? fetchingSignature = RoutineProxy.StartWithoutStop(
            Fetch(url + ".sig", FileRetrieverConstDefine.HttpRetryTimes, LongestAnswer, bytes => signature = bytes, AnswerSeconds));
        yield return Fetch(url, FileRetrieverConstDefine.HttpRetryTimes, LongestMap, bytes => map = bytes, MapSeconds);
        while (fetchingSignature is { IsDone: false })
            yield return null;

        JsonException? cause = null;
        try
        {
            if (map != null)
                _map = new FileMap(url, map, signature);
        }
        catch (JsonException e)
        {
            cause = e;
        }

        if (Map is null)
            interupter?.DoHandleException(new IOException("can not retrieve file map!", cause));
    }

    /// <summary>A key of the version answer; the empty text when it is missing.</summary>
    internal string Answered(string key) => JsonUtils.GetString(VersionData, key);

    /// <summary>Addresses come from the server here, and must not make the client read its own disk.</summary>
    /// <param name="mostBytes">A longer answer counts as none.</param>
    /// <param name="seconds">For the whole of one attempt, however steadily it comes; 0 is no limit.</param>
    internal static IEnumerator Fetch(
        string url, int retries, int mostBytes, Action<byte[]?> done, float seconds = 0, Action<float>? progress = null)
    {
        if (!Address.TryWeb(url, out _))
            yield break;

        using var retriever = new FileRetriever_Http(retries) { MostBytes = mostBytes, TimeoutSeconds = seconds, OnProgress = progress };
        yield return retriever.RetriveResourceByPath(url, false, (_, _, bytes) => done(bytes));
    }

    private static string ComposeQueryUrl()
    {
        string query = $"ts={RandomSource.Shared.Range(0, int.MaxValue)}&p={VersionSystemConst.PlatformShortcut}&localver={Global.version}";
        return $"{UpdateSettings.Current.VersionRoot}/api/getver?{query}";
    }

    private void TakeAnswer(string text, Origin origin, WaitAndConfirmInstruction? interupter)
    {
        try
        {
            VersionData = JsonUtils.Parse(text) as JsonObject ?? throw new JsonException("The version answer is no object.");
            VersoinJsonContent = text;
            Origin = origin;
        }
        catch (JsonException e)
        {
            interupter?.DoHandleException(e);
        }
    }
}
