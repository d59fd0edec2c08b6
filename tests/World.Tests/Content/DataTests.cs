/*
 * Tests the path of tables and texts from their authors to a client. One test runs a whole local
 * world and lets a fresh client update from it. The others write text files into the temporary
 * folder and pack the small author classes at the end, or build a Release directly, to check the
 * joined output, the error messages, the refused names and the repeatability of the host's files.
 */
using System.Collections;
using System.Text;
using Engine.Platform;
using glib;
using Pbdef;
using Protocol;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Authoring;
using Velquin.ContentPacker.Shipping;
using Velquin.Server;
using Velquin.Testing;

namespace World.Tests;

public sealed class DataTests : EngineTest
{
    /// <summary>
    /// The server keeps its data in the temporary folder, so nothing remains from earlier runs, and
    /// the client is pointed at this world before it starts.
    /// </summary>
    [Fact]
    public void The_built_world_updates_a_fresh_client_which_then_reads_its_tables()
    {
        var options = new ServerOptions { Protocol = SettingsFile.Section<ProtocolSettings>("protocol"), DataFolder = TempFolder };
        using var world = new LocalWorld(LocalWorld.PackedFolder, options);
        UpdateSettings.Current.VersionHost = world.Files.Address;
        G.Initialize();
        // Declared as null first because the callback needs the object it is passed to. It agrees
        // to the update at once, where a user would press a button.
        WaitForHotUpdateConfirm? player = null;
        player = new((_, _, _) => player!.ConfirmHotUpdate(true), null, null);

        var start = RoutineProxy.StartWithoutStop(Start())!;
        // The routine only advances while frames are stepped.
        StepUntil(() => start.IsDone);

        Assert.True(G.VersionSystem.IsFileInLocalData("hres/sa/PBDatas/MAIL_CONF.pbdata"));
        Assert.NotNull(G.ConfDataSystem.GetConfItemFromUintDic("MAIL_CONF", 1));
        Assert.Equal(world.Server.Game.Address, ServerHostConfig.GetDevTcpServer());
        Assert.DoesNotContain(Logged, entry => entry.Level == Engine.ConsoleLevel.Warning);

        // The order is needed: the update brings the files, the scheme is loaded next, and only
        // then the table.
        IEnumerator Start()
        {
            yield return G.VersionSystem.DetectLatestVersionInRoutine(player);
            yield return G.ConfDataSystem.LoadSchemeConf(null);
            yield return G.ConfDataSystem.LoadConfAsync("MAIL_CONF", null);
        }
    }

    /// <summary>
    /// A line holds the key, the Chinese text and, after ||, the English one. Only the first = ends
    /// the key, so "First = {0}" stays whole. The result is sorted by key, which puts Bag before
    /// Server although b.txt is the second file, and the remark is dropped.
    /// </summary>
    [Fact]
    public void Rows_and_texts_of_several_authors_are_joined()
    {
        Texts("a.txt", "# remark\nServer.One = 一区 {0} || First = {0}");
        Texts("b.txt", "Bag.Title = 背包 || Backpack");

        var files = Pack(typeof(FirstServer), typeof(SecondServer)).Data.ToDictionary();

        var table = new SERVER_CONF_ARR();
        table.MergeFrom(files["PBDatas/SERVER_CONF.pbdata"]);
        Assert.Equal([1u, 2u], table.Arr.Select(row => row.Id));
        Assert.Equal(
            "Bag.Title = Backpack\nServer.One = First = {0}\n",
            Encoding.UTF8.GetString(files["UpdateRes/Localization/English/Language.txt"]));
    }

    /// <summary>
    /// Cases without a source pack no authors and fail on the texts alone; the others have an empty
    /// text file and fail on what the author class asks for. Each mistake must also carry a line
    /// number.
    /// </summary>
    [Theory]
    [InlineData("Server.One = 一区", null, "a.txt(1): error: a text is written as")]
    [InlineData("Server.One = 一区 {0} || First", null, "different placeholders")]
    [InlineData("A = 甲 || a\nA = 乙 || b", null, "a.txt(2): error: there is a text \"A\" already")]
    [InlineData("", typeof(FirstServer), "there is no text \"Server.One\"")]
    [InlineData("", typeof(SecondServer), "there is no row of SERVER_CONF \"1\"")]
    [InlineData("", typeof(LostPicture), "there is no asset \"Ui/Common/lost\"")]
    [InlineData("", typeof(Twins), "has a row \"1\" already")]
    public void A_mistake_fails_the_build_with_its_place(string texts, Type? source, string message)
    {
        Texts("a.txt", texts);

        var mistake = Assert.Throws<ContentException>(() => Pack(source is null ? [] : [source]));

        Assert.Contains(message, mistake.ToString());
        Assert.True(mistake.Line > 0);
    }

    /// <summary>
    /// In a web address # starts a fragment, ? starts a query and %20 is read as a space, so a
    /// client asking for such a name would request something else.
    /// </summary>
    [Theory]
    [InlineData("Confs/no#1.txt")]
    [InlineData("Confs/why?.txt")]
    [InlineData("Confs/a%20b.txt")]
    public void A_name_that_no_client_could_fetch_is_refused(string path) =>
        Assert.Contains(path, Assert.Throws<ContentException>(() => new Release(_ => true).Add(path, [1])).Message);

    [Fact]
    public void Packing_the_same_files_again_changes_nothing_on_the_host()
    {
        // The calls run from left to right. The first writes 4 files, though only one was added to
        // the release; the second must find all of them unchanged.
        Assert.Equal([4, 0], [WriteHost(), WriteHost()]);

        int WriteHost()
        {
            // Both runs open the key at the same path, for another key would change what is
            // signed.
            using var key = SigningKey.Open(Path.Combine(TempFolder, "key.pem"));
            var release = new Release(_ => true);
            release.Add("a.txt", [1]);
            var host = new OutputFolder(Path.Combine(TempFolder, "Host"));
            release.WriteHost(host, key);
            return host.ChangedCount;
        }
    }

    private void Texts(string file, string lines) => AtomicFile.WriteText(Path.Combine(TempFolder, "Texts", file), lines);

    /// <summary>
    /// A new Packer each time, but on the same folders that Texts writes into.
    /// </summary>
    private PackedContent Pack(params Type[] sources) => new Packer(TempFolder, Path.Combine(TempFolder, "Cache"), "Desk").Pack(sources);

    private static class FirstServer
    {
        [Table]
        private static SERVER_CONF[] Rows() => [new() { Id = 1, Name = Require.Text("Server.One") }];
    }

    /// <summary>
    /// Its row points to row 1, which FirstServer supplies. Packed together they succeed; alone
    /// this one fails, and the theory above uses it for that.
    /// </summary>
    private static class SecondServer
    {
        [Table]
        private static SERVER_CONF[] Rows() => [new() { Id = 2, Region = Require.Row<SERVER_CONF>(1) }];
    }

    private static class LostPicture
    {
        [Table]
        private static SERVER_CONF[] Rows() => [new() { Id = 1, Name = Require.Asset("Ui/Common/lost") }];
    }

    private static class Twins
    {
        [Table]
        private static SERVER_CONF[] Rows() => [new() { Id = 1 }, new() { Id = 1 }];
    }
}
