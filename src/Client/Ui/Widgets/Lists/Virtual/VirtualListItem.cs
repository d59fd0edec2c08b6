using Engine.Scene;
using Engine.UI;

/// <summary>A copy of a template that a <see cref="VirtualList"/> uses for one item after another.</summary>
public sealed class VirtualListItem(RectTransform rectTransform, int templateIndex)
{
    /// <summary>The item that it shows.</summary>
    public int Index { get; set; }

    public int TemplateIndex { get; } = templateIndex;

    /// <summary>Along the list, with the spacing.</summary>
    public float Size { get; private set; }

    public RectTransform rectTransform { get; } = rectTransform;

    public SceneObject sceneObject => rectTransform.Owner;

    /// <summary>Measures it anew: by the preferred size of its layout element, else by its rectangle.</summary>
    public void CalculateSize(float spacing, bool isVertical)
    {
        LayoutElement? element = rectTransform.Get<LayoutElement>();
        float preferred = (isVertical ? element?.PreferredHeight : element?.PreferredWidth) ?? 0;
        Size = spacing + (preferred > 0 ? preferred : rectTransform.SizeDelta[isVertical ? 1 : 0]);
    }
}
