namespace Engine.Assets;

/// <summary>
/// Makes the assets of one kind from their files. A file that is wrong raises <see cref="InvalidDataException"/>;
/// the message is logged behind the file's name, and the asset is null.
/// </summary>
/// <param name="extensions">Of loose built-in files that are of this kind; the first is used when one is written.</param>
public abstract class AssetKind(string name, Type assetType, params string[] extensions)
{
    public string Name => name;

    public Type AssetType => assetType;

    public IReadOnlyList<string> Extensions => extensions;

    /// <summary>Another kind that every file of this one answers as, too: a picture is a texture and a sprite.</summary>
    internal virtual string? TwinKind => null;

    /// <summary>Whether all entries that name one file are one asset.</summary>
    internal virtual bool IsOnePerFile => false;

    /// <summary>Whether the asset goes on reading its file, of which nothing is kept in memory then.</summary>
    internal virtual bool StaysInFile(AssetFile file) => false;

    /// <summary>The slow part, which may run on any thread and must touch nothing shared. By default, reading the bytes.</summary>
    public virtual object Decode(AssetFile file) => file.ReadBytes();

    /// <summary>
    /// Makes the asset of what <see cref="Decode"/> gave, on the main thread; null when the fault has been logged already.
    /// </summary>
    public abstract EngineObject? Create(AssetFile file, object decoded);

    /// <summary>The file for an asset in memory; null where the kind has only ready-made files.</summary>
    internal virtual byte[]? Write(EngineObject asset, FieldWriter writer) => null;
}
