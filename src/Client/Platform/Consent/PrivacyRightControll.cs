/*
 * Runs the consent dialogue as four panels, of which SwitchCurrentPanel shows one at a time.
 * Created fills in the text and wires the buttons, while InitCurrentPanel chooses the panel to
 * open with. Declining the summary leads to the warning, whose confirm button leads back to the
 * summary and whose cancel button quits. The user agreement and privacy links open web pages and
 * leave the current panel as it is.
 */
using Engine.Scene;
using Engine.UI;

/// <summary>The privacy consent of a first start. Accepting asks the host for the permissions; declining twice ends the game.</summary>
public sealed class PrivacyRightControll : Component
{
    public SceneObject? warmTipObj;
    public SceneObject? singlePrivceObj;
    public SceneObject? userServiceObj;
    public SceneObject? protectPrivceObj;
    public Button? warmTip_userServiceTextBtn;
    public Button? warmTip_privceTextBtn;
    public Button? warmTip_cancelBtn;
    public Button? warmTip_confirmBtn;
    public Button? singlePrivce_cancelBtn;
    public Button? singlePrivce_confirmBtn;
    public Button? singlePrivce_userServiceBtn;
    public Button? singlePrivce_privceBtn;
    public Button? userService_confirmBtn;
    public Button? protectPrivce_protectPrivceConfirmBtn;
    public Text? singlePrivceText;

    private enum Panel
    {
        Summary,
        UserService,
        Protection,
        Warning,
    }

    /// <summary>
    /// The name put into the summary text; a sub-platform not listed gets the last one.
    /// </summary>
    private static string GameTitle => GameSettings.Instance.subPlatform switch
    {
        SubPlatform.JrttTirn => "Kelvaran",
        SubPlatform.Lorvanvaxo => "Osmundor",
        _ => "Velquin",
    };

    public override void Created()
    {
        // Fills the text at once, without waiting for a language change. It sets only the text, so
        // a later change of language does not move the player to another panel.
        ShowSummary();
        Language.Changed += ShowSummary;

        Bind(() => OpenPage("user_agreement"), warmTip_userServiceTextBtn, singlePrivce_userServiceBtn);
        Bind(() => OpenPage("privacy_policy"), warmTip_privceTextBtn, singlePrivce_privceBtn);
        Bind(() => SwitchCurrentPanel(Panel.Summary), warmTip_confirmBtn, userService_confirmBtn, protectPrivce_protectPrivceConfirmBtn);
        Bind(() => SwitchCurrentPanel(Panel.Warning), singlePrivce_cancelBtn);
        Bind(NativeInterface.RequestNecessaryPermisson, singlePrivce_confirmBtn);
        Bind(Utils.QuitGame, warmTip_cancelBtn);
    }

    /// <summary>
    /// Pairs with the subscription in Created; without it the event would keep this component alive
    /// and go on calling it after its destruction.
    /// </summary>
    public override void Destroying() => Language.Changed -= ShowSummary;

    /// <summary>
    /// True starts at the warning, as if the summary had just been declined.
    /// </summary>
    public void InitCurrentPanel(bool isRefuse) => SwitchCurrentPanel(isRefuse ? Panel.Warning : Panel.Summary);

    private void SwitchCurrentPanel(Panel type)
    {
        // Each panel is compared with the one wanted, so showing one hides the others; unassigned
        // panels are skipped.
        singlePrivceObj?.Active = type == Panel.Summary;
        userServiceObj?.Active = type == Panel.UserService;
        protectPrivceObj?.Active = type == Panel.Protection;
        warmTipObj?.Active = type == Panel.Warning;
    }

    private static void OpenPage(string path) => Utils.OpenUrl($"{ServiceSettings.Current.SiteUrl}/{path}");

    private static void Bind(Action action, params Button?[] buttons)
    {
        // Unassigned buttons are skipped. Actions are added, not replaced, so binding a button
        // twice would run its action twice.
        foreach (Button? button in buttons)
            button?.Clicked.Add(action);
    }

    // The page can come before the texts of any language have.
    private void ShowSummary() => singlePrivceText?.Content = Language.TryGetText("Consent.Summary", out string? pattern)
        ? pattern.Replace("{0}", GameTitle)
        : $"欢迎下载《{GameTitle}》游戏，我们非常重视您的个人信息和隐私保护，为了更好的保障您的个人权益，"
            + "在您使用我们服务前，详细阅读并同意<color=#48b8ff>《用户协议》</color>和<color=#48b8ff>《隐私政策》</color>。";
}
