/*
 * Loads packed script modules through the plugin system and checks order, callbacks and the
 * handling of faulty input. The base class packs three sample modules into the package; a test may
 * then overwrite a module with Ship or the list with ShipList, which has to happen before StartUp
 * reads it. Finish starts several loads in the same frame and fails if one does not end, so it
 * also proves that nobody is left waiting. The scripts report through the log, which Told filters.
 */
using System.Text;
using Engine.Platform;
using glib;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Modules;

namespace Client.Tests;

public sealed class PluginTests : ModuleTest
{
    private const string BaseFile = "Runtimes/SampleBase.mdata.bytes";

    [Fact]
    public void A_packed_module_is_loaded_once_after_its_dependencies_and_replaces_a_compiled_method()
    {
        Assert.True(GPluginUtils.IsRtMoved(Shipped(BaseFile)));
        StartUp();
        string? calledBack = null;
        // This load is under way when the two below ask for the same plugins, yet each module may
        // report its start only once.
        Plugins.LoadPluginWithCallbackByPluginId("Sample", null, (id, _) => calledBack = id);
        Finish(Plugins.LoadPlugin("Sample"), Plugins.LoadPlugin("SampleBase"));

        Assert.Equal(["common started", "base started", "sample started"], Told);
        Assert.Equal("Sample", calledBack);
        Assert.True(Plugins.HasPluginStarted("Sample"));
        // The sample module has replaced this compiled method while starting. The base class takes
        // the replacement back in Dispose, so that it does not reach the next test.
        Assert.Equal("patched/Runtimes/X.mpdb.bytes", GPluginUtils.GetRuntimePdbPath("X"));
        Assert.Contains(Logged, entry => entry.Text == "WarmupClass:Spinner");
    }

    [Fact]
    public void A_start_up_plugin_takes_the_place_of_the_common_library_and_may_be_plain()
    {
        // The module is shipped here as the plain DLL, without the packing that the other tests
        // rely on.
        Ship(BaseFile, File.ReadAllBytes(Modules("SampleBase")[0]));
        // The comment and the unknown element are passed over and the first StartUpPlugin wins. B
        // is not even in the list, and the common library is not started.
        const string meta = """<!-- the first counts --><Other/><StartUpPlugin Value="A"/><StartUpPlugin Value="B"/>""";
        ShipList(Plugin("A", "SampleBase:BaseRoot:more"), meta);
        StartUp();
        Assert.Equal(["base started"], Told);
    }

    [Theory]
    [InlineData("missing", "retrive url failed:")]
    [InlineData("flipped", "SampleBase.mdata.bytes is damaged")]
    [InlineData("cut", "SampleBase.mdata.bytes is damaged")]
    [InlineData("renamed", "SampleBase.mdata.bytes is damaged")]
    [InlineData("tiny", "SampleBase.mdata.bytes is no script module")]
    public void A_bad_module_ends_in_an_error_for_all_who_wait(string harm, string error)
    {
        byte[] file = Shipped(BaseFile);
        // Flipping the bits of the last byte keeps the length, and "renamed" puts an intact module
        // under the wrong name, so neither the size nor a valid content is enough to pass.
        // "missing" also takes the last case, but its file is deleted below.
        Ship(BaseFile, harm switch
        {
            "flipped" => [.. file[..^1], (byte)~file[^1]],
            "cut" => file[..1000],
            "renamed" => Shipped("Runtimes/Sample.mdata.bytes"),
            _ => file[..143],
        });
        if (harm == "missing")
            File.Delete(Path.Combine(App.PackagePath, BaseFile));

        StartUp();
        Finish(Plugins.LoadPlugin("SampleBase"), Plugins.LoadPlugin("SampleBase"));

        ExpectError(error);
        if (harm == "missing")
            ExpectError("Could not find file");
        ExpectError("The plugin SampleBase counts as loaded");
        // A failed plugin counts as running, which releases those who wait for it, but not as
        // started. Code that needs its scripts has to ask HasPluginStarted.
        Assert.True(Plugins.IsPluginRunning("SampleBase"));
        Assert.False(Plugins.HasPluginStarted("SampleBase"));
    }

    [Fact]
    public void An_unlisted_plugin_is_reported_and_calls_nobody_back()
    {
        StartUp();
        Finish(Plugins.LoadWithCallbackInRoutine("Nowhere", () => Assert.Fail("called back")));
        ExpectError("Can not find plugin : Nowhere");
    }

    [Fact]
    public void A_failing_start_is_logged_with_file_and_line_and_the_others_go_on()
    {
        // User has no module of its own and depends on Bad, so it can start only if the exception
        // in Bad does not stop the chain.
        ShipList(Plugin("Bad", "SampleBase:FailingRoot") + Plugin("User", "", "Plugin:Bad"));
        StartUp();
        Finish(Plugins.LoadPlugin("User"));

        Assert.Contains("FailingRoot.cs:line 4", ExpectError("no start today").Text);
        Assert.False(Plugins.HasPluginStarted("Bad"));
        Assert.True(Plugins.HasPluginStarted("User"));
    }

    [Fact]
    public void A_module_whose_list_forgets_a_dependency_says_what_it_lacks()
    {
        ShipList(Plugin("Alone", "Sample:SampleRoot"));
        StartUp();
        Finish(Plugins.LoadPlugin("Alone"));

        Assert.Contains("SampleBase", ExpectError("Script module Sample does not fit this client").Text);
        // ExpectError takes the entry that it finds out of the log, which is what ends this loop.
        // An error of another kind would fail the test.
        while (Logged.Any(entry => entry.IsError))
            ExpectError("does not fit this client");
    }

    [Fact]
    public void A_circle_is_broken_even_when_it_is_entered_from_two_sides()
    {
        // A waits for Slow first, so the load of B reaches A while A is still under way, and each
        // then waits for the other. The circle has to be found across two separate loads.
        ShipList(Plugin("Slow", "SampleBase:BaseRoot") + Plugin("A", "", "Plugin:Slow", "Plugin:B") + Plugin("B", "", "Plugin:A"));
        StartUp();
        Finish(Plugins.LoadPlugin("A"), Plugins.LoadPlugin("B"));

        ExpectError("in a circle");
        Assert.True(Plugins.IsPluginRunning("A") && Plugins.IsPluginRunning("B"));
    }

    [Fact]
    public void A_missing_table_does_not_hold_a_plugin_up()
    {
        Ship("Confs/pdata.conf", "#PDATA\n");
        ShipList(Plugin("A", "SampleBase:BaseRoot", "Conf:NO_SUCH_CONF"));
        StartUp();
        Finish(Plugins.LoadPlugin("A"));

        ExpectError("NO_SUCH_CONF");
        Assert.True(Plugins.HasPluginStarted("A"));
    }

    [Fact]
    public void Nobody_is_left_waiting_when_the_first_caller_is_stopped_or_the_plugin_unloaded()
    {
        StartUp();
        // The first caller is stopped at once, and the load that it began must not leave the next
        // caller waiting for ever.
        RoutineProxy.Stop(RoutineProxy.Start(Plugins.LoadPlugin("SampleBase")));
        Finish(Plugins.LoadPlugin("SampleBase"));
        Assert.True(Plugins.HasPluginStarted("SampleBase"));

        int ended = 0;
        Plugins.LoadPluginWithCallback("Sample", () => ended++);
        Plugins.LoadPluginWithCallback("Sample", () => ended++);
        // Both callbacks still have to come after the unloading although the module never starts,
        // and a later load must begin anew.
        Plugins.UnloadPlugin("Sample");
        StepUntil(() => ended == 2);
        Assert.DoesNotContain("sample started", Told);

        Finish(Plugins.LoadPlugin("Sample"));
        Assert.Contains("sample started", Told);
    }

    [Fact]
    public void Preloads_follow_one_another_with_a_pause_and_pass_over_running_plugins()
    {
        // The empty entry and First, which is running already, must cost no pause. If they did, B
        // would come after a multiple of the 1.28 to 1.4 seconds allowed below.
        const string preloads = """<PostActions><Do Name="PreloadPlugin:A;;First;B"/></PostActions></Plugin>""";
        ShipList(Plugin("First").Replace("</Plugin>", preloads) + Plugin("A") + Plugin("B"));
        StartUp();
        Finish(Plugins.LoadPlugin("First"));

        Assert.InRange(StepUntil(() => Plugins.IsPluginRunning("A")) * FrameSeconds, 1.28, 1.4);
        Assert.InRange(StepUntil(() => Plugins.IsPluginRunning("B")) * FrameSeconds, 1.28, 1.4);
    }

    /// <summary>
    /// A remark between the entries also leaves A unknown, though this row expects no error. The
    /// common library starts in all three cases.
    /// </summary>
    [Theory]
    [InlineData("""<Plugin Id="B" Name="B"/>""", "lacks the attribute \"Version\"")]
    [InlineData("<Plugin", "plugins.xml: ")]
    [InlineData("<!-- a remark -->", null)]
    public void One_faulty_entry_fails_the_whole_list(string entry, string? error)
    {
        ShipList(Plugin("A") + entry);
        StartUp();

        Assert.False(Plugins.DetectPluginNode("A", out _));
        Assert.Equal(["common started"], Told);
        if (error != null)
            ExpectError(error);
    }

    [Fact]
    public void Packing_the_same_modules_again_changes_no_file()
    {
        var package = new OutputFolder(App.PackagePath);
        // The modules are given in another order than in the base class, so the packed bytes must
        // not depend on the order.
        ModulePacker.Pack(Modules("Sample", "SampleBase", "Common"), package.Write);
        Assert.Equal((4, 0), (package.Files.Count(), package.ChangedCount));
    }

    /// <summary>
    /// "Sign.Opne" passes in the first row, where no key begins with "Sign", and is a mistake in
    /// the last, where "Sign.Open" exists. "Shop.Title" is reported even when the texts have no
    /// "Shop" key at all.
    /// </summary>
    [Theory]
    [InlineData("ITEM_CONF", "Shop.Title Shop.Shelf1", null)]
    [InlineData("MAIL_CONF", "Shop.Title Shop.Shelf1", "needs the table ITEM_CONF")]
    [InlineData("ITEM_CONF", "Bag.Title", "Shop.cs(4): error: there is no text \"Shop.Title\"")]
    [InlineData("ITEM_CONF", "Shop.Title Shop.Shelf1 Sign.Open", "Shop.cs(7): error: there is no text \"Sign.Opne\"")]
    public void A_module_is_packed_only_with_the_tables_and_texts_that_it_names(string table, string textKeys, string? mistake)
    {
        byte[] texts = Encoding.UTF8.GetBytes(string.Concat(textKeys.Split(' ').Select(key => $"{key} = 商店\n")));

        Exception? failure = Record.Exception(() => ModulePacker.CheckReferences(
            Modules("SampleShop"), [($"PBDatas/{table}.pbdata", []), ("UpdateRes/Localization/Chinese/Language.txt", texts)]));

        if (mistake == null)
            Assert.Null(failure);
        else
            Assert.Contains(mistake, Assert.IsType<ContentException>(failure).ToString());
    }

    private static byte[] Shipped(string file) => File.ReadAllBytes(Path.Combine(App.PackagePath, file));

    /// <summary>
    /// The entries go into the XML unescaped, which lets a test insert broken markup.
    /// </summary>
    private static void ShipList(string plugins, string meta = "") =>
        Ship("plugins.xml", $"""<?xml version="1.0"?><List><Meta>{meta}</Meta><Plugins>{plugins}</Plugins></List>""");

    /// <summary>
    /// The runtime is "module:class", and the class named there is started instead of RootClass. An
    /// empty runtime gives a plugin without scripts, and a dependency carries its kind in front, as
    /// in "Plugin:A" or "Conf:NAME".
    /// </summary>
    private static string Plugin(string id, string runtime = "", params string[] depends) => $"""
        <Plugin Id="{id}" Name="{id}" Version="1">
          <Runtime RtFile="{runtime}" RootClass="NeverStarted"/>
          <Depends>{string.Concat(depends.Select(name => $"<On Name=\"{name}\"/>"))}</Depends>
        </Plugin>
        """;
}
