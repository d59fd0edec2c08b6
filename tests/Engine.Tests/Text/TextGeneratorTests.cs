/*
 * Lays out texts and checks the vertices, lines and characters that the generator reports. Every
 * UTF-16 unit of a text owns four vertices, drawn or not, and one empty quad closes the list, so
 * the quad of unit i starts at vertex 4 * i; Quad relies on this. Most tests use Blocks, whose
 * square characters of 10 make positions easy to work out, and the others a real font. Each
 * Populate replaces the layout before it, while the preferred sizes are measured without touching
 * it.
 */
using System.Numerics;
using Engine.Text;

namespace Engine.Tests;

public sealed class TextGeneratorTests
{
    private readonly TextGenerator _generator = new();

    /// <summary>
    /// A valid pair of tags is hidden, while a tag that is unclosed, unopened, unknown or has a bad
    /// value is drawn as plain text. In the row with b and i, only the unclosed i shows. A
    /// surrogate pair is drawn once, in the quad of its first unit.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a b\nc", "#.#.#")]
    [InlineData("a\r\nb", "#..#")]
    [InlineData("中\u3000文\u200B", "#.#.")]
    [InlineData("\U00020BB7a", "#.#")]
    [InlineData("<b>a</b>", "...#....")]
    [InlineData("<i><b>a</b></i>", "......#........")]
    [InlineData("<material=x y>a</material>", "..............#...........")]
    [InlineData("<b>a", "####")]
    [InlineData("a</b>", "#####")]
    [InlineData("<u>a</u>", "########")]
    [InlineData("<b><i>a</b>", "...####....")]
    [InlineData("<size=x>a</size>", "################")]
    [InlineData("<<b>a</b><", "#...#....#")]
    public void Every_unit_owns_one_quad_and_only_characters_are_drawn(string text, string drawn)
    {
        _generator.Populate(text, new TextSettings { Font = Font.BuiltIn, Size = 20 });

        Assert.Equal(4 * text.Length + 4, _generator.Vertices.Length);
        Assert.Equal(text.Length, _generator.VisibleCount);
        // The added dot stands for the closing quad, which has no width.
        Assert.Equal(drawn + ".", string.Concat(Enumerable.Range(0, text.Length + 1).Select(i => Quad(i).Width > 0 ? '#' : '.')));
    }

    /// <summary>
    /// Blanks at a line's end do not count: "aa bb " fits into 50. A word too long for a line is
    /// split, with at least one character on each line, and a full stop may not begin a line, so it
    /// takes the ideograph before it along. No-break spaces hold their neighbours together, tags
    /// take no room, and a width of 0 means no wrapping.
    /// </summary>
    [Theory]
    [InlineData("aa bb cc", 50, "aa bb |cc")]
    [InlineData("aa    bb", 30, "aa    |bb")]
    [InlineData("abcdefg", 30, "abc|def|g")]
    [InlineData("a bcdef", 30, "a |bcd|ef")]
    [InlineData("ab", 5, "a|b")]
    [InlineData("中文中文", 30, "中文中|文")]
    [InlineData("中文中。文", 30, "中文|中。文")]
    [InlineData("中文abc", 40, "中文|abc")]
    [InlineData("a\u00A0\u00A0\u00A0b c", 30, "a\u00A0\u00A0\u00A0b |c")]
    [InlineData("abcd\u00A0e", 40, "abc|d\u00A0e")]
    [InlineData("a\r\nb\n", 0, "a\r\n|b\n|")]
    [InlineData("ab<b>cd</b>", 40, "ab<b>cd</b>")]
    public void Lines_break_alike_at_every_scale(string text, float width, string lines)
    {
        // At 1.44 and 0.3 a character is not a whole number of pixels wide; rounding must not move
        // a break.
        foreach (var scale in new[] { 1, 1.44f, 0.3f })
        {
            _generator.Populate(text, Blocks() with { Extents = new(width, 0), ScaleFactor = scale });

            // The text's length is added as a last start, so that each line can be cut out as the
            // piece up to the next start. A final line break thus yields an empty last line.
            var starts = _generator.Lines.ToArray().Select(line => line.FirstCharacter).Append(text.Length).ToArray();
            Assert.Equal(lines, string.Join('|', starts.Zip(starts.Skip(1), (from, to) => text[from..to])));
        }
    }

    [Theory]
    [InlineData(Anchor.UpperLeft, -100, 60)]
    [InlineData(Anchor.MiddleCenter, -20, 10)]
    [InlineData(Anchor.LowerRight, 60, -40)]
    public void Corners_run_clockwise_from_the_top_left_in_pixels_from_the_pivot(Anchor anchor, float left, float top)
    {
        // Scaled by 2, the area reaches from -100 to 100 and from -60 to 60 around the pivot, and
        // the text is 40 by 20. Centred, it starts at (-20, 10); at the lower right, at (60, -40).
        _generator.Populate("ab", Blocks() with { Anchor = anchor, Extents = new(100, 60), Pivot = new(0.5f), ScaleFactor = 2 });

        Vector3[] corners = [new(left, top, 0), new(left + 20, top, 0), new(left + 20, top - 20, 0), new(left, top - 20, 0)];
        Assert.Equal(corners, _generator.Vertices[..4].ToArray().Select(vertex => vertex.Position));
        Assert.Equal(top, _generator.Lines[0].Top);
        // One character more than the text has marks where the line ends, with no width.
        Assert.Equal(new TextCharacter(left + 40, 0), _generator.Characters[2]);
    }

    [Fact]
    public void Quad_tags_and_no_break_spaces_reserve_room_on_the_baseline()
    {
        _generator.Populate("a\u00A0<quad size=30 width=1.50 />b", new TextSettings { Font = Font.BuiltIn, Size = 20 });

        Assert.Equal(_generator.Characters[1].Width, Quad(1).Width, 3);
        Assert.True(Quad(1).Width > 0);
        // The tag's width is a factor of its size: 30 * 1.5 = 45. Its quad belongs to the unit of
        // the opening bracket, and b follows directly behind it.
        Assert.Equal((45, 30, -30), (MathF.Round(Quad(2).Width), Quad(2).Height, Quad(2).Y));
        Assert.Equal(_generator.Characters[2].X + 45, _generator.Characters[^2].X, 3);
    }

    [Fact]
    public void A_quad_tag_cannot_reserve_more_room_than_a_screen_has()
    {
        // 38 nines still fit into a float, but multiplied by 500 they no longer do; the width has
        // to be limited and stay finite.
        _generator.Populate($"<quad size=500 width={new string('9', 38)}/>", Blocks());

        Assert.InRange(Quad(0).Width, 500, 2000);
    }

    [Fact]
    public void Nested_tags_restore_the_outer_look_and_keep_the_texts_alpha()
    {
        // Closing a tag has to bring back what was valid outside it: c is red and 10 high again
        // after the blue b of size 20. The tags set only the hue; the alpha of 0.2, or 51 of 255,
        // stays.
        const string text = "<color=red>a<size=20><color=#00f>b</color></size>c</color>d";
        _generator.Populate(text, Blocks() with { Color = new Color(1, 1, 1, 0.2f) });

        (Color32, float) Look(string letter) => (_generator.Vertices[4 * (text.IndexOf($">{letter}") + 1)].Color, Height(letter));
        // Finds the letter by the bracket in front of it, as the letters themselves also occur
        // within the tags.
        float Height(string letter) => Quad(text.IndexOf($">{letter}") + 1).Height;
        Assert.Equal((new Color32(255, 0, 0, 51), 10), Look("a"));
        Assert.Equal((new Color32(0, 0, 255, 51), 20), Look("b"));
        Assert.Equal((new Color32(255, 0, 0, 51), 10), Look("c"));
        Assert.Equal((new Color32(255, 255, 255, 51), 10), Look("d"));
    }

    /// <summary>
    /// Lines are 10 high. Two fit into 25, which leaves the 6 units of "ab", "cd" and their breaks.
    /// The first line stays even if the height of 3 cannot hold it.
    /// </summary>
    [Theory]
    [InlineData(VerticalOverflow.Truncate, 25, 6)]
    [InlineData(VerticalOverflow.Truncate, 3, 3)]
    [InlineData(VerticalOverflow.Overflow, 3, 8)]
    public void Cut_off_lines_end_the_list_early(VerticalOverflow overflow, float height, int visible)
    {
        _generator.Populate("ab\ncd\nef", Blocks() with { Extents = new(100, height), VerticalOverflow = overflow });

        Assert.Equal((visible, 4 * visible + 4), (_generator.VisibleCount, _generator.Vertices.Length));
    }

    [Fact]
    public void Preferred_sizes_are_in_pixels_and_leave_the_layout_alone()
    {
        var settings = Blocks() with { Extents = new(30, 5), ScaleFactor = 2, LineSpacing = 1.5f };
        _generator.Populate("a", settings);

        // The widest line has five characters of 20 pixels, and the width limit of 30 is ignored.
        // The height respects it: three lines give 20 + 2 * 30 = 80, while without a limit two
        // give 50.
        Assert.Equal(100, _generator.PreferredWidth("ab cd\ne", settings));
        Assert.Equal(80, _generator.PreferredHeight("ab cd\ne", settings));
        Assert.Equal(50, _generator.PreferredHeight("ab cd\ne", settings with { Extents = default }));
        // Still the layout of "a", not of the longer text that was measured.
        Assert.Equal(1, _generator.VisibleCount);
    }

    /// <summary>
    /// At 15 the second text fills two lines, exactly 30 high; 16 would need 32. The third needs
    /// four lines of 8, also 32, and gets the smallest size although it does not fit.
    /// </summary>
    [Theory]
    [InlineData("ab", 20)]
    [InlineData("abc def", 15)]
    [InlineData("abcdefg abcdefg abcdefg abcdefg", 8)]
    public void Best_fit_takes_the_largest_size_that_fits(string text, int size)
    {
        _generator.Populate(text, Blocks() with { Extents = new(60, 30), BestFit = true, MinSize = 8, MaxSize = 20 });

        Assert.Equal(size, _generator.UsedSize);
    }

    [Fact]
    public void Align_by_geometry_centres_what_is_covered()
    {
        // The full stop covers only a small part of its advance, so centring by the advance would
        // leave the visible dot off the middle.
        _generator.Populate("。", new() { Font = Font.BuiltIn, Size = 40, Anchor = Anchor.MiddleCenter, AlignByGeometry = true });

        Assert.InRange(Quad(0).Center.Length(), 0, 0.75f);
    }

    [Theory]
    [InlineData("o’s", false)]
    [InlineData("说“今", true)]
    public void Quotation_marks_are_wide_only_among_ideographs(string text, bool isWide)
    {
        _generator.Populate(text, new TextSettings { Font = Font.BuiltIn, Size = 20 });

        Assert.Equal(isWide, _generator.Characters[1].Width > 15);
    }

    [Fact]
    public void Advances_are_known_once_laid_out_at_any_scale()
    {
        var font = Font.FromSystem("Noto Sans CJK SC", 16);
        // A glyph not yet requested in this size reports an advance of 0.
        Assert.Equal(0, font.Glyph('中', 30).Advance);

        _generator.Populate("中", new TextSettings { Font = font, Size = 30, ScaleFactor = 1.7f });
        font.Request(" ", 12);

        // Laid out at 51 pixels, yet the advance is asked for and given in the unscaled size. Size
        // 31 was never requested and stays unknown.
        Assert.Equal(30, font.Glyph('中', 30).Advance, 3);
        Assert.Equal(0, font.Glyph('中', 31).Advance);
        Assert.True(font.Glyph(' ', 12).Advance > 0);
    }

    [Fact]
    public void A_text_that_overfills_the_texture_is_laid_out_for_the_new_one()
    {
        var font = Font.FromSystem("Noto Sans CJK SC", 16);
        var text = "口" + string.Concat(Enumerable.Range(0x4E10, 40).Select(code => (char)code));
        var first = font.Texture();
        var notices = 0;
        // Uses the same generator while it is still laying out the long text. The counts below
        // show that the notice comes once and that the outer layout wins over this one.
        void UseTheGeneratorMeanwhile(Font rebuilt) => notices += _generator.Populate("a", Blocks()) && rebuilt == font ? 1 : 0;
        Font.TextureRebuilt += UseTheGeneratorMeanwhile;

        _generator.Populate(text, new TextSettings { Font = font, Size = 200 });

        // The event is static, so a handler left on it would also be called for fonts of other
        // tests.
        Font.TextureRebuilt -= UseTheGeneratorMeanwhile;
        var texture = font.Texture();
        Assert.Equal((1, text.Length), (notices, _generator.VisibleCount));
        Assert.NotSame(first, texture);
        // Lower left and upper right corner in texels. Both axes use the width, which relies on a
        // square texture. The size must equal that of the quad, one texel for each pixel.
        var (from, to) = (_generator.Vertices[3].Uv * texture.Width, _generator.Vertices[1].Uv * texture.Width);
        Assert.Equal(Quad(0).Size, to - from);
        var middle = (int)(from.Y + to.Y) / 2;
        // The first character is a hollow box: empty just outside its left edge, filled on the
        // stroke and empty in the middle. Coordinates left over from the old texture would miss
        // this pattern.
        Assert.Equal([0f, 1, 0], new[] { from.X - 1, from.X + 5, (from.X + to.X) / 2 }.Select(x => texture.GetPixel((int)x, middle).A));
    }

    /// <summary>Settings with a font in which every character is a block of 10 by 10 standing on the baseline.</summary>
    private static TextSettings Blocks() => new() { Font = BlockFont.Font };

    /// <summary>
    /// Corners run clockwise from the top left, so 3 is the lower left and 1 the upper right. A
    /// unit that is not drawn gives a width of 0.
    /// </summary>
    private Rect Quad(int unit)
    {
        var (corner, opposite) = (_generator.Vertices[4 * unit + 3].Position, _generator.Vertices[4 * unit + 1].Position);
        return new Rect(corner.X, corner.Y, opposite.X - corner.X, opposite.Y - corner.Y);
    }
}
