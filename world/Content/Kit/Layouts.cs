namespace Velquin.Content;

/// <summary>Lets an object place its children, also those that scripts add later. The children keep the sizes they were given.</summary>
[Helper]
public static class Layouts
{
    public static T InColumn<T>(this T item, float spacing = 8, int padding = 2, Anchor alignment = Anchor.UpperCenter)
        where T : Component =>
        item.With(_ => item.Group<ColumnLayout>(padding, alignment).Spacing = spacing);

    public static T InRow<T>(this T item, float spacing = 8, int padding = 0, Anchor alignment = Anchor.MiddleLeft) where T : Component =>
        item.With(_ => item.Group<RowLayout>(padding, alignment).Spacing = spacing);

    /// <summary>As many cells in a line as the width holds.</summary>
    public static T InGrid<T>(this T item, float cellWidth, float cellHeight, float spacing = 14, int padding = 8) where T : Component
    {
        var grid = item.Group<GridLayout>(padding, Anchor.UpperLeft);
        grid.CellSize = new Vector2(cellWidth, cellHeight);
        grid.Spacing = new Vector2(spacing);
        return item;
    }

    /// <summary>Makes a column, a grid or a paragraph as high as what it holds.</summary>
    public static T Growing<T>(this T item) where T : Component => item.With(_ => item.GetOrAdd<FitToContent>().FitsHeight = true);

    /// <summary>Puts the children in a row and makes the object as wide as their texts need.</summary>
    public static T Hugging<T>(this T item, int sides) where T : Component
    {
        var row = item.Group<RowLayout>(0, Anchor.MiddleCenter);
        row.Padding = new Insets(sides, sides, 0, 0);
        row.Spacing = 8;
        row.UsePreferredSizes = true;
        item.GetOrAdd<FitToContent>().FitsWidth = true;
        return item;
    }

    private static TGroup Group<TGroup>(this Component item, int padding, Anchor alignment) where TGroup : LayoutGroup
    {
        var group = item.Add<TGroup>();
        group.Padding = new Insets(padding);
        group.ChildAlignment = alignment;
        return group;
    }
}
