namespace Velquin.Content;

/// <summary>What all windows share: the canvas above them, what dims the screen behind them, and the curves that they move along.</summary>
internal static class WindowTemplates
{
    [Template("Preload/Common/GlobalCanvas")]
    private static void GlobalCanvas(RectTransform root) => root.AsCanvas().Add<CanvasSortOrder>().order = CanvasSortOrder.Order.Tip;

    /// <summary>The backdrop moves and shrinks with its window, and is large enough to cover the screen all the same.</summary>
    [Template(WinID.ModalPage)]
    private static void Backdrop(RectTransform root) => (root.AnchorMin, root.AnchorMax) = (new Vector2(-2), new Vector2(3));

    [Template("Preload/Common/BlackMask")]
    private static void PopupMask(RectTransform root) =>
        root.Sized(Catalog.Screen.X, Catalog.Screen.Y).Add<Image>().Color = Palette.Dusk.WithAlpha(0);

    [Template("Preload/Common/Curves")]
    private static void Curves(RectTransform root)
    {
        var record = root.Add<CurveRecord>();
        record._popCurve =
        [
            new() { Type = PopupType.Scale, Curve = new(new(0, 0.94f, 0, 0.5f), new(0.3f, 1.008f), new(0.5f, 1), new(1, 1)) },

            // Read from 1 down to 0: the window falls, sinks a little below its place and settles.
            new() { Type = PopupType.Drop, Curve = new(new(0, 0), new(0.2f, 0.008f), new(0.3592f, -0.025f), new(1, 1, 2.6f)) },
        ];
        record._curves =
        [
            // Read from 1 down to 0, where 3.5 is the item's own height: it falls, bounces once and rests in its place.
            new() { Name = "itemDrop", Curve = new(new(0, 0, 0, 3), new(0.18f, 0.3f), new(0.36f, 0, -3, 9), new(1, 3.5f)) },
            new() { Name = "sliderPanelShow", Curve = Stretch(1.06f, 0.98f) },
            new() { Name = "sliderHeadShow", Curve = Stretch(0.94f, 1.02f) },
            new() { Name = "sliderPanelHide", Curve = new(new(0, 1), new(0.25f, 1.05f), new(0.6f, 1)) },
            new() { Name = "sliderHeadHide", Curve = new(new(0, 1), new(0.25f, 0.95f), new(0.6f, 1)) },
        ];
    }

    /// <summary>A scale that gives way as its object lands, and swings back to 1.</summary>
    private static Curve Stretch(float first, float back) => new(new(0, 1), new(0.4f, 1), new(0.66f, first), new(0.84f, back), new(1, 1));
}
