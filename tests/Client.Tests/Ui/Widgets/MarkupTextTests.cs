/*
 * Checks where two mark-up texts put their links, underlines and pictures: RichText with tags in
 * angle brackets and NewEmojiText with square brackets. Written places a text and steps it twice,
 * so that lines, mesh and child images exist before a test reads them; ClickGlyphs then clicks on
 * characters through the mesh. Clicks gather in _clicks in their order. Lines from DrawGenerator
 * are in scaled pixels and are divided by the canvas scale before they are compared with local
 * positions.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

namespace Client.Tests;

/// <summary>The rich text and the emoji text, 300 wide at size 30.</summary>
public sealed class MarkupTextTests : WidgetTest
{
    private const string English = "the lamps along the river are lit", Chinese = "河边的灯笼一盏接着一盏全都点亮了";

    private readonly List<string> _clicks = [];

    [Theory]
    [InlineData(English, 1)]
    [InlineData(English, 1.75f)]
    [InlineData(Chinese, 0.4f)]
    public void A_wrapped_link_is_hit_and_underlined_on_each_of_its_lines_and_nowhere_else(string words, float scale)
    {
        Canvas.ScaleFactor = scale;
        var rich = Written<RichText>($"WW <material=underline c=#FF0000 h=2 n=open p=7>{words}</material>");
        rich.SetListener((name, parameter) => _clicks.Add(name + parameter));
        // Mesh quads are counted by position in Content, tags included. The three clicks meet the
        // first W, which raises nothing, then the first and the last letter of the link;
        // LastIndexOf finds the closing tag.
        ClickGlyphs(rich, 0, rich.Content.IndexOf(words, StringComparison.Ordinal), rich.Content.LastIndexOf('<') - 1);

        Image[] bars = rich.GetAllBelow<Image>();
        Assert.Equal(rich.DrawGenerator.Lines.Length, bars.Length);
        Assert.True(bars.Length > 1);
        foreach ((int line, Image bar) in bars.Index())
        {
            // The bar is at least one screen pixel high: at scale 0.4 a height of 2 would be 0.8
            // pixels, so it becomes 1 / 0.4 = 2.5.
            Assert.Equal((new Color(1, 0, 0, 1), Math.Max(2, 1 / scale)), (bar.Color, bar.RectTransform.Rect.Height));
            Assert.InRange(rich.DrawGenerator.Lines[line].Baseline / scale - bar.Transform.LocalPosition.Y, 0, 10);
        }

        // Both texts lie in the same place, so the first must be gone before the second is
        // clicked.
        rich.Owner.Active = false;
        var emoji = Written<NewEmojiText>($"WW [7#{words}]");
        emoji.HyperLinkClick = _clicks.Add;
        emoji.OutHyperLinkClick = () => _clicks.Add("beside");
        // Here the mark-up is not in the mesh: WW and the blank take 0 to 2, and the link runs
        // from 3 to 2 + words.Length.
        ClickGlyphs(emoji, 0, 3, 2 + words.Length);

        Assert.Equal(["open7", "open7", "beside", words, words], _clicks);
        // Four vertices for each shown character, and four more for the underline of each line.
        Assert.Equal(4 * (3 + words.Length + emoji.DrawGenerator.Lines.Length), emoji.Paint.Vertices.Length);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2.5f)]
    public void A_picture_that_does_not_fit_its_line_begins_the_next(float scale)
    {
        Canvas.ScaleFactor = scale;
        var rich = Written<RichText>("一二三四五六七八九<icon name=a w=3 h=2 n=look/>");
        rich.SetListener((name, _) => _clicks.Add(name));
        RectTransform icon = rich.GetAllBelow<Image>(inactive: true).Single().RectTransform;
        // Width 3 and height 2 count in halves of the text size, which gives 45 by 30. Nine
        // characters take 270 of the 300, so 30 are left and the icon has to wrap. It is placed by
        // its centre, 22.5 from the left edge.
        Assert.Equal(new Vector2(45, 30), icon.Rect.Size);
        Assert.Equal(-150 + 22.5f, icon.LocalPosition.X, 0.5f);
        Assert.Equal(rich.DrawGenerator.Lines[1].Baseline / scale + 7.5f, icon.LocalPosition.Y, 0.5f);
        Mouse("click", icon.Position.X, icon.Position.Y);

        var emoji = Written<NewEmojiText>("一二三四五六七八九[0x02|48|32#more=face_5]");
        emoji.HyperLinkClick = _clicks.Add;
        RectTransform picture = emoji.GetAllBelow<Image>().Single().RectTransform;
        Assert.Equal(new Vector2(48, 32), picture.Rect.Size);
        Assert.Equal(-150, picture.LocalPosition.X, 0.5f);
        Assert.Equal(emoji.DrawGenerator.Lines[1].Baseline / scale - 9, picture.LocalPosition.Y, 0.5f);
        // This picture is placed by its left edge, so the click goes 5 inwards to land on it.
        Mouse("click", picture.Position.X + 5, picture.Position.Y + 5);

        Assert.Equal(["look", "more"], _clicks);
    }

    [Theory]
    [InlineData("<icon name=a/>")]
    [InlineData("<icon name=a w=2 h=2/>")]
    [InlineData("<icon name=a/> lamps")]
    public void An_icon_inside_an_underlined_link_is_part_of_it(string linked)
    {
        var rich = Written<RichText>($"<material=underline n=open p=7>{linked}</material>");
        rich.SetListener((name, parameter) => _clicks.Add(name + parameter));
        Transform icon = rich.GetAllBelow<Image>(inactive: true)[0].Transform;

        Mouse("click", icon.Position.X, icon.Position.Y);

        Assert.Equal(["open7"], _clicks);
    }

    /// <summary>
    /// The cases have no known form, lack the equals sign, or give a size of 0, 1025 or more than
    /// 32 bits can hold; [7#ABCDEF] has the shape of a link but is not taken as one. Staying as it
    /// is means that all characters are drawn and no child image is made.
    /// </summary>
    [Theory]
    [InlineData("[smile]")]
    [InlineData("[7#ABCDEF]")]
    [InlineData("[0x02|40]")]
    [InlineData("[0x02|0=a]")]
    [InlineData("[0x02|1025=a]")]
    [InlineData("[0x02|99999999999=a]")]
    public void A_bracket_that_is_no_link_and_no_sound_picture_stays_as_it_is(string bracket)
    {
        var emoji = Written<NewEmojiText>(bracket);
        Assert.Equal((bracket.Length, 0), (emoji.DrawGenerator.VisibleCount, emoji.Transform.ChildCount));
    }

    [Fact]
    public void Escaped_words_are_as_wide_as_in_a_text_that_reads_no_mark_up()
    {
        const string Words = "[7#Tom][0x02=a]<size=90>big</size>";
        var plain = Written<Text>(Words);
        plain.RichText = false;
        var emoji = Written<NewEmojiText>(NewEmojiText.Escape(Words));
        emoji.HorizontalOverflow = HorizontalOverflow.Overflow;

        // A tag taken as mark-up would vanish from the width, and size=90 would widen the word
        // big, so equal widths show that the escaping held.
        Assert.Equal(plain.PreferredWidth, emoji.PreferredWidth);
    }

    [Fact]
    public void A_picture_whose_image_was_destroyed_comes_back_with_the_next_text()
    {
        var emoji = Written<NewEmojiText>("[0x02=a]");
        EngineObject.DestroyNow(emoji.Transform.Child(0).Owner);

        emoji.Content = "[0x02=b]";
        Step(2);

        Assert.Equal(Vector3.One, Assert.Single(emoji.GetAllBelow<Image>()).Transform.LocalScale);
    }

    [Theory]
    [InlineData(false, "<icon name=a/> <material=underline>lamps</material>")]
    [InlineData(true, "[0x02=a]")]
    public void A_copy_that_gets_other_words_shows_no_picture_of_the_old_ones(bool isEmoji, string pictured)
    {
        Text original = isEmoji ? Written<NewEmojiText>(pictured) : Written<RichText>(pictured);

        Text copy = EngineObject.Copy(original, Canvas.Transform);
        copy.Content = "none";
        Step(2);

        // A copy takes the child images along. Hidden means a scale of zero here, and a copy with
        // no images left passes too.
        Assert.All(copy.GetAllBelow<Image>(), picture => Assert.Equal(Vector3.Zero, picture.Transform.LocalScale));
    }

    /// <summary>
    /// An ideograph is 30 wide and w=3 is 45. Case one needs 270 + 45 = 315 and breaks. In case two
    /// the last icon ends at 270, and the words after it may run over the edge. In case three the
    /// second line would reach 45 + 240 + 45 = 330 and breaks again. Case four has icons of 240,
    /// one to a line.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六七八九<icon name=a w=3/>", 2)]
    [InlineData("一二三<icon name=a w=3/>四五六<icon name=a w=3/>七八九十一二", 1)]
    [InlineData("一二三四五六七八九<icon name=a w=3/>一二三四五六七八<icon name=b w=3/>", 3)]
    [InlineData("<icon name=a w=16/><icon name=b w=16/>", 2)]
    public void Where_lines_do_not_wrap_a_picture_beyond_the_edge_begins_the_next(string content, int lines)
    {
        var rich = Written<RichText>(content);
        rich.HorizontalOverflow = HorizontalOverflow.Overflow;
        Step(2);

        RectTransform last = rich.GetAllBelow<Image>(inactive: true)[^1].RectTransform;
        Assert.Equal(lines, rich.DrawGenerator.Lines.Length);
        Assert.Equal(rich.DrawGenerator.Lines[^1].Baseline + 7.5f, last.LocalPosition.Y, 0.5f);
        Assert.True(last.LocalPosition.X + last.Rect.XMax <= 150);
        Assert.Equal(rich.DrawGenerator.Lines[^1].Top - rich.DrawGenerator.Lines[^1].Height, 100 - rich.PreferredHeight, 1f);
    }

    [Fact]
    public void The_pool_outlives_a_text_and_leaves_other_children_alone()
    {
        var first = Written<RichText>("<icon name=a/><icon name=b/>");
        var badge = Put<Image>(parent: first);
        first.Content = "none";
        Step(2);
        Assert.Equal([badge], first.GetAllBelow<Image>());

        EngineObject.DestroyNow(first.Owner);
        Assert.Equal(3, Written<RichText>("<icon name=a/><icon name=b/><icon name=c/>").Transform.ChildCount);
    }

    [Fact]
    public void Hostile_mark_up_raises_nothing_and_leaves_other_texts_as_they_were()
    {
        string[] pieces =
        [
            "<icon name=", "<icon name=a w=1e9 h=-4/>", "<icon name=a w=NaN n=x/>", "/>", ">", "<", "<material=underline", " h=1e30>",
            "<material=underline n=a>", "</material>", "<size=99999>", "</size>", "<b>", "<color=#", "</color>",
            "<quad size=1e9 width=999999 />", "[", "]", "[7#", "[0x02|1024|1=a]", "[0x02|1|1024#u=a]", "[0x02|4294967296=",
            "|", "#", "=", "\uD83D", "\uDE00", "\r", "\n", " ", "灯", "w",
        ];
        // The fixed seed gives the same mixtures in each run. Both sequences below are lazy and
        // are walked once, in the loop; a second walk would draw other mixtures.
        var chance = new Random(1);
        IEnumerable<string> floods = pieces.Select(piece => string.Concat(Enumerable.Repeat(piece, 10_000 / piece.Length)));
        IEnumerable<string> mixtures = Enumerable.Range(0, 200).Select(_ => string.Concat(chance.GetItems(pieces, chance.Next(40))));
        var bystander = Written<NewEmojiText>("[7#Tom] [0x02=a]");
        Vector3[] before = [.. bystander.Paint.Vertices.ToArray().Select(vertex => vertex.Position)];
        Text[] victims = [Written<RichText>(""), Written<RichText>(""), Written<NewEmojiText>("")];
        victims[0].HorizontalOverflow = HorizontalOverflow.Overflow;

        foreach (string text in floods.Concat(mixtures))
        {
            Array.ForEach(victims, victim => victim.Content = text);
            Step(2);
            Assert.All(victims, victim => Assert.True(float.IsFinite(victim.PreferredHeight)));
        }

        Array.ForEach(victims, victim => EngineObject.DestroyNow(victim.Owner));
        // Forces a new mesh; otherwise the comparison could look at the one built before the other
        // texts ran.
        bystander.MarkVertices();
        Step(2);
        Assert.Equal(before, bystander.Paint.Vertices.ToArray().Select(vertex => vertex.Position));
    }

    private static void ClickGlyphs(Text text, params int[] units)
    {
        foreach (int unit in units)
        {
            // Corners 0 and 2 of a quad are opposite, so their mean is its middle; unit 3 uses
            // vertices 12 and 14.
            Vector3 middle = (text.Paint.Vertices[4 * unit].Position + text.Paint.Vertices[4 * unit + 2].Position) / 2;
            Vector3 point = text.Transform.PointToWorld(middle);
            Mouse("click", point.X, point.Y);
        }
    }

    private T Written<T>(string content) where T : Text
    {
        var text = Put<T>(width: 300, height: 200);
        text.Size = 30;
        text.VerticalOverflow = VerticalOverflow.Overflow;
        text.Content = content;
        Step(2);
        return text;
    }
}
