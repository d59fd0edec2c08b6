/// <summary>A message above everything else, with one button.</summary>
public sealed class Dialog
{
    public const string Id = "Embed/UICommon/UIDialog";

    /// <summary>The end of a session has a window of its own, or the next message would take its place, and nobody would log out.</summary>
    public const string FarewellId = "Embed/UICommon/UIFarewell";

    public Text title = null!;
    public Text message = null!;

    /// <param name="text">The wording itself, since it often comes from the server.</param>
    public static void Tell(string titleKey, string text, Action? onClose = null, string id = Id) =>
        UIManager.OpenWinDirectly(id, _ => onClose?.Invoke(), new ParamDataBusFull { String0 = titleKey, String1 = text });

    public void OnOpen(ParamDataBusFull data) => (title.Content, message.Content) = (Language.GetText(data.String0), data.String1 ?? "");
}
