/*
 * Applies one correction to the chosen element when the component is created, and nothing
 * afterwards. The type selects turning, scaling or moving; moving also needs a direction, which
 * Direction turns into a unit vector.
 */
using System.Numerics;
using Engine.Scene;

/// <summary>Moves, scales or turns one element once, in the browser build only.</summary>
public sealed class WebGLUICorrect : Component
{
    public UICorrectType uiCorrectType;
    public UICorrect_AndchorPosition anchorPositionType;
    public RectTransform? uiCorrectRect;

    /// <summary>A distance, a factor or degrees.</summary>
    public float uiCorrectVelocity;

    /// <summary>
    /// LEFT with a velocity of 20 gives (-20, 0), added to the position. NONE gives zero, so the
    /// element stays where it is.
    /// </summary>
    private Vector2 Direction => anchorPositionType switch
    {
        UICorrect_AndchorPosition.LEFT => -Vector2.UnitX,
        UICorrect_AndchorPosition.RIGHT => Vector2.UnitX,
        UICorrect_AndchorPosition.TOP => Vector2.UnitY,
        UICorrect_AndchorPosition.DOWN => -Vector2.UnitY,
        _ => Vector2.Zero,
    };

    public override void Created()
    {
        if (!Utils.IsWebGLPlayer() || uiCorrectRect == null)
            return;

        // One number fills all three axes: 30 sets the angles to (30, 30, 30), replacing the old
        // ones. Scaling replaces likewise, while moving adds.
        if (uiCorrectType == UICorrectType.LocalEulerAngles)
            uiCorrectRect.LocalEulerAngles = new Vector3(uiCorrectVelocity);
        else if (uiCorrectType == UICorrectType.LocalScale)
            uiCorrectRect.LocalScale = new Vector3(uiCorrectVelocity);
        else
            uiCorrectRect.AnchoredPosition += Direction * uiCorrectVelocity;
    }
}
