using System.Numerics;
using Engine.Scene;

/// <summary>Turns its object by the same angles in every fixed step, or in every frame.</summary>
public sealed class Autorotation : Component
{
    public bool isFixed = true;
    public bool worldSpace;
    public Vector3 eulerAnglesVelocity;

    public override void FixedStep()
    {
        if (isFixed)
            Turn();
    }

    public override void EachFrame()
    {
        if (!isFixed)
            Turn();
    }

    private void Turn()
    {
        if (eulerAnglesVelocity != Vector3.Zero)
            Transform.Rotate(eulerAnglesVelocity, worldSpace);
    }
}
