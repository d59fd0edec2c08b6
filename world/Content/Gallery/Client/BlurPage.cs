/*
 * Shows six figures above a picture of the blurred screen. The picture is a RawImage with a
 * BlurredBackdrop on the same object, which BlurDemo receives; the dial sets the demo's radius and
 * the button calls its Refresh.
 */
namespace Velquin.Content.Gallery;

/// <summary>The screen, blurred once on request.</summary>
internal static class BlurPage
{
    [Page(Chapter.Client, "Blur",
        "The screen is captured at the end of a frame and blurred once. After that the picture costs no more than any other.")]
    private static void Page(RectTransform page)
    {
        var party = page.Card("Something to blur", 0, 0, columns: 3);
        // Six figures at steps of 118 stand from 96 to 686 across the three columns.
        foreach ((int index, Figure figure) in Enum.GetValues<Figure>().Take(6).Index())
            party.Actor($"{figure}", figure, 0.7f).Around(96 + index * 118, 220);

        var card = page.Card("The whole screen, as it was", 0, 1, columns: 3);
        var demo = page.Add<BlurDemo>();
        demo.Backdrop = card.Inset("Well").At(174, 0, 430, 240).Child("Picture").Fill(4).Add<RawImage>().Add<BlurredBackdrop>();

        var knobs = page.Knobs();
        knobs.Dial("Radius", 0, 8, 5).Drives(blur => blur.Radius, demo);
        knobs.Push("Blur again", ButtonKind.Lit).Calls(demo, nameof(demo.Refresh));
    }
}
