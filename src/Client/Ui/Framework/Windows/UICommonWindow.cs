using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>A script window with two optional buttons that close it as the back button does.</summary>
public class UICommonWindow : IlUIWin
{
    [Authored]
    internal Button? _buttonClose;

    [Authored]
    internal Button? _buttonOk;

    public override void Destroying()
    {
        base.Destroying();
        _buttonClose = _buttonOk = null;
    }

    public override void OnAwake()
    {
        base.OnAwake();
        _buttonOk?.Clicked.Add(OnButtonCloseClick);
        _buttonClose?.Clicked.Add(OnButtonCloseClick);
    }

    public override void OnWinDestroy()
    {
        base.OnWinDestroy();
        _buttonOk?.Clicked.Remove(OnButtonCloseClick);
        _buttonClose?.Clicked.Remove(OnButtonCloseClick);
    }

    /// <summary>Moves a part of the window to an anchored position.</summary>
    [ForScripts]
    public void TweenSubUi(RectTransform rectTransform, bool directly, Vector2 position, Ease ease)
    {
        Tween.KillAllOn(rectTransform);
        if (directly)
            rectTransform.AnchoredPosition = position;
        else
            rectTransform.TweenAnchoredPosition(position, Config.MainUITweenDuration).Ease(ease);
    }

    private void OnButtonCloseClick() => Close();
}
