using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Xunit;

namespace Velquin.Testing;

/// <summary>
/// Base of tests that use the engine: an empty scene, clocks at zero that move only by <see cref="Step"/>, an empty player's
/// folder, and the console captured. A logged error fails the test unless <see cref="ExpectError"/> took it.
/// Static state joins through <see cref="GameLoop.Resetting"/>.
/// </summary>
public abstract class EngineTest : IDisposable
{
    public const double FrameSeconds = 1.0 / 60;

    private readonly List<ConsoleEntry> _entries = [];
    private readonly ConsoleLevel? _echoBefore = GameConsole.EchoFrom;
    private readonly DirectoryInfo _playerFolder = Directory.CreateTempSubdirectory("velquin-player-");
    private string? _folder;

    protected EngineTest()
    {
        GameConsole.EchoFrom = null;
        GameLoop.Reset(Time);
        RandomSource.Shared.Seed(1);
        App.PersistentPath = _playerFolder.FullName;
        GameConsole.Written += Record;
    }

    protected ManualTimeSource Time { get; } = new();

    /// <summary>What was logged and has not been taken by an expectation.</summary>
    protected IReadOnlyList<ConsoleEntry> Logged
    {
        get
        {
            lock (_entries)
                return [.. _entries];
        }
    }

    /// <summary>An empty folder that is deleted after the test.</summary>
    protected string TempFolder => _folder ??= Directory.CreateTempSubdirectory("velquin-").FullName;

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Window.Current?.Dispose();
        GameLoop.Reset(new ManualTimeSource());
        GameConsole.Written -= Record;
        GameConsole.EchoFrom = _echoBefore;
        _playerFolder.Delete(recursive: true);
        if (_folder is not null)
            Directory.Delete(_folder, recursive: true);

        ConsoleEntry[] errors = [.. Logged.Where(entry => entry.IsError)];
        Assert.True(errors.Length == 0, $"Unexpected errors:\n{string.Join('\n', errors)}");
    }

    protected static void Step(int frames = 1, double seconds = FrameSeconds)
    {
        for (int frame = 0; frame < frames; frame++)
            GameLoop.Step(seconds);
    }

    /// <summary>Lets exactly that much time pass, in equal frames no longer than <paramref name="longestFrame"/>.</summary>
    protected static void Pass(double seconds, double longestFrame = FrameSeconds)
    {
        int frames = Math.Max(1, (int)Math.Ceiling(seconds / longestFrame - 1e-6));
        Step(frames, seconds / frames);
    }

    /// <summary>Steps until the condition holds and answers the number of frames; fails when it never does.</summary>
    protected static int StepUntil(Func<bool> condition, int mostFrames = 1000, double seconds = FrameSeconds)
    {
        int frames = 0;
        for (; !condition(); frames++)
        {
            Assert.True(frames < mostFrames, $"The condition did not hold after {mostFrames} frames.");
            GameLoop.Step(seconds);
        }

        return frames;
    }

    /// <summary>Steps until the condition holds and answers the time that has passed.</summary>
    protected static double SecondsUntil(Func<bool> condition, double step = FrameSeconds) => StepUntil(condition, seconds: step) * step;

    /// <summary>
    /// Steps frames in which no time passes until other threads have made the condition true, without waiting for the rest of their
    /// work, then or later: for answers that are slow or never come.
    /// </summary>
    protected static void StepWhileWorkRuns(Func<bool> until)
    {
        GameLoop.WaitsForWork = false;
        long giveUpAt = Environment.TickCount64 + 20_000;
        for (GameLoop.Step(0); !until(); GameLoop.Step(0))
        {
            Assert.True(Environment.TickCount64 < giveUpAt, "The condition did not hold after 20 real seconds.");
            Thread.Sleep(2);
        }
    }

    /// <summary>A component on a new object of its own.</summary>
    protected static T Make<T>(Transform? parent = null, string? name = null)
        where T : Component
    {
        var owner = new SceneObject(name ?? typeof(T).Name);
        owner.Transform.SetParent(parent, keepWorld: false);
        return owner.Add<T>();
    }

    /// <summary>A component on a new object whose rectangle is counted from the lower left corner of its parent.</summary>
    protected static T Put<T>(Transform parent, float x, float y, float width, float height)
        where T : Component
    {
        var rect = Make<RectTransform>(parent, typeof(T).Name);
        rect.AnchorMin = rect.AnchorMax = Vector2.Zero;
        (rect.SizeDelta, rect.AnchoredPosition) = (new Vector2(width, height), new Vector2(x + width / 2, y + height / 2));
        return rect.Owner.Add<T>();
    }

    protected static Texture Painted(int side, Func<int, int, Color> paint) => Painted(side, side, paint);

    protected static Texture Painted(int width, int height, Func<int, int, Color> paint)
    {
        var texture = new Texture(width, height);
        texture.SetPixels([.. Enumerable.Range(0, width * height).Select(i => (Color32)paint(i % width, i / width))]);
        texture.Apply();
        return texture;
    }

    /// <summary>Takes the first logged error or exception that contains the text; fails without one.</summary>
    protected ConsoleEntry ExpectError(string text = "") => Take(text, entry => entry.IsError);

    /// <summary>Takes every logged error that contains the text, and answers how many there were.</summary>
    protected int TakeErrors(string text)
    {
        lock (_entries)
            return _entries.RemoveAll(entry => entry.IsError && entry.Text.Contains(text, StringComparison.Ordinal));
    }

    /// <summary>For tests that measure memory. Errors stay.</summary>
    protected void ForgetLog()
    {
        lock (_entries)
        {
            _entries.RemoveAll(entry => !entry.IsError);
            _entries.TrimExcess();
        }
    }

    protected ConsoleEntry ExpectWarning(string text = "") => Take(text, entry => entry.Level == ConsoleLevel.Warning);

    private ConsoleEntry Take(string text, Predicate<ConsoleEntry> isOfKind)
    {
        lock (_entries)
        {
            int index = _entries.FindIndex(entry => isOfKind(entry) && entry.Text.Contains(text, StringComparison.Ordinal));
            Assert.True(index >= 0, $"No such entry with \"{text}\" was logged, only:\n{string.Join('\n', _entries)}");
            ConsoleEntry found = _entries[index];
            _entries.RemoveAt(index);
            return found;
        }
    }

    private void Record(ConsoleEntry entry)
    {
        lock (_entries)
            _entries.Add(entry);
    }
}
