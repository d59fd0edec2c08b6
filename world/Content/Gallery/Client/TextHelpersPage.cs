namespace Velquin.Content.Gallery;

/// <summary>Components that change how a text is set.</summary>
internal static class TextHelpersPage
{
    [Page(Chapter.Client, "Text helpers", "Names that are too long end in dots, and couplets run from the top down.")]
    private static void Page(RectTransform page)
    {
        var cut = page.Card("Ellipsis", 0, 0, 2, 2).Well("Box").Sized(300, 50).Label("Name", "", TextStyle.Name).Fill(12, 0)
            .Add<EllipsisOnOverflowText>().With(ellipsis => ellipsis.DetectSizeAutomatically = true);

        var couplet = page.Card("Vertical", 2, 0, rows: 2).Skin("Paper", "plate-red").Sized(160, 380)
            .Label("Couplet", "千灯照夜渡江去\n一影随风入画来", TextStyle.Name with { Size = 36 }).Sized(90, 300);
        var upright = couplet.Add<VerticalText>();
        couplet.LineSpacing = 1.5f;
        upright.spacing = 1.2f;

        var knobs = page.Knobs();
        knobs.Field("Name", "A name", 223).With(field => field.Content = "琥珀渡的摆渡人 the Ferryman of Amber").Drives(name => name.text!, cut);
        knobs.Flag("Upright", true).Drives(effect => effect.IsEnabled, upright);
    }
}
