using Engine.UI;

/// <summary>Tells that the servers are under maintenance. Every button quits the game.</summary>
public class UIServerMaintaining : UICommonAutoFitPopupWindow
{
    public Button? _buttonExit;

    public override void OnAwake()
    {
        base.OnAwake();
        _backButtonType = BackButtonInteractiveType.Block;
        AddButtonListener(_buttonExit, OnButtonCloseClick);
    }

    public override void OnButtonCloseClick() => Utils.QuitGame();
}
