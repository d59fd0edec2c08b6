using Engine.Scene;

namespace Engine.Animation;

/// <summary>The live components that one phase of the frame animates. Each joins when it is enabled, and leaves by itself.</summary>
internal sealed class AnimationStep
{
    public static readonly AnimationStep Clips = new(FramePhase.Animation);
    public static readonly AnimationStep Skeletons = new(FramePhase.Skeletons);

    private readonly HookList _members = new();

    private AnimationStep(FramePhase phase)
    {
        GameLoop.Join(phase, () => _members.Run(static (member, _) => ((IAnimated)member).Animate(), 0));
        GameLoop.Resetting += _members.Clear;
    }

    public void Add<T>(T member) where T : Component, IAnimated
    {
        // Enabled may be repeated on a live component, which must not move twice a frame after that.
        if (member.JoinedAtStamp == member.LiveStamp)
            return;
        member.JoinedAtStamp = member.LiveStamp;
        _members.Add(member);
    }
}
