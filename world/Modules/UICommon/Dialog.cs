/// <summary>A message above everything else, with one button.</summary>
public sealed class Dialog
{
    public const string Id = "Embed/UICommon/UIDialog";

    public Text title = null!;
    public Text message = null!;

    /// <param name="text">The wording itself, since it often comes from the server.</param>
    public static void Tell(string titleKey, string text, Action? onClose = null) =>
        UIManager.OpenWinDirectly(Id, _ => onClose?.Invoke(), new ParamDataBusFull { String0 = titleKey, String1 = text });

    public void OnOpen(ParamDataBusFull data) => (title.Content, message.Content) = (Language.GetText(data.String0), data.String1 ?? "");
}
