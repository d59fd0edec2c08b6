namespace Engine.UI;

/// <summary>Tells the group above, or a <see cref="FitToContent"/> beside it, how large the object is to be. Null is not 0.</summary>
public sealed class LayoutElement : LayoutComponent
{
    [Authored]
    public float? MinWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? MinHeight { get; set => Change(ref field, value); }

    [Authored]
    public float? PreferredWidth { get; set => Change(ref field, value); }

    [Authored]
    public float? PreferredHeight { get; set => Change(ref field, value); }

    /// <summary>The group passes the object over, as it should a background or a badge.</summary>
    [Authored]
    public bool IgnoresLayout { get; set => Change(ref field, value); }

    /// <summary>The preferred size, else that of the content, but no less than the minimum; null when there is none of the three.</summary>
    internal float? SizeFor(int axis, float? content)
    {
        var (min, preferred) = axis == 0 ? (MinWidth, PreferredWidth) : (MinHeight, PreferredHeight);
        return (preferred ?? content) is { } size ? Math.Max(size, min ?? 0) : min;
    }

    private protected override void Mark()
    {
        base.Mark();
        LayoutQueue.Mark(Transform.Parent);
    }
}
