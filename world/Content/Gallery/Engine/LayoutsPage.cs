/*
 * Builds the gallery page for layout groups. Page fills a row, a column and a grid with plates
 * through Filled, keeps the layout component that each group carries, and binds the knobs to those
 * components. A lone plate, whose words can be typed in, shows a box that follows its text.
 */
namespace Velquin.Content.Gallery;

/// <summary>Rows, columns, grids, and boxes that follow their content.</summary>
internal static class LayoutsPage
{
    private static readonly string[] Icons = ["sabre", "helm", "boots", "gourd", "rune", "book", "peach", "key", "dice", "potion"];

    [Page(Chapter.Engine, "Layouts", "Groups place their children, and do it again whenever one comes, goes or changes its size.")]
    private static void Page(RectTransform page)
    {
        var row = Filled(page.Card("Row", 0, 0, columns: 2).Inset("Row").InRow(padding: 10), 5).Get<StackLayout>()!;
        var column = Filled(page.Card("Column", 2, 0, rows: 2).Inset("Column").InColumn(padding: 10), 5).Get<StackLayout>()!;
        var grid = Filled(page.Card("Grid", 0, 1).Inset("Grid").InGrid(48, 48, padding: 10), 10).Get<GridLayout>()!;
        var fitted = page.Card("Fit to content", 1, 1);
        var tip = fitted.Tip("Tip", "").Find<Text>("Label");
        fitted.Note("The plate is as wide as its text.");

        LayoutGroup[] groups = [row, column, grid];
        var knobs = page.Knobs();
        knobs.Pick("Alignment", Anchor.MiddleCenter).Drives(group => group.ChildAlignment, groups);
        // Stacks have one number for spacing and the grid has two, so the dial needs three
        // bindings to move all three groups together.
        knobs.Dial("Spacing", 0, 24, 6).Drives(stack => stack.Spacing, row, column)
            .Drives(cells => cells.Spacing.X, grid).Drives(cells => cells.Spacing.Y, grid);
        knobs.Dial("Padding at the left", 0, 60, 10).Drives(group => group.Padding.Left, groups);
        // Filled names its plates by index, so "1" is the second plate of each group; this lookup
        // depends on that naming.
        knobs.Flag("Second child", true).Drives(child => child.Owner.Active, [.. groups.Select(group => group.Transform.FindChild("1")!)]);
        knobs.Flag("Expand width").Drives(stack => stack.ExpandWidth, row, column);
        knobs.Flag("Expand height").Drives(stack => stack.ExpandHeight, row, column);
        knobs.Field("Words", "Words for the plate", 223).With(field => (field.Content, field.CharacterLimit) = ("Type here", 16))
            .Drives(label => label.Content, tip);
    }

    private static Image Filled(Image group, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // Sizes cycle through 56, 70 and 84, which gives alignment and expansion unequal
            // children to work on. Icons has ten entries, so count must not exceed ten.
            float size = 56 + i % 3 * 14;
            group.Skin($"{i}", "plate").Sized(size, size).Icon("Icon", Icons[i], 38).Pin(Anchor.MiddleCenter);
        }
        return group;
    }
}
