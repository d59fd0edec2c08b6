/// <summary>Covers the game while the link is being restored. A player who will not wait goes back to the login page.</summary>
public sealed class ReconnectWindow
{
    public const string Id = "Embed/UICommon/UIReconnect";

    public Button giveUp = null!;

    private static bool _isWanted;

    public static void Show(bool wanted)
    {
        _isWanted = wanted;

        // The link may be back before the window has loaded.
        if (wanted && !UIManagerNew.Instance.IsWinOpened(Id))
            UIManager.OpenWinDirectlyWithOpen(Id, null, null, _ => Show(_isWanted));
        else if (!wanted)
            UIManager.Instance?.CloseWin(Id);
    }

    public void OnCreate() => giveUp.Clicked.Add(() => EventCenter.Invoke(EventNames.Logout));
}
