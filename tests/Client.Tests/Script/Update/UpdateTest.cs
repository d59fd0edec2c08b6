using System.Collections;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Engine.Platform;
using Engine.Routines;
using glib;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Shipping;
using Velquin.Server;

namespace Client.Tests;

/// <summary>Base of tests of the hot update: the real packer and file host on one side, a player who answers on the other.</summary>
public abstract class UpdateTest : ClientTest
{
    protected const string Shipped = "Texts/start.txt", Table = "PBDatas/ITEM_CONF.pbdata", Art = "art/sky";
    protected const string Module = "Runtimes/Login.mdata.bytes";

    protected UpdateTest()
    {
        Versions = G.VersionSystem;
        Host = new FileHost(HostFolder, "127.0.0.1:4321");
        UpdateSettings.Current.VersionHost = Host.Address;
        Publish().WritePackage(new OutputFolder(App.PackagePath), Key);
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateNewLog, line => Lines.Add((string)line!));
        G.GlobalEventBridge.AddListener(EventNames.HotUpdatePgsChanged, done => Progress.Add((ParamDataBusInt3)done!));
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateSucceed, _ => Outcome = "done");
        Player = new(
            (size, _, _) => Outcome = $"download {size}?", size => Outcome = $"retry {size}?", failure => Fail(failure.Message));
    }

    protected static string Cache => Path.Combine(App.PersistentPath, "vsync");

    protected static string[] CachedFiles => Directory.Exists(Cache) ? Directory.GetFiles(Cache, "*", SearchOption.AllDirectories) : [];

    protected ECDsa Key { get; } = ECDsa.Create(ECCurve.NamedCurves.nistP256);

    /// <summary>What the next <see cref="Publish"/> offers. Only <see cref="Shipped"/> is in the package.</summary>
    protected Dictionary<string, string> Offered { get; } =
        new() { [Shipped] = "hello", [Table] = "rows", [Art] = "clouds", [Module] = "old code" };

    /// <summary>Further files to offer, which are no texts.</summary>
    protected Dictionary<string, byte[]> OfferedBytes { get; } = [];

    protected string HostFolder => Path.Combine(TempFolder, "Host");

    protected string MapFile => Directory.GetFiles(Path.Combine(HostFolder, "maps"), "*.json").Single();

    protected FileHost Host { get; }

    protected GVersionSystem Versions { get; private set; }

    protected WaitForHotUpdateConfirm Player { get; }

    protected RoutineHandle? Running { get; private set; }

    /// <summary>The last question, failure or success.</summary>
    protected string? Outcome { get; private set; }

    protected List<string> Lines { get; } = [];

    protected List<ParamDataBusInt3> Progress { get; } = [];

    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        Host.Dispose();
        Key.Dispose();
        base.Dispose();
    }

    protected static void Run(IEnumerator routine)
    {
        RoutineHandle handle = RoutineProxy.StartWithoutStop(routine)!;
        StepUntil(() => handle.IsDone);
    }

    protected Release Publish(ECDsa? signer = null)
    {
        var release = new Release(path => path != Shipped);
        foreach ((string path, string text) in Offered)
            release.Add(path, Encoding.UTF8.GetBytes(text));
        foreach ((string path, byte[] content) in OfferedBytes)
            release.Add(path, content);
        var folder = new OutputFolder(HostFolder);
        release.WriteHost(folder, signer ?? Key);
        folder.RemoveLeftovers();
        return release;
    }

    /// <summary>Changes the map on the host; its signature holds afterwards only when asked for.</summary>
    protected void EditEntry(string path, Action<JsonNode> edit, bool sign)
    {
        JsonNode map = JsonNode.Parse(File.ReadAllText(MapFile))!;
        edit(map["Files"]!.AsArray().Single(entry => (string?)entry!["F"] == "hres/sa/" + path)!);
        File.WriteAllText(MapFile, map.ToJsonString());
        if (sign)
            File.WriteAllBytes(MapFile + ".sig", Key.SignData(File.ReadAllBytes(MapFile), HashAlgorithmName.SHA256));
    }

    protected string DownloadPathOf(string path)
    {
        string? found = null;
        EditEntry(path, entry => found = (string?)entry["P"], sign: true);
        return found!;
    }

    /// <summary>The program begins anew: nothing is left but the disk.</summary>
    protected void Restart(GVersionSystem? versions = null)
    {
        Running?.Stop();
        Versions = versions ?? new GVersionSystem();
    }

    protected void Begin()
    {
        Outcome = null;
        Host.Requested.Clear();
        Running = RoutineProxy.StartWithoutStop(Versions.DetectLatestVersionInRoutine(Player));
    }

    /// <summary>Runs up to the first question, or to the end.</summary>
    protected string? Check()
    {
        Begin();
        return AwaitOutcome();
    }

    protected string? Answer(bool yes = true)
    {
        Outcome = null;
        Host.Requested.Clear();
        Player.ConfirmHotUpdate(yes);
        return AwaitOutcome();
    }

    /// <summary>A new start by a player who agrees to the download.</summary>
    protected string? StartAndAgree()
    {
        Restart();
        return Check()?.StartsWith("download") == true ? Answer() : Outcome;
    }

    /// <summary>What the game gets when it reads the file.</summary>
    protected string? Read(string path)
    {
        byte[]? content = null;
        Run(FileRetrieverFactory.LoadInRoutine(Versions.GetRetrieverUrl("hres/sa/" + path), (_, _, bytes) => content = bytes));
        return content is null ? null : Encoding.UTF8.GetString(content);
    }

    /// <summary>Every file reads as offered, and the cache holds nothing but them, the index and the signed map.</summary>
    protected void AssertCurrent()
    {
        Assert.All(Offered, file => Assert.Equal(file.Value, Read(file.Key)));
        Assert.Equal(Offered.Keys.Count(path => Versions.IsFileInLocalData("hres/sa/" + path)) + 2, CachedFiles.Length);
    }

    private string? AwaitOutcome()
    {
        StepUntil(() => Outcome != null || Running!.IsDone);
        return Outcome;
    }

    private void Fail(string message)
    {
        Outcome = message;
        Running?.Stop();
    }
}
