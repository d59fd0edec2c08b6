using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

/// <summary>Swings a ship from one set of angles to another over many frames, while it fades to half, and begins again.</summary>
public sealed class ShipAni : Component
{
    private const int FramesPerMove = 3;
    private const int FramesPerFade = 100;

    private static readonly PropertyId Alpha = "_Alpha";

    public Vector3 start, dest;
    public int totalFrame = 1000;

    private int frame;
    private Material? mat;

    public float percent
    {
        set
        {
            Transform.LocalEulerAngles = Vector3.Lerp(start, dest, Math.Clamp(value, 0, 1));
            if (frame % FramesPerFade == 0)
                mat?.SetFloat(Alpha, 1 - value / 2);
        }
    }

    public override void Created() => mat = this.GetBelow<MeshDrawer>(inactive: true)?.Material;

    public override void EachFrame()
    {
        frame++;
        if (frame % FramesPerMove == 0)
            percent = (float)frame / totalFrame;
        if (frame > totalFrame)
            frame = 0;
    }

    public void Destroy() => Destroy(Owner);
}
