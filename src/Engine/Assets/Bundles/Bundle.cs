using System.IO.Compression;
using System.Text.Json;
using Engine.Platform;

namespace Engine.Assets;

/// <summary>
/// A file of assets, read whole into memory unless it holds music. An asset asked for twice is the same object while anybody holds it.
/// References to other bundles resolve among those that are loaded. What is no bundle is logged and gives null.
/// </summary>
public sealed class Bundle : EngineObject, IDecodable<Bundle>
{
    /// <summary>The first seven bytes of every bundle.</summary>
    public const string Signature = "GBUNDLE";

    private const string Nameless = "Data in memory";
    private const int LargestFile = 512 << 20;
    private const int BestCompression = 1032;

    private readonly Lock _reading = new();
    private ByteSection? _content;
    private Stream? _reader;
    private ZipArchive? _archive;

    private Bundle(ByteSection file, Origin origin)
    {
        Span<byte> header = stackalloc byte[Header.Length];
        file.Read(0, header);
        if (!header.SequenceEqual(Header))
            throw new InvalidDataException("it does not begin like a bundle of a known version");

        ByteSection content = file.Slice(Header.Length, file.Length);
        ReadFrom(content);
        JsonElement index = JsonFile.Parse(Read(Catalogue.IndexFile));
        Name = index.Member("name").Text();
        Catalogue = new Catalogue(Name, origin, Read, OpenEntry);
        Catalogue.AddIndex(index);

        // Whoever asks for any other asset must not have to wait for the disk then.
        if (!Array.Exists(Catalogue.Files, entry => entry.Kind.StaysInFile(entry)))
        {
            ReadFrom(content.InMemory());
            file.CloseFile();
        }
    }

    /// <summary>The names of its assets, as they are stored.</summary>
    public string[] Names => [.. Catalogue.Files.Select(file => file.Address.Name)];

    /// <summary>The signature, a zero, and the version as a big-endian number. A zip archive follows.</summary>
    internal static ReadOnlySpan<byte> Header => "GBUNDLE\0\0\0\0\u0006"u8;

    internal Catalogue Catalogue { get; }

    /// <param name="origin">Who vouches for it. Of <see cref="Origin.Unknown"/>, it brings no templates, and no other bundle finds it.</param>
    /// <param name="source">What the log calls it, where the path says nothing.</param>
    public static Bundle? FromFile(string path, Origin origin, string? source = null) =>
        AssetStore.Add(Open(() => OpenFile(path), source ?? path, origin));

    /// <inheritdoc cref="FromFile"/>
    public static BundleOperation FromFileAsync(string path, Origin origin, string? source = null) =>
        OpenLater(() => OpenFile(path), source ?? path, origin);

    /// <param name="bytes">Stay in use: the caller must not change them afterwards.</param>
    /// <param name="origin"><inheritdoc cref="FromFile" path="/param[@name='origin']"/></param>
    /// <param name="source">What the log calls them.</param>
    public static Bundle? FromBytes(byte[] bytes, Origin origin, string source = Nameless) =>
        AssetStore.Add(Open(() => new ByteSection(bytes), source, origin));

    /// <inheritdoc cref="FromBytes"/>
    public static BundleOperation FromBytesAsync(byte[] bytes, Origin origin, string source = Nameless) =>
        OpenLater(() => new ByteSection(bytes), source, origin);

    /// <summary>Reads the stream to its end; it is not needed afterwards.</summary>
    /// <param name="origin"><inheritdoc cref="FromFile" path="/param[@name='origin']"/></param>
    public static Bundle? FromStream(Stream stream, Origin origin) =>
        AssetStore.Add(Open(() => ReadToEnd(stream), (stream as FileStream)?.Name ?? Nameless, origin));

    // A web loader's content can come from anywhere.
    static Bundle? IDecodable<Bundle>.Decode(byte[] bytes, bool readable) => FromBytes(bytes, Origin.Unknown);

    public bool Contains(string name) => Catalogue.Matches(name).Any();

    /// <summary>The asset of that name, with or without extension, in any case; null when there is none of that type.</summary>
    public T? Load<T>(string name)
        where T : EngineObject => (T?)Load(name, typeof(T));

    /// <inheritdoc cref="Load{T}"/>
    public EngineObject? Load(string name, Type type) => IsDestroyed ? null : Catalogue.Load(name, type);

    public AssetOperation LoadAsync<T>(string name)
        where T : EngineObject => LoadAsync(name, typeof(T));

    /// <summary>Decodes the asset, and all that it refers to, in the background. Never done inside the call.</summary>
    public AssetOperation LoadAsync(string name, Type type)
    {
        var operation = new AssetOperation();
        AssetFile.Prepare(IsDestroyed ? [] : [.. Catalogue.Matches(name, type).Take(1)], () => operation.Finish(Load(name, type)));
        return operation;
    }

    /// <summary>Frees the file; afterwards the bundle equals <c>null</c>. Its living assets are destroyed, or stay usable.</summary>
    public void Unload(bool withObjects)
    {
        if (withObjects && !IsDestroyed)
            Array.ForEach(Catalogue.Loaded(), file => DestroyNow(file.Living));

        DestroyNow(this);
    }

    internal override void ReleaseResources()
    {
        AssetStore.Remove(this);
        lock (_reading)
        {
            _archive?.Dispose();
            _archive = null;
            _reader = null;
            _content = null;
        }
    }

    private static Bundle? Open(Func<ByteSection> open, string source, Origin origin)
    {
        ByteSection? file = null;
        try
        {
            file = open();
            return new Bundle(file, origin);
        }
        catch (Exception fault) when (JsonFile.IsFault(fault))
        {
            // Some systems let nobody replace an open file, as the next update may want to.
            file?.CloseFile();
            GameConsole.Error($"{source} cannot be read as a bundle: {fault.Message.TrimEnd('.')}.");
            return null;
        }
    }

    private static BundleOperation OpenLater(Func<ByteSection> open, string source, Origin origin)
    {
        var operation = new BundleOperation();
        MainThread.RunInBackground(() => Open(open, source, origin), bundle => operation.Finish(AssetStore.Add(bundle)));
        return operation;
    }

    private static ByteSection OpenFile(string path) =>
        ByteSection.OfFile(Address.LocalPath(path) ?? throw new IOException("it is no local file"));

    private static ByteSection ReadToEnd(Stream stream)
    {
        var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        return new ByteSection(bytes.ToArray());
    }

    private void ReadFrom(ByteSection content)
    {
        if (content == _content)
            return;

        _content = content;
        _reader = content.ToStream();
        _archive = new ZipArchive(_reader);
    }

    private ZipArchiveEntry Find(string path) =>
        (_archive ?? throw new InvalidDataException("its bundle has been unloaded")).GetEntry(path)
        ?? throw new InvalidDataException($"the file \"{path}\" is missing");

    /// <summary>Where the entry lies open in the archive, it is read there; else it is unpacked.</summary>
    private ByteSection OpenEntry(string path)
    {
        lock (_reading)
        {
            ZipArchiveEntry entry = Find(path);
            if (entry.Length == entry.CompressedLength)
            {
                // The archive does not tell where an entry begins, but its reader has just come from there.
                Span<byte> start = stackalloc byte[32], inArchive = stackalloc byte[32];
                using Stream stream = entry.Open();
                int count = stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
                ByteSection section = _content!.Slice(_reader!.Position - count, entry.Length);
                if (section.Read(0, inArchive) == count && start.SequenceEqual(inArchive))
                    return section;
            }
            return new ByteSection(Read(path));
        }
    }

    private byte[] Read(string path)
    {
        lock (_reading)
        {
            ZipArchiveEntry entry = Find(path);
            if (entry.Length is < 0 or > LargestFile || entry.Length / BestCompression > entry.CompressedLength)
                throw new InvalidDataException($"the file \"{path}\" claims to hold {entry.Length} bytes");

            // Opened first, which checks that the archive holds as many compressed bytes as the entry claims.
            using Stream stream = entry.Open();
            byte[] bytes = GC.AllocateUninitializedArray<byte>((int)entry.Length);
            stream.ReadExactly(bytes);
            return bytes;
        }
    }
}
