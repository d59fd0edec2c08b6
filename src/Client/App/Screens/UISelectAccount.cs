/*
 * Loads the panel, shows it and hands the player's choice to a callback. Show stores the callback
 * and starts ShowPanel, which removes an older panel, waits for the template and puts up a new
 * copy; a click then leads to Answer, which hides the panel and calls back. Panel and callback are
 * static, so there is one question at a time.
 */
using System.Collections;
using Engine.Scene;
using Engine.UI;

/// <summary>Asks whether to go on with the current account or to use another. It is no window: <see cref="Show"/> loads it.</summary>
public sealed class UISelectAccount : Component
{
    public const string TemplatePath = "SelectAccount/UISelectAccount";

    public Button? _buttonUseAnotherAccount;
    public Button? _buttonContinueGame;
    public Text? _textMessage;

    private static UISelectAccount? s_uiSelectAccount;
    private static Action<bool>? _onUserSelect;

    private GameAssetRequest? _request;
    private Popup? _popup;

    public override void Created()
    {
        _popup = this.Get<Popup>();
        _buttonUseAnotherAccount?.Clicked.Add(() => Answer(true));
        _buttonContinueGame?.Clicked.Add(() => Answer(false));
        Transform.SetParent(CanvasSingleton.GetCanvas(), keepWorld: false);
    }

    /// <summary>
    /// The panel owns the request it came from, so the template stays loaded as long as the panel
    /// lives.
    /// </summary>
    public override void Destroying() => _request?.Unload();

    /// <param name="onUserSelect">Called once, with true for another account.</param>
    public static void Show(Action<bool>? onUserSelect, bool hideMainUI)
    {
        // Replaces the callback of a question still open; that earlier caller gets no answer.
        _onUserSelect = onUserSelect;
        RoutineProxy.StartWithoutStop(ShowPanel(hideMainUI));
    }

    public static void DestroyImmediately()
    {
        if (s_uiSelectAccount != null)
            DestroyNow(s_uiSelectAccount.Owner);
        s_uiSelectAccount = null;
    }

    private static IEnumerator ShowPanel(bool hideMainUI)
    {
        if (s_uiSelectAccount != null)
            s_uiSelectAccount.TweenPanel(false);
        DestroyImmediately();

        GameAssetRequest request = GameAssets.LoadAsync<SceneObject>(TemplatePath);
        yield return request;

        // Another one may have been asked for during the load.
        DestroyImmediately();
        if (request.asset is not SceneObject template || Copy(template).Get<UISelectAccount>() is not { } panel)
        {
            // No panel took the request over, so it has to be given back here.
            request.Unload();
            yield break;
        }

        s_uiSelectAccount = panel;
        panel._request = request;
        panel._popup?.hideMainUI = hideMainUI;
        panel.TweenPanel(true);
    }

    private void TweenPanel(bool isShow)
    {
        EventCenter.Invoke(isShow ? EventNames.OpenWindow : EventNames.CloseWindow);
        if (_popup != null)
            RoutineProxy.StartWithoutStop(isShow ? _popup.Show() : _popup.Hide());
    }

    private void Answer(bool useAnother)
    {
        TweenPanel(false);
        Action<bool>? asker = _onUserSelect;
        // Cleared before the call: a second click finds null, and a callback that calls Show again
        // keeps its new question.
        _onUserSelect = null;
        asker?.Invoke(useAnother);
    }
}
