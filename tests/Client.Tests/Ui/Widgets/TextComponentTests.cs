/*
 * Checks the text components by what they finally draw or hold: vertices, shortened content,
 * stacked layers and typed input. Sizes and places come from the 100 by 100 default rectangle or
 * are set by the test. Expected widths are measured with the label itself where possible, so they
 * do not depend on the font.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Text;
using Engine.UI;

namespace Client.Tests;

public sealed class TextComponentTests : WidgetTest
{
    [Fact]
    public void Texts_that_share_the_generator_draw_as_plain_ones_even_while_the_font_grows()
    {
        Font font = Font.FromSystem(["Noto Sans CJK SC"], 16);
        Texture before = font.Texture();
        // Sizes from 60 to 160 with a stroke ask for more glyphs than the font's texture has room
        // for, so it grows while the labels are being drawn.
        var pairs = Enumerable.Range(0, 6).Select(i => (Shared: Label<OText>(i), Plain: Label<Text>(i))).ToList();

        Step();

        // Without this growth the comparison below would not cover the case it is meant for.
        Assert.NotSame(before, font.Texture());
        Assert.All(pairs, pair => Assert.Equal(pair.Plain.Paint.Vertices.ToArray(), pair.Shared.Paint.Vertices.ToArray()));

        T Label<T>(int number) where T : Text
        {
            T label = Put<T>(0, 0, 2000, 2000);
            (label.Font, label.Size, label.StrokeWidth) = (font, 60 + 20 * number, 4);
            label.Content = "The quick brown fox jumps over the lazy dog"[number..];
            return label;
        }
    }

    [Fact]
    public void A_vertical_text_stands_in_columns_from_the_right()
    {
        var text = Put<OText>();
        (text.Content, text.Size) = ("A\nBC", 20);
        text.Owner.Add<VerticalText>().spacing = 1.5f;

        Step();

        // The newline is character 1 and has its own four vertices, so B is 2 and C is 3. Columns
        // are 20 wide and start at the right edge, 50, which gives centres of 40 and 20. Rows are
        // 20 * 1.5 = 30 apart, from 40 to 10.
        Assert.Equal([new(40, 40), new(20, 40), new(20, 10)], new[] { CenterOf(0), CenterOf(2), CenterOf(3) });

        // Vertices 0 and 2 of a character are opposite corners, so half their sum is its centre.
        Vector2 CenterOf(int character) =>
            Vector2.Round((text.Paint.Vertices[4 * character].Position + text.Paint.Vertices[4 * character + 2].Position).AsVector2() / 2);
    }

    /// <summary>
    /// The width is that of the third argument. A text that just fits stays whole; otherwise
    /// letters give way to two dots, so six letters in the width of "mmmmm." become "mmmm..". Where
    /// even the dots do not fit, nothing is left.
    /// </summary>
    [Theory]
    [InlineData("mmmmmm", 1, "mmmmmm", "mmmmmm")]
    [InlineData("mmmmmm", 1, "mmmmm.", "mmmm..")]
    [InlineData("m", 700, "mmm..", "mmm..")]
    [InlineData("mmm", 1, ".", "")]
    public void An_ellipsis_ends_what_is_too_wide(string piece, int times, string asWideAs, string shown)
    {
        var label = Put<OText>();
        label.Content = asWideAs;
        var ellipsis = label.Owner.Add<EllipsisOnOverflowText>();
        ellipsis.MaxWidth = label.PreferredWidth;

        ellipsis.text = string.Concat(Enumerable.Repeat(piece, times));

        Assert.Equal(shown, label.Content);
    }

    [Fact]
    public void An_ellipsis_follows_a_stretched_rectangle_and_never_splits_a_character()
    {
        var box = Put<OImage>();
        // The label's anchors span the box and it adds no size of its own, so only the box is
        // resized below.
        var label = Put<OText>(parent: box);
        (label.RectTransform.AnchorMax, label.RectTransform.SizeDelta) = (Vector2.One, Vector2.Zero);
        // The second character takes two chars in a string, so a cut at any char could leave half
        // of it.
        string full = string.Concat(Enumerable.Repeat("m\U00020BB7", 5));
        label.Owner.Add<EllipsisOnOverflowText>().text = full;

        for (int width = 30; width < 400 && label.Content != full; width += 3)
        {
            box.RectTransform.SizeDelta = new Vector2(width, 30);
            Step();
            // Looks at the last char before the dots. Only dots, or nothing, would throw here, so
            // the smallest width must hold a character.
            Assert.False(char.IsHighSurrogate(label.Content.TrimEnd('.')[^1]));
        }

        Assert.Equal(full, label.Content);
    }

    [Fact]
    public void A_plump_text_stacks_its_translated_layers()
    {
        Translate("Win = Victory");
        var box = Put<OImage>();
        OText[] layers = [Put<OText>(parent: box), Put<OText>(parent: box), Put<OText>(parent: box)];
        box.Owner.Active = false;
        var plump = box.Owner.Add<PlumpText>();
        (plump.key, plump.fontSize) = ("Win", 65);

        // Called while the box is still off, so the layers must be arranged without having been
        // active.
        plump.Arrange();
        box.Owner.Active = true;

        // The first child lies lowest and the last one in place. The offsets belong to the size 65
        // set above.
        Assert.Equal([-12, -5, 0], layers.Select(layer => MathF.Round(layer.RectTransform.AnchoredPosition.Y, 3)));
        Assert.All(layers, layer => Assert.Equal(("Victory", 65), (layer.Content, layer.Size)));
    }

    [Fact]
    public void Typed_symbols_are_dropped()
    {
        var field = Put<OImage>().Owner.Add<InputField>();
        field.Label = Put<OText>(parent: field);
        field.Owner.Add<DisableInputEmoji>();
        Mouse("click");

        // Letter and symbol arrive in one piece of input, so only the symbol may go. The plain "c"
        // shows that typing still works after that.
        foreach (string typed in (string[])["a\u2600", "b\u27FF", "c"])
        {
            InputFeed.Text(typed);
            Step();
        }

        Assert.Equal("abc", field.Content);
    }
}
