using Engine;
using Engine.Assets;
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
            Assert.All("idle attack hit die appear stun skill_1 skill_2 helpdefend".Split(' '), name => Assert.NotEmpty(data.FindAnimation(name)!.Bones));
            Assert.All("center down top behind front".Split(' '), name => Assert.NotNull(animation.FindChild(name)));
        }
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
}
