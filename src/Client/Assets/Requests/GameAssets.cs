using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;
using glib;

/// <summary>
/// Assets by path: "Preload/Common/GlobalCanvas" is the asset GlobalCanvas of the bundle "preload/common". All state is static;
/// the one component of this class sweeps released requests away, slowly, so that a view that opens again finds its own.
/// </summary>
[BuiltInOnly]
public sealed class GameAssets : Component
{
    public const string COMMON_AB_NAME = "preload/common";

    /// <summary>The prefixes of assets that differ by platform and by language; set from when the component is created.</summary>
    public static string PlatformPath = "", LocalizationPath = "";

    private const int MaxCacheCount = 3;
    private const float MaxCacheTime = 5;
    private const float UnloadUnusedDelay = 10;
    private const int FramesBetweenSweeps = 37;
    private const float NotScheduled = -1;

    private static readonly Dictionary<string, GameAssetRequest> s_requests = [];
    private static readonly Dictionary<string, LoadedGameAsset> s_loadedAssets = [];
    private static float s_unloadUnusedTime = NotScheduled;

    static GameAssets() => GameLoop.Resetting += () =>
    {
        s_requests.Clear();
        s_loadedAssets.Clear();
        PlatformPath = "";
        LocalizationPath = "";
        s_unloadUnusedTime = NotScheduled;
    };

    /// <summary>The requests that exist, released ones included.</summary>
    internal static IReadOnlyCollection<GameAssetRequest> Requests => s_requests.Values;

    // Unloading and collecting hold up frames, which shows in a battle. Its screen does both when it closes.
    private static bool IsBattleShown => Global.gameStatus == GameStatus.Playing && BattleDataSystemUtils.IsBattleFight;

    public override void Created()
    {
        PlatformPath = $"Platform/{Global.platform}/";
        FollowLanguage();
        Language.Changed += FollowLanguage;
    }

    public override void Destroying() => Language.Changed -= FollowLanguage;

    public override void EachFrame()
    {
        if (GameClock.Frame % FramesBetweenSweeps != 0 || Global.gameStatus == GameStatus.Loading || IsBattleShown)
            return;

        if (RequestToSweep() is { } request)
        {
            Remove(request);
        }
        else if (s_unloadUnusedTime >= 0 && GameClock.Now > s_unloadUnusedTime)
        {
            s_unloadUnusedTime = NotScheduled;
            AssetStore.UnloadUnused();
            Debug.Log("GameAssets: unused assets are unloaded");
        }
    }

    /// <summary>The request for the path, with one more user. The type of the caller who made it stays in force.</summary>
    public static GameAssetRequest LoadAsync<T>(string? path) where T : EngineObject
    {
        path ??= "";
        if (!s_requests.TryGetValue(path, out GameAssetRequest? request))
            return s_requests[path] = new GameAssetRequest(path, typeof(T));

        request.Reload();
        return request;
    }

    /// <summary>Loads inside the call, from a bundle that is in memory or lies in the package unenciphered.</summary>
    public static T? Load<T>(string path) where T : EngineObject
    {
        if (s_loadedAssets.TryGetValue(path, out LoadedGameAsset? loaded))
        {
            loaded.ReferencedCount++;
            return loaded.Asset as T;
        }

        GameAssetRequest.ParsePath(path, out string assetName, out string assetBundleName);
        if (!AllowSyncLoad(path, assetBundleName))
        {
            Debug.LogError("[GameAsset] This asset can't be sync load:" + path);
            return null;
        }

        if (AssetBundleManager.LoadSync(assetBundleName) is not { } bundle)
        {
            AssetBundleManager.Unload(assetBundleName);
            return null;
        }

        T? asset = bundle.Load<T>(assetName);
        s_loadedAssets[path] = new LoadedGameAsset(asset);
        return asset;
    }

    /// <summary>Gives back one <see cref="Load{T}"/>.</summary>
    public static void Unload(string path)
    {
        if (!s_loadedAssets.TryGetValue(path, out LoadedGameAsset? loaded) || --loaded.ReferencedCount > 0)
            return;

        s_loadedAssets.Remove(path);
        if (UnloadAssetsBundle(path) || loaded.Asset == null)
            return;

        if (loaded.Asset is Sprite or Texture)
        {
            AssetStore.Unload((loaded.Asset as Sprite)?.Texture);
            AssetStore.Unload(loaded.Asset);
        }
        else
        {
            s_unloadUnusedTime = GameClock.Now + UnloadUnusedDelay;
        }
    }

    /// <inheritdoc cref="Unload(string)"/>
    public static void Unload(EngineObject? asset)
    {
        if (s_loadedAssets.FirstOrDefault(entry => asset is not null && ReferenceEquals(entry.Value.Asset, asset)).Key is { } path)
            Unload(path);
    }

    /// <summary>Lets every released request and bundle go now, and collects what nobody refers to.</summary>
    public static void UnloadUnusedAssets()
    {
        s_requests.Values.Where(request => request.IsReleased).ToList().ForEach(Remove);
        AssetBundleManager.loader.UnloadUnused();
        s_unloadUnusedTime = GameClock.Now + UnloadUnusedDelay;
        AssetStore.UnloadUnused();
        Log.Message("GameAssets.UnloadUnusedAssets");
    }

    /// <summary>
    /// A routine that loads the path and hands the request over, whatever the outcome. Stopped before that, or with nobody to take it,
    /// it releases it.
    /// </summary>
    internal static IEnumerator Fetch<T>(string? path, Action<GameAssetRequest>? complete) where T : EngineObject
    {
        GameAssetRequest request = LoadAsync<T>(path);
        bool isHandedOver = false;
        try
        {
            yield return request;
            isHandedOver = complete != null;
        }
        finally
        {
            if (!isHandedOver)
                request.Unload();
        }

        complete?.Invoke(request);
    }

    /// <summary>The request with one more user, if its asset is there already: for those who must not be a frame late.</summary>
    internal static GameAssetRequest? TakeIfLoaded(string path)
    {
        GameAssetRequest? loaded = s_requests.GetValueOrDefault(path) is { isDone: true } request ? request : null;
        loaded?.Reload();
        return loaded;
    }

    private static void FollowLanguage() => LocalizationPath = $"Localization/{Language.CurrentLanguage}/";

    [ForScripts]
    private static bool AllowSyncLoad(string path, string assetBundleName) => true;

    /// <summary>Answers whether nobody holds the bundle any more.</summary>
    private static bool UnloadAssetsBundle(string path)
    {
        GameAssetRequest.ParsePath(path, out _, out string assetBundleName);
        AssetBundleManager.Unload(assetBundleName);
        return AssetBundleManager.loader.GetReferencedCount(assetBundleName) < 1;
    }

    private static void Remove(GameAssetRequest request)
    {
        if (request.Destroy())
            s_requests.Remove(request.path);
    }

    /// <summary>The request that was released first, when too many wait or it has waited too long.</summary>
    private static GameAssetRequest? RequestToSweep()
    {
        int released = 0;
        GameAssetRequest? oldest = null;
        foreach (GameAssetRequest request in s_requests.Values)
        {
            released += request.IsReleased ? 1 : 0;
            if (request.IsReleased && !request.IsBusy && request.unloadTime < (oldest?.unloadTime ?? GameClock.Now))
                oldest = request;
        }

        return released > MaxCacheCount || GameClock.Now - oldest?.unloadTime > MaxCacheTime ? oldest : null;
    }
}
