using Engine.Scene;

namespace Engine.Tests;

/// <summary>Writes every hook it gets into a shared trace, and can act inside one.</summary>
public class Probe : Component
{
    private static readonly List<string> Calls = [];

    static Probe() => GameLoop.Resetting += Calls.Clear;

    /// <summary>Called with the hook's name, after it has been traced.</summary>
    public Action<Probe, string>? During { get; set; }

    public static void Note(string call) => Calls.Add(call);

    /// <summary>What was traced since the last time, joined by blanks.</summary>
    public static string Take()
    {
        string calls = string.Join(' ', Calls);
        Calls.Clear();
        return calls;
    }

    public override void Created() => Trace("created");

    public override void Enabled() => Trace("enabled");

    public override void FirstFrame() => Trace("first");

    public override void Disabled() => Trace("disabled");

    public override void Destroying() => Trace("destroying");

    public override void Discarded() => Trace("discarded");

    protected void Trace(string hook)
    {
        Note($"{Name}.{hook}");
        During?.Invoke(this, hook);
    }
}
