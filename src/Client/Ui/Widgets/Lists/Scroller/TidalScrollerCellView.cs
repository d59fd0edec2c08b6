using System.Numerics;
using Engine.Scene;

/// <summary>Base of the views that a <see cref="TidalScroller"/> recycles.</summary>
[NeedsRectTransform]
public class TidalScrollerCellView : Component
{
    /// <summary>A pooled view is reused only for a template with the same one.</summary>
    public string? cellIdentifier = "";

    /// <summary>Its place among the cells, which in a loop repeat the data.</summary>
    public int cellIndex;
    public int dataIndex;

    /// <summary>Whether it is in the window.</summary>
    public bool active;

    /// <summary>Whether its layout element is the scroller's doing, and so follows the cell that it shows.</summary>
    internal bool IsSizedByScroller { get; set; }

    /// <summary>Asks it to draw itself anew.</summary>
    /// <param name="backAvtion">When given, removes the view that it is called with.</param>
    public virtual void RefreshCellView(Action<object?>? backAvtion)
    {
    }

    /// <summary>What every data source does before it fills a view.</summary>
    public void Bind(int dataIndex, int cellIndex, Transform parent)
    {
        this.dataIndex = dataIndex;
        this.cellIndex = cellIndex;
        active = true;
        Transform.SetParent(parent, keepWorld: false);
        Transform.LocalScale = Vector3.One;
    }
}
