using System.Runtime.CompilerServices;

namespace Engine.Assets;

/// <summary>
/// How files name an asset. Every loaded asset has an address, and so has each one given to a <see cref="BundleWriter"/>.
/// </summary>
public sealed record AssetAddress(string Bundle, string Name, string Kind)
{
    private const string BuiltInPrefix = BuiltIn.BundleName + ":";

    private static readonly ConditionalWeakTable<EngineObject, AssetAddress> Given = [];

    public static AssetAddress? Of(EngineObject asset) => Given.TryGetValue(asset, out AssetAddress? address) ? address : null;

    /// <summary>Lets an object stand for the asset at this address in the files that are written from now on.</summary>
    public T GiveTo<T>(T asset)
        where T : EngineObject
    {
        Given.AddOrUpdate(asset, this);
        return asset;
    }

    public override string ToString() => Bundle == BuiltIn.BundleName ? BuiltInPrefix + Name : $"{Bundle}/{Name}";

    internal static AssetAddress Parse(string text, string kind, string ownBundle) => text switch
    {
        _ when text.StartsWith(BuiltInPrefix, StringComparison.Ordinal) => new(BuiltIn.BundleName, text[BuiltInPrefix.Length..], kind),
        _ when text.LastIndexOf('/') is >= 0 and var slash => new(text[..slash], text[(slash + 1)..], kind),
        _ => new(ownBundle, text, kind),
    };

    internal string AsSeenFrom(string bundle) => Bundle == bundle && Bundle != BuiltIn.BundleName ? Name : ToString();
}
