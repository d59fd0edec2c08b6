namespace Velquin.Content.Gallery;

/// <summary>The privacy consent, which a desktop never asks for.</summary>
internal static class ConsentPage
{
    [Page(Chapter.Client, "Consent", "What some editions ask at a first start. Only to look at: its buttons would quit.", IsScreen = true)]
    private static void Page(RectTransform page)
    {
        page.LoginScenery();
        page.PrivacyConsent().Add<CanvasGroup>().TakesPointers = false;
    }
}
