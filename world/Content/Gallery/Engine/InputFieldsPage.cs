/*
 * Lays out fields with different limits and kinds, a large one for several lines, and a card that
 * reports on input. InputFieldsDemo gets the two report texts; the fields themselves are set up
 * here and need nothing from it.
 */
namespace Velquin.Content.Gallery;

/// <summary>Fields of every kind, and what the input method is doing.</summary>
internal static class InputFieldsPage
{
    [Page(Chapter.Engine, "Input fields", "Type, select, copy and paste. Switch your input method on: what it composes is shown in place.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<InputFieldsDemo>();
        var line = page.Card("One line", 0, 0, columns: 2);
        line.Field("Any", "Anything at all 请输入", 480).At(12, 12);
        line.Field("Short", "Eight characters at most", 480).At(12, 80).CharacterLimit = 8;
        line.Field("Plain", "Emoji are dropped here", 480).At(12, 148).Add<DisableInputEmoji>();

        var kinds = page.Card("Kinds", 2, 0);
        // The first kind is skipped, and Index counts after that, so the first field shown still
        // stands at 12 and the next at 80.
        foreach (var (i, kind) in Enum.GetValues<InputKind>().Skip(1).Index())
            kinds.Field($"{kind}", $"{kind}", 212).At(12, 12 + i * 68).Kind = kind;

        var letter = page.Card("Several lines", 0, 1, columns: 3).Field("Letter", "", 752, 216).On(Anchor.MiddleCenter);
        letter.Label!.Aligned(Anchor.UpperLeft).Fill(14, 10).HorizontalOverflow = HorizontalOverflow.Wrap;
        // Set before Content, which has a line break in it.
        letter.MultiLine = true;
        letter.Content = "月落乌啼，灯火满江。\nA double click takes a word; Shift and the arrows select; Control jumps by words.";

        var events = page.Card("What happens", 3, 0, rows: 2);
        demo.Composition = events.Label("Composition", "", TextStyle.Strong with { Color = Palette.Mint }).At(6, 0, 223, 26).Shrinking();
        demo.Events = events.Paragraph("Events", "Click into a field.", TextStyle.Muted).Fill(6, 34, 6, 0);
        demo.Events.VerticalOverflow = VerticalOverflow.Truncate;
        // Typed text may hold angle brackets; without rich text they are shown as they are and not
        // read as mark-up.
        demo.Events.RichText = false;
        demo.Composition.RichText = false;
    }
}
