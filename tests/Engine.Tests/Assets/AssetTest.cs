using System.IO.Compression;
using System.Text;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Velquin.Testing;

namespace Engine.Tests;

/// <summary>Base of tests that write files and read them back: the samples' types are known, and the package is empty.</summary>
public abstract class AssetTest : EngineTest
{
    protected AssetTest()
    {
        AssetStore.RegisterTypes(typeof(Sample).Assembly);
        App.PackagePath = TempFolder;
    }

    protected static byte[] Picture(int side = 8) => new Texture(side, side).EncodePng();

    protected static Bundle Open(BundleWriter writer) => Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!;

    /// <summary>A bundle named "ui/shop" with one file, given as JSON with single quotes.</summary>
    protected static Bundle OpenOne(string name, string kind, string json)
    {
        var writer = new BundleWriter("ui/shop");
        writer.AddFile(name, kind, Json(json));
        return Open(writer);
    }

    protected static byte[] Json(string text) => Encoding.UTF8.GetBytes(text.Replace('\'', '"').Replace("Sample", typeof(Sample).FullName));

    /// <summary>A bundle with this index and no other file.</summary>
    protected static byte[] WithIndex(string json)
    {
        var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create))
        using (Stream index = archive.CreateEntry("bundle.json").Open())
        {
            index.Write(Json(json));
        }

        return [.. Bundle.Header, .. zip.ToArray()];
    }

    protected static void Ship(string path, byte[] content) => AtomicFile.Write(Path.Join(BuiltIn.Folder, path), content);
}
