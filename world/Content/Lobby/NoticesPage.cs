/*
 * Builds the notice board's pop-up, with a list of notices on the left and the chosen one on a
 * board to the right. Page makes one row as a template, has Fill complete it, and passes the list
 * and the sheet's labels to NoticesWindow, which drives them.
 */
namespace Velquin.Content.Lobby;

/// <summary>The window of the notice board.</summary>
internal static class NoticesPage
{
    [Template(LobbyModule.NoticesId)]
    private static void Page(RectTransform page)
    {
        var window = page.PopUp("@Notices.Title", 980, 540);
        var list = window.ScrollView("List", 340, 436).At(32, 66);
        var row = list.Row("Notice", 320, 78);
        // The row gets its labels and its part before the list is made virtual with it below.
        Fill(row);
        var board = window.Inset("Board").At(382, 70, 560, 430);
        // What belongs to a notice is grouped here, apart from the placeholder, so that either can
        // be shown without the other.
        var sheet = board.Child("Sheet");
        sheet.Glow("Light", Palette.Lamp.WithAlpha(0.16f)).Sized(480, 110).Around(280, 50);
        sheet.Divider("Divider", 480).Around(280, 86);
        page.DrivenBy(new NoticesWindow
        {
            list = list.Virtual(row, spacing: 10, padding: 4),
            sheet = sheet.Owner,
            nothing = board.Placeholder("Nothing", NoMessageWrapper.PictureType.MailBox, "Notices.Empty"),
            title = sheet.Label("Title", "", TextStyle.Name with { Size = 26 }).At(40, 26, 480, 40).Centered().Shrinking(),
            text = sheet.Paragraph<RichText>("Text", "", TextStyle.Body with { Size = 18 }).At(40, 110, 480, 260).Solid()
                .With(text => text.LineSpacing = 1.25f),
            sender = sheet.Label("Sender", "", TextStyle.Name with { Size = 18 }).At(40, 378, 480, 28).Right(),
        });
    }

    private static void Fill(Button row)
    {
        row.Icon("Icon", "scroll", 44).Around(36, 39);
        // The mark "Chosen" is not made here; it comes with the row.
        row.DrivenBy(new NoticeRowPart
        {
            title = row.Label("Title", "", TextStyle.Name with { Size = 18 }).At(68, 12, 244, 28).Shrinking(),
            sender = row.Label("Sender", "", TextStyle.Muted).At(68, 42, 244, 24),
            chosen = row.Find<Image>("Chosen").Owner,
            unread = row.RedPoint().Owner,
        });
    }
}
