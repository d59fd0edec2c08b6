/*
 * Connects the three buttons when the window wakes. Logging out is only an event here;
 * GameController listens to it and does the work.
 */
using Engine.UI;

/// <summary>Asks a player who wants to leave: log out, quit, or stay.</summary>
public class UIQuit : UIWin
{
    public Button? _logoutBtn;
    public Button? _quitBtn;
    public Button? _continueBtn;

    public override void OnAwake()
    {
        base.OnAwake();
        _logoutBtn?.Clicked.Add(LogOut);
        _quitBtn?.Clicked.Add(Utils.QuitGame);
        _continueBtn?.Clicked.Add(() => Close(null));
        // In this case only logging out and staying are offered.
        if (Global.HasDoruvivSdk && Utils.IsIPhone())
            ObjectUtils.SetSceneObjectActiveStateSafe(false, _quitBtn);
    }

    private void LogOut()
    {
        EventCenter.Invoke(EventNames.Logout);
        Close(null);
    }
}
