/*
 * Builds a gallery page with a list of rows of varying height and two placeholders for empty
 * lists. Page makes one row as the pattern, gives it to the view's virtual list, and stores list
 * and placeholders in a VirtualListDemo. Adding rows goes through the demo; clearing and the
 * interval act on the list itself.
 */
namespace Velquin.Content.Gallery;

/// <summary>A list whose rows are measured as they appear, and the two placeholders of an empty one.</summary>
internal static class VirtualListPage
{
    [Page(Chapter.Client, "Virtual list", "Rows learn their height when they are filled; click one to unfold it. Beside it, empty lists.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<VirtualListDemo>();
        var view = page.Card("Rows of any height", 0, 0, rows: 2).ScrollView("Rows", PageKit.RoomWidth, 547).At(0, 0);
        // Shrinking is turned off because it looks wrong on something this wide.
        var row = view.Inset("Row").Sized(220, 50).Pressable(shrinks: false);
        row.Paragraph("Text", "").Fill(14, 12);
        demo.List = view.Virtual(row, spacing: 6);
        demo.Placeholders =
        [
            page.Card("No letters", 1, 0, columns: 2).Placeholder("Letters", NoMessageWrapper.PictureType.MailBox, "Notices.Empty"),
            page.Card("All quiet", 1, 1, columns: 2).Placeholder("Bowl", NoMessageWrapper.PictureType.Fish, "Chat.Quiet"),
        ];

        var knobs = page.Knobs();
        knobs.Push("Add fifty rows", ButtonKind.Lit).Calls(demo, nameof(demo.Add));
        knobs.Push("Clear").Calls(demo.List, nameof(demo.List.ClearList));
        knobs.Dial("Seconds for each row", 0.02f, 0.4f, 0.02f).Drives(list => list.RequestInterval, demo.List);
        // Changes the first placeholder, the letter box; the second keeps its text.
        knobs.Push("A longer message").Calls(demo.Placeholders[0], nameof(NoMessageWrapper.SetText), "No letters. Only the spider is in.");
    }
}
