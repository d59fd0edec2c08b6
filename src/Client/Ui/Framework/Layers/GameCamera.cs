using Engine.Graphics;
using Engine.Scene;

/// <summary>Makes the camera on its object <see cref="Global.Camera"/>.</summary>
public sealed class GameCamera : Component
{
    public override void Created() => Global.Camera = this.Get<Camera>();
}
