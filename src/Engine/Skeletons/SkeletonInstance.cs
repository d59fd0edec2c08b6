using Engine.Time;

namespace Engine.Skeletons;

/// <summary>One figure of a skeleton: its player, and the pose in which that leaves it.</summary>
internal sealed class SkeletonInstance
{
    public SkeletonInstance(SkeletonData data, string? skin, bool flipX, string? animation, bool loops)
    {
        Pose = new SkeletonPose(data, skin, flipX);
        Player = new SkeletonPlayer(data);
        if (!string.IsNullOrEmpty(animation))
            Player.Set(0, animation, loops);
        Player.ApplyTo(Pose);
    }

    public SkeletonPose Pose { get; }

    public SkeletonPlayer Player { get; }

    /// <summary>Plays this frame's time, and answers whether the pose is another.</summary>
    public bool Advance(float timeScale)
    {
        Player.Advance(GameClock.Step * Math.Max(timeScale, 0));
        if (!Player.HasChanged)
            return false;

        Player.ApplyTo(Pose);
        return true;
    }
}
