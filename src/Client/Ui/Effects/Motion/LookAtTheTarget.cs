using Engine.Scene;

/// <summary>Keeps its object from turning about the vertical axis of the world.</summary>
public sealed class LookAtTheTarget : Component
{
    public override void EachFrame() => Transform.EulerAngles = Transform.EulerAngles with { Y = 0 };
}
