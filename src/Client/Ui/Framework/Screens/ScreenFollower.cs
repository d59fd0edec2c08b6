using System.Numerics;
using Engine.Scene;

/// <summary>Base of the components that adapt to the screen, and do so again when the player resizes the window.</summary>
public abstract class ScreenFollower : Component
{
    private Vector2 _resolution = Utils.GetResolution();

    public sealed override void EachFrame()
    {
        if (_resolution == Utils.GetResolution())
            return;
        _resolution = Utils.GetResolution();
        FollowScreen();
    }

    private protected abstract void FollowScreen();
}
