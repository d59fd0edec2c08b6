namespace Velquin.Content.Samples;

/// <summary>The smallest whole window: it pops up over a backdrop, and a button or a tap beside it closes it.</summary>
internal static class DialogSample
{
    [Template("Samples/Look/Dialog")]
    private static void Page(RectTransform page)
    {
        var root = page.AsWindow<UICommonWindow>(BaseLayout.Layer.Popup, ModalType.NormalHaveClose, PopupType.Scale);
        var window = page.Window("@Sample.Ferry", 520, 280);
        window.Paragraph("Message", "@Sample.Waiting").At(50, 90, 420, 60).Centered();
        root.ClosedBy(window.Part<Button>("Close"), window.Button("Ok", "@Sample.Board", ButtonKind.Lit).On(Anchor.LowerCenter, 0, -62));
    }
}
