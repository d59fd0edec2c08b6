namespace Engine.UI;

/// <summary>How a filled image grows. Each member tells what <see cref="Image.FillOrigin"/> means, from 0 on.</summary>
public enum FillMethod
{
    /// <summary>From the left or the right.</summary>
    Horizontal,

    /// <summary>From the bottom or the top.</summary>
    Vertical,

    /// <summary>About a corner: lower left, upper left, upper right, lower right.</summary>
    Radial90,

    /// <summary>About the middle of an edge: bottom, left, top, right.</summary>
    Radial180,

    /// <summary>About the centre, beginning at the bottom, right, top or left.</summary>
    Radial360,
}
