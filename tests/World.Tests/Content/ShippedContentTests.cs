using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Platform;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using Velquin.Testing;

namespace Velquin.Content.Tests;

/// <summary>The package that the build has put beside the program.</summary>
public sealed class ShippedContentTests : EngineTest
{
    private readonly Dictionary<string, Bundle> _bundles;

    public ShippedContentTests()
    {
        AssetStore.RegisterTypes(typeof(Utils).Assembly);
        string platform = Utils.GetPlatformFolder();
        Bundle Open(string name) => Bundle.FromFile(Path.Combine(App.DataPath, "Package", Config.AssetBundlePath, platform, name))!;
        _bundles = Open(platform).Load<BundleManifest>(BundleManifest.AssetName)!.Bundles.ToDictionary(name => name, Open);
    }

    [Fact]
    public void EveryAssetLoadsWithoutComplaint()
    {
        foreach (var bundle in _bundles.Values)
            Assert.All(bundle.Names, name => Assert.NotNull(bundle.Load<EngineObject>(name)));
        Assert.Empty(Logged);
    }

    [Fact]
    public void EveryModelHasTheMotionsAndPointsThatBattlesAskFor()
    {
        var models = _bundles.Where(bundle => bundle.Key.StartsWith("heros/")).Select(bundle => bundle.Value.Load<SceneObject>("model")!);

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
    public void SoundsAreQuietAndNeitherEndNorLoopWithAClick()
    {
        var clips = _bundles.Where(bundle => bundle.Key.StartsWith("audio/"))
            .SelectMany(bundle => bundle.Value.Names.Select(name => bundle.Value.Load<SoundClip>(name)!)).ToList();

        Assert.NotEmpty(clips);
        Assert.All(clips, clip =>
        {
            var samples = new float[clip.FrameCount * clip.Channels];
            clip.Read(samples, 0);
            Assert.InRange(samples.Max(MathF.Abs), 0.1f, 0.4f);
            Assert.InRange(samples[0] - samples[^clip.Channels], -0.02f, 0.02f);
        });
    }

    [Fact]
    public void TheSamplesComeAliveAndTheirTabsTakeTurns()
    {
        var canvas = Make<Canvas>();
        var samples = _bundles["samples/look"];
        var pages = samples.Names.ToDictionary(name => name, name => EngineObject.Copy(samples.Load<SceneObject>(name)!, canvas.Transform));
        var lantern = pages["Login"].Transform.FindChild("Scenery/LeftBranch/Lantern")!;
        var tabs = pages["Kit"].Transform.FindChild("Tabs")!;

        tabs.FindChild("Story")!.Get<Toggle>()!.IsOn = true;
        Pass(0.8, longestFrame: 0.2);

        Assert.Equal(3, lantern.LocalEulerAngles.Z, 0.05);
        Assert.Equal([false, false, true], tabs.GetAllBelow<Toggle>().Select(tab => tab.Transform.FindChild("Chosen")!.Owner.Active));
        Assert.Empty(Logged);
    }

    [Fact]
    public void AButtonThatIsOffDimsItsLabelUntilItComesBack()
    {
        var page = EngineObject.Copy(_bundles["samples/look"].Load<SceneObject>("Kit")!, Make<Canvas>().Transform);
        Button locked = page.Transform.FindChild("Locked")!.Get<Button>()!, usable = page.Transform.FindChild("Details")!.Get<Button>()!;
        Assert.NotEqual(usable.Lettering!.Color, locked.Lettering!.Color);

        locked.Interactable = true;

        Assert.Equal(usable.Lettering.Color, locked.Lettering.Color);
    }
}
