using Engine.Assets;

/// <summary>A bundle of the engine inside a zip. Whoever looks it up unloads it.</summary>
public sealed class I18NResAssetBundle : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) => loader.As<Bundle>();
}
