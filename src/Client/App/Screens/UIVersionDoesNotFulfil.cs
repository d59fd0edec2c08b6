using Engine;
using Engine.Platform;
using Engine.UI;
using glib;
using Pbdef;

/// <summary>Tells that there is a newer program. The player may go on without it only while the server still accepts this one.</summary>
public class UIVersionDoesNotFulfil : UICommonAutoFitPopupWindow
{
    public Button? _buttonUpdate;
    public Button? _buttonDoNotUpdate;

    private bool _isNewest;

    public override void OnAwake()
    {
        base.OnAwake();
        _isNewest = GameUpdateChecker.Instance.IsVersionNewest();
        if (_isNewest)
            return;

        bool mayGoOn = GameUpdateChecker.Instance.IsVersionFulfil();
        ObjectUtils.SetSceneObjectActiveStateSafe(mayGoOn, _buttonDoNotUpdate, _buttonClose);
        if (!mayGoOn)
            _backButtonType = BackButtonInteractiveType.Block;
        AddButtonListener(_buttonUpdate, OnButtonUpdateClick);
        AddButtonListener(_buttonDoNotUpdate, OnButtonDoesNotUpdateClick);
    }

    // Not sooner: only now does the manager know the window, and so can forget it again.
    public override void OnOpen(ParamDataBusFull? data)
    {
        base.OnOpen(data);
        if (_isNewest)
            Close();
    }

    public void OnButtonDoesNotUpdateClick() => Close();

    public void OnButtonUpdateClick() => GNetworkManager.Instance.SendMessage(new GetUpdateUrlReq(), answer =>
    {
        if (answer is GetUpdateUrlRsp store)
            App.OpenUrl(store.AndroidUrl);
        else
            GameConsole.Error("Can not fetch update url");
    });
}
