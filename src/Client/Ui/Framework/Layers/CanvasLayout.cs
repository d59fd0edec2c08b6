using Engine.Scene;

/// <summary>
/// Puts a window into its layer when it is made. It stands first on the root, so that the other components find it placed.
/// </summary>
public sealed class CanvasLayout : BaseLayout
{
    /// <summary>A content window that opens over a window of a higher layer joins that layer.</summary>
    public Layer layer = Layer.Content;

    [ForScripts]
    public MatchMode matchMode;

    public override void Created() => UpdateValue();

    public void UpdateValue()
    {
        FollowWindowBelow();
        EnterLayer((int)layer);
    }

    /// <summary>Places a window that is shown again above all that has been opened since. One that lies there keeps its orders.</summary>
    internal void BringToFront()
    {
        Layer previous = layer;
        FollowWindowBelow();
        if (this.Get<DynamicCanvasSortOrder>() is { } orders && (layer != previous || !orders.IsOnTop))
        {
            orders.UnAfterParentSet();
            EnterLayer((int)layer);
        }
    }

    private void FollowWindowBelow()
    {
        if (layer != Layer.Content)
            return;

        UIManagerNew windows = UIManagerNew.Instance;
        if (windows.GetWinInstance(windows.currentContentBeforeWin)?.Get<CanvasLayout>() is { } below && below.layer > layer)
            layer = below.layer;
        windows.currentContentBeforeWin = null;
    }
}
