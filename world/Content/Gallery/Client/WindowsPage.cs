/*
 * Keeps a table of sample windows and uses an entry's index as its number everywhere: for the
 * button that opens it, for the path of its template and for its place on the screen. AddWindows
 * registers one template for each entry, and Page lays out one button for each. Opens and
 * AddWindows both get the path from PathOf, so a button finds the template that was registered for
 * its number.
 */
namespace Velquin.Content.Gallery;

/// <summary>Real windows, opened by the window manager: one for each way of entering and for each backdrop.</summary>
internal static class WindowsPage
{
    /// <summary>
    /// The first five entries differ in how they enter, the last five in their backdrop, and Page
    /// splits the table by that position. An entry put in between moves those after it to other
    /// rows and numbers.
    /// </summary>
    private static readonly (string Name, PopupType Popup, ModalType Modal, string Story)[] Windows =
    [
        ("Plain", PopupType.None, ModalType.NormalHaveClose, "Is simply there."),
        ("Scale", PopupType.Scale, ModalType.NormalHaveClose, "Swells, overshoots and settles."),
        ("Drop", PopupType.Drop, ModalType.NormalHaveClose, "Falls in from above and sinks a little."),
        ("Fade", PopupType.Fade, ModalType.NormalHaveClose, "Comes and goes like a light."),
        ("Slider", PopupType.Slider, ModalType.NormalHaveClose, "Slides in at an even pace."),
        ("Dark", PopupType.Scale, ModalType.NormalType, "Dims the screen; only its buttons close it."),
        ("Dark, tap closes", PopupType.Scale, ModalType.NormalHaveClose, "Dims the screen; a tap beside it closes it."),
        ("Clear", PopupType.Scale, ModalType.TransparentType, "Blocks the screen without dimming it."),
        ("Clear, tap closes", PopupType.Scale, ModalType.TransparentHaveClose, "Dims nothing; a tap beside it closes it."),
        ("None", PopupType.Scale, ModalType.NoneType, "What lies behind it can still be used."),
    ];

    [Page(Chapter.Client, "Windows", "Each button opens a real window. Open another from it to see how they stack; Escape closes all.")]
    private static void Page(RectTransform page)
    {
        RectTransform[] cards = [page.Card("How it enters", 0, 0, 2, 2), page.Card("What lies behind it", 2, 0, 2, 2)];
        // Five lines fit on a card: entry 7 goes to card 7 / 5 = 1, at 8 + 2 * 108 = 224. An
        // eleventh entry would ask for a third card and fail.
        foreach (var (i, (name, _, _, story)) in Windows.Index())
        {
            var line = cards[i / 5].Inset(name).At(4, 8 + i % 5 * 108, 498, 96);
            line.Button("Open", name, width: 180, height: 44).At(18, 23).Opens(i);
            line.Paragraph("Story", story).Fill(218, 8, 12, 8).Aligned(Anchor.MiddleLeft);
        }
    }

    [Assets]
    private static void AddWindows()
    {
        foreach (int number in Enumerable.Range(0, Windows.Length))
            Catalog.AddTemplate(PathOf(number), root => Dialog(root, number));
    }

    private static void Dialog(RectTransform page, int number)
    {
        var (name, popup, modal, story) = Windows[number];
        var root = page.AsWindow<UICommonWindow>(BaseLayout.Layer.Popup, modal, popup).With(root => root.Add<OpeningShield>());
        // Each window is shifted by (36, 28) from the one before, from (-72, -56) to (72, 56), so
        // that stacked ones can be told apart. Entries five apart share a place.
        var window = page.Window(name, 520, 280).On(Anchor.MiddleCenter, number % 5 * 36 - 72, number % 5 * 28 - 56);
        window.Paragraph("Message", story).At(50, 90, 420, 60).Centered();
        // The remainder leads from the last window, 9, back to 0, so the chain never runs out.
        window.Button("Next", "Open another", width: 190).On(Anchor.LowerCenter, -95, -62).Opens((number + 1) % Windows.Length);
        root.ClosedBy(window.Find<Button>("Close"), window.Button("Ok", "Close", ButtonKind.Lit).On(Anchor.LowerCenter, 105, -62));
    }

    /// <summary>
    /// The demo is added to the button itself, so a button inside a window needs nothing from the
    /// page behind it.
    /// </summary>
    private static void Opens(this Button button, int number) =>
        button.Calls(button.Add<WindowsDemo>(), nameof(WindowsDemo.Open), PathOf(number));

    private static string PathOf(int number) => $"Gallery/Dialogs/Dialog{number}";
}
