/*
 * Builds the template of the backpack: tabs over a scrolled grid of slots at the left, a card with
 * one item's details at the right. Page lays out the fixed pieces, has Grid make the recycled
 * rows, and ends in DrivenBy, which reads the fields of the BackpackWindow there and then, so a
 * piece must exist before that call to reach the running script.
 */
namespace Velquin.Content.Lobby;

/// <summary>The window of the backpack.</summary>
internal static class BackpackPage
{
    /// <summary>
    /// A row is 6 * (72 + 19) - 19 = 527 wide; with 9 of padding to either side that makes 545 of
    /// the view's 556, so a seventh column needs smaller slots or a wider view.
    /// </summary>
    private const int Columns = 6, Side = 72, Gap = 19;

    [Template(LobbyModule.BackpackId)]
    private static void Page(RectTransform page)
    {
        var window = page.TabPage("@Backpack.Title", 960, 540);
        var tabs = window.Tabs("Tabs", 540, 46).At(42, 66);
        tabs.Tab("All", "@Backpack.All", 110);
        tabs.Tab("Supplies", "@Backpack.Supplies", 130);
        tabs.Tab("Gear", "@Backpack.Gear", 110);

        var card = window.Inset("Card").At(610, 66, 312, 434);
        // Fills the card and carries what describes an item, so that one switch hides it whole.
        // The placeholder and the sparks hang on the card itself and are not hidden with it.
        var detail = card.Child("Detail");
        detail.Glow("Light", Palette.Lamp.WithAlpha(0.4f)).Sized(230, 170).Around(156, 86);
        var flare = detail.Glow("Flare", Palette.Lamp.WithAlpha(0)).Sized(300, 240).Around(156, 86);
        detail.Divider("Divider", 256).Around(156, 218);
        page.DrivenBy(new BackpackWindow
        {
            tabs = tabs,
            grid = Grid(window.ScrollView("Items", 556, 376).At(36, 126)),
            detail = detail.Owner,
            nothing = card.Placeholder("Nothing", NoMessageWrapper.PictureType.Fish, "Backpack.Empty"),
            picture = detail.Slot("Picture", 0).Around(156, 82).Scaled(1.4f).AsPart(pressable: false),
            name = detail.Label("Name", "", TextStyle.Name with { Size = 24 }).At(16, 146, 280, 32).Centered().Shrinking(),
            owned = detail.Label("Owned", "", TextStyle.Muted).At(16, 180, 280, 24).Centered(),
            description = detail.Paragraph("Description", "").At(28, 234, 256, 90).Aligned(Anchor.UpperCenter),
            effect = detail.Label("Effect", "", TextStyle.Amount with { Color = Palette.Mint }).At(16, 322, 280, 26).Centered(),
            use = detail.Button("Use", "@Backpack.Use", ButtonKind.Lit, 190, 54).Around(156, 384),
            reward = card.Child("Sparks").At(66, 60, 180, 100).AsReward(flare),
        });
    }

    private static TidalGridListControl Grid(ScrollView view)
    {
        var row = view.Child("Row").Sized(Columns * (Side + Gap) - Gap, Side).Shown(false).Add<TidalGridCell>();
        // Slots start at 0, 91, 182 and so on to 455, and the last ends at 527, the row's width.
        row.tidalTempletes = [.. Enumerable.Range(0, Columns).Select(column =>
            row.Slot("Slot", 0).At(column * (Side + Gap), 0).With(slot => slot.AsPart()).Add<TidalGridCellTemplete>())];

        var grid = view.Add<TidalGridListControl>();
        grid.scroller = view.Recycling(spacing: Gap, padding: 9);
        grid.cellViewTemplate = row;
        grid.gridCount = Columns;
        return grid;
    }
}
