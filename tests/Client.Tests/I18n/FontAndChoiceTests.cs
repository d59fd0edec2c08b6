/*
 * Checks the import of bitmap fonts, the notice sent to labels when font textures change, and the
 * developers' language selector. These components act when their scene object becomes active, so
 * the tests attach and fill them while it is inactive and then switch it on.
 */
using System.Numerics;
using System.Text;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

namespace Client.Tests;

public sealed class FontAndChoiceTests : ClientTest
{
    private const string Description = """
        <font><common scaleW="128" scaleH="256"/>
        <chars><!-- digits --><char id="49" x="32" y="0" width="16" height="32" xoffset="1" yoffset="2" xadvance="18"/></chars></font>
        """;

    [Fact]
    public void A_bitmap_fonts_description_becomes_its_glyph_table()
    {
        // The description measures from the top, the glyph from the bottom: on a 128 by 256
        // texture, x runs from 32/128 = 0.25 to 48/128 = 0.375 and y from 1 - 32/256 = 0.875 to 1.
        // Likewise MinY is -2 - 32 = -34.
        GlyphInfo glyph = Assert.Single(Import(Description).Glyphs);

        Assert.Equal((49, 18f, 1f, 17f, -34f, -2f), (glyph.Index, glyph.Advance, glyph.MinX, glyph.MaxX, glyph.MinY, glyph.MaxY));
        Assert.Equal((new Vector2(0.25f, 0.875f), new Vector2(0.375f, 1)), (glyph.UvBottomLeft, glyph.UvTopRight));
    }

    [Fact]
    public void A_description_with_a_document_type_is_refused()
    {
        Assert.Empty(Import("""<!DOCTYPE font [<!ENTITY a "b">]>""" + Description).Glyphs);
        ExpectError("DTD");
    }

    /// <summary>
    /// Two changes in one frame must reach the label as a single notice, and the further frames
    /// must not repeat it.
    /// </summary>
    [Fact]
    public void Several_rebuilt_font_textures_cause_one_pass()
    {
        Make<FontTextureRebuilt>();
        var label = Make<CountingText>();
        Font other = Font.FromSystem("any", 16);

        other.Fallbacks = [];
        other.Fallbacks = [];
        Step(3);

        Assert.Equal(1, label.Notices);
    }

    [Fact]
    public void The_developers_selector_shows_the_current_language_and_stores_another()
    {
        Dropdown dropdown = Make<Dropdown>();
        dropdown.Owner.Active = false;
        dropdown.Owner.Add<LanguageSelector>().languageDrop = dropdown;
        dropdown.Owner.Active = true;
        // The current language is shown but not stored; it is choosing an option that writes the
        // preference.
        Assert.Equal(("Chinese", ""), (dropdown.Options[dropdown.Index], Preferences.Get(PrefsKeys.Language, "")));

        dropdown.Index = 1;

        Assert.Equal("English", Preferences.Get(PrefsKeys.Language, ""));
    }

    /// <summary>
    /// Starts from a font without glyphs, so a refused description leaves the table empty.
    /// </summary>
    private static Font Import(string description)
    {
        var holder = new SceneObject { Active = false };
        CustomFontImportor importer = holder.Add<CustomFontImportor>();
        (importer.font, importer.textAsset) = (Font.FromGlyphs("digits", null, [], 32), new TextFile(Encoding.UTF8.GetBytes(description)));
        holder.Active = true;
        return importer.font;
    }

    private sealed class CountingText : Text
    {
        public int Notices { get; private set; }

        public override void FontTextureChanged() => Notices++;
    }
}
