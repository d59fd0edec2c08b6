using Engine.Scene;

namespace Engine.UI;

/// <summary>Base of the components that take part in layout: whatever changes about one asks for a new layout.</summary>
[NeedsRectTransform]
public abstract class LayoutComponent : Component
{
    private protected LayoutComponent()
    {
    }

    public RectTransform RectTransform => (RectTransform)Transform;

    public override void Enabled() => Mark();

    public override void Disabled() => Mark();

    /// <summary>A change may have been noted for the group that the object has just left, which no longer looks at it.</summary>
    internal override void OnAncestryChanged() => LayoutQueue.Mark(Transform);

    private protected virtual void Mark() => LayoutQueue.Mark(Transform);

    private protected void Change<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;
        setting = value;
        if (IsLive)
            Mark();
    }
}
