namespace Engine.Time;

/// <summary>All the time the game knows: scaled time, which stands still within a frame, real time and the wall clock.</summary>
public static class GameClock
{
    public const float FixedStepLength = 0.02f;

    /// <summary>What waits for a time is due when less than this is missing, so that ten steps of 0.1 s are one second.</summary>
    public const double Tolerance = 0.0001;

    /// <summary>Of a looping animation. Only a senseless speed or length asks for more, and must not hold up the frame.</summary>
    internal const int MostPassesAFrame = 100;

    private const int DefaultFrameRate = 60;
    private const double ExactFixedStep = 0.02;

    private static double _now;
    private static long _fixedSteps;
    private static long _frameTicks;
    private static DateTime _frameUtc;
    private static volatile bool _isHeld;

    /// <summary>Scaled seconds since the start. Any thread.</summary>
    public static float Now => (float)NowAsDouble;

    public static double NowAsDouble => Volatile.Read(ref _now);

    /// <summary>The scaled length of this frame.</summary>
    public static float Step { get; private set; }

    /// <summary>Real seconds since the start, at the moment of the call. Any thread.</summary>
    public static float RealNow => (float)RealNowAsDouble;

    public static double RealNowAsDouble => (double)RealTicks / TimeSpan.TicksPerSecond;

    public static float RealStep { get; private set; }

    public static int Frame { get; private set; }

    /// <summary>How fast scaled time runs; 0 stops it.</summary>
    public static float Scale
    {
        get;
        set => field = value > 0 && float.IsFinite(value) ? value : 0;
    } = 1;

    /// <summary>The most frames a second; 0 or less lifts the cap.</summary>
    public static int TargetFrameRate { get; set; } = DefaultFrameRate;

    /// <summary>Monotonic milliseconds since the start, time asleep included. Any thread.</summary>
    public static long Milliseconds => RealTicks / TimeSpan.TicksPerMillisecond;

    /// <summary>Any thread.</summary>
    public static DateTime UtcNow => _isHeld ? _frameUtc : TimeSource.Current.GetUtcNow().UtcDateTime;

    /// <summary>Any thread.</summary>
    public static DateTime LocalNow => UtcNow.ToLocalTime();

    /// <summary>While set, the real clocks show the beginning of the last frame.</summary>
    internal static bool IsHeld
    {
        set => _isHeld = value;
    }

    /// <summary>Whether this frame is as long as the last one took, and not of a given length.</summary>
    internal static bool IsMeasured { get; private set; }

    internal static double SinceFrameBegan => (double)(RealTicks - _frameTicks) / TimeSpan.TicksPerSecond;

    private static long RealTicks => _isHeld ? _frameTicks : TimeSource.Current.ElapsedTicks;

    /// <summary>Whether scaled time has reached that moment.</summary>
    internal static bool HasReached(double time) => time - _now < Tolerance;

    internal static void BeginFrame(double realSeconds, double countedSeconds, bool isMeasured)
    {
        double step = countedSeconds * Scale;
        Frame++;
        IsMeasured = isMeasured;
        RealStep = (float)realSeconds;
        Step = (float)step;
        Volatile.Write(ref _now, _now + step);
        _frameTicks = RealTicks;
        _frameUtc = UtcNow;
    }

    internal static bool TakeFixedStep()
    {
        if (!HasReached((_fixedSteps + 1) * ExactFixedStep))
            return false;

        _fixedSteps++;
        return true;
    }

    internal static void Reset(TimeSource time)
    {
        TimeSource.Current = time;
        time.Origin = time.GetTimestamp();
        _now = 0;
        _fixedSteps = 0;
        _frameTicks = 0;
        Frame = 0;
        Step = 0;
        RealStep = 0;
        Scale = 1;
        TargetFrameRate = DefaultFrameRate;
    }
}
