using Engine.Animation;
using Engine.Scene;

/// <summary>Sets the speed of all clips at and below its object before its first frame, and then removes itself.</summary>
public sealed class AnimationSpeed : Component
{
    public float speed = 1;

    public override void FirstFrame()
    {
        if (speed != 1)
        {
            foreach (ClipState state in this.GetAllBelow<ClipPlayer>().SelectMany(player => player.States))
                state.Speed = speed;
        }

        Destroy(this);
    }
}
