/*
 * Follows localised texts from their sources to the client: from the file host of a local world,
 * from the tables in the package, and into the labels of a packed dialog. The constructor starts a
 * world and initialises the language system. Start then replaces the I18NManager with one set up
 * from a given configuration, and Switch changes the language; both step the engine until the
 * change has taken effect, so texts may be read right after them.
 */
using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Text;
using Engine.UI;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;
using Velquin.Testing;

namespace World.Tests;

/// <summary>The client's localisation against the packed world.</summary>
public sealed class ShippedLanguageTests : EngineTest
{
    private const string Key = "Update.ScriptsRefused";

    /// <summary>
    /// The first test replaces this world midway, so Dispose ends whichever one is current.
    /// </summary>
    private LocalWorld _world;

    public ShippedLanguageTests()
    {
        _world = StartWorld();
        // Set before Language.Initialize, because the tests expect Chinese texts before they first
        // call Switch.
        App.SystemLanguage = SystemLanguage.ChineseSimplified;
        G.Initialize();
        Language.Initialize();
    }

    public override void Dispose()
    {
        _world.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Both_languages_come_from_the_file_host_and_not_again_after_a_restart_of_the_world()
    {
        // The number of requests expected at the file host in each round. The 0 means that the
        // restarted world is asked for nothing, so the client must serve both languages from what
        // it kept of the first round.
        foreach (int requests in (int[])[4, 0])
        {
            Start(_world.Files.LanguageConfiguration);
            Assert.Contains("签名", I18NManager.Instance.QueryLanguageText(Key));
            Switch("English");
            Assert.Contains("signature", I18NManager.Instance.QueryLanguageText(Key));
            Switch("Chinese");
            Assert.Equal(requests, _world.Files.Requested.Count);

            // Ended before its successor starts, as both use TempFolder as their data folder.
            _world.Dispose();
            _world = StartWorld();
        }
    }

    [Fact]
    public void Languages_that_are_published_into_a_running_world_are_named_from_the_next_version_check_on()
    {
        // A host folder of its own lets this test write root.json; the constructor's world serves
        // the shared packed folder.
        string host = Path.Combine(TempFolder, "Host");
        using var world = new LocalWorld(host, new() { Protocol = RawClient.Keys, DataFolder = Path.Combine(TempFolder, "World") });
        using var client = new RawClient(world.Server.Game);
        // Both texts are written while the world runs. An answer remembered from the first round
        // would still be "first" in the second and fail.
        foreach (string published in (string[])["first", "second"])
        {
            AtomicFile.WriteText(Path.Combine(host, "languages", "root.json"), published);
            Assert.Equal(published, client.Ask<CheckUpdateRsp>(new CheckUpdateReq()).I18NConfJson);
        }
    }

    [Fact]
    public void With_the_built_in_configuration_the_packages_tables_serve()
    {
        // Both languages name the same table file, so the language alone has to decide which text
        // comes out of it.
        Start("""
            [{ "version": "RegEx|.*", "ary": [
                { "name": "Chinese", "retrieverType": "streaming_assets", "resourcePath": "Confs/Default.xml" },
                { "name": "English", "retrieverType": "streaming_assets", "resourcePath": "Confs/Default.xml" }] }]
            """);
        Assert.Contains("签名", Language.GetText(Key));

        Switch("English");

        Assert.Contains("signature", Language.GetText(Key));
    }

    [Fact]
    public void The_kits_labels_follow_the_language_and_keep_their_layout()
    {
        string platform = Utils.GetPlatformFolder();
        Bundle Open(string name) =>
            Bundle.FromFile(Path.Combine(App.PackagePath, Config.AssetBundlePath, platform, name), Origin.Publisher)!;
        // The bundle named after the platform holds the manifest. The dependencies it lists are
        // opened before the dialog is loaded, so that what the dialog refers to in them can be
        // found.
        foreach (string needed in Open(platform).Load<BundleManifest>(BundleManifest.AssetName)!.AllDependencies("gallery/languages"))
            Open(needed);
        var dialog = Open("gallery/languages").Load<SceneObject>("Dialog")!;
        // Labels on inactive objects count too. The copies are made once and kept, so the same
        // Text objects are compared before and after the switch.
        Text[] labels = [.. dialog.GetAllBelow<Language>(inactive: true).Select(label => EngineObject.Copy(label.Owner).Get<Text>()!)];
        Assert.Equal(["琥珀渡", "登船"], labels.Where(label => label.BestFit).Select(label => label.Content));

        Switch("English");

        Assert.Equal(["Amber Ferry", "Board"], labels.Where(label => label.BestFit).Select(label => label.Content));
        Assert.All(labels, label => Assert.Equal(HorizontalOverflow.Wrap, label.HorizontalOverflow));
    }

    private static void Start(string rootConfiguration)
    {
        // Without this, Initialized could still be true from an earlier configuration and the wait
        // below would end too early.
        I18NManager.Instance.DestroyForce();
        I18NManager.Instance.InitializeByJson(JsonUtils.ToArray(JsonUtils.Parse(rootConfiguration)));
        StepUntil(() => I18NManager.Instance.Initialized);
    }

    private static void Switch(string language)
    {
        Language.Switch(language);
        StepUntil(() => Language.CurrentLanguage == language);
    }

    private LocalWorld StartWorld() => new(
        LocalWorld.PackedFolder, new() { Protocol = SettingsFile.Section<ProtocolSettings>("protocol"), DataFolder = TempFolder });
}
