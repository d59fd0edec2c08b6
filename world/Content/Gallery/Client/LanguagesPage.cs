/*
 * Shows keyed texts in a window drawn on a card and in a real window opened from a button. Texts
 * that begin with @ name a key of the table. LanguagesDemo switches the language and holds the
 * fare label, while a WindowsDemo opens the template that Dialog builds under DialogPath.
 */
namespace Velquin.Content.Gallery;

/// <summary>Texts of the table, in a page and in a window, which follow the language while they are open.</summary>
internal static class LanguagesPage
{
    private const string DialogPath = "Gallery/Languages/Dialog";

    [Page(Chapter.Client, "Languages",
        "Labels name a key of the text table and follow the language at once. The choice is kept for the game.")]
    private static void Page(RectTransform page)
    {
        var card = page.Card("Labels with a key", 0, 0, 3, 2);
        var notice = card.Window("@Gallery.Ferry", 560, 360, closes: false);
        notice.Paragraph("Message", "@Gallery.Waiting", TextStyle.Body with { Size = 20 }).At(60, 80, 440, 90).Centered();
        notice.Button("Stay", "@Gallery.Stay", width: 170).On(Anchor.LowerCenter, -100, -70);
        notice.Button("Board", "@Gallery.Board", ButtonKind.Lit).On(Anchor.LowerCenter, 100, -70);

        var demo = page.Add<LanguagesDemo>();
        // The fare has no key and starts empty; its text is left to the demo.
        demo.Fare = notice.Label("Fare", "", TextStyle.Amount).At(60, 190, 440, 30).Centered();
        var knobs = page.Knobs();
        // The two names are written out, not keyed, so a reader finds their own language whichever
        // is active.
        knobs.Push("中文").Calls(demo, nameof(demo.Switch), SupportedLanguages.Chinese);
        knobs.Push("English").Calls(demo, nameof(demo.Switch), SupportedLanguages.English);
        knobs.Push("Open as a window").Calls(page.Add<WindowsDemo>(), nameof(WindowsDemo.Open), DialogPath);
    }

    [Template(DialogPath)]
    private static void Dialog(RectTransform page)
    {
        var root = page.AsWindow<UICommonWindow>(BaseLayout.Layer.Popup, ModalType.NormalHaveClose, PopupType.Scale);
        var window = page.Window("@Gallery.Ferry", 520, 280);
        window.Paragraph("Message", "@Gallery.Waiting").At(50, 90, 420, 60).Centered();
        // Both the window's own Close button and Ok close the dialog. Close is looked up by name,
        // so this window must keep its closing button, unlike the one on the page, which is built
        // with closes: false.
        root.ClosedBy(window.Find<Button>("Close"), window.Button("Ok", "@Gallery.Board", ButtonKind.Lit).On(Anchor.LowerCenter, 0, -62));
    }
}
