using System.Collections;

namespace Samples;

public interface IStore<T>
{
    T Get(T key);
}

public struct Spot(int x)
{
    public int X = x;

    public readonly int Twice() => X * 2;
}

public class Plain : IStore<string>
{
    private int _count = 3;

    public event Action? Changed;

    public string Name { get; init; } = "plain";

    public int this[int i] => i + _count;

    public static Plain operator +(Plain a, Plain b) => a;

    public int Add(int a, int b) => a + b;

    public DayOfWeek Day() => DayOfWeek.Sunday;

    public void Raise() => Changed?.Invoke();

    string IStore<string>.Get(string key) => key;

    public static bool Parse(ref int count, out string? text, in Spot origin, out Spot end)
    {
        (text, end) = ("compiled", origin);
        return false;
    }

    public static int Wide(
        int a, int b, int c, int d, int e, int f, int g, int h, int i, int j, int k,
        int l, int m, int n, int o, int p, int q, int r, int s, int t, int u) => 0;

    public IEnumerator Routine()
    {
        yield return "compiled";
    }

    public async Task<int> Later()
    {
        await Task.Yield();
        return 1;
    }

    public int CountDown()
    {
        do
            Raise();
        while (--_count > 0);
        return _count;
    }

    public static int Guarded(string text)
    {
        try
        {
            return int.Parse(text);
        }
        catch (FormatException)
        {
            return -1;
        }
    }

    public virtual string Tell(out int length)
    {
        length = 5;
        return $"plain, {_count}";
    }

    public static string Meet(Barrier others)
    {
        others.SignalAndWait();
        return "plain";
    }

    public static void Fail() => throw new InvalidOperationException(Here());

    public static IEnumerable<int> FailLater()
    {
        yield return 1;
        throw new InvalidOperationException(Here());
    }

    internal static string Here([System.Runtime.CompilerServices.CallerLineNumber] int line = 0) => $"Samples.cs:line {line}";
}

public sealed class Heir : Plain
{
    public override string Tell(out int length) => $"heir ({base.Tell(out length)})";
}

public sealed class Overloads
{
    public Overloads(int a, int b, int c, int d) { }

    public Overloads(int a, int b, int c) { }

    public void Wait(float a, object b) { }

    public void Wait(float a, Action b) { }

    public void Wait(string a) { }

    public void Fill(List<int> values) { }

    public void Fill(List<int[]> values) { }

    public void Take<T>(int a) { }

    public void Take(int a) { }

    public void Case(Zebra a) { }

    public void Case(apple_tree a) { }

    public void Lone(int a) { }

    public void Lone(Span<int> a) { }

    public sealed class Zebra;

    public sealed class apple_tree;
}

public sealed class Built
{
    public readonly List<string> Steps = [];

    public Built() => Steps.Add("chained");

    public Built(bool early) : this()
    {
        if (early)
            return;
        Steps.Add("body");
    }

    public Built(string text, out int length) => length = text.Length;

    // The body ends with a handler: nothing follows it.
    public Built(int a, int b, bool fail)
    {
        if (!fail)
            return;
        try
        {
            throw new InvalidOperationException();
        }
        catch (InvalidOperationException e)
        {
            throw new NotSupportedException(Plain.Here(), e);
        }
    }
}

public sealed class Box<T>
{
    public static readonly List<T> Shared = [];

    public T Echo(T value) => value;
}

public sealed class Sessions
{
    public static T Echo<T>(T value) => value;

    public static int Count<T>(params T[] values) => values.Length;

    public bool Query<T>(out T? result, string key)
    {
        result = default;
        return false;
    }

    public static int UseSecret() => Reveal([new Secret()]);

    private static int Reveal(List<Secret> secrets) => 0;

    private struct Secret;
}

public static class Witness
{
    public static bool SawInitialiser { get; set; }
}

public sealed class Initialised
{
    public static readonly bool Value = Witness.SawInitialiser = true;

    public int Plain() => 1;
}

[EditorOnlyClass]
public class Tool
{
    public void Run() { }

    public sealed class Inner;
}

public sealed class SpecialTool : Tool;

public sealed class MarkAttribute : Attribute;

public sealed record Fact(int Number);

public static class Slotless
{
    private static int _field;

    [EditorOnlyMethod]
    public static Func<int> Marked(int n) => () => n;

    public static void NamesTool(List<Tool[]> tools) { }

    public static ref int ByReference() => ref _field;

    public static unsafe void Pointer(int* p) { }

    public static void Anything<T>(T value) where T : allows ref struct { }
}
