/*
 * Builds a font from an asset's bytes or settings, then attaches its fallback fonts.
 */
using Engine.Assets;

namespace Engine.Text;

/// <summary>Makes fonts of their <see cref="FontSettings"/> and files.</summary>
internal sealed class FontKind() : AssetKind("font", typeof(Font), ".ttf", ".otf")
{
    public override EngineObject Create(AssetFile file, object decoded)
    {
        var settings = file.ReadSettings<FontSettings>();
        var (name, size) = (file.AssetName, settings.DefaultSize);
        // The first match wins: file bytes beat a texture, and a texture beats families. An empty
        // file falls through to the settings.
        Font font = settings switch
        {
            _ when decoded is byte[] { Length: > 0 } bytes =>
                Font.FromFile(name, bytes, size) ?? throw new InvalidDataException("it is no TTF or OTF font"),
            { Texture: not null } => Font.FromGlyphs(name, settings.Texture, settings.Glyphs ?? [], size),
            { Families.Length: > 0 } => Font.FromSystem(settings.Families, size),
            _ => throw new InvalidDataException("it has no file, no family and no texture"),
        };
        // OfType skips null entries; a null or empty array leaves the font's own fallbacks
        // untouched.
        if (settings.Fallbacks is { Length: > 0 })
            font.Fallbacks = [.. settings.Fallbacks.OfType<Font>()];
        return font;
    }
}
