/*
 * Keeps one Android MediaPlayer per prepared file in a list, whose index is the id that callers
 * pass. Initialize must be stepped as a coroutine: it opens the asset source, then adds the
 * players. The playback methods go through Use, which ignores ids outside the list and guards the
 * host calls. Off Android no player is ever added, so they do nothing.
 */
using System.Collections;
using Engine;
using Engine.Platform;

/// <summary>Plays short files of the app's folder "Audio" through Android's own media players, which are known by their position.</summary>
public static class AndroidNativeMedia
{
    public const int LOAD_PRIORITY = 1;
    public const int SOURCE_QUALITY = 0;

    private const string ExpansionSupport = "com.android.vending.expansion.zipfile.APKExpansionSupport";
    private const int ScreenBrightWakeLock = 10;
    /// <summary>
    /// Marks an omitted right volume: play(2, 0.5f) plays both sides at 0.5.
    /// </summary>
    private const float SameAsLeft = -1;

    public static bool DEBUG;
    public static bool isInitialized;

    private static readonly List<HostObject> players = [];
    /// <summary>
    /// Milliseconds by player id, holding only lengths that the host has reported as above 0.
    /// </summary>
    private static readonly Dictionary<int, int> durations = [];
    private static HostObject? assets;
    private static bool hasOBB;

    /// <summary>
    /// Static state outlives a game reset, so it is cleared here. hasOBB is left out because
    /// OpenAssets sets it again before opening the assets.
    /// </summary>
    static AndroidNativeMedia() => GameLoop.Resetting += () =>
    {
        DEBUG = false;
        isInitialized = false;
        assets = null;
        players.Clear();
        durations.Clear();
    };

    private static IHostBridge Host => App.Host;

    /// <summary>Prepares one player a frame. A file that cannot be opened is left out, so the ids of those after it move down.</summary>
    public static IEnumerator Initialize(string[] audios)
    {
        // If this fails, assets stays null and each Prepare below raises inside its own Try, so no
        // players are added.
        HostActivity.Try(OpenAssets);
        yield return null;
        foreach (string name in audios)
        {
            // Only a prepared player costs a frame; after a failure the loop goes straight on to
            // the next file.
            if (HostActivity.Try(() => players.Add(Prepare("Audio/" + name))))
                yield return null;
        }
        // Says that the loop has ended, not that any player exists.
        isInitialized = true;
    }

    public static void play(int id, float leftVolume = 1, float rightVolume = SameAsLeft, bool loop = false)
    {
        float right = rightVolume == SameAsLeft ? leftVolume : rightVolume;
        Use(nameof(play), id, [leftVolume, right, loop], player =>
        {
            Host.Call(player, "setLooping", loop);
            Host.Call(player, "setVolume", leftVolume, right);
            // Rewinding comes before Start, so play begins at the start of the file even after a
            // pause. A player already running just jumps back, since Start leaves it alone.
            Host.Call(player, "seekTo", 0);
            Start(player);
        });
    }

    public static void setVolume(int id, float leftVolume, float rightVolume = SameAsLeft)
    {
        float right = rightVolume == SameAsLeft ? leftVolume : rightVolume;
        Use(nameof(setVolume), id, [leftVolume, right], player => Host.Call(player, "setVolume", leftVolume, right));
    }

    public static void pause(int id) => Use(nameof(pause), id, [], player => Pause(player));

    public static void resume(int id) => Use(nameof(resume), id, [], Start);

    /// <summary>Rewinds a player that is playing; a paused one keeps its position.</summary>
    public static void stop(int id) => Use(nameof(stop), id, [], player =>
    {
        // Pause gives true only for a player that was running, which is why a paused one is not
        // rewound.
        if (Pause(player))
            Host.Call(player, "seekTo", 0);
    });

    /// <summary>In seconds; 0 when it is not known.</summary>
    public static float getDuration(int id)
    {
        Use(nameof(getDuration), id, [], player =>
        {
            // The host is asked until it gives a positive length; zero and negative answers are
            // not stored, so a later call asks again.
            if (!durations.ContainsKey(id) && Host.Call<int>(player, "getDuration") is > 0 and int milliseconds)
                durations[id] = milliseconds;
        });
        // A missing entry counts as 0, and 1500 milliseconds give 1.5.
        return durations.GetValueOrDefault(id) / 1000f;
    }

    private static void OpenAssets()
    {
        HostObject activity = HostActivity.Current;
        // A package path with this ending means that the assets lie in an expansion file, which
        // needs another way of opening them.
        hasOBB = App.PackagePath.EndsWith(".obb!/assets", StringComparison.Ordinal);
        if (!hasOBB)
        {
            assets = ObjectFrom(activity, "getAssets");
            return;
        }

        string? name = Host.Call<string>(activity, "getPackageName");
        HostObject package = ObjectFrom(ObjectFrom(activity, "getPackageManager"), "getPackageInfo", name, 0);
        // The expansion file is looked up by the app's own version code, with 0 for the patch
        // file.
        int version = Host.GetField<int>(package, "versionCode");
        assets = Host.CallStatic<HostObject>(ExpansionSupport, "getAPKExpansionZipFile", activity, version, 0);
    }

    private static HostObject Prepare(string path)
    {
        // Entries of the expansion zip carry the "assets/" folder in their names, while openFd
        // expects a path below it: "Audio/a.ogg" becomes "assets/Audio/a.ogg" only in the first
        // case.
        HostObject file = hasOBB ? ObjectFrom(assets, "getAssetFileDescriptor", "assets/" + path) : ObjectFrom(assets, "openFd", path);
        HostObject player = Host.New("android.media.MediaPlayer");
        HostObject descriptor = ObjectFrom(file, "getFileDescriptor");
        // The descriptor can stand for a whole archive, so offset and length mark out the one
        // sound within it.
        long start = Host.Call<long>(file, "getStartOffset");
        long length = Host.Call<long>(file, "getLength");
        Host.Call(player, "setWakeMode", HostActivity.Current, ScreenBrightWakeLock);
        Host.Call(player, "setDataSource", descriptor, start, length);
        // This blocks until the player is ready, and needs the data source set first.
        Host.Call(player, "prepare");
        return player;
    }

    /// <summary>
    /// Turns a null target or a null answer into an exception, which ends the work on that file and
    /// is logged by the surrounding Try.
    /// </summary>
    private static HostObject ObjectFrom(HostObject? target, string method, params object?[] arguments) =>
        (target == null ? null : Host.Call<HostObject>(target, method, arguments))
        ?? throw new InvalidOperationException($"The host has nothing for {method}({string.Join(", ", arguments)}).");

    private static void Use(string operation, int id, object[] arguments, Action<HostObject> calls)
    {
        // Logged before the range check, so ignored ids show up too; the arguments array serves
        // only this line.
        if (DEBUG)
            Debug.Log($"AndroidNativeMedia: {operation}({string.Join(", ", arguments.Prepend(id))})");
        if (id >= 0 && id < players.Count)
            HostActivity.Try(() => calls(players[id]));
    }

    private static void Start(HostObject player)
    {
        if (!Host.Call<bool>(player, "isPlaying"))
            Host.Call(player, "start");
    }

    /// <summary>Answers whether it was playing.</summary>
    private static bool Pause(HostObject player)
    {
        bool wasPlaying = Host.Call<bool>(player, "isPlaying");
        if (wasPlaying)
            Host.Call(player, "pause");
        return wasPlaying;
    }
}
