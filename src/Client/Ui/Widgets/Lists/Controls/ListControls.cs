using Engine.Scene;

/// <summary>What the ready-made data sources of a <see cref="TidalScroller"/> share.</summary>
internal static class ListControls
{
    /// <summary>Only once: registering again would send a list that a script has already scrolled back to its start.</summary>
    public static TidalScroller FedBy(this TidalScroller scroller, ITidalScrollerDelegate source)
    {
        if (scroller.Delegate != source)
            scroller.Delegate = source;

        return scroller;
    }

    public static float LengthOf(this TidalScroller scroller, TidalScrollerCellView template) =>
        ((RectTransform)template.Transform).SizeDelta[scroller.Axis];

    public static T BoundView<T>(
        this TidalScroller scroller, TidalScrollerCellView template, int dataIndex, int cellIndex, Transform parent)
        where T : TidalScrollerCellView
    {
        var view = (T)scroller.GetCellView(template);
        view.Bind(dataIndex, cellIndex, parent);
        return view;
    }
}
