/*
 * Builds the gallery page for text: a marked-up paragraph, a list of faces, a fitted label and
 * three effects. The knobs for the paragraph and for best fit work partly through the boxes around
 * the labels, since the labels fill those boxes and follow their size.
 */
namespace Velquin.Content.Gallery;

/// <summary>Mark-up, wrapping, fitting and the effects of text, in both scripts.</summary>
internal static class TextPage
{
    /// <summary>
    /// The words "no tag" stand in angle brackets to show that an unknown tag is printed as it is.
    /// The line break parts the English from the Chinese.
    /// </summary>
    private const string Marked =
        "The <b>ferry</b> leaves at <color=#FFDD94>dusk</color>, <i>not before</i>. Bring <size=28><color=#8EDDB9>three</color></size> " +
        "lanterns and a <b><i><color=#F0734A>dry cloak</color></i></b>; what is <no tag> stays as it is.\n" +
        "<b>渡船</b>在<color=#FFDD94>黄昏</color>启程，<i>绝不提前</i>。请带上<size=28><color=#8EDDB9>三盏</color></size>灯笼，" +
        "和一件「干爽的斗篷」——标点不会落在行首。";

    [Page(Chapter.Engine, "Text", "Mark-up, line breaking, alignment and best fit, in English and Chinese alike.")]
    private static void Page(RectTransform page)
    {
        var box = page.Card("Mark-up", 0, 0, columns: 3).Inset("Box").Sized(760, 232);
        var text = box.Paragraph("Text", Marked).Fill(12, 8);

        var faces = page.Card("Faces", 0, 1).InColumn(spacing: 2);
        // Makes one label for each pair of serif and style, with the plain faces first. A value
        // added to FontStyle would add two rows of 27 to the column.
        foreach (var (serif, style) in from serif in new[] { false, true } from style in Enum.GetValues<FontStyle>() select (serif, style))
            faces.Label("Face", $"灯影 {style} 0123", TextStyle.Body with { Size = 18, Serif = serif }).Sized(220, 27).Style = style;

        var fit = page.Card("Best fit", 1, 1).Inset("Box").Sized(220, 220);
        // Starts at size 48, too large for this much text in the box, so the label has to shrink.
        // The dial for best fit changes the box's height, not the label.
        fit.Label("Text", "千灯照夜渡 A thousand lanterns light the crossing", TextStyle.Name with { Size = 48 }).Fill(8).Centered().Shrinking();

        var effects = page.Card("Effects", 2, 1).Block("Ground", Palette.Line).InColumn(spacing: 12, padding: 14);
        // The name serves both as the object's name and as part of the words shown.
        Text Sample(string name) => effects.Label(name, $"夜渡 {name}", TextStyle.Name with { Size = 30 }).Sized(210, 60).Centered();
        // A stroke is a property of the label itself, so its dial drives the text; outline and
        // shadow are components added beside it.
        var stroked = Sample("Stroke").Outlined(Palette.Ink, 6);
        Sample("Outline").Add<OutlineEffect>().With(effect => (effect.Color, effect.Distance) = (Palette.Wine, new Vector2(1.5f)));
        Sample("Shadow").Add<ShadowEffect>().With(effect => (effect.Color, effect.Distance) = (Palette.Ink, new Vector2(3, -3)));

        var knobs = page.Knobs();
        knobs.Pick("Anchor", Anchor.UpperLeft).Drives(label => label.Anchor, text);
        knobs.Dial("Size", 12, 40, 22).Drives(label => label.Size, text);
        knobs.Dial("Line spacing", 0.8f, 2, 1.1f).Drives(label => label.LineSpacing, text);
        // Narrows the box and not the paragraph, which fills it and breaks its lines anew.
        knobs.Dial("Width", 300, 760, 760).Drives(area => area.SizeDelta.X, box.Area());
        knobs.Flag("Read mark-up", true).Drives(label => label.RichText, text);
        knobs.Flag("Run over the foot").Drives(label => label.VerticalOverflow, text);
        knobs.Dial("Room for best fit", 60, 220, 220).Drives(area => area.SizeDelta.Y, fit.Area());
        knobs.Dial("Stroke", 0, 14, 6).Drives(label => label.StrokeWidth, stroked);
    }
}
