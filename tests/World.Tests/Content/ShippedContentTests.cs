/*
 * Checks the finished package as a player would get it. The constructor registers the component
 * types, opens the bundle that holds the manifest and then every bundle it lists, and the tests
 * load from that dictionary. Some tests examine all assets of a kind, such as models and sounds;
 * others put a gallery page on a canvas with Show and work its controls with ClickOn, which steps
 * frames around a press and a release.
 */
using System.Numerics;
using System.Runtime.Loader;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using glib;
using Velquin.ContentPacker;
using Velquin.Testing;

namespace World.Tests;

/// <summary>The package that the build has put beside the program.</summary>
public sealed class ShippedContentTests : EngineTest
{
    private readonly Dictionary<string, Bundle> _bundles;

    public ShippedContentTests()
    {
        // Types have to be known before anything is loaded from a bundle, because templates may
        // contain components of these assemblies and of the modules.
        AssetStore.RegisterTypes(typeof(Utils).Assembly);
        RegisterModules();
        string platform = Utils.GetPlatformFolder();
        Bundle Open(string name)
        {
            byte[] file = File.ReadAllBytes(Path.Combine(App.DataPath, "Package", Config.AssetBundlePath, platform, name));
            // The order depends on the file's name, so the same name must be used as in packing.
            // When the result is null, the file's own bytes are opened as they are.
            byte[]? plain = QenCLoader.LineUpIxTexture(file, QenCLoaderHelper.GetCLoaderOrder(Path.GetFileName(name)));
            return Bundle.FromBytes(plain ?? file, Origin.Publisher)!;
        }

        // The bundle named after the platform holds the manifest. It is not itself part of the
        // dictionary unless the manifest lists it.
        _bundles = Open(platform).Load<BundleManifest>(BundleManifest.AssetName)!.Bundles.ToDictionary(name => name, Open);
    }

    [Fact]
    public void Every_asset_loads_without_complaint()
    {
        foreach (var bundle in _bundles.Values)
            Assert.All(bundle.Names, name => Assert.NotNull(bundle.Load<EngineObject>(name)));
        // Stricter than a check for warnings: no entry of any level may have been logged.
        Assert.Empty(Logged);
    }

    [Fact]
    public void Every_model_has_the_motions_and_points_that_battles_ask_for()
    {
        var models = _bundles.Where(bundle => bundle.Key.StartsWith("heros/")).Select(bundle => bundle.Value.Load<SceneObject>("model")!);

        // Without this, a changed folder name would leave nothing to check and the test would
        // pass.
        Assert.NotEmpty(models);
        foreach (var animation in models.Select(model => model.Transform.FindChild("animation")!))
        {
            var data = animation.Get<SkeletonGraphic>()!.Data!;
            Assert.All("idle attack hit die appear stun skill_1 skill_2 helpdefend".Split(' '),
                name => Assert.NotEmpty(data.FindAnimation(name)!.Bones));
            Assert.All("center down top behind front".Split(' '), name => Assert.NotNull(animation.FindChild(name)));
        }
    }

    [Fact]
    public void Sounds_are_quiet_and_neither_end_nor_loop_with_a_click()
    {
        var clips = _bundles.Where(bundle => bundle.Key.StartsWith("audio/"))
            .SelectMany(bundle => bundle.Value.Names.Select(name => bundle.Value.Load<SoundClip>(name)!)).ToList();

        Assert.NotEmpty(clips);
        Assert.All(clips, clip =>
        {
            var samples = new float[clip.FrameCount * clip.Channels];
            clip.Read(samples, 0);
            // The loudest sample must be audible but at most 0.4, and a silent clip fails at the
            // lower end.
            Assert.InRange(samples.Max(MathF.Abs), 0.1f, 0.4f);
            // Compares the first channel of the first and last frames: with two channels,
            // samples[^2] is the left side of the last frame. A larger jump would be heard as a
            // click when the sound loops.
            Assert.InRange(samples[0] - samples[^clip.Channels], -0.02f, 0.02f);
        });
    }

    [Fact]
    public void A_window_can_be_drawn_by_itself()
    {
        App.PackagePath = Path.Combine(App.DataPath, "Package");
        string file = Path.Combine(TempFolder, "notices.png");

        Preview.Draw("Windows/Notices/UINotices", file, new Int2(667, 375), seconds: 0.5, SupportedLanguages.English);

        Assert.Equal(new Int2(667, 375), Texture.SizeOf(File.ReadAllBytes(file)));
        Assert.DoesNotContain(Logged, entry => entry.Level == ConsoleLevel.Warning);
    }

    /// <summary>
    /// No game script is started, so the turn of about 3 degrees after 0.8 seconds has to come from
    /// what is packed in the page itself.
    /// </summary>
    [Fact]
    public void Lanterns_sway_without_a_script()
    {
        var lantern = Show("LoginScenery").FindChild("Scenery/LeftBranch/Lantern")!;

        Pass(0.8, longestFrame: 0.2);

        Assert.Equal(3, lantern.LocalEulerAngles.Z, 0.05);
    }

    [Fact]
    public void The_controls_answer_the_pointer()
    {
        var window = Show("WholeWindow").FindChild("Window")!;

        // The third tab must light up and the other two go dark.
        Click("Tabs/Story");
        Assert.Equal([false, false, true],
            window.FindChild("Tabs")!.GetAllBelow<TabButton>().Select(tab => tab.selectedImage!.Owner.Active));
        Assert.False(Click("Settings/Music").Get<Toggle>()!.IsOn);
        // ClickOn presses at the slider's own position, its middle, hence the value of one half.
        Assert.Equal(0.5, Click("Settings/Volume").Get<Slider>()!.Value, 0.01);
        Assert.True(Click("Settings/Name").Get<InputField>()!.IsEditing);
        // The list of choices is looked up after the first click, which opens it. Its second entry
        // has index 1.
        var dropdown = Click("Settings/Server").Get<Dropdown>()!;
        ClickOn(dropdown.Panel!.GetAllBelow<Toggle>()[1].Transform);
        Assert.Equal(1, dropdown.Index);

        Transform Click(string path) => ClickOn(window.FindChild(path)!);
    }

    [Fact]
    public void A_button_that_is_off_dims_its_label_until_it_comes_back()
    {
        var page = Show("Kit");
        Button locked = page.FindChild("Locked")!.Get<Button>()!, usable = page.FindChild("Details")!.Get<Button>()!;
        Assert.NotEqual(usable.Lettering!.Color, locked.Lettering!.Color);

        // Switching the button on must be enough to restore the color; no step or redraw is made
        // in between.
        locked.Interactable = true;

        Assert.Equal(usable.Lettering.Color, locked.Lettering.Color);
    }

    [Fact]
    public void The_consent_panels_lead_to_one_another_and_to_their_pages()
    {
        G.Initialize();
        var consent = Show("Consent").FindChild("PrivacyRights")!;
        consent.GetBelow<CanvasGroup>()!.TakesPointers = true;
        List<string> opened = [];
        // Only the path is kept, so the test does not depend on the host of the pages.
        App.UrlOpened += url => opened.Add(new Uri(url).AbsolutePath);

        // The order is a walk through the panels: refusing in Summary leads to Warning, and
        // confirming there leads back. Three of the five clicks open a page, and Warning must be
        // hidden at the end.
        foreach (string button in "Summary/Agreement Summary/Cancel Warning/Policy Warning/Confirm Summary/Policy".Split(' '))
            ClickOn(consent.FindChild(button)!);

        Assert.Equal(["/user_agreement", "/privacy_policy", "/privacy_policy"], opened);
        Assert.False(consent.FindChild("Warning")!.Owner.Active);
    }

    /// <summary>Templates may hold components of the script modules, which are not started here.</summary>
    private static void RegisterModules()
    {
        var modules = new AssemblyLoadContext("shipped modules");
        foreach (string file in Directory.GetFiles(Path.Combine(App.DataPath, "Package", "Runtimes")))
        {
            // The returned array may be longer than the module, so only its first size bytes are
            // loaded.
            byte[] image = GPluginUtils.HandleRt(File.ReadAllBytes(file), file, out int size);
            AssetStore.RegisterTypes(modules.LoadFromStream(new MemoryStream(image, 0, size)));
        }
    }

    /// <summary>
    /// Steps once so that the layout is settled before the position is read, then presses and
    /// releases in separate frames so that the controls see both.
    /// </summary>
    private static Transform ClickOn(Transform target)
    {
        Step();
        var middle = new Vector2(target.Position.X, target.Position.Y);
        InputFeed.MouseDown(middle);
        Step();
        InputFeed.MouseUp(middle);
        Step();
        return target;
    }

    private Transform Show(string page)
    {
        Screen.SetSize(1334, 750);
        var canvas = Make<Canvas>().Owner.Add<CanvasInput>();
        // Bundle names are in lower case, so "LoginScenery" is found under gallery/loginscenery.
        // The page is copied so that clicks change the copy and not the loaded asset.
        return EngineObject.Copy(_bundles[$"gallery/{page.ToLowerInvariant()}"].Load<SceneObject>("Page")!, canvas.Transform).Transform;
    }
}
