
namespace Engine.Skeletons;

/// <summary>Key frames for the bones and slots of a skeleton. All times are seconds.</summary>
[Authored]
public sealed class SkeletonAnimation
{
    public string Name = "";
    public float Length;
    public List<BoneKeys> Bones = [];
    public List<SlotKeys> Slots = [];

    /// <summary>In the order of time.</summary>
    public List<NameKey> Events = [];

    /// <summary>Moves and turns are added to the bone's rest pose, scales multiply it. A missing curve changes nothing.</summary>
    [Authored]
    public sealed class BoneKeys
    {
        public string Bone = "";
        public Curve? X, Y, Rotation, ScaleX, ScaleY;
    }

    /// <summary>The colour, which multiplies the slot's own, and the attachments that a slot shows in turn.</summary>
    [Authored]
    public sealed class SlotKeys
    {
        public string Slot = "";
        public Gradient? Color;
        public List<NameKey> Attachments = [];
    }

    /// <summary>An event or an attachment at a time.</summary>
    [Authored]
    public sealed class NameKey
    {
        public float Time;
        public string? Name;
    }
}
