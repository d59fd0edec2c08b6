using System.Text.Json;

namespace Engine.Assets;

/// <summary>One entry of a bundle or of the built-in files. It holds the asset made from it weakly.</summary>
public sealed class AssetFile
{
    // Each asset is made inside the one that names it, so a file could otherwise run the stack out, which ends the process.
    private const int LongestChain = 100;

    private static int _chain;

    private readonly Catalogue _catalogue;
    private readonly JsonElement _settings;
    private readonly WeakReference<EngineObject?> _asset = new(null);

    // Held strongly by whoever waits for it, so that two loads decode once and an abandoned one leaves nothing.
    private readonly WeakReference<Lazy<object>?> _decoding = new(null);
    private AssetFile? _twin;
    private bool _isCreating;

    internal AssetFile(Catalogue catalogue, string name, AssetKind kind, string path, JsonElement settings)
    {
        _catalogue = catalogue;
        _settings = settings;
        Address = new AssetAddress(catalogue.Name, name, kind.Name);
        Kind = kind;
        Path = path;
    }

    public AssetAddress Address { get; }

    /// <summary>What the asset is called: the entry's name without folder and extension.</summary>
    public string AssetName => System.IO.Path.GetFileNameWithoutExtension(Address.Name);

    /// <summary>Of the file, inside its bundle.</summary>
    public string Path { get; }

    internal AssetKind Kind { get; }

    internal Origin Origin => _catalogue.Origin;

    internal EngineObject? Living => _asset.TryGetTarget(out EngineObject? asset) ? asset.OrNull() : null;

    /// <summary>The same file as the other kind that it answers as. Any thread.</summary>
    internal AssetFile? Twin
    {
        get
        {
            lock (_decoding)
            {
                if (_twin is null && Kind.TwinKind is { } name && AssetStore.KindNamed(name) is { } kind)
                    _twin = _catalogue.Shared(new AssetFile(_catalogue, Address.Name, kind, Path, _settings) { _twin = this });

                return _twin;
            }
        }
    }

    /// <summary>Any thread.</summary>
    public byte[] ReadBytes() => _catalogue.Read(Path);

    /// <summary>For reading the file piece by piece. Any thread.</summary>
    internal ByteSection Open() => _catalogue.Open(Path);

    /// <summary>The file as JSON of a known format. Any thread.</summary>
    public JsonElement ReadJson() => JsonFile.Parse(ReadBytes());

    /// <summary>The entry's settings as a record marked <see cref="AuthoredAttribute"/>; its defaults where they say nothing.</summary>
    public T ReadSettings<T>()
        where T : class, new() => _settings.ValueKind == JsonValueKind.Undefined ? new T() : ReadRecord<T>(_settings);

    /// <summary>A record marked <see cref="AuthoredAttribute"/>, with the assets it names. Wrong members are logged and skipped.</summary>
    public T ReadRecord<T>(JsonElement fields)
        where T : class, new()
    {
        var record = new T();
        new FieldReader(this).Fill(record, fields);
        return record;
    }

    public override string ToString() => Address.ToString();

    /// <summary>Decodes the files, and all that they refer to, in the background; what is loaded in the callback is quick.</summary>
    internal static void Prepare(AssetFile[] files, Action ready) => MainThread.RunOn(
        DecodingThreads.Start,
        () =>
        {
            Dictionary<AssetFile, object> held = [];
            Array.ForEach(files, file => file.DecodeAhead(held, LongestChain));
            return held;
        },
        held =>
        {
            ready();
            GC.KeepAlive(held);
        });

    /// <summary>The asset, made now unless it lives; null, with one log line, when the file is wrong.</summary>
    internal EngineObject? Load()
    {
        if (Living is { } living)
            return living;

        if (!Origin.MayBring(Kind.AssetType))
        {
            Report("it could act, and nobody vouches for its bundle");
            return null;
        }

        if (_isCreating || _chain == LongestChain)
        {
            Report(_isCreating ? "it refers to itself" : "it is reached through too many other assets");
            return null;
        }

        _isCreating = true;
        _chain++;
        EngineObject? asset = Attempt(decoded => Kind.Create(this, decoded));
        _chain--;
        _isCreating = false;
        _asset.SetTarget(null);
        if (asset is { Name: "" })
            asset.Name = AssetName;

        return asset is null ? null : Publish(asset);
    }

    /// <summary>Decodes the file and makes something of it; a failure is logged and gives null.</summary>
    internal T? Attempt<T>(Func<object, T?> create)
        where T : class
    {
        try
        {
            return create(Decoding().Value);
        }
        catch (Exception fault) when (JsonFile.IsFault(fault))
        {
            Report(fault.Message);
        }
        catch (Exception exception)
        {
            Report(exception.ToString());
        }
        finally
        {
            _decoding.SetTarget(null);
        }

        return null;
    }

    /// <summary>Makes the asset findable; called before it is filled, this lets assets refer to one another in a circle.</summary>
    internal T Publish<T>(T asset)
        where T : EngineObject
    {
        _asset.SetTarget(asset);
        return Address.GiveTo(asset);
    }

    internal void Forget() => _asset.SetTarget(null);

    /// <summary>This entry and its twin, if that was ever asked for.</summary>
    internal AssetFile[] WithTwin() => _twin is null ? [this] : [this, _twin];

    /// <summary>The entry that a reference in this file means. Any thread.</summary>
    internal AssetFile? Resolve(AssetAddress address) =>
        (_catalogue.IsNamed(address.Bundle) ? _catalogue : AssetStore.CatalogueNamed(address.Bundle))?.Find(address.Name, address.Kind);

    internal void Report(string fault) => GameConsole.Error($"{this}: {fault.TrimEnd('.')}.");

    private Lazy<object> Decoding()
    {
        lock (_decoding)
        {
            if (!_decoding.TryGetTarget(out Lazy<object>? decoding))
            {
                decoding = new Lazy<object>(() => Kind.Decode(this));
                _decoding.SetTarget(decoding);
            }

            return decoding;
        }
    }

    private void DecodeAhead(Dictionary<AssetFile, object> held, int linksLeft)
    {
        if (Living is { } living)
        {
            held.TryAdd(this, living);
            return;
        }

        Lazy<object> decoding = Decoding();
        if (linksLeft == 0 || !held.TryAdd(this, decoding))
            return;

        try
        {
            DecodeReferences(_settings, held, linksLeft - 1);
            if (decoding.Value is JsonElement json)
            {
                DecodeReferences(json, held, linksLeft - 1);
            }
            else if (decoding.Value is AssetFile basis)
            {
                basis.DecodeAhead(held, linksLeft - 1);
            }
        }
        catch (Exception)
        {
            // The failure stays in the decoding, and loading reports it.
        }
    }

    private void DecodeReferences(JsonElement json, Dictionary<AssetFile, object> held, int linksLeft)
    {
        foreach (AssetAddress address in JsonFile.ReferencesIn(json, Address.Bundle))
            Resolve(address)?.DecodeAhead(held, linksLeft);
    }
}
