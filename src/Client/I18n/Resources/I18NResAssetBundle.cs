using Engine;
using Engine.Assets;

/// <summary>A bundle of the engine inside a zip. Whoever looks it up unloads it.</summary>
public sealed class I18NResAssetBundle : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) =>
        Bundle.FromBytes(loader.Bytes, (ResBundle as I18NResourceBundleBase)?.Origin ?? Origin.Unknown, $"{Name} of a localisation bundle");
}
