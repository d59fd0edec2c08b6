using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>
/// Keeps the time labels on screen current. A label counts down to an end or up from a start, by the scaled game clock,
/// until it runs out, is removed or is destroyed. A label has at most one entry of each kind.
/// </summary>
public sealed partial class TimeClockHelper : Component
{
    public const long ONE_DAY = 86_400_000;

    public static TimeClockHelper? Instance;

    public string dayStr = "";
    public string hourStr = "";

    private readonly Dictionary<int, TimeClockData> CountdownDic = [];
    private readonly Dictionary<int, TimeClockData> TimingDic = [];
    private readonly Wait wait = Wait.RealSeconds(0.02f);

    // A tick walks a copy, because callbacks add and remove labels.
    private readonly List<KeyValuePair<int, TimeClockData>> _walked = [];

    /// <summary>Which way a label counts.</summary>
    public enum TimeType
    {
        Countdown,
        Timing,
    }

    /// <summary>The units that a label shows: D days, H hours, M minutes, S seconds. From a day up, HMS and Adaption show days.</summary>
    public enum TextType
    {
        HM,
        MS,
        HMS,
        DH,
        D,
        Adaption,
    }

    // Steps are differences of this clock, so the fractions of a millisecond carry over instead of getting lost.
    private static long GameMilliseconds => (long)Math.Round(GameClock.NowAsDouble * 1000);

    public override void Created()
    {
        if (Instance == null)
            Instance = this;
        else
            Destroy(Owner);
        LoadUnitWords();
        Language.Changed += ForgetUnitWords;
    }

    public override void Destroying() => Language.Changed -= ForgetUnitWords;

    public override void FirstFrame() => RunRoutine(TimeLife());

    /// <param name="distance">Milliseconds.</param>
    public bool AddTimeRunWithDistance(
        TimeType type, Text? component, long distance, TextType tType,
        Action<long>? OnChange = null, Action? onEnd = null, string? first = "", string? last = "") =>
        Enter(type, component, distance, "", tType, OnChange, onEnd, first, last);

    /// <param name="distance">Seconds: for a count-down the server's time at its end, else the time run so far.</param>
    /// <param name="_colorStr">The colour of the digits in the form <see cref="TextType.HMS"/>: hexadecimal, without "#".</param>
    public bool AddTimeRunWithDistanceWithColorStr(
        TimeType type, Text? component, long distance, string? _colorStr, TextType tType,
        Action<long>? OnChange = null, Action? onEnd = null, string? first = "", string? last = "")
    {
        long span = GetFormatStamp(type == TimeType.Countdown ? distance - ServerMilliseconds / 1000 : distance);
        return Enter(type, component, span, _colorStr, tType, OnChange, onEnd, first, last);
    }

    /// <summary>A label that is running already keeps its colour.</summary>
    /// <param name="end">The server's time in milliseconds.</param>
    public bool AddTimeRunWithEnd(
        TimeType type, Text? component, long end, TextType tType,
        Action<long>? OnChange = null, Action? onEnd = null, string? first = "", string? last = "")
    {
        string? color = component == null ? null : EntriesOf(type)?.GetValueOrDefault(component.InstanceId)?.colorStr;
        return Enter(type, component, end - ServerMilliseconds, color, tType, OnChange, onEnd, first, last);
    }

    public bool RemoveTimeRun(TimeType type, Text? component) =>
        component is not null && EntriesOf(type)?.Remove(component.InstanceId) == true;

    private Dictionary<int, TimeClockData>? EntriesOf(TimeType type) => type switch
    {
        TimeType.Countdown => CountdownDic,
        TimeType.Timing => TimingDic,
        _ => null,
    };

    private bool Enter(
        TimeType type, Text? label, long span, string? color, TextType form, Action<long>? change, Action? end, string? first, string? last)
    {
        if (label == null || EntriesOf(type) is not { } entries)
            return false;

        entries[label.InstanceId] = new TimeClockData
        {
            component = label,
            // An end that has passed is announced at the next tick, which shows zero.
            distance = type == TimeType.Countdown ? Math.Max(0, span) : span,
            tType = form,
            colorStr = color,
            isSetColor = !string.IsNullOrEmpty(color),
            change = change,
            end = end,
            first = first,
            last = last,
        };
        return true;
    }

    private IEnumerator TimeLife()
    {
        long lastTime = GameMilliseconds;
        while (true)
        {
            long elapsed = GameMilliseconds - lastTime;
            lastTime += elapsed;
            Tick(CountdownDic, -elapsed);
            Tick(TimingDic, elapsed);
            yield return wait;
        }
    }

    private void Tick(Dictionary<int, TimeClockData> entries, long step)
    {
        _walked.AddRange(entries);
        foreach ((int key, TimeClockData entry) in _walked)
        {
            if (entries.GetValueOrDefault(key) != entry)
                continue;
            if (entry.component == null)
            {
                entries.Remove(key);
                continue;
            }

            Guard(entry, static (clock, entry) => entry.component!.Content = clock.CompareTimeToString(entry));
            entry.distance += step;
            Guard(entry, static (_, entry) => entry.change?.Invoke(entry.distance));

            // The entry goes before its end is announced, so that the callback can start the label anew.
            if (entries == CountdownDic && entry.distance <= 0 && entries.GetValueOrDefault(key) == entry)
            {
                entries.Remove(key);
                Guard(entry, static (_, entry) => entry.end?.Invoke());
            }
        }
        _walked.Clear();
    }

    private void Guard(TimeClockData entry, Action<TimeClockHelper, TimeClockData> step)
    {
        try
        {
            step(this, entry);
        }
        catch (Exception error)
        {
            Debug.LogError("CountdownDic.Count     ：" + CountdownDic.Count);
            Debug.LogError("计时器存在问题：" + error);
        }
    }

    /// <summary>One running label.</summary>
    public sealed class TimeClockData : IDisposable
    {
        public string? first;
        public string? last;
        public Text? component;

        /// <summary>The milliseconds that are left, or that have run.</summary>
        public long distance;
        public TextType tType;
        public Action<long>? change;
        public Action? end;
        public string? colorStr;
        public bool isSetColor;

        public void Dispose()
        {
            first = null;
            last = null;
            component = null;
            change = null;
            end = null;
        }
    }
}
