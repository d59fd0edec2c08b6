/*
 * Builds the same set of widgets twice, one set below the other, so that the lower can be greyed
 * and compared with the upper. Only the lower card is handed to GreyDemo, and the flag switches
 * its IsGrey.
 */
namespace Velquin.Content.Gallery;

/// <summary>The client's own images and texts, in colour and grey.</summary>
internal static class GreyPage
{
    [Page(Chapter.Client, "Grey states",
        "One call greys a whole widget, with its images, round portraits and texts, and another brings it back.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<GreyDemo>();
        Things(page.Card("As authored", 0, 0, columns: 3));
        // Things returns the card itself, so the demo gets the root of the whole set.
        demo.Things = Things(page.Card("The same, greyed", 0, 1, columns: 3)).Owner;
        // The flag starts set, in line with the card's title.
        page.Knobs().Flag("Grey", true).Drives(things => things.IsGrey, demo);
    }

    /// <summary>
    /// Both cards come from this one method; a widget added here appears in both, and the
    /// comparison stays fair.
    /// </summary>
    private static RectTransform Things(RectTransform card)
    {
        card.Slot("Slot", 6, "sabre", "3", "80").Around(60, 70);
        card.Portrait("Portrait", Figure.Dancer, quality: 4, tribe: 5).Around(170, 70);
        card.Picture("Circle", Sprites.Head(Figure.Guard)).Sized(84, 84).Around(280, 70).Add<CircleImage>().SetCheck(true);
        card.Button("Button", "出征 March", ButtonKind.Lit, 180).Around(450, 68);
        card.Currency("Gems", "gem", "3,460").Around(660, 70);
        card.Label("Text", "灯火 An OText in a colour of its own", TextStyle.Name with { Color = Palette.Coral }).At(24, 160, 400, 30);
        card.Stars("Stars", 4).Around(480, 175);
        card.HealthBar("Health", 0.7f, tribe: 2, width: 120).Around(670, 175);
        return card;
    }
}
