using Engine;
using Engine.Scene;

/// <summary>Shows the one sprite that its template names, through the <see cref="DynamicAtlasImage"/> beside it.</summary>
public sealed class DynamicAtlasImageNonMutable : Component
{
    [Authored("_bundleName")]
    public string? BundleName { get; set; }

    [Authored("_spriteName")]
    public string? SpriteName { get; set; }

    public override void Enabled() => this.Get<DynamicAtlasImage>()?.ResetDynamicSprite(BundleName, SpriteName, true);
}
