namespace Engine.Text;

/// <summary>Where content lies in a box that is larger than it: a text in its rectangle, children in a layout group.</summary>
public enum Anchor
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

internal static class AnchorExtensions
{
    /// <summary>The share of the spare room that lies left of the content (axis 0) or above it (axis 1).</summary>
    public static float Share(this Anchor anchor, int axis) => (axis == 0 ? (int)anchor % 3 : (int)anchor / 3) * 0.5f;
}
