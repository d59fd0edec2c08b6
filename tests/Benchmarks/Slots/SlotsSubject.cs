/*
 * Builds the benchmarks with and without slots, weaves copies of the slotless assemblies in a
 * temporary folder, and measures calls, weaving, compiling and an idle build. The builds come
 * first because the later steps read what they put out. Weave has to run for a name before
 * LoadBoth can load its woven form. LoadBoth returns the plain assembly first and the woven one
 * second, and its callers index by that order. The woven copies, the list of references and the
 * listing share one folder, which Run deletes even when a step raises.
 */
using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Velquin.Benchmarks;

/// <summary>What replacement slots cost: the real weaver works on copies of a build without slots, and both forms are compared.</summary>
internal sealed class SlotsSubject : ISubject
{
    private const int Rounds = 5;
    private const double Megabyte = 1 << 20;

    private static readonly string[] Build = ["build", Path.Combine(Dotnet.Root, "tests/Benchmarks"), "-c", "Release", "-v", "quiet"];
    private static readonly string[] BuildWithoutSlots = [.. Build, "-p:NoSlots=true"];
    private static readonly string PlainFolder = Path.Combine(Dotnet.Root, "artifacts/bin/Benchmarks/release-noslots");

    private string _folder = "";

    public string Word => "slots";

    public string Description => "an empty slot, weaving, and compiling woven code; builds a copy without slots first";

    public void Run(string[] arguments)
    {
        Dotnet.Run(Build);
        Dotnet.Run(BuildWithoutSlots);
        _folder = Directory.CreateTempSubdirectory("velquin-slots").FullName;
        try
        {
            CompareCalls();
            foreach (string name in (string[])["Protocol", "Client"])
            {
                TimeWeaving(name);
                // Loads the copy that the last run of TimeWeaving left in the folder, so it has to
                // come after it.
                CompareCompiling(name);
            }
            TimeIdleBuild();
        }
        finally
        {
            Directory.Delete(_folder, recursive: true);
        }
    }

    private void CompareCalls()
    {
        Weave("Benchmarks");
        // Both objects come from load contexts of their own. Their types are not this program's
        // SlotSamples, so a cast would fail and their methods are looked up by name.
        object[] samples = [.. LoadBoth("Benchmarks").Select(assembly => assembly.CreateInstance(typeof(SlotSamples).FullName!)!)];
        foreach (MethodInfo sample in typeof(SlotSamples).GetMethods().Where(method => method.DeclaringType != typeof(object)))
        {
            Contender Call(string name, object target)
            {
                // Bound once, outside the measured work, so that reflection adds nothing to the
                // times.
                var work = target.GetType().GetMethod(sample.Name)!.CreateDelegate<Func<int>>(target);
                return new Contender(name, () => work());
            }

            string title = $"{sample.Name}, {SlotSamples.Calls:N0} calls";
            Result[] results = Race.Run(title, Call("plain", samples[0]), Call("woven", samples[1]));
            // Starts from the ratio, a median of comparisons made round by round, rather than from
            // the difference of two medians. A plain time of 20 µs and a ratio of 1.1 give 20 *
            // 0.1 * 1000 / 10,000 = 0.2 ns a call. The result is negative when the woven form was
            // faster.
            double added = results[0].Microseconds * (results[1].Ratio - 1) * 1000 / SlotSamples.Calls;
            Race.PrintBar("ns added to a call", added, sample.Name == nameof(SlotSamples.GenericClass) ? 1.5 : 0.3);
        }
    }

    private void TimeWeaving(string name)
    {
        // The bytes are read right after each run, because the next one overwrites the file.
        var runs = Enumerable.Range(0, Rounds).Select(_ => (Seconds: Weave(name), Bytes: File.ReadAllBytes(Woven(name)))).ToArray();
        double megabytes = new FileInfo(Plain(name)).Length / Megabyte;
        Console.WriteLine($"Weaving {name}, {megabytes:0.0} MB to {runs[0].Bytes.Length / Megabyte:0.0} MB");
        // Up to 5 MB the limit is 3 s, and beyond that it grows with the size: 10 MB may take 6 s.
        Race.PrintBar("seconds", Race.Median(runs.Select(run => run.Seconds)), 3 * Math.Max(1, megabytes / 5));
        // The first run is the pattern for the others, so a single deviating byte in a later run
        // misses the bar.
        Race.PrintBar("runs whose bytes differ", runs.Count(run => !run.Bytes.SequenceEqual(runs[0].Bytes)), 0);
    }

    private void CompareCompiling(string name)
    {
        (int Methods, double Seconds)[] results = [.. LoadBoth(name).Select(CompileAll)];
        Console.WriteLine($"Compiling all {results[0].Methods:N0} methods of {name}, none with an error");
        Console.WriteLine($"  plain {results[0].Seconds:0.00} s, woven {results[1].Seconds:0.00} s");
    }

    private static void TimeIdleBuild()
    {
        static double Seconds(string[] build) => Dotnet.SecondsToRun([.. build, "--no-restore"]);
        // The two builds of a pair run back to back and are subtracted before the median is taken,
        // so a slow spell of the machine weighs on both. Run has already made both builds, which
        // leaves them nothing to compile.
        double[] added = [.. Enumerable.Range(0, Rounds).Select(_ => Seconds(Build) - Seconds(BuildWithoutSlots))];
        Console.WriteLine("A build in which nothing has changed");

        // The weaver is a project of its own, which every build looks at.
        Race.PrintBar("seconds added", Race.Median(added), 0.4);
    }

    /// <summary>Leaves out the forwarding stubs, which are compiled only when a slot is filled. Invalid code raises.</summary>
    private static (int Methods, double Seconds) CompileAll(Assembly assembly)
    {
        // Without DeclaredOnly an inherited method would be listed again for each class that
        // derives from its own.
        const BindingFlags Declared = glib.Hotfixer.CommonBindingFlags | BindingFlags.DeclaredOnly;
        // Open generic methods cannot be compiled before their type arguments are known, and
        // abstract or external ones have no body. The list is complete before the clock starts, so
        // the search is not timed.
        MethodBase[] methods = [.. assembly.GetTypes().Where(type => type.Name != "__HotfixStubs")
            .SelectMany(type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
            .Where(method => !method.ContainsGenericParameters && method.GetMethodBody() != null)];
        long start = Stopwatch.GetTimestamp();
        foreach (MethodBase method in methods)
        {
            // Without an entry point a virtual method is not compiled.
            method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
        return (methods.Length, Stopwatch.GetElapsedTime(start).TotalSeconds);
    }

    /// <summary>Returns the seconds that the weaver took, its start included.</summary>
    private double Weave(string name)
    {
        // The weaver's result lands in the file it is given, so each run has to begin with a
        // fresh, unwoven copy. Both files must exist, or the copy raises.
        foreach (string extension in (string[])[".dll", ".pdb"])
            File.Copy(Path.ChangeExtension(Plain(name), extension), Path.ChangeExtension(Woven(name), extension), overwrite: true);

        // The client's references name the framework; the build's folder has all others.
        string references = Path.Combine(_folder, "references");
        string[] framework = File.ReadAllLines(Path.Combine(Dotnet.Root, "artifacts/obj/Client/release/weaver.refs"));
        // Of two files with the same name the first is kept, so an assembly in the build's folder
        // goes before the framework's.
        File.WriteAllLines(references, Directory.GetFiles(PlainFolder, "*.dll").Concat(framework).DistinctBy(Path.GetFileName));

        string weaver = Path.Combine(Dotnet.Root, "artifacts/bin/Weaver/release/Weaver.dll");
        return Dotnet.SecondsToRun(weaver, Woven(name), references, Path.Combine(_folder, "listing"));
    }

    private Assembly[] LoadBoth(string name) => [Load(Plain(name)), Load(Woven(name))];

    /// <summary>
    /// A context for each load lets two assemblies of the same name live side by side. Loading from
    /// bytes leaves the file unlocked, so it can be woven again and deleted at the end.
    /// </summary>
    private static Assembly Load(string path) => new AssemblyLoadContext(path).LoadFromStream(new MemoryStream(File.ReadAllBytes(path)));

    private static string Plain(string name) => Path.Combine(PlainFolder, name + ".dll");

    private string Woven(string name) => Path.Combine(_folder, name + ".dll");
}
