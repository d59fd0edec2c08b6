using Engine.UI;

/// <summary>Tells that the first connection has failed. Its buttons only close it; whoever opened it tries again.</summary>
public class UIInitConnectFailed : UICommonAutoFitPopupWindow
{
    public Button? _buttonRetry;

    public override void OnAwake()
    {
        base.OnAwake();
        AddButtonListener(_buttonRetry, OnButtonCloseClick);
    }
}
