/*
 * Keeps a rolling list of time-stamped notes, which OnGameCrashReport joins with the player, the
 * game's state and the build number into one text. Log and AddEventLog both feed EnqueueLog.
 * GameStart has to run before GameDuration means anything, since the start time is 0 until then.
 * Clear drops the instance, so the next access begins with no notes, no start time and no pause.
 */
using System.Globalization;
using System.Text;
using Engine;
using Engine.Time;

/// <summary>Remembers what the client did last and builds from it the text that goes with a crash report. Main thread only.</summary>
public sealed class GameCrashHelper
{
    private const int MaxCacheLogNum = 100;
    private const string TimeFormat = "HH:mm:ss.fff";

    private static readonly StringBuilder _builderCache = new(4096);
    private static GameCrashHelper? _instance;

    private readonly Queue<string> _logQueue = new(MaxCacheLogNum + 1);
    private long _startTimeMS;

    static GameCrashHelper() => GameLoop.Resetting += Clear;

    public static GameCrashHelper Instance => _instance ??= new GameCrashHelper();

    public bool IsGamePause { get; private set; }

    /// <summary>Seconds since <see cref="GameStart"/>.</summary>
    public float GameDuration => (NowMilliseconds - _startTimeMS) / 1000f;

    /// <summary>
    /// A tick is 100 nanoseconds, so 10,000 of them make one millisecond.
    /// </summary>
    private static long NowMilliseconds => GameClock.LocalNow.Ticks / TimeSpan.TicksPerMillisecond;

    public static void Clear() => _instance = null;

    public static string BuildParamString(params object?[]? values) => _builderCache.Concat(values);

    /// <summary>
    /// The invariant culture keeps the decimal point in the duration: 90,500 milliseconds read
    /// "90.5s" on every device.
    /// </summary>
    public static string OnGameCrashReport() => string.Create(
        CultureInfo.InvariantCulture,
        $"userid:{Global.userData.Uid};\n" +
        $"gameStatus:{Global.gameStatus}\n" +
        $"GameCgi:{Global.CgiBaseUrl}\n" +
        $"crashTime:{TimeOfDay()}\n" +
        $"duration:{Instance.GameDuration}s\n" +
        $"isPause:{Instance.IsGamePause}\n" +
        $"buildNumber:{GameSettings.Instance.BuildNumber}\n" +
        $"DebugLog:\n{Instance.GetDebugLog()};\n");

    public void SetGameStatus(bool isPause) => IsGamePause = isPause;

    public void GameStart() => _startTimeMS = NowMilliseconds;

    /// <summary>Notes a raised event. Its argument is never recorded.</summary>
    public void AddEventLog(string type, object? args) => EnqueueLog("invoke event:" + type);

    public void Log(params object?[]? values) => EnqueueLog(BuildParamString(values));

    public void EnqueueLog(string msg)
    {
        // The check comes before the add, so the queue levels off at 101 entries, which is the
        // capacity it was made with, and the oldest goes first.
        if (_logQueue.Count > MaxCacheLogNum)
            _logQueue.Dequeue();
        _logQueue.Enqueue($"{TimeOfDay()} {msg}");
    }

    public string GetDebugLog() => string.Join('\n', _logQueue);

    private static string TimeOfDay() => GameClock.LocalNow.ToString(TimeFormat, CultureInfo.InvariantCulture);
}
