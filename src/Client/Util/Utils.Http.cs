/*
 * Runs HTTP exchanges as routines that a scheduler advances step by step, so nothing is sent until
 * one is started and stepped. A public routine builds an HttpRequest and yields to Exchange, which
 * sends it and waits; the outcome is then read from the request, where a null Error means success.
 * Uploads and message requests go through ExchangeWithProgress, which runs a second routine beside
 * the exchange to report progress. The multi-address GET repeats the exchange over the candidates
 * of FallbackUrls until one succeeds. A few helpers for stored preferences and message bytes stand
 * apart from this.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Engine.Platform;
using Engine.Routines;
using Engine.Time;
using Protocol;

// Requests to web services. Each routine calls exactly one of its callbacks, unless its input is missing: then it calls none.
public static partial class Utils
{
    private const float LongestHttpSilence = 120;
    private const float UploadReportInterval = 0.1f;
    /// <summary>
    /// Just this many leading bytes are altered; a shorter file is altered throughout.
    /// </summary>
    private const int ScrambledUploadBytes = 16;

    /// <summary>
    /// An empty value switches the mirror off in FallbackUrls, even when the caller asks for it.
    /// </summary>
    public static string MirrorBaseUrl => WebSettings.Current.MirrorBaseUrl;

    /// <summary>
    /// Has to run before Send, as Exchange does, because it sets headers. They ask caches on the
    /// way not to answer with a stored copy.
    /// </summary>
    public static void PreProcessWebRequest(HttpRequest? request)
    {
        if (request is null)
            return;

        // Otherwise a request with a body could announce itself and wait for the server's interim
        // reply before sending that body.
        request.ExpectContinue = false;
        request.Headers["Cache-Control"] = "max-age=0, no-cache, no-store";
        request.Headers["Pragma"] = "no-cache";
    }

    public static IEnumerator ProcessWebRequest(string? url, Action<string>? onComplete, Action<string>? error)
    {
        if (!string.IsNullOrEmpty(url))
            yield return FetchText(HttpRequest.Get(url), onComplete, error);
    }

    public static IEnumerator ProcessPostWebRequest(
        string? url, Dictionary<string, string>? postData, Action<string>? onComplete, Action<string>? error)
    {
        if (!string.IsNullOrEmpty(url) && postData != null)
            yield return FetchText(HttpRequest.PostForm(url, postData), onComplete, error);
    }

    public static IEnumerator ProcessPutWebRequest(string? url, byte[]? datas, Action<string>? onComplete, Action<string>? error)
    {
        if (!string.IsNullOrEmpty(url) && datas != null)
            yield return FetchText(HttpRequest.Put(url, datas), onComplete, error);
    }

    public static IEnumerator ProcessDownloadBytes(string? url, Action<object>? onComplete, Action<string>? error)
    {
        var request = HttpRequest.Get(url);
        yield return Exchange(request);
        if (request.Error is null)
            onComplete?.Invoke(request.Bytes);
        else
            error?.Invoke(request.Error);
    }

    /// <summary>
    /// A GET that falls back on the addresses of the host's aliases and then, with <paramref name="sendDnsReq"/>, on the mirror.
    /// When all fail, the error is that of the first request.
    /// </summary>
    public static IEnumerator ProcessWebRequestMultiUrl(string? url, Action<string>? onComplete, Action<string>? error, bool sendDnsReq)
    {
        if (string.IsNullOrEmpty(url))
            yield break;

        // Both names start on the same request, so if no fallback is tried, the check at the end
        // sees the first outcome.
        HttpRequest first = HttpRequest.Get(url), last = first;
        yield return Exchange(first);
        if (first.Error != null && Address.TryWeb(url, out Uri? uri))
        {
            List<string> addresses = [];
            // A host that is already a numeric address has no aliases to look up; the list stays
            // empty and just the mirror can follow.
            if (uri.HostNameType == UriHostNameType.Dns)
                yield return DnsResolver.ResolveNameToMultipleHost(uri.Host, (found, _) => addresses = found, 0);
            // The candidates are produced lazily: the mirror's time-dependent names are worked out
            // only after the direct addresses have failed.
            foreach (string fallback in FallbackUrls(uri, addresses, sendDnsReq))
            {
                last = HttpRequest.Get(fallback);
                yield return Exchange(last);
                if (last.Error is null)
                    break;
            }
        }

        if (last.Error is null)
            onComplete?.Invoke(last.Text);
        else
            error?.Invoke(first.Error!);
    }

    /// <summary>Puts a file to the upload service. The caller's array stays as it is.</summary>
    public static IEnumerator UploadFileToServer(
        string rootUrl, string ext, byte[]? fileContent, Action<string>? onComplete, Action? upLoadFailed, Action<float>? process)
    {
        if (fileContent is null)
            yield break;

        byte[] scrambled = [.. fileContent];
        // The setting is shifted by 0, 1, 2 and 3 bits in turn and cut to its low byte. With a
        // setting of 0x5A the masks would be 0x5A, 0x2D, 0x16, 0x0B and then the same again. XOR
        // undoes itself, so the receiver needs the same setting, shifts and byte count.
        for (int i = 0; i < Math.Min(scrambled.Length, ScrambledUploadBytes); i++)
            scrambled[i] ^= (byte)(WebSettings.Current.UploadScramble >> (i % 4));

        var request = HttpRequest.Put($"{rootUrl}?ext={StringUtils.UrlEncode(ext)}", scrambled);
        yield return ExchangeWithProgress(request, process);
        if (request.Error is null)
        {
            Debug.Log("result:" + request.Text);
            onComplete?.Invoke(request.Text);
        }
        else
        {
            Debug.LogError(request.Error);
            upLoadFailed?.Invoke();
        }
    }

    /// <summary>Posts an empty body and merges the answer, a message in Base64, into <paramref name="message"/>.</summary>
    public static IEnumerator RequestPbMsgByHttp(
        string url, IMessage message, Action? onComplete, Action? upLoadFailed, Action<float>? process)
    {
        var request = HttpRequest.PostText(url, "");
        yield return ExchangeWithProgress(request, process);
        // The text is decoded only if the transfer succeeded; a failure of either step ends in the
        // same callback.
        if ((request.Error ?? MergeAnswer(request.Text, message)) is { } failure)
        {
            Debug.LogError(failure);
            upLoadFailed?.Invoke();
        }
        else
        {
            onComplete?.Invoke();
        }
    }

    /// <summary>Sends a GET and forgets it: <paramref name="onComplete"/> is never called.</summary>
    public static void ProcessWebRequestNotCortinue(string? url, Action<string>? onComplete) =>
        RoutineProxy.StartWithoutStop(ProcessWebRequest(url, null, null));

    /// <summary>Sends a PUT and returns at once; one callback follows when it has ended.</summary>
    public static void ProcessPutWebRequestNotCortinue(string? url, byte[]? datas, Action<string>? onComplete, Action<string>? error) =>
        RoutineProxy.StartWithoutStop(ProcessPutWebRequest(url, datas, onComplete, error));

    public static byte[]? ProtoToByteArray(IMessage? data) => data?.ToByteArray();

    public static void ClearPlayerPrefsAll() => Preferences.DeleteAll();

    /// <summary>
    /// A null array counts as empty, and null or empty names are passed over.
    /// </summary>
    public static void ClearPlayerPref(string?[]? keys)
    {
        foreach (string? key in keys ?? [])
        {
            if (!string.IsNullOrEmpty(key))
                Preferences.Delete(key);
        }
    }

    // Over https a bare address fails the certificate check, which stays on: the chain then goes on to the mirror.
    internal static IEnumerable<string> FallbackUrls(Uri uri, List<string> addresses, bool withMirror)
    {
        // Repeats of the first address are dropped, so A, B, A gives A, B. Scheme, port, path and
        // query stay those of the original request.
        foreach (string address in addresses.Where((address, index) => index == 0 || address != addresses[0]))
            yield return new UriBuilder(uri) { Host = address }.Uri.AbsoluteUri;
        if (!withMirror || string.IsNullOrEmpty(MirrorBaseUrl))
            yield break;

        DateTime now = GameClock.LocalNow;
        // Dropping "ts=" and sorting gives requests that differ just in timestamp or parameter
        // order one mirror name: "?b=2&ts=9&a=1" becomes "a=1_b=2".
        string[] parts = uri.Query.Replace("?", "").Split('&');
        string query = string.Join('_', parts.Where(part => !part.StartsWith("ts=", StringComparison.Ordinal)).Order());
        // The invariant culture keeps the date in Gregorian digits whatever the device's language.
        // Host "a.b" becomes the folders "a/b", path "/x/y" becomes "_x_y", and the hour has no
        // leading zero.
        string stem = string.Create(
            CultureInfo.InvariantCulture,
            $"{MirrorBaseUrl}/{uri.Host.Replace('.', '/')}/{uri.Port}/{now:yyyyMMdd}/{uri.LocalPath.Replace('/', '_')}.{now.Hour}");
        query = query == "" ? "_" : query;
        // Integer division rounds the minute down to a step of five, so 37 gives 35. This narrower
        // name is tried before the hourly one.
        yield return $"{stem}.{now.Minute / 5 * 5}.{query}";
        yield return $"{stem}.{query}";
    }

    /// <summary>Sends the request and waits for its end. It is aborted when the routine is stopped or the server stays silent.</summary>
    private static IEnumerator Exchange(HttpRequest request)
    {
        // Callers read Error, Text and Bytes after this block has disposed the request, so they
        // must stay readable then, and an aborted request must carry an Error or it would pass for
        // a success.
        using (request)
        {
            PreProcessWebRequest(request);
            request.Send();
            var watch = new StallWatch(LongestHttpSilence);
            // Adding both directions lets a long upload count as activity although nothing has
            // been received yet.
            while (!request.IsDone && !watch.HasStalled(request.UploadProgress + request.Progress))
                yield return null;
        }
    }

    private static IEnumerator ExchangeWithProgress(HttpRequest request, Action<float>? process)
    {
        RoutineHandle? reports = RoutineProxy.StartWithoutStop(ReportProgress(request, process));
        try
        {
            yield return Exchange(request);
        }
        finally
        {
            // ReportProgress has no end of its own, so it must be stopped here, also when the
            // exchange is cut short.
            RoutineProxy.Stop(reports);
        }
    }

    /// <summary>
    /// Samples the upload share at intervals, so the last value reported may lie below 1;
    /// completion is told by the callbacks, not by this.
    /// </summary>
    private static IEnumerator ReportProgress(HttpRequest request, Action<float>? process)
    {
        while (true)
        {
            Guarded.Run(process, request.UploadProgress);
            yield return Yielders.GetWaitForSeconds(UploadReportInterval);
        }
    }

    private static IEnumerator FetchText(HttpRequest request, Action<string>? onComplete, Action<string>? error)
    {
        yield return Exchange(request);
        if (request.Error is null)
            onComplete?.Invoke(request.Text);
        else
            error?.Invoke(request.Error);
    }

    /// <summary>Answers what is wrong with the text, or null.</summary>
    private static string? MergeAnswer(string text, IMessage message)
    {
        Debug.Log("result length:" + text.Length);
        // Bad Base64 and a malformed message become a failure text; other exceptions pass through
        // to the routine.
        try
        {
            message.MergeFrom(Convert.FromBase64String(text));
            return null;
        }
        catch (Exception e) when (e is FormatException or WireFormatException)
        {
            return $"The answer is no {message.GetType().Name}: {e.Message}";
        }
    }
}
