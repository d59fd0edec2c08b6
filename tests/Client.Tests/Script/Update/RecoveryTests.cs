/*
 * Breaks an update in many ways and checks that the cache keeps one usable state and that a later
 * start or retry completes it. The faults come from the host, the disk, a run stopped halfway, or
 * a map or index with wrong signatures and paths. A test typically completes a first update with
 * StartAndAgree, changes Offered and calls Publish, brings in the fault, and then expects a
 * "retry" or the old content. Where the fault is lifted, AssertCurrent follows. The number in a
 * question is the count of bytes still missing.
 */
using System.Security.Cryptography;
using Engine.Platform;
using glib;
using Velquin.Server;

namespace Client.Tests;

public sealed class RecoveryTests : UpdateTest
{
    [Theory]
    [InlineData(FileFault.Truncated, "arrived damaged")]
    [InlineData(FileFault.Corrupted, "arrived damaged")]
    [InlineData(FileFault.CutOff, "cannot be fetched")]
    [InlineData(FileFault.Missing, "cannot be fetched")]
    public void A_bad_file_is_never_stored_and_the_retry_fetches_it_alone(FileFault fault, string reason)
    {
        Host.Faults = path => path.Contains("sky") ? fault : FileFault.None;

        Assert.Equal("retry 6?", StartAndAgree());
        AssertTold(reason);
        Assert.DoesNotContain(CachedFiles, file => file.Contains("sky"));
        // As long as a file is missing, the index carries no version, so it does not pass for a
        // complete one.
        Assert.DoesNotContain("Version", File.ReadAllText(Path.Combine(Cache, "lc.json")));

        Host.Faults = null;
        Progress.Clear();
        Assert.Equal("done", Answer());
        Assert.Single(Host.Requested);
        // The progress goes on at 12, the 4 + 8 bytes of the two files that arrived, and does not
        // start from zero.
        Assert.Equal((12, 18), (Progress[0].Int0, Progress[^1].Int0));
        AssertCurrent();
    }

    [Fact]
    public void A_file_is_read_no_further_than_its_map_says()
    {
        // The host now sends a megabyte where the map promises the 6 bytes of "clouds". The answer
        // is refused as too large four times before the file is given up.
        File.WriteAllBytes(Path.Combine(HostFolder, "files", DownloadPathOf(Art)), new byte[1 << 20]);

        Assert.Equal("retry 6?", StartAndAgree());
        Assert.Equal(4, TakeErrors("The answer is too large"));
        AssertTold("cannot be fetched");
    }

    [Theory]
    [InlineData("api/", "can not retrieve version!")]
    [InlineData("maps/", "can not retrieve file map!")]
    [InlineData("files/", "retry 9?")]
    public void A_server_that_vanishes_leaves_the_old_version_and_is_tried_again(string during, string outcome)
    {
        StartAndAgree();
        string[] before = CachedFiles;
        Offered[Table] = "more rows";
        Publish();
        Host.Faults = path => path.StartsWith(during) ? FileFault.Vanish : FileFault.None;

        Assert.Equal(outcome, StartAndAgree());
        // Downloads are named after size and digest, so an unchanged list of names means that no
        // new file came and no old one went.
        Assert.Equal(before, CachedFiles);
        TakeErrors(Host.Address);

        Host.Faults = null;
        Host.Resume();
        // After a failure among the files the run is still waiting with its question. In the other
        // cases it has ended, so a new start has to ask for the 9 bytes of "more rows".
        Assert.Equal("done", during == "files/" ? Answer() : Check() is "download 9?" ? Answer() : Outcome);
        AssertCurrent();
    }

    [Fact]
    public void An_earlier_map_does_not_stand_in_for_one_that_is_unreadable()
    {
        StartAndAgree();
        Offered[Table] = "more rows";
        Publish();
        // The map of the first update is still known, but falling back on it would pass off the
        // old version as the latest.
        Host.Faults = path => path.EndsWith(".json") ? FileFault.Truncated : FileFault.None;

        Assert.Equal("can not retrieve file map!", Check());
    }

    [Theory]
    [InlineData(Table, Table)]
    [InlineData(Table, "lc.json")]
    [InlineData(Module, "signed-map")]
    public void A_full_disk_keeps_the_old_file_until_there_is_room(string changed, string whileWriting)
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "This system has no device that is always full.");
        StartAndAgree();
        string before = Offered[changed];
        Offered[changed] = "something new";
        Publish();
        Check();
        string temporary = Path.Combine(Cache, (whileWriting == changed ? DownloadPathOf(changed) : whileWriting) + ".part");
        // Files are written under a ".part" name first, and this link sends those bytes to a
        // device that is always full. The cases hit a download, the index and the kept map.
        File.CreateSymbolicLink(temporary, "/dev/full");

        Assert.Equal("retry 13?", Answer());
        AssertTold("No space left");
        Assert.Equal(before, Read(changed));

        // The test does not remove the link itself, so the failed write must leave nothing behind
        // that blocks the second attempt.
        Assert.Equal("done", Answer());
        AssertCurrent();
    }

    [Fact]
    public void A_run_that_is_stopped_in_any_frame_is_made_up_for_by_the_next_start()
    {
        StartAndAgree();
        bool wasOver = false;
        // Each round lets the run live one frame longer than the last, until it finishes within
        // its frames. The texts change with the round, so that there is something to fetch each
        // time.
        for (int frames = 0; !wasOver; frames++)
        {
            (Offered[Table], Offered[Module]) = ($"rows {frames}", $"code {frames}");
            Publish();
            Restart();
            Begin();
            for (int frame = 0; frame < frames; frame++)
            {
                // The consent is repeated in each frame because the round does not know when the
                // question comes, and an early one has no effect.
                Player.ConfirmHotUpdate(true);
                Step();
            }

            // This has to be read before StartAndAgree, which begins another run.
            wasOver = Running!.IsDone;
            Assert.Equal("done", StartAndAgree());
            AssertCurrent();
        }
    }

    /// <summary>The writes of a pass fall into one frame, so the disk is set up here as a kill between or inside them leaves it.</summary>
    [Theory]
    [InlineData("inside the new file", "rows")]
    [InlineData("after the new file", "rows")]
    [InlineData("inside the index", "rows")]
    [InlineData("after the index", "more rows")]
    public void A_kill_while_writing_leaves_one_whole_version(string moment, string survivor)
    {
        StartAndAgree();
        Dictionary<string, byte[]> old = CachedFiles.ToDictionary(file => file, File.ReadAllBytes);
        Offered[Table] = "more rows";
        Publish();
        StartAndAgree();
        // The old and the new table differ in size and digest and so in name. That leaves exactly
        // one file that was not there before.
        string index = Path.Combine(Cache, "lc.json"), fresh = CachedFiles.Except(old.Keys).Single();
        if (moment.StartsWith("inside"))
        {
            string unfinished = moment.EndsWith("index") ? index : fresh;
            // A write that was cut off leaves a few bytes under the ".part" name and nothing under
            // the final one.
            File.WriteAllBytes(unfinished + ".part", File.ReadAllBytes(unfinished)[..4]);
            File.Delete(unfinished);
        }

        // Putting the old files back undoes the clean-up, and the old index undoes the switch to
        // the new version. Only "after the index" keeps the new index, and so "more rows" survives
        // there.
        foreach ((string file, byte[] content) in old.Where(file => file.Key != index || moment != "after the index"))
            File.WriteAllBytes(file, content);

        Restart();
        Check();
        Assert.Equal(survivor, Read(Table));
        Assert.Equal("done", StartAndAgree());
        AssertCurrent();
    }

    [Fact]
    public void A_download_that_was_lost_or_cut_short_on_the_disk_is_fetched_again()
    {
        StartAndAgree();
        File.Delete(CachedFiles.Single(file => file.Contains("sky")));
        // The table shrinks from 4 bytes to 2 while its name stays, so looking for the file's
        // existence would not be enough.
        File.WriteAllText(CachedFiles.Single(file => file.Contains("ITEM")), "ro");

        Assert.Equal("done", StartAndAgree());
        Assert.Equal(2, Host.Requested.Count);
        AssertCurrent();
    }

    [Fact]
    public void The_forced_recovery_cures_an_unreadable_index_and_forgets_the_downloads()
    {
        StartAndAgree();
        // The text is valid JSON but an array, so it parses and still cannot be used as an index.
        File.WriteAllText(Path.Combine(Cache, "lc.json"), "[]");
        Assert.Equal("lc.json is no list of files.", Check());

        Run(Versions.ClearLocalCacheForce());
        Assert.False(Versions.IsFileInPackageOrDownloaded("hres/sa/" + Table));
        Assert.Equal("download 18?", Check());
        Assert.Equal("done", Answer());
        AssertCurrent();
    }

    [Theory]
    [InlineData("another key")]
    [InlineData("no signature")]
    [InlineData("changed map")]
    [InlineData("no public key")]
    public void Without_a_valid_signature_data_is_taken_and_no_new_script(string flaw)
    {
        StartAndAgree();
        string publicKey = Path.Combine(App.PackagePath, UpdateSettings.Current.PublicKeyFile);
        (Offered[Table], Offered[Module], Offered["plugins.xml"]) = ("more rows", "new code", "list");
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        Publish(flaw == "another key" ? stranger : Key);
        if (flaw == "changed map")
            EditEntry(Module, entry => entry["F"] = "hres/sa/Runtimes/Other.mdata.bytes", sign: false);
        else if (flaw != "another key")
            File.Delete(flaw == "no signature" ? MapFile + ".sig" : publicKey);

        Assert.Equal("done", StartAndAgree());
        Assert.True(Versions.ScriptsRefused);
        Assert.Contains(Lines, line => line.Contains("no valid signature"));
        Assert.Single(Host.Requested);
        Assert.Equal("more rows", Read(Table));
        // Without the public key even the earlier module can no longer be proved and is not used.
        // In the other cases the signature kept from the first update still covers "old code".
        if (flaw == "no public key")
            Assert.False(Versions.IsFileInLocalData("hres/sa/" + Module));
        else
            Assert.Equal("old code", Read(Module));
        TakeErrors(".sig Request Error");

        File.WriteAllText(publicKey, Key.ExportSubjectPublicKeyInfoPem());
        Publish();
        Assert.Equal("done", StartAndAgree());
        Assert.False(Versions.ScriptsRefused);
        AssertCurrent();
    }

    [Theory]
    [InlineData("../escaped", true)]
    [InlineData(@"..\escaped", true)]
    [InlineData("/tmp/escaped", true)]
    [InlineData("lc.json", false)]
    [InlineData(Module, false)]
    public void A_path_that_leaves_the_cache_or_aims_at_another_file_is_refused(string target, bool signed)
    {
        StartAndAgree();
        // An attribute takes only constants, so Module stands for its download path, which is
        // known only at run time. The signed cases show that a valid signature does not excuse a
        // path out of the cache.
        target = target == Module ? DownloadPathOf(Module) : target;
        Offered[Table] = "bad code";
        Publish();
        EditEntry(Table, entry => entry["P"] = target, signed);

        Assert.Equal("retry 8?", StartAndAgree());
        AssertTold("is not allowed");
        Assert.Empty(Host.Requested);
        Assert.Equal(("rows", "old code"), (Read(Table), Read(Module)));

        Publish();
        Assert.Equal("done", StartAndAgree());
    }

    [Theory]
    [InlineData("lc.json.part")]
    [InlineData("Signed-Map")]
    [InlineData(Module)]
    public void An_unsigned_map_puts_no_folder_in_the_way_of_a_file(string file)
    {
        // The path would need a folder with the name of a file that the cache itself has to write.
        // "Signed-Map" is spelled with capitals to show that the comparison ignores case.
        string path = DownloadPathOf(Table), inTheWay = $"{(file == Module ? DownloadPathOf(Module) : file)}/{Path.GetFileName(path)}";
        EditEntry(Table, entry => entry["P"] = inTheWay, sign: false);
        Assert.Equal("retry 4?", StartAndAgree());
        AssertTold("is not allowed");

        Publish();
        Assert.Equal("done", StartAndAgree());
        AssertCurrent();
    }

    [Theory]
    [InlineData("AssetBundles/StandaloneLinux/ui/shop")]
    [InlineData("PBDatas/SERVER_CONF.pbdata")]
    public void An_unsigned_map_brings_no_template_and_no_server_and_completes_no_version(string acting)
    {
        StartAndAgree();
        // The preference must still hold this version at the end: the table is taken, but an
        // update that leaves files out does not count as complete.
        string complete = Preferences.Get(GVersionSystem.VERSION_KEY, "");
        (Offered[Table], Offered[acting]) = ("more rows", "something that acts");
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        Publish(stranger);

        Assert.Equal("done", StartAndAgree());
        Assert.Equal((true, false), (Versions.ScriptsRefused, Versions.IsFileInLocalData("hres/sa/" + acting)));
        Assert.Equal(("more rows", complete), (Read(Table), Preferences.Get(GVersionSystem.VERSION_KEY, "")));
    }

    [Fact]
    public void A_half_done_update_keeps_the_signature_of_every_module_on_the_disk()
    {
        const string Other = "Runtimes/Lobby.mdata.bytes";
        Offered[Other] = "old lobby";
        Publish();
        StartAndAgree();
        (Offered[Module], Offered[Other]) = ("new code", "new lobby");
        Publish();
        // The module arrives and the lobby does not, so the cache holds files from two signed
        // maps.
        Host.Faults = path => path.Contains("Lobby") ? FileFault.Error : FileFault.None;
        Assert.StartsWith("retry", StartAndAgree());

        // The next start gets no new signature. Both files can then be read only if the signatures
        // of both maps were kept.
        File.Delete(MapFile + ".sig");
        StartAndAgree();
        TakeErrors("");
        Assert.Equal(("new code", "old lobby"), (Read(Module), Read(Other)));
    }

    [Fact]
    public void A_pass_that_brings_nothing_leaves_no_version_in_the_index()
    {
        StartAndAgree();
        Offered[Table] = "more rows";
        Publish();
        // The table is the only change, and its entry now claims the name of the index. It is
        // refused, so the pass has nothing to store and must still take the version out of the
        // index.
        EditEntry(Table, entry => entry["F"] = "lc.json", sign: false);

        Assert.Equal("retry 9?", StartAndAgree());
        AssertTold("is not allowed");
        Assert.DoesNotContain("Version", File.ReadAllText(Path.Combine(Cache, "lc.json")));
    }

    [Fact]
    public void An_index_cannot_point_out_of_the_cache()
    {
        string outside = Path.Combine(App.PersistentPath, "diary");
        // The entry is missing from the published map, so its file is due for removal, and the
        // path leads to the diary one folder up. The size 4 fits "mine", so the length gives no
        // reason to reject the entry.
        AtomicFile.WriteText(Path.Combine(Cache, "lc.json"), """{"Files":[{"f":"hres/sa/gone","s":4,"m":"","p":"../diary"}]}""");
        File.WriteAllText(outside, "mine");

        Assert.Equal("done", StartAndAgree());
        Assert.True(File.Exists(outside));
    }

    /// <summary>
    /// The reason has to stand in the log next to a red "[!F]" line. The errors are then taken,
    /// those of failed requests too, so a test that counts them must do so before this call.
    /// </summary>
    private void AssertTold(string reason)
    {
        Assert.Contains(Lines, line => line.Contains(reason));
        Assert.Contains(Lines, line => line.StartsWith("<color=#ff0000>[!F]"));
        ExpectError(reason);
        TakeErrors("Request Error");
    }
}
