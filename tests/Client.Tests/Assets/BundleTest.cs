using System.Collections;
using Engine.Assets;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;
using Velquin.ContentPacker.Shipping;

namespace Client.Tests;

/// <summary>
/// Base of tests that load bundles. The package holds, enciphered: "ui/shop" with the template Panel, whose image shows Coin;
/// "art/icons" with the pictures Coin, Gem, Key and Map; and the manifest, which is loaded.
/// </summary>
public abstract class BundleTest : ClientTest
{
    protected const string Panel = "UI/Shop/Windows/Panel";
    protected const string Coin = "Art/Icons/Coin";
    protected const string Shop = "ui/shop";
    protected const string Icons = "art/icons";

    protected static readonly string[] IconNames = ["Coin", "Gem", "Key", "Map"];

    /// <param name="alsoListed">Further bundles for the manifest, which is read only once.</param>
    protected BundleTest(params string[] alsoListed)
    {
        var shop = new BundleWriter(Shop);
        using (SceneObject.Authoring())
        {
            Image image = Make<Image>(name: "Panel");
            image.Sprite = new AssetAddress(Icons, "Coin", "sprite").GiveTo(new Sprite(Texture.White));
            shop.Add("Panel", image.Owner);
        }

        ShipBundle(Icons, Enciphered(Icons, IconBundle()));
        ShipBundle(Shop, Enciphered(Shop, shop.ToBytes()));
        ShipManifest([(Shop, shop.Dependencies), .. alsoListed.Select(name => (name, Array.Empty<string>()))]);
        Make<GameAssets>();
        Finish(Loader.LoadManifest());
    }

    protected static AssetBundleLoader Loader => AssetBundleManager.loader;

    protected static string[] InMemory => [.. AssetStore.Bundles.Select(bundle => bundle.Name).Order()];

    /// <summary>No test may leave a deciphered bundle on the disk.</summary>
    public override void Dispose()
    {
        GC.SuppressFinalize(this);
        string[] leftovers = Directory.GetFiles(AssetBundleHelper.TempFolder);
        base.Dispose();
        Assert.Empty(leftovers);
    }

    protected internal static byte[] IconBundle(string name = Icons, int side = 8)
    {
        var writer = new BundleWriter(name);
        Array.ForEach(IconNames, icon => writer.AddFile(icon, "sprite", new Texture(side, side).EncodePng()));
        return writer.ToBytes();
    }

    protected internal static byte[] Enciphered(string name, byte[] plain) => Cipher.Encipher(plain, name);

    protected internal static void ShipBundle(string name, byte[] content) =>
        Ship($"AssetBundles/{Utils.GetPlatformFolder()}/{name}", content);

    protected internal static void ShipManifest(params (string Bundle, string[] Dependencies)[] bundles)
    {
        var root = new BundleWriter(Utils.GetPlatformFolder());
        root.Add(BundleManifest.AssetName, new BundleManifest(bundles.ToDictionary()));
        ShipBundle(root.Name, Enciphered(root.Name, root.ToBytes()));
    }

    protected static string FileOf(string name) => Loader.GetStreamAssetsLocalPath(name);

    /// <summary>Steps until the routine has ended, and answers it.</summary>
    protected internal static T Finish<T>(T routine) where T : IEnumerator
    {
        RoutineHandle handle = RoutineProxy.StartWithoutStop(routine)!;
        StepUntil(() => handle.IsDone);
        return routine;
    }

    /// <summary>Lets the sweeps run until they have nothing left to do.</summary>
    protected static void Idle() => Pass(12);

    protected static void AssertNothingIsLeft()
    {
        Idle();
        Assert.Empty(GameAssets.Requests);
        Assert.Empty(InMemory);
    }
}
