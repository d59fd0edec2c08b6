using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;

/// <summary>
/// Fetches players' portraits by their web address, each only once at a time, and keeps the last hundred in memory and on disk.
/// When a load fails nobody is called: the placeholder stays, and the next request for that address tries again.
/// </summary>
public sealed partial class HeadImageDownload : Component
{
    private const int maxSize = 100;

    /// <summary>Pixels. Heads are shown small, and a list may show a hundred of them.</summary>
    private const int ShownSide = 512;
    private const float LongestSilence = 20;

    private static HeadImageDownload? mInstance;

    /// <summary>The pictures in memory, oldest first.</summary>
    private readonly OrderedDictionary<string, Texture> textures = [];
    private readonly Dictionary<string, OnIconLoaded> onLoadFinishDic = [];
    private readonly HashSet<string> onLoadingUrls = [];

    public delegate void OnIconLoaded(Texture texture);

    public static HeadImageDownload instance
    {
        get
        {
            if (mInstance == null)
                mInstance = SceneObject.CreateKept<HeadImageDownload>("HeadImgDownload");
            return mInstance;
        }
    }

    public static void UnRegisterLoadedCallback(string? url, OnIconLoaded? cb)
    {
        if (mInstance == null || string.IsNullOrEmpty(url) || !mInstance.onLoadFinishDic.TryGetValue(url, out OnIconLoaded? chain))
            return;

        if (chain - cb is { } rest)
            mInstance.onLoadFinishDic[url] = rest;
        else
            mInstance.onLoadFinishDic.Remove(url);
    }

    /// <param name="dontCache">Keeps a download off the disk; what lies there already is still used.</param>
    /// <param name="onDownload">Called at once when the picture must come from the web: the moment to show a placeholder.</param>
    public void GetImageFromUrl(string? url, bool dontCache, Action? onDownload, OnIconLoaded? onLoaded)
    {
        if (string.IsNullOrEmpty(url))
            return;

        RegisterLoadedCallback(url, onLoaded);
        if (GetTextureFromRam(url) is { } texture)
            ExecuteCallback(url, texture);
        else if (HaveTextureInFile(GetUrlMD5(url), url))
            RunRoutine(LoadFromFile(url, GetUrlMD5(url), needCached: !dontCache, onDownload, onLoaded));
        else
            Download(url, needCached: !dontCache, onDownload);
    }

    private static string GetUrlMD5(string url) => Utils.StringToMD5(url);

    /// <summary>The player's own portrait changes behind its address, so it is fetched once in every run.</summary>
    private static bool IsOwnHead(string url) => url == Global.userData.HeadUrl;

    private void Download(string url, bool needCached, Action? onDownload)
    {
        Guarded.Run(onDownload);
        iconUsedtimeRegister(GetUrlMD5(url));
        if (onLoadingUrls.Add(url))
            RunRoutine(LoadWithWeb(url, needCached));
    }

    private IEnumerator LoadFromFile(string url, string md5, bool needCached, Action? onDownload, OnIconLoaded? onLoaded)
    {
        yield return Yielders.EndOfFrame;
        if (!onLoadFinishDic.ContainsKey(url))
            yield break;

        string path = GetCachedPngPath(md5);
        var reading = new BackgroundWork<Texture>(() => WebPictures.Decode(ReadOrNothing(path), ShownSide));
        yield return reading;
        if (reading.Result != null)
        {
            ExecuteCallback(url, reading.Result);
            yield break;
        }
        Forget(md5);

        // Who has given up meanwhile may show another head, which no placeholder must cover.
        if (IsAwaited(url, onLoaded))
            Download(url, needCached, onDownload);
    }

    private IEnumerator LoadWithWeb(string url, bool needCached)
    {
        using HttpRequest request = HttpRequest.Get(url);
        request.WebOnly = true;
        request.MostBytes = WebPictures.MostBytes;
        try
        {
            yield return Yielders.EndOfFrame;
            yield return StallWatch.Attend(request, LongestSilence);
            if (request.Error == null)
                yield return ParseWeb_To_Texture(request, url, needCached && !IsOwnHead(url));
        }
        finally
        {
            onLoadingUrls.Remove(url);
        }
    }

    /// <summary>The format is told from the bytes, whatever the server calls it.</summary>
    private IEnumerator ParseWeb_To_Texture(HttpRequest answer, string url, bool needCached)
    {
        byte[] file = answer.Bytes;
        byte[]? png = null;
        var decoding = new BackgroundWork<Texture>(() =>
        {
            Texture? texture = WebPictures.Decode(file, ShownSide);
            png = needCached ? texture?.EncodePng() : null;
            return texture;
        });
        yield return decoding;
        if (decoding.Result == null)
            yield break;

        // Stored first, so that a callback which asks for the same address finds it.
        SaveImgToLocal(decoding.Result, url, png);
        ExecuteCallback(url, decoding.Result);
    }

    /// <param name="png">What goes to the disk, if anything.</param>
    private void SaveImgToLocal(Texture texture, string url, byte[]? png)
    {
        if (png != null)
            CachedTexture(GetUrlMD5(url), png);
        AddTexture(url, texture);
    }

    private Texture? GetTextureFromRam(string url) => textures.GetValueOrDefault(url).OrNull();

    /// <summary>A texture that drops out is not destroyed: images may still show it.</summary>
    private void AddTexture(string url, Texture texture)
    {
        textures[url] = texture;
        if (textures.Count > maxSize)
            textures.RemoveAt(0);
    }

    private bool IsAwaited(string url, OnIconLoaded? by) =>
        onLoadFinishDic.TryGetValue(url, out OnIconLoaded? chain) && chain.GetInvocationList().Contains(by);

    private void RegisterLoadedCallback(string url, OnIconLoaded? cb)
    {
        if (cb != null)
            onLoadFinishDic[url] = onLoadFinishDic.GetValueOrDefault(url) + cb;
    }

    private void ExecuteCallback(string url, Texture texture)
    {
        if (!onLoadFinishDic.Remove(url, out OnIconLoaded? chain))
            return;

        foreach (OnIconLoaded callback in Delegate.EnumerateInvocationList(chain))
            Guarded.Run(() => callback(texture));
    }
}
