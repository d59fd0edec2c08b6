using System.Numerics;
using Engine.Scene;

/// <summary>Lets its object bob about the place where its first frame found it. It counts frames, not seconds.</summary>
public sealed class Floating : Component
{
    public float perRadian = 0.03f;
    public float radius = 0.8f;
    public bool local = true;

    private Vector3 initPosistion;
    private float radian;

    public override void FirstFrame() => initPosistion = local ? Transform.LocalPosition : Transform.Position;

    public override void EachFrame()
    {
        radian = (radian + perRadian) % MathF.Tau;
        Vector3 position = initPosistion + Vector3.UnitY * (MathF.Cos(radian) * radius);
        if (local)
            Transform.LocalPosition = position;
        else
            Transform.Position = position;
    }
}
