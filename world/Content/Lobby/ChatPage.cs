/*
 * Builds the template of the chat: tabs, a scrolled well of lines, a row of faces to press, and a
 * field with its send button. Page makes one hidden line as the model for the recycled list and
 * passes it to Bubble, which fills it and hosts a ChatBubblePart on it. The ChatWindow then gets
 * that part together with the window's own pieces.
 */
namespace Velquin.Content.Lobby;

/// <summary>The window of the chat.</summary>
internal static class ChatPage
{
    private const int LongestMessage = 200;

    [Template(LobbyModule.ChatId)]
    private static void Page(RectTransform page)
    {
        var window = page.PopUp("@Chat.Title", 800, 620);
        var tabs = window.Tabs("Tabs", 716, 46).At(42, 62);
        tabs.Tab("World", "@Chat.World", 120);
        tabs.Tab("Cross", "@Chat.Cross", 120);
        var well = window.Inset("Well").At(36, 120, 728, 350);
        var view = well.ScrollView("Lines", 700, 334).At(18, 8);
        // The hinge at the upper left keeps that corner in place when the line gets another size,
        // so 80 is only its first height and it grows downwards.
        var row = view.Child("Line").At(0, 0, 690, 80).Hinged(Anchor.UpperLeft).Shown(false);
        var lines = view.Add<ChatLoopListControll>();
        lines.scroller = view.Recycling(spacing: 0, padding: 0);
        lines.cellViewTemplate = row.Add<CellView>();

        var faces = window.Child("Faces").At(36, 478, 728, 50).InRow(spacing: 17, alignment: Anchor.MiddleCenter);
        // Index counts from 0 and the face sprites from 1. Twelve faces take 12 * 44 + 11 * 17 =
        // 715 of the row's 728, so there is no room for a thirteenth.
        foreach (var (index, face) in ChatMarkup.Faces.Index())
            faces.Picture(face, Sprites.Face(index + 1)).Sized(44, 44).Pressable();

        var field = window.Field("Field", "@Chat.Prompt", 572, 50).At(36, 536);
        field.CharacterLimit = LongestMessage;
        // Bubble runs while these fields are being set, so its script is already hosted when
        // DrivenBy reads them; a script without a host would raise a ContentException.
        page.DrivenBy(new ChatWindow
        {
            tabs = tabs,
            lines = lines,
            faces = faces,
            bubble = Bubble(row),
            quiet = well.Placeholder("Quiet", NoMessageWrapper.PictureType.Fish, "Chat.Quiet"),
            field = field,
            send = window.Button("Send", "@Chat.Send", ButtonKind.Lit, 140, 48).At(622, 534),
        });
    }

    private static ChatBubblePart Bubble(RectTransform line)
    {
        var portrait = line.Portrait("Portrait", Figure.Lancer, 54).At(6, 12);
        // Lies on the same spot as the portrait. The script gets the objects of both and can
        // switch either one.
        var sign = line.Skin("News", "sign").At(6, 12, 54, 54);
        sign.Icon("Icon", "lantern", 40);
        var header = line.Child("Header").At(76, 6, 600, 24);
        var bubble = line.Skin("Bubble", "row").At(74, 33, 200, 40).Hinged(Anchor.UpperLeft);
        return line.DrivenBy(new ChatBubblePart
        {
            portrait = portrait.Owner,
            head = portrait.OfPlayer(),
            newsSign = sign.Owner,
            speaker = header.Label("Speaker", "", TextStyle.Name with { Size = 17 }).Plain(),
            note = header.Label("Note", "", TextStyle.Muted with { Size = 14 }),
            bubble = bubble.Area(),
            ownSkin = bubble.Plate("Own").Owner,
            text = bubble.Paragraph<NewEmojiText>("Text", "", TextStyle.Body with { Size = 18 }).Fill(16, 9).Solid(),
        });
    }
}
