/*
 * Publishes random bundles to a temporary folder, serves them at a limited speed from a host in
 * this process, and times a plain client and the game's update in turn. Measure directs the
 * package path, the version host and the player's folder to the temporary files before Update
 * reads them. These settings hold for the whole process, so the measurements have to run one after
 * another.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using Engine;
using Engine.Platform;
using glib;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Shipping;
using Velquin.Server;

namespace Velquin.Benchmarks;

/// <summary>A first update, from the version query to the last write, against a plain HTTP client that only fetches the files.</summary>
internal sealed class UpdateSubject : ISubject
{
    private const long LinkSpeed = 20_000_000;
    private const int FramesPerSecond = 30;
    private const int Rounds = 3;

    public string Word => "update";

    public string Description => "the hot update over a link of 20 MB/s";

    public void Run(string[] arguments)
    {
        GameConsole.EchoFrom = ConsoleLevel.Warning;
        // 60 MB at 20 MB/s take about 3 s. The next two carry 40 MB and 2 MB in more files, so the
        // cost of each file weighs more and the link less.
        Measure(files: 6, size: 10_000_000);
        Measure(files: 40, size: 1_000_000);
        Measure(files: 100, size: 20_000);
    }

    private static void Measure(int files, int size)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("velquin-update-");
        var served = new OutputFolder(Path.Combine(folder.FullName, "Host"));
        // Publish writes the package to this path, so it has to be set before that call.
        App.PackagePath = Path.Combine(folder.FullName, "Package");
        Publish(files, size, served);
        using var host = new FileHost(served.Folder) { BytesPerSecond = LinkSpeed };
        UpdateSettings.Current.VersionHost = host.Address;
        G.Initialize();

        List<double> plain = [], update = [];
        for (int round = 0; round < Rounds; round++)
        {
            // A new folder for each round; in the last one the update would find the files it had
            // already fetched.
            App.PersistentPath = Path.Combine(folder.FullName, $"Player{round}");
            plain.Add(FetchPlainly(served.Files.Where(path => path.StartsWith("files/")).Select(path => $"http://{host.Address}/{path}")));
            update.Add(Update());
        }

        Console.WriteLine($"{files} files of {size:N0} bytes: plain client {Race.Median(plain):0.00} s");
        // Allows a fifth more than the plain client and one frame for each file: 40 files and a
        // plain time of 2 s give 2.4 + 1.33 = 3.73 s.
        Race.PrintBar("seconds of the update", Race.Median(update), 1.2 * Race.Median(plain) + (double)files / FramesPerSecond);
        folder.Delete(recursive: true);
    }

    private static void Publish(int files, int size, OutputFolder served)
    {
        var release = new Release(_ => true);
        // Random bytes do not compress, so the size of a file is also what has to cross the link.
        for (int i = 0; i < files; i++)
            release.Add($"bundle{i}", RandomNumberGenerator.GetBytes(size));
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        release.WritePackage(new OutputFolder(App.PackagePath), key);
        release.WriteHost(served, key);
    }

    private static double FetchPlainly(IEnumerable<string> urls)
    {
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        long began = Stopwatch.GetTimestamp();
        // One file at a time. Task.Run keeps the continuations off this thread, which is blocked
        // in Wait.
        foreach (string url in urls)
            Task.Run(() => client.GetByteArrayAsync(url)).Wait();
        return Stopwatch.GetElapsedTime(began).TotalSeconds;
    }

    private static double Update()
    {
        // The callbacks answer through the very object they are passed to, so the variable has to
        // exist before it is created.
        WaitForHotUpdateConfirm? player = null;
        player = new((_, _, _) => player!.ConfirmHotUpdate(true), _ => player!.ConfirmHotUpdate(false), null);
        var versions = new GVersionSystem();
        GameLoop.WaitsForWork = false;

        long began = Stopwatch.GetTimestamp();
        var run = RoutineProxy.StartWithoutStop(versions.DetectLatestVersionInRoutine(player))!;
        for (int frame = 1; !run.IsDone; frame++)
        {
            // Frames are due by the time since the start, not since the last frame: frame 3 is due
            // at 100 ms, so at 80 ms it sleeps 20. After a slow frame the next ones skip the sleep
            // until they have caught up.
            if (TimeSpan.FromSeconds((double)frame / FramesPerSecond) - Stopwatch.GetElapsedTime(began) is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
            GameLoop.Step();
        }

        // The routine is done by now, so if there is still something to wait for, the update did
        // not complete.
        return versions.WaitForUpdateComplete().MoveNext()
            ? throw new InvalidOperationException("The update failed.")
            : Stopwatch.GetElapsedTime(began).TotalSeconds;
    }
}
