namespace Velquin.Content;

/// <summary>The small window in which the game tells or asks something: a title, a few lines, and buttons in a row.</summary>
[Helper]
public static class Dialogs
{
    /// <summary>Children: "Title/Label", "Message" and, if it closes, "Close".</summary>
    public static Image Dialog(this Component parent, string title, string message, bool closes = false, float height = 300)
    {
        var window = parent.Window(title, 600, height, closes);
        window.Paragraph("Message", message, TextStyle.Body with { Size = 20 }).At(48, 48, 504, height - 152).Centered();
        window.Child("Answers").At(30, height - 92, 540, 56).InRow(spacing: 20, alignment: Anchor.MiddleCenter);
        return window;
    }

    /// <summary>The next button of a <see cref="Dialog"/>.</summary>
    public static Button DialogButton(this Image dialog, string name, string text, ButtonKind kind = ButtonKind.Dark, float width = 190) =>
        dialog.Find<RectTransform>("Answers").Button(name, text, kind, width, 52);

    /// <summary>The plates "中" and "EN", which work by themselves once the module UICommon is loaded.</summary>
    public static ToggleGroup LanguagePlates(this Component parent, float widthOfEach = 48)
    {
        var plates = parent.Segments("Language", widthOfEach, "中", "EN");
        plates.DrivenBy(new LanguageSwitch { chinese = plates.Find<Toggle>("0"), english = plates.Find<Toggle>("1") });
        return plates;
    }
}
