using Engine.Scene;

/// <summary>
/// Puts a window into its layer when it is made. It stands first on the root, so that the other components find it placed.
/// </summary>
public sealed class CanvasLayout : BaseLayout
{
    /// <summary>A content window that opens over a window of a higher layer joins that layer.</summary>
    public Layer layer = Layer.Content;

    /// <summary>Only scripts read it.</summary>
    public MatchMode matchMode;

    public override void Created() => UpdateValue();

    public void UpdateValue()
    {
        UIManagerNew windows = UIManagerNew.Instance;
        if (layer == Layer.Content)
        {
            if (windows.GetWinInstance(windows.currentContentBeforeWin)?.Get<CanvasLayout>() is { } below && below.layer > layer)
                layer = below.layer;
            windows.currentContentBeforeWin = null;
        }

        EnterLayer((int)layer);
    }
}
