using Engine.Graphics;
using Engine.Scene;

/// <summary>Keeps its object turned as the main camera is, so that it always faces the view.</summary>
public sealed class LookAtCamera : Component
{
    public override void EachFrame()
    {
        if (Camera.Main is { } camera && Transform.EulerAngles != camera.Transform.EulerAngles)
            Transform.EulerAngles = camera.Transform.EulerAngles;
    }
}
