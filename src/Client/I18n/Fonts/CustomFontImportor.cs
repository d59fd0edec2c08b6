/*
 * Parses an XML font description when the component is created and replaces the font's glyph table
 * with the result. Created reads the texture size, then GlyphOf turns each character element into
 * metrics and texture coordinates through the small reading helpers. A missing element or
 * attribute throws before the table is assigned, so the font then keeps its old glyphs.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Engine.Assets;
using Engine.Scene;
using Engine.Text;

/// <summary>Fills the glyph table of a picture font from its description in the XML form of bitmap fonts (".fnt").</summary>
public sealed class CustomFontImportor : Component
{
    public Font? font;
    public TextFile? textAsset;

    public override void Created()
    {
        if (font == null || textAsset == null)
        {
            Debug.LogError("请设置font和textAsset.");
            return;
        }

        using var reader = XmlReader.Create(new StringReader(textAsset.Text), new() { DtdProcessing = DtdProcessing.Prohibit });
        XElement root = XElement.Load(reader);
        Vector2 textureSize = Pair(Child(root, "common"), "scaleW", "scaleH");
        font.Glyphs = [.. Child(root, "chars").Elements().Where(glyph => glyph.HasAttributes).Select(glyph => GlyphOf(glyph, textureSize))];
        Debug.Log("生成成功.");
    }

    // The description measures downwards, from the top of the texture and of the line; the engine upwards.
    private static GlyphInfo GlyphOf(XElement glyph, Vector2 textureSize)
    {
        Vector2 place = Pair(glyph, "x", "y"), size = Pair(glyph, "width", "height"), offset = Pair(glyph, "xoffset", "yoffset");
        // In a 256 by 256 texture, a glyph at x 64, y 32, 32 wide and 64 high gets low = (64, 256
        // - 32 - 64) / 256 = (0.25, 0.625) and high = (0.375, 0.875).
        Vector2 low = new Vector2(place.X, textureSize.Y - place.Y - size.Y) / textureSize, high = low + size / textureSize;
        return new GlyphInfo
        {
            Index = (int)Number(glyph, "id"),
            Advance = Number(glyph, "xadvance"),
            MinX = offset.X,
            MaxX = offset.X + size.X,
            MinY = -offset.Y - size.Y,
            MaxY = -offset.Y,
            UvBottomLeft = low,
            UvBottomRight = low with { X = high.X },
            UvTopLeft = low with { Y = high.Y },
            UvTopRight = high,
        };
    }

    private static XElement Child(XElement parent, string name) => parent.Element(name) ?? throw Lacks(parent, name);

    private static Vector2 Pair(XElement element, string x, string y) => new(Number(element, x), Number(element, y));

    /// <summary>
    /// The cast reads the number independently of the system's culture and yields null only for a
    /// missing attribute; malformed text throws a FormatException.
    /// </summary>
    private static float Number(XElement element, string name) => (float?)element.Attribute(name) ?? throw Lacks(element, name);

    private static XmlException Lacks(XElement element, string name) => new($"<{element.Name}> lacks \"{name}\".");
}
