using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>A map that is dragged without leaving its frame, and whose lower items are drawn over the higher ones.</summary>
[NeedsRectTransform]
public sealed class UISealCopyLimit : Component, IDrag
{
    /// <summary>The frame.</summary>
    public RectTransform? calcParentWidth;

    /// <summary>The heights of the items are measured in this space.</summary>
    public Transform? m_gridCountTrans;

    /// <summary>Set by a drag; scripts clear it.</summary>
    [NotAuthored]
    public bool isSlide;

    private readonly OrderedDictionary<Canvas, float> _dicOffsetYMap = [];
    private int _sortingOrderBase;

    public float LimitX { get; set; }

    public float LimitY { get; set; }

    public int SortingOrderBase { set => _sortingOrderBase = value; }

    private RectTransform Map => (RectTransform)Transform;

    public void ResetInfo() => SetLimits(calcScale: 1);

    public void OnDrag(PointerEvent eventData)
    {
        isSlide = true;
        SetLimits(Map.LocalScale.X);
        var limit = new Vector2(LimitX, LimitY);
        Map.AnchoredPosition = Vector2.Clamp(Map.AnchoredPosition + Drags.Step(this, eventData), -limit, limit);
    }

    /// <summary>Registers an item that has a canvas, once.</summary>
    public void SetItemInfo(SceneObject go)
    {
        if (go.Get<Canvas>() is { } canvas)
            _dicOffsetYMap.Add(canvas, go.Transform.Position.Y);
    }

    public void DetectionSortByPosY()
    {
        Transform space = m_gridCountTrans != null ? m_gridCountTrans : Transform;
        IEnumerable<Canvas> highestFirst = _dicOffsetYMap.Keys
            .Where(canvas => canvas != null && canvas.Owner != Owner)
            .OrderByDescending(canvas => space.PointToLocal(canvas.Transform.Position).Y + _dicOffsetYMap[canvas]);
        foreach ((int rank, Canvas canvas) in highestFirst.Index())
            canvas.SortingOrder = _sortingOrderBase + rank;
    }

    public void Clear() => _dicOffsetYMap.Clear();

    void IDrag.Drag(PointerEvent pointer) => OnDrag(pointer);

    private void SetLimits(float calcScale)
    {
        Vector2 limit = Drags.Overhang(Map, calcScale, calcParentWidth);
        (LimitX, LimitY) = (limit.X, limit.Y);
    }
}
