/*
 * Packs real modules into a package and onto the test host, runs the update, loads SampleBase and
 * compares what the modules log. The constructor prepares a package and a newer release that
 * differ in one word of SampleBase, so the word in the log tells which copy ran. Tests then change
 * the host, the map or the cache, call Update and read the result through Play. Forged, Pack and
 * Reworded make the module variants, and ForgeDownload plants one in the cache together with a
 * matching index.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Engine.Platform;
using glib;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Modules;
using Velquin.ContentPacker.Shipping;

namespace Client.Tests;

/// <summary>
/// The whole way of a script, from the packer over host and version system into the domain. The package's module says "started",
/// the publisher's newer one "renewed", and an attacker's "forged!".
/// </summary>
public sealed class DownloadedScriptTests : UpdateTest
{
    private const string BaseFile = "Runtimes/SampleBase.mdata.bytes", CommonFile = "Runtimes/_IlCommonLib.mdata.bytes";

    /// <summary>
    /// The order matters: the package is written from the "started" modules before the "renewed"
    /// ones go to the host. Common is packed from the same file both times, which is why an update
    /// has SampleBase alone to fetch.
    /// </summary>
    public DownloadedScriptTests()
    {
        Offered.Clear();
        var shipped = new Release(_ => false);
        Pack("started", shipped.Add);
        shipped.WritePackage(new OutputFolder(App.PackagePath), Key);
        Pack("renewed", OfferedBytes.Add);
        Publish();
    }

    private static string DownloadedModule => CachedFiles.Single(file => file.Contains("SampleBase"));

    [Fact]
    public void A_changed_module_alone_is_fetched_and_runs()
    {
        Update();

        Assert.Equal([$"files/{DownloadPathOf(BaseFile)}"], Host.Requested);
        Assert.Equal(["common started", "base renewed"], Play());
    }

    [Fact]
    public void The_common_library_and_the_list_are_updated_too()
    {
        // Only Common is packed this time, so the new plugin list no longer knows SampleBase, and
        // the error expected below proves that the list arrived. The entries exist since the
        // constructor, hence the assignment instead of Add.
        ModulePacker.Pack([Reworded("Common", "renewed")], (path, file) => OfferedBytes[path] = file);
        Publish();

        Update();

        Assert.True(Versions.IsFileInLocalData("hres/sa/" + CommonFile));
        Assert.Equal(["common renewed"], Play());
        ExpectError("Can not find plugin : SampleBase");
    }

    [Theory]
    [InlineData("signed map", "", "renewed")]
    [InlineData("unsigned map", "", "renewed")]
    [InlineData("no version", "", "renewed")]
    [InlineData("signed map", "damaged", "renewed")]
    [InlineData("signed map", "forged", "renewed")]
    [InlineData("unsigned map", "forged", "started")]
    [InlineData("no version", "forged", "started")]
    [InlineData("no version", "forged with its map", "started")]
    public void Whatever_lies_in_the_cache_only_the_publishers_code_runs(string server, string cache, string runs)
    {
        // A proper update comes first, so each case starts with a genuine "renewed" module in the
        // cache. If the cache is left alone, that module still runs without a signed map. A forged
        // one is replaced when the server has a signed map, and otherwise the package's "started"
        // takes over.
        StartAndAgree();
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // The zeros have the length of the real module, so a comparison of sizes alone would not
        // notice the damage.
        if (cache == "damaged")
            File.WriteAllBytes(DownloadedModule, new byte[OfferedBytes[BaseFile].Length]);
        else if (cache != "")
            ForgeDownload(withMapBy: cache == "forged" ? null : stranger);
        Publish(server == "unsigned map" ? stranger : Key);
        if (server == "no version")
            File.WriteAllText(Path.Combine(HostFolder, "version.txt"), "");

        Update();

        Assert.Equal(["common started", "base " + runs], Play());
    }

    [Fact]
    public void A_module_that_is_swapped_after_the_update_is_refused()
    {
        Update();
        // The update is already over here, so the swap can only be noticed when the module is
        // loaded. Common is untouched and still starts.
        File.WriteAllBytes(DownloadedModule, Forged());

        Assert.Equal(["common started"], Play());
        ExpectError($"hres/sa/{BaseFile} is refused");
        ExpectError("its module is missing");
    }

    [Fact]
    public void The_right_md5_does_not_do_where_the_map_gives_the_stronger_digest()
    {
        // Only "H" is turned round and the map is signed again, so neither the signature nor the
        // MD5 can be the reason for the refusal.
        EditEntry(BaseFile, entry => entry["H"] = new string([.. ((string)entry["H"]!).Reverse()]), sign: true);

        Assert.StartsWith("retry", StartAndAgree());
        ExpectError("arrived damaged");
    }

    [Fact]
    public void A_further_plugin_list_is_not_taken_from_an_unsigned_map()
    {
        Offered["more.xml"] = """<?xml version="1.0"?><L><Plugins><P Id="More" Name="More" Version="1"/></Plugins></L>""";
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        Publish(stranger);
        // The update itself ends with "done" under the stranger's signature. The list is refused
        // only when the plugin system asks for it.
        Update();

        Run(G.PluginSystem.StartUpInRoutine(new GPluginSystemInitParams { ConfigUrls = [new("more.xml", "hres/sa/more.xml")] }));

        Assert.False(G.PluginSystem.DetectPluginNode("More", out _));
        ExpectError("hres/sa/more.xml is refused");
        ExpectError("retrive url failed");
    }

    /// <summary>The start whose version system the plugins ask; there is one in a test.</summary>
    private void Update()
    {
        Restart(G.VersionSystem);
        Assert.Equal("done", Check()?.StartsWith("download") == true ? Answer() : Outcome);
    }

    private string[] Play()
    {
        ModuleTest.StartUp();
        Run(G.PluginSystem.LoadPlugin("SampleBase"));
        return ModuleTest.ToldIn(Logged);
    }

    /// <summary>The file is named after its own digest, and the index claims for it the one that the publisher's map has.</summary>
    private void ForgeDownload(ECDsa? withMapBy)
    {
        byte[] forged = Forged();
        // The name carries the true length and MD5 of the forged bytes, so the file agrees with
        // its own name.
        string md5 = Convert.ToHexStringLower(MD5.HashData(forged)), path = $"SampleBase_{forged.Length}_{md5}.mdata.bytes";
        File.Delete(DownloadedModule);
        File.WriteAllBytes(Path.Combine(Cache, path), forged);
        string indexFile = Path.Combine(Cache, "lc.json");
        JsonNode index = JsonNode.Parse(File.ReadAllText(indexFile))!;
        // The first entry is the module's, since SampleBase is the one file that the update before
        // has fetched.
        index["Files"]![0]!["p"] = path;
        File.WriteAllText(indexFile, index.ToJsonString());
        if (withMapBy == null)
            return;

        byte[] map = Encoding.UTF8.GetBytes($$"""{"Files":[{"F":"hres/sa/{{BaseFile}}","P":"{{path}}"}]}""");
        string kept = new FileMap("", map, withMapBy.SignData(map, HashAlgorithmName.SHA256)).ToKeptText();
        File.WriteAllText(Path.Combine(Cache, GVersionSystem.KeptMapName), kept);
    }

    /// <summary>Every player has the keys that pack a module.</summary>
    private byte[] Forged()
    {
        Dictionary<string, byte[]> files = [];
        Pack("forged!", files.Add);
        return files[BaseFile];
    }

    private void Pack(string word, Action<string, byte[]> write) =>
        ModulePacker.Pack([.. ModuleTest.Modules("Common"), Reworded("SampleBase", word)], write);

    /// <summary>A copy of the module in which a word of the same length stands for "started".</summary>
    private string Reworded(string module, string word)
    {
        byte[] image = File.ReadAllBytes(ModuleTest.Modules(module)[0]);
        // The text is sought as UTF-16, the form in which .NET keeps string literals. Seven
        // letters replace seven, 14 bytes each, so nothing behind them moves. If "started" is not
        // in the image, the index is -1 and CopyTo throws.
        Encoding.Unicode.GetBytes(word).CopyTo(image, image.AsSpan().IndexOf(Encoding.Unicode.GetBytes("started")));
        string copy = Path.Combine(TempFolder, module + ".dll");
        File.WriteAllBytes(copy, image);
        return copy;
    }
}
