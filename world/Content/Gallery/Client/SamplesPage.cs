/*
 * Arranges the client's development aids in four cards: recycled lists, a Bezier curve, a flying
 * coin and a word filter. Page wires each aid's public fields to elements made on the spot. List
 * builds one scroll view with its cell template, and Curve sets up the line and its control
 * points. The coin rests until its flag enables the script.
 */
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>The small development aids that ship with the client.</summary>
internal static class SamplesPage
{
    private const float LineWidth = 490;

    [Page(Chapter.Client, "Samples", "Development aids: lists that reuse their cells, a curve, a coin's flight and the word filter.")]
    private static void Page(RectTransform page)
    {
        var lists = page.Card("A hundred cells each", 0, 0, columns: 2);
        var demo = lists.Add<TestScrollDemo>();
        // In each list the cell nearly or exactly fills the area across the scroll direction, 96
        // of 110 here and 80 of 80 below, so there is one line of cells.
        demo.VerticalScroll_1 = List(lists, new Rect(0, 0, 110, 210), new Vector2(96, 36), vertical: true);
        demo.VerticalScroll_2 = List(lists, new Rect(120, 0, 110, 210), new Vector2(96, 64), vertical: true);
        demo.HorizontalScroll_1 = List(lists, new Rect(250, 10, 250, 80), new Vector2(48, 80), vertical: false);
        demo.HorizontalScroll_2 = List(lists, new Rect(250, 120, 250, 80), new Vector2(110, 80), vertical: false);

        Curve(page.Card("Six control points", 2, 0));

        var flight = page.Card("A coin", 0, 1).Add<TestScript>();
        flight.endRect = flight.Icon("Goal", "bag", 72).Around(185, 150).Area();
        flight.goldRect = flight.Icon("Coin", "coin", 48).Around(45, 100).Area();
        // Off until the flag at the end of this method is set; otherwise the coin would be under
        // way as soon as the page opened.
        flight.IsEnabled = false;

        var words = page.Card("The word filter", 1, 1, columns: 2).Add<Testword>();
        words.Input = words.Field("Words", "Try: moron", 330).Around(170, 50);
        words.Input.Add<InputHelper>();
        words.btn = words.Button("Check", "Check", width: 140).Around(425, 50);
        words.stateText = words.Label("Verdict", "").At(6, 100, LineWidth, 36);
        var line = words.Label<InlineText>("Chat", "", TextStyle.Muted).At(6, 136, LineWidth, 28);
        // With returns the chat item, so the text is assigned to the item and not to the label.
        // The item must know its label by then, which is why that is set inside With.
        line.Add<MyChatItem>().With(item => item.text = line).Text = "A line of chat in an inline text.";
        words.Label("Share", "This line hides in builds that may not share.", TextStyle.Muted).At(6, 170, LineWidth, 28)
            .Add<DeactiveOnAppVerify>();

        page.Knobs().Flag("Let the coin fly").Drives((TestScript coin) => coin.IsEnabled, flight);
    }

    private static UICircularScrollView List(RectTransform card, Rect area, Vector2 cell, bool vertical)
    {
        // The window takes the pointer without drawing a picture, so that a drag can also begin in
        // the gaps between cells.
        var window = card.Child("List").At(area.X, area.Y, area.Width, area.Height).Add<EmptyForRaycast>().Solid();
        var view = window.Add<ClipMask>().Add<ScrollView>();
        // Exactly one direction is open, depending on the flag.
        view.Vertical = vertical;
        view.Horizontal = !vertical;
        // The content starts at the size of one cell and is hinged at the upper left, so that
        // corner stays put when it grows.
        view.Content = view.Child("Content").At(0, 0, cell.X, cell.Y).Hinged(Anchor.UpperLeft);
        var list = view.Add<UICircularScrollView>();
        // The cell is a hidden template inside the content, with the same hinge, so positions
        // count from the content's corner.
        list.cell = view.Content.Plate("Cell").At(0, 0, cell.X, cell.Y).Hinged(Anchor.UpperLeft).Shown(false).Area();
        list.cell.Label("Text1", "", TextStyle.Amount).Centered();
        list.spacing = 6;
        return list;
    }

    private static void Curve(RectTransform card)
    {
        // The line's element has no size; it only gives the place, 20 and 200 into the card, and
        // the drawer.
        var line = card.Child("Line").Around(20, 200).Sized(0, 0).Add<LineDrawer>().OverCards();
        line.Color = Palette.Lamp;
        line.StartWidth = 3;
        line.EndWidth = 3;
        var curve = card.Add<DrawBezier3D>();
        // The curve takes the scene object that carries the drawer, so colour and widths are set
        // on the drawer itself above.
        curve.line = line.Owner;
        curve.pos1 = new(0, 330, 0);
        curve.pos2 = new(120, 260, 0);
        curve.pos3 = new(60, -160, 0);
        curve.pos4 = new(200, -40, 0);
        curve.pos5 = new(200, 180, 0);
    }
}
