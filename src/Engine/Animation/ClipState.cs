using Engine.Scene;

namespace Engine.Animation;

/// <summary>How far and how fast a <see cref="ClipPlayer"/> plays one of its clips.</summary>
public sealed class ClipState
{
    internal ClipState(Clip clip, SceneObject root) => (Clip, Run) = (clip, new ClipRun(clip, root));

    public Clip Clip { get; }
    public string Name => Clip.Name;
    public float Speed { get; set; } = 1;

    /// <summary>From 0 to 1. Writing it raises no events.</summary>
    public float Time
    {
        get => Run.Share;
        set => Run.JumpTo(value);
    }

    internal ClipRun Run { get; }
}
