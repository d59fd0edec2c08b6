/*
 * Serves language tables and bundles from a local web server and starts the manager with them.
 * Pack serves one file and answers its entry, Offer serves a table of such entries and adds the
 * language to Offered, and Start hands Offered to the manager. Whatever is to count must therefore
 * be offered before Start.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Engine.Graphics;
using Pbdef;
using Velquin.Testing;

namespace Client.Tests;

/// <summary>Base of tests that load languages from a web server.</summary>
public abstract class LocalisationTest : ClientTest
{
    protected static I18NManager Manager => I18NManager.Instance;

    protected TestHttpServer Server { get; } = new();

    /// <summary>The entry for every client, to which <see cref="Offer"/> adds.</summary>
    protected I18NVersionLocalConfig Offered { get; } = new();

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }

    protected static byte[] Utf8(string text) => Encoding.UTF8.GetBytes(text);

    protected static byte[] Png(int width, int height = 2) => new Texture(width, height).EncodePng();

    protected static byte[] Zip(params (string Name, byte[] Content)[] entries)
    {
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            // An archive that is being created allows one open entry at a time, so each stream is
            // closed before the next entry begins.
            foreach (var (name, content) in entries)
            {
                using Stream entry = archive.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(content);
            }
        }
        // The zip directory is written when the archive is disposed, so the bytes are taken after
        // that; ToArray also works on a closed MemoryStream.
        return bytes.ToArray();
    }

    /// <summary>Serves a file, and answers its entry for a table of bundles.</summary>
    protected object Pack(string name, string path, byte[] content, string loadPolicy = "LoadOnInit") =>
        new { name, resourcePath = Server.Serve(path, content), loadPolicy };

    protected void Offer(string language, params object[] bundles) =>
        OfferAt(language, Server.Serve($"/{language}.json", JsonSerializer.Serialize(bundles)));

    protected void OfferAt(string language, string path, string retriever = "http") =>
        Offered.Ary.Add(new Pbdef.I18NLocalConfig { Name = language, ResourcePath = path, RetrieverType = retriever });

    /// <summary>Initialises the manager anew, as a start of the game does, and answers whether that succeeded.</summary>
    protected bool Start(params I18NVersionLocalConfig[] before)
    {
        // Offered goes last because the first entry that serves the version is taken, which lets
        // the entries in before override it.
        var root = new I18NVersionLocalConfigAry();
        foreach (I18NVersionLocalConfig entry in before.Append(Offered))
            root.Ary.Add(entry);

        Manager.DestroyForce();
        return Await(done => Manager.Initialize(done, null, root));
    }

    protected static bool Switch(string language) => Await(done => Language.Switch(language, done));

    protected int RequestsFor(string path) => Server.Requests.Count(request => request.Path == path);

    private static bool Await(Action<Action<bool>> start)
    {
        // Null means not called back yet, which keeps a reported failure apart from a callback
        // that is still missing after 60 frames.
        bool? result = null;
        start(succ => result = succ);
        StepUntil(() => result != null, mostFrames: 60);
        return result!.Value;
    }
}
