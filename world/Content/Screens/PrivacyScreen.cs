namespace Velquin.Content;

/// <summary>The privacy consent that some editions ask for at their first start.</summary>
public static class PrivacyScreen
{
    private const float Width = 660;
    private const float Height = 392;
    private const float Margin = 56;

    private static readonly TextStyle Prose = TextStyle.Body with { Size = 21 };
    private static readonly TextStyle LinkStyle = TextStyle.Strong with { Size = 19, Color = Color.FromRgb(0x48B8FF) };

    /// <summary>The four panels over a veil, filling the parent; the summary shows first.</summary>
    public static PrivacyRightControll PrivacyConsent(this Component parent)
    {
        var screen = parent.Child("PrivacyRights").Fill();
        screen.Veil();
        var consent = screen.Add<PrivacyRightControll>();

        var summary = screen.Sheet("Summary", "个人信息保护", "");
        consent.singlePrivceObj = summary.Owner;
        consent.singlePrivceText = summary.Part<Text>("Text");
        (consent.singlePrivce_userServiceBtn, consent.singlePrivce_privceBtn) = summary.Links();
        (consent.singlePrivce_cancelBtn, consent.singlePrivce_confirmBtn) = summary.Choice("不同意", "同意");

        var warning = screen.Sheet("Warning", "温馨提示",
            "需要您同意用户协议和隐私政策，我们才能为您保存角色、提供游戏服务。您可以再读一遍；若仍不同意，游戏将会退出。").Shown(false);
        consent.warmTipObj = warning.Owner;
        (consent.warmTip_userServiceTextBtn, consent.warmTip_privceTextBtn) = warning.Links();
        (consent.warmTip_cancelBtn, consent.warmTip_confirmBtn) = warning.Choice("退出游戏", "再想想");

        var service = screen.Sheet("UserService", "用户协议", "用户协议说明了账号的使用规则，以及您和我们各自的权利与义务。").Shown(false);
        (consent.userServiceObj, consent.userService_confirmBtn) = (service.Owner, service.Confirm("知道了", 0));

        var protection = screen.Sheet("Protection", "隐私政策", "隐私政策说明了我们收集哪些信息、为何收集，以及您如何查阅和删除它们。").Shown(false);
        (consent.protectPrivceObj, consent.protectPrivce_protectPrivceConfirmBtn) = (protection.Owner, protection.Confirm("知道了", 0));
        return consent;
    }

    private static Image Sheet(this Component screen, string name, string title, string text)
    {
        var window = screen.Window(title, Width, Height, closes: false);
        window.Owner.Name = name;
        window.Paragraph("Text", text, Prose).At(Margin, 74, Width - 2 * Margin, 120).LineSpacing = 1.25f;
        window.Divider("Divider", Width - 2 * Margin).At(Margin, 262);
        return window;
    }

    private static (Button Agreement, Button Policy) Links(this Image window) =>
        (window.Link("Agreement", "阅读《用户协议》", -110), window.Link("Policy", "阅读《隐私政策》", 110));

    private static Button Link(this Image window, string name, string text, float x) =>
        window.Label(name, text, LinkStyle).Centered().Sized(190, 40).Around(Width / 2 + x, 226).Pressable();

    private static (Button Cancel, Button Confirm) Choice(this Image window, string cancel, string confirm) =>
        (window.Button("Cancel", cancel, width: 184, height: 54).Around(Width / 2 - 110, 322), window.Confirm(confirm, 110));

    private static Button Confirm(this Image window, string text, float x) =>
        window.Button("Confirm", text, ButtonKind.Lit, 184, 54).Around(Width / 2 + x, 322);
}
