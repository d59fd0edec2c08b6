namespace Velquin.Content.Lobby;

/// <summary>What the lobby's templates share.</summary>
[Helper]
internal static class LobbyKit
{
    private const int SparkCount = 24;

    /// <summary>A window that pops up over the lobby, and that its button, a click beside it or the back key closes.</summary>
    public static Image PopUp(this RectTransform page, string title, float width, float height) =>
        page.AsPopUp<UICommonWindow>(ModalType.NormalHaveClose).With(window => window.Blurred()).Framed(title, width, height);

    /// <summary>
    /// The window of one of the lobby's tabs. It has no backdrop: the lobby dims itself, and keeps its tabs in reach. Both share a layer
    /// with the dungeon, which opens over them.
    /// </summary>
    public static Image TabPage(this RectTransform page, string? title, float width, float height) =>
        page.AsPopUp<UICommonWindow>(ModalType.NoneType, BaseLayout.Layer.Scene).Framed(title, width, height);

    public static SlotPart AsPart(this Image slot, bool pressable = true)
    {
        if (pressable)
            slot.Pressable();
        return slot.DrivenBy(new SlotPart
        {
            frame = slot,
            icon = slot.Find<Image>("Icon"),
            level = slot.Find<Text>("Level"),
            count = slot.Find<Text>("Count"),
            chosen = slot.Find<Image>("Chosen").Owner,
        });
    }

    /// <summary>The three currencies, side by side in the first 446 of the area's width.</summary>
    /// <param name="withPlus">Gives each a button, "Plus".</param>
    public static PursePart Purse(this RectTransform area, bool withPlus)
    {
        return area.DrivenBy(new PursePart
        {
            coins = Currency("coin", x: 8, width: 140),
            gems = Currency("gem", x: 162, width: 132),
            incense = Currency("incense", x: 308, width: 138),
        });

        Text Currency(string icon, float x, float width) => area.Currency(icon, icon, "", width, withPlus).At(x, 20).Find<Text>("Amount");
    }

    /// <summary>Sparks that rise from anywhere in the area, in front of a light that flares.</summary>
    public static RewardPart AsReward(this RectTransform area, Image flare)
    {
        Color[] colors = [Palette.Glow, Palette.Lamp, Palette.Coral];
        for (int spark = 0; spark < SparkCount; spark++)
        {
            float size = 7 + spark % 4 * 2;
            area.Picture("Spark", Sprites.Widget("diamond")).Sized(size, size).Tinted(colors[spark % 3].WithAlpha(0));
        }
        return area.DrivenBy(new RewardPart { flare = flare, sparks = area });
    }

    /// <summary>Room for some paragraphs that a script writes, set wide enough to be read at leisure.</summary>
    public static Text Prose(this Component parent, string name, int size = 18) =>
        parent.Paragraph(name, "", TextStyle.Body with { Size = size }).With(text => text.LineSpacing = 1.25f);

    /// <summary>For a label that shows what players have written.</summary>
    public static T Plain<T>(this T text) where T : Text => text.With(_ => text.RichText = false);

    /// <summary>Ends a line in dots at that width, or at the label's own.</summary>
    public static EllipsisOnOverflowText WithEllipsis(this Text text, float width = 0)
    {
        var cut = text.Add<EllipsisOnOverflowText>();
        cut.Ellipsis = "...";
        cut.MaxWidth = width;
        return cut;
    }

    private static Image Framed(this UICommonWindow root, string? title, float width, float height) =>
        root.Window(title, width, height).With(window => root.ClosedBy(window.Find<Button>("Close")));
}
