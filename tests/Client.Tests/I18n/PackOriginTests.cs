/*
 * Checks when a template inside a language pack may be used. Each case puts the same pack among
 * the offered and the shipped files, publishes the file map with one of two keys, and loads the
 * pack through I18NBundleManager. The lookup then either finds the template or logs one refusal.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using Engine.Assets;
using Engine.Scene;
using glib;

namespace Client.Tests;

/// <summary>Game servers name the language packs, so a template in one acts only when the publisher has signed or shipped the pack.</summary>
public sealed class PackOriginTests : UpdateTest
{
    [Theory]
    [InlineData("http", "assetbundle", "signed", true)]
    [InlineData("http", "assetbundle", "unsigned", false)]
    [InlineData("http", "zip", "signed", true)]
    [InlineData("http", "zip", "unsigned", false)]
    [InlineData("StreamingAssets", "assetbundle", "unsigned", true)]
    public void A_template_of_a_language_pack_needs_the_publishers_word(string retriever, string unpacker, string map, bool isGiven)
    {
        string pack = "packs/banner." + unpacker;
        // The pack lies in both places, so the retriever alone decides where it is read from.
        OfferedBytes[pack] = unpacker == "zip" ? Zipped(WithTemplate()) : WithTemplate();
        Ship(pack, OfferedBytes[pack]);
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // The case called unsigned is in fact signed, but with a fresh key that is not the
        // publisher's, so a signature as such is not enough.
        Publish(map == "signed" ? Key : stranger);
        Restart(G.VersionSystem);
        Check();

        var entry = new I18NResBundleConfigItem
        {
            Name = "SceneObject",
            RetrieverType = retriever,
            UnpackerType = unpacker,
            ResourcePath = retriever == "http" ? $"http://{Host.Address}/files/{DownloadPathOf(pack)}" : pack,
        };
        var bundle = new I18NBundleManager();
        Run(bundle.RetrieveAndParse(entry, null));
        bundle.TQuery(out object? found, "banner");
        // A zip holds a whole asset bundle, so the lookup can answer that bundle, and the template
        // has to be loaded from it in a second step.
        SceneObject? template = found is Bundle inner ? inner.Load<SceneObject>("banner") : found as SceneObject;

        Assert.Equal(isGiven, template != null);
        Assert.Equal(isGiven ? 0 : 1, TakeErrors("nobody vouches for its bundle"));
    }

    private static byte[] WithTemplate()
    {
        var writer = new BundleWriter("banner");
        // The scene object is created inside the authoring scope and added to the writer before
        // the scope ends.
        using (SceneObject.Authoring())
            writer.Add("banner", new SceneObject("Banner"));
        return writer.ToBytes();
    }

    private static byte[] Zipped(byte[] bundle)
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            using Stream entry = archive.CreateEntry("banner.assetbundle").Open();
            entry.Write(bundle);
        }
        return bytes.ToArray();
    }
}
