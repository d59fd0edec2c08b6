/*
 * Builds a gallery page with three lists that share one way of being set up: a long ledger, a
 * looping wheel of heroes, and rows dealt out with a delay. Fed turns a scroll view into a
 * controlled list with a hidden cell template, which LedgerRow or HeroCard draws. Snapping then
 * configures the wheel, and needs the scroller that Fed has attached. The RecyclingDemo holds the
 * controls and pictures, and the knobs act on it, on the wheel's scroller or on the dealt list.
 */
namespace Velquin.Content.Gallery;

/// <summary>The scroller as a very long list and as an endless wheel.</summary>
internal static class RecyclingListsPage
{
    [Page(Chapter.Client, "Recycling lists", "Only the rows in view exist. Use the wheel, drag, or the bar; the heroes go round and snap.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<RecyclingDemo>();
        var ledger = page.Card("100,000 rows", 0, 0, rows: 2);
        demo.Ledger = Fed(ledger.ScrollView("Rows", PageKit.RoomWidth, 510).At(0, 0), LedgerRow, spacing: 6);
        demo.Count = ledger.Note("");

        var round = page.Card("Without an end, and snapping", 1, 0, columns: 2);
        round.Glow("Light", Palette.Lamp.WithAlpha(0.35f)).Sized(260, 240).Around(248, 84);
        var wheel = round.ScrollView("Heroes", PageKit.WidthOf(columns: 2), 170).At(0, 0);
        wheel.VerticalBar!.Shown(false);
        demo.Wheel = Fed(wheel, HeroCard, spacing: 14);
        Snapping(demo.Wheel.scroller);
        demo.Chosen = round.Label("Chosen", "", TextStyle.Name).At(0, 186, 496, 30).Centered();
        Figure[] heroes = [Figure.Lancer, Figure.Guard, Figure.Archer, Figure.Healer, Figure.Dancer, Figure.Ferry];
        demo.Heads = [.. heroes.Select(Sprites.Head)];
        // The cast gives the bracketed list a type, without which Select could not be called on
        // it. There are seven icons but six heads, so an index valid for one array may be out of
        // range for the other.
        demo.Icons = [.. ((string[])["peach", "ingot", "gourd", "rune", "potion", "book", "key"]).Select(Sprites.Icon)];

        var dealt = page.Card("Dealt out one by one", 1, 1, columns: 2);
        demo.Dealt = Fed(dealt.ScrollView("Rows", PageKit.WidthOf(columns: 2), PageKit.RoomHeight).At(0, 0), LedgerRow, spacing: 6);
        // Set after Fed, since the scroller is created there. The ledger uses the same template
        // but leaves this delay alone.
        demo.Dealt.scroller.delayed_Seconds = 0.12f;

        var knobs = page.Knobs();
        knobs.Pick("Curve of a jump", [.. RecyclingDemo.Curves.Select(curve => $"{curve}")]).Drives(lists => lists.Curve, demo);
        knobs.Push("Jump anywhere", ButtonKind.Lit).Calls(demo, nameof(demo.Jump));
        knobs.Push("Remove the top row").Calls(demo, nameof(demo.Remove));
        // The two flags start on to agree with the values Snapping has set; change them together.
        knobs.Flag("Go round", isOn: true).Drives(scroller => scroller.loop, demo.Wheel.scroller);
        knobs.Flag("Snap", isOn: true).Drives(scroller => scroller.snapping, demo.Wheel.scroller);
        knobs.Push("Deal again").Calls(demo.Dealt, nameof(demo.Dealt.FlushData));
    }

    /// <summary>
    /// Attaches the control, then its scroller, then a template built inside the view. The template
    /// is hidden because it is a pattern for cells and no row of the list.
    /// </summary>
    private static TidalLoopListControl Fed(ScrollView view, Func<ScrollView, Component> template, float spacing)
    {
        var control = view.Add<TidalLoopListControl>();
        control.scroller = view.Recycling(spacing);
        control.cellViewTemplate = template(view).Shown(false).Add<TidalCell>();
        return control;
    }

    /// <summary>
    /// Makes a horizontal, endless wheel that settles with a cell in the middle. The jump offset is
    /// half the view less the gap as a share of its size: with a gap of 14 and a size of 500, 0.5 -
    /// 0.028 = 0.472. It is worked out once, so spacing and size must be final before the call, and
    /// a later change to either leaves it stale.
    /// </summary>
    private static void Snapping(TidalScroller wheel)
    {
        wheel.scrollDirection = TidalScroller.ScrollDirectionEnum.Horizontal;
        wheel.loop = true;
        wheel.snapping = true;
        wheel.snapVelocityThreshold = 200;
        wheel.snapWatchOffset = 0.5f;
        wheel.snapCellCenterOffset = 0.5f;

        // A cell is measured from the gap before it.
        wheel.snapJumpToOffset = 0.5f - wheel.spacing / wheel.ScrollRectSize;
        wheel.snapTweenType = TidalScroller.TweenType.easeOutBack;
        wheel.snapTweenTime = 0.35f;
    }

    /// <summary>
    /// Shared by the ledger and the dealt list, so a change shows in both. The icon, 38 wide about
    /// x 30, ends at 49, and the label starts at 60 to clear it.
    /// </summary>
    private static Image LedgerRow(ScrollView view)
    {
        var row = view.Inset("Row").Sized(220, 54);
        row.Icon("Icon", "peach", 38).Around(30, 27);
        row.Label("Label", "", TextStyle.Strong).Fill(60, 0, 10, 0);
        return row;
    }

    /// <summary>
    /// The portrait is centred at 62, half of the card's 124, and reaches down to 112, which leaves
    /// the label its strip from 124 to 148.
    /// </summary>
    private static Image HeroCard(ScrollView view)
    {
        var card = view.Plate("Card").Sized(124, 166);
        card.Portrait("Portrait", Figure.Lancer, 92).Around(62, 66);
        card.Label("Label", "", TextStyle.Strong).At(0, 124, 124, 24).Centered();
        return card;
    }
}
