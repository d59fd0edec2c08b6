/*
 * Builds a gallery page with two texts that carry mark-up: RichText with icons and underlined
 * links, NewEmojiText with faces and numbered links. Icon, Link and Face write the mark-up, so the
 * sentences in Page stay readable. Both texts then share one layout and the same two dials, which
 * shows how they wrap at other widths and sizes. A field passes typed text to the demo.
 */
namespace Velquin.Content.Gallery;

/// <summary>The two texts with a mark-up of their own.</summary>
internal static class RichTextPage
{
    /// <summary>
    /// Both the width the texts start with and the upper end of the dial, so they can be narrowed
    /// but not widened past it.
    /// </summary>
    private const float Width = 760;

    private static readonly TextStyle Reading = TextStyle.Body with { Size = 24 };

    [Page(Chapter.Client, "Rich text", "Icons, underlines, faces and links keep their places however the lines wrap. Click the links.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<RichTextDemo>();
        demo.Rich = page.Card("Icons and underlines", 0, 0, columns: 3).Add<ClipMask>().Paragraph<RichText>("Text",
            $"The keeper asks {Icon("coin")}300 and one {Icon("peach")} for the crossing. "
            + $"{Link("Pay him now, before the last lantern of the evening has been taken down", "pay")}, or {Link("walk", "walk")}.\n"
            + $"渡河需要{Icon("coin")}三百文和一只{Icon("peach")}蟠桃。{Link("趁最后一盏灯笼还没有摘下来，现在就付给掌灯人", "pay")}。", Reading);

        // Sprites 1 to 12 are loaded here and the next line writes tags for the same numbers; keep
        // the two ranges equal.
        demo.Faces = [.. Enumerable.Range(1, 12).Select(Sprites.Face)];
        string faces = string.Concat(Enumerable.Range(1, 12).Select(number => Face(number, 56)));
        demo.Emoji = page.Card("Faces and links", 0, 1, columns: 3).Add<ClipMask>().Paragraph<NewEmojiText>("Text",
            $"{faces}\n[1#Jin Yu] found a peach {Face(10, 30)} and [2#the tiger of the hills] found her {Face(9, 30)}\n"
            + $"[1#烬羽]捡到一只蟠桃{Face(2, 30)}，可惜[2#西山的老虎]也看见了{Face(3, 30)}", Reading);

        // One array serves the layout loop and both dials, so that the two texts stay alike.
        Text[] texts = [demo.Rich, demo.Emoji];
        foreach (Text text in texts)
            text.At(8, 4, Width, 230).Hinged(Anchor.UpperLeft).Solid().LineSpacing = 1.25f;

        var knobs = page.Knobs();
        knobs.Dial("Width", 320, Width, Width).Drives(text => text.RectTransform.SizeDelta.X, texts);
        knobs.Dial("Size", 14, 28, Reading.Size).Drives(text => text.Size, texts);
        demo.Field = knobs.Field("Own", "Try [1#Lan]", PageKit.KnobWidth);
        demo.Field.Edited.AddAuthored(new AuthoredListener(demo, nameof(demo.ShowTyped), []));
    }

    private static string Icon(string id) => $"<icon name={Sprites.IconPath(id)} w=2.8 h=2.8 n=icon p={id}/>";

    /// <summary>
    /// The colour is written twice, once for the line and once for the words, and the two must be
    /// changed together. The choice is put in without quotes, and the ones used here are single
    /// words.
    /// </summary>
    private static string Link(string words, string choice) =>
        $"<material=underline c=#8EDDB9 h=1.5 n=choice p={choice}><color=#8EDDB9>{words}</color></material>";

    /// <summary>
    /// Face(10, 30) gives [0x02|30=face-10]: the size comes before the number, the reverse of the
    /// parameters.
    /// </summary>
    private static string Face(int number, int size) => $"[0x02|{size}=face-{number}]";
}
