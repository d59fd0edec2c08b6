using Engine;
using Engine.UI;

/// <summary>Base of the client's own dialogs: wires a close button, and takes its listeners off all buttons at the end.</summary>
public class UICommonAutoFitPopupWindow : UIWin
{
    [Authored]
    protected internal Button? _buttonClose;

    private readonly Dictionary<Button, Action> buttonListenerDic = [];

    public override void OnAwake()
    {
        base.OnAwake();
        AddButtonListener(_buttonClose, OnButtonCloseClick);
    }

    public override void OnWinDestroy()
    {
        base.OnWinDestroy();
        foreach ((Button button, Action call) in buttonListenerDic)
            button.Clicked.Remove(call);
    }

    public virtual void OnButtonCloseClick() => Close();

    protected void AddButtonListener(Button? button, Action? call)
    {
        if (button == null || call == null)
            return;

        button.Clicked.Add(call);
        buttonListenerDic[button] = call;
    }
}
