using System.Collections;
using Engine;
using Engine.Routines;
using glib;
using Velquin.ContentPacker.Modules;

namespace Client.Tests;

/// <summary>Base of tests that load the modules of tests/Modules, which lie packed in the package. The hot update counts as done.</summary>
public abstract class ModuleTest : ClientTest
{
    private const string SamplePrefix = "sample: ";

    protected ModuleTest()
    {
        ModulePacker.Pack(Modules("Common", "SampleBase", "Sample"), Ship);
        Hotfixer.FixMethod("glib.GVersionSystem", "WaitForUpdateComplete", ((Func<object, IEnumerator>)NoUpdate).Method);
    }

    protected static GPluginSystem Plugins => G.PluginSystem;

    protected static ScriptDomain Domain => G.HvmManager.IlDomain!;

    /// <summary>What the sample scripts have reported so far.</summary>
    protected string[] Told => ToldIn(Logged);

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        Hotfixer.FixMethod("glib.GVersionSystem", "WaitForUpdateComplete", null);
        Hotfixer.FixMethod("glib.GPluginUtils", "GetRuntimePdbPath", null);
        base.Dispose();
    }

    internal static string[] ToldIn(IEnumerable<ConsoleEntry> log) =>
    [
        .. from entry in log
        where entry.Text.StartsWith(SamplePrefix, StringComparison.Ordinal)
        select entry.Text[SamplePrefix.Length..],
    ];

    protected internal static string[] Modules(params string[] names) =>
        [.. names.Select(name => Path.Combine(AppContext.BaseDirectory, "Modules", name + ".dll"))];

    protected internal static void StartUp() => Finish(
        Plugins.StartUpInRoutine(new GPluginSystemInitParams { ConfigUrls = [new("plugins.xml", "hres/sa/plugins.xml")] }));

    /// <summary>Starts the routines in the same frame, and fails when one of them does not end.</summary>
    protected static void Finish(params IEnumerator[] routines)
    {
        RoutineHandle[] running = [.. routines.Select(routine => RoutineProxy.Start(routine)!)];
        StepUntil(() => running.All(routine => routine.IsDone), mostFrames: 300);
    }

    private static IEnumerator NoUpdate(object versions)
    {
        yield break;
    }
}
