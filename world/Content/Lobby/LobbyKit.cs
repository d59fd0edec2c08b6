namespace Velquin.Content.Lobby;

/// <summary>What the lobby's templates share.</summary>
internal static class LobbyKit
{
    /// <summary>A window that pops up over the lobby, and that its button, a click beside it or the back key closes.</summary>
    public static Image PopUp(this RectTransform page, string? title, float width, float height)
    {
        var root = page.AsWindow<UICommonWindow>(BaseLayout.Layer.Popup, ModalType.NormalHaveClose, PopupType.Scale);
        var window = page.Window(title, width, height);
        root.ClosedBy(window.Part<Button>("Close"));
        return window;
    }

    public static SlotPart AsPart(this Image slot, bool pressable = true) => slot.DrivenBy(new SlotPart
    {
        frame = slot,
        icon = slot.Part<Image>("Icon"),
        level = slot.Part<Text>("Level"),
        count = slot.Part<Text>("Count"),
        chosen = slot.Part<Image>("Chosen").Owner,
        button = pressable ? slot.Pressable() : null,
    });

    /// <summary>An actor whose figure a script chooses.</summary>
    public static FigurePart Standing(this Component parent, string name, float scale, float x, float y, float pace = 1)
    {
        var feet = parent.Actor(name, Figure.Lancer, scale).Around(x, y);
        var skeleton = feet.Part<Engine.Skeletons.SkeletonGraphic>("Skeleton").Shown(false);
        (skeleton.Data, skeleton.TimeScale) = (null, pace);
        return feet.DrivenBy(new FigurePart { skeleton = skeleton });
    }

    /// <summary>Room for some paragraphs that a script writes, set wide enough to be read at leisure.</summary>
    public static Text Prose(this Component parent, string name, int size = 18) =>
        parent.Paragraph(name, "", TextStyle.Body with { Size = size }).With(text => text.LineSpacing = 1.25f);

    /// <summary>For a label that shows what players have written.</summary>
    public static T Plain<T>(this T text) where T : Text => text.With(_ => text.RichText = false);
}
