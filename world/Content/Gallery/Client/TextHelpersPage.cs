/*
 * Shows a name that is cut to its box and a poem set upright, each by a component added to an
 * ordinary label. The knobs feed the name and switch the upright setting off and on.
 */
namespace Velquin.Content.Gallery;

/// <summary>Components that change how a text is set.</summary>
internal static class TextHelpersPage
{
    [Page(Chapter.Client, "Text helpers", "Names that are too long end in dots, and poems run from the top down.")]
    private static void Page(RectTransform page)
    {
        // The label starts empty because its words come from the Name field below, through the
        // component's own text reference.
        var cut = page.Card("Ellipsis", 0, 0, rows: 2).Inset("Box").Sized(220, 50).Label("Name", "", TextStyle.Name).Fill(12, 0)
            .Add<EllipsisOnOverflowText>().With(ellipsis => ellipsis.DetectSizeAutomatically = true);

        // Each of the four lines holds seven characters and becomes one column when set upright.
        var poem = page.Card("Vertical", 1, 0, 2, 2).Skin("Paper", "plate-red").Sized(300, 400)
            .Label("Poem", "千灯照夜渡江去\n一影随风入画来\n潮落沙平人未定\n钟声犹在旧楼台", TextStyle.Name with { Size = 36 })
            .Sized(198, 295).Centered();
        var upright = poem.Add<VerticalText>();
        poem.LineSpacing = 1.5f;
        upright.spacing = 1.2f;

        var knobs = page.Knobs();
        knobs.Field("Name", "A name", 223).With(field => field.Content = "琥珀渡的摆渡人 the Ferryman of Amber").Drives(name => name.text!, cut);
        knobs.Flag("Upright", true).Drives(effect => effect.IsEnabled, upright);
    }
}
