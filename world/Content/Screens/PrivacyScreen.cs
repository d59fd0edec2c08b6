/*
 * Builds the four windows of the consent in one screen and hands their objects and buttons to a
 * PrivacyRightControll, which the caller gets back. Sheet makes the common frame, then Links,
 * Choice or Confirm add the buttons that window needs. The windows lie on the same spot, so three
 * are hidden here and the summary stays visible. No click is handled in this class.
 */
namespace Velquin.Content;

/// <summary>The privacy consent that some editions ask for at their first start.</summary>
public static class PrivacyScreen
{
    private const float Width = 660;
    private const float Height = 392;
    /// <summary>
    /// Kept free at the left and right, so text and divider are 660 - 2 * 56 = 548 wide.
    /// </summary>
    private const float Margin = 56;

    private static readonly TextStyle Prose = TextStyle.Body with { Size = 21 };
    private static readonly TextStyle LinkStyle = TextStyle.Strong with { Size = 19, Color = Color.FromRgb(0x48B8FF) };

    /// <summary>The four panels over a backdrop, filling the parent; the summary shows first.</summary>
    public static PrivacyRightControll PrivacyConsent(this Component parent)
    {
        var screen = parent.Child("PrivacyRights").Fill();
        screen.Backdrop();
        var consent = screen.Add<PrivacyRightControll>();

        var summary = screen.Sheet("Summary", "@Consent.Title", "");
        consent.singlePrivceObj = summary.Owner;
        // Found by the name that Sheet gives its paragraph; if one is renamed, the other must
        // follow.
        consent.singlePrivceText = summary.Find<Text>("Text");
        (consent.singlePrivce_userServiceBtn, consent.singlePrivce_privceBtn) = summary.Links();
        (consent.singlePrivce_cancelBtn, consent.singlePrivce_confirmBtn) = summary.Choice("@Consent.Disagree", "@Consent.Agree");

        var warning = screen.Sheet("Warning", "@Consent.Reminder", "@Consent.Warning").Shown(false);
        consent.warmTipObj = warning.Owner;
        (consent.warmTip_userServiceTextBtn, consent.warmTip_privceTextBtn) = warning.Links();
        (consent.warmTip_cancelBtn, consent.warmTip_confirmBtn) = warning.Choice("@Consent.Quit", "@Consent.Back");

        var service = screen.Sheet("UserService", "@Consent.Terms", "@Consent.TermsText").Shown(false);
        consent.userServiceObj = service.Owner;
        consent.userService_confirmBtn = service.Confirm("@Consent.Understood", 0);

        var protection = screen.Sheet("Protection", "@Consent.Policy", "@Consent.PolicyText").Shown(false);
        (consent.protectPrivceObj, consent.protectPrivce_protectPrivceConfirmBtn) =
            (protection.Owner, protection.Confirm("@Consent.Understood", 0));
        return consent;
    }

    private static Image Sheet(this Component screen, string name, string title, string text)
    {
        // The rows are fixed heights within 392: text from 74 to 194, links around 226, divider at
        // 262, buttons around 322. A longer text does not push the rest down.
        var window = screen.Window(title, Width, Height, closes: false);
        window.Owner.Name = name;
        window.Paragraph("Text", text, Prose).At(Margin, 74, Width - 2 * Margin, 120).LineSpacing = 1.25f;
        window.Divider("Divider", Width - 2 * Margin).At(Margin, 262);
        return window;
    }

    private static (Button Agreement, Button Policy) Links(this Image window) =>
        (window.Link("Agreement", "@Consent.ReadTerms", -110), window.Link("Policy", "@Consent.ReadPolicy", 110));

    /// <summary>
    /// x counts from the window's middle: -110 and 110 put the centres at 220 and 440, which leaves
    /// 30 between two links 190 wide.
    /// </summary>
    private static Button Link(this Image window, string name, string text, float x) =>
        window.Label(name, text, LinkStyle).Centered().Sized(190, 40).Around(Width / 2 + x, 226).Pressable();

    private static (Button Cancel, Button Confirm) Choice(this Image window, string cancel, string confirm) =>
        (window.Button("Cancel", cancel, width: 184, height: 54).Around(Width / 2 - 110, 322), window.Confirm(confirm, 110));

    /// <summary>
    /// An x of 0 centres a lone button; 110 makes room for Cancel, which stands at -110 with the
    /// same size.
    /// </summary>
    private static Button Confirm(this Image window, string text, float x) =>
        window.Button("Confirm", text, ButtonKind.Lit, 184, 54).Around(Width / 2 + x, 322);
}
