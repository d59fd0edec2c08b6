using System.Numerics;
using Engine.Assets;
using Engine.Graphics;

namespace Engine.Skeletons;

/// <summary>
/// A figure of flat pictures on bones, with its animations. Lengths are canvas units, y points up and positive
/// degrees turn against the clock.
/// </summary>
public sealed class SkeletonData : DataAsset
{
    /// <summary>The one picture that all attachments are cut from.</summary>
    public Texture? Picture;

    /// <summary>Parents stand before their children.</summary>
    public List<Bone> Bones = [];

    /// <summary>In draw order, the hindmost first.</summary>
    public List<Slot> Slots = [];

    /// <summary>The first skin is the default one; the others only hold what differs from it.</summary>
    public List<Skin> Skins = [];

    public List<SkeletonAnimation> Animations = [];

    /// <summary>Stored for callers; animations switch at once.</summary>
    public float DefaultMix;

    private readonly HashSet<string> _reportedMissing = [];
    private readonly Dictionary<string, SkeletonIndex> _indexBySkin = [];

    public SkeletonAnimation? FindAnimation(string? name)
    {
        foreach (SkeletonAnimation animation in Animations)
        {
            if (animation.Name == name)
                return animation;
        }
        return null;
    }

    public Skin? FindSkin(string? name) => Skins.Find(skin => skin.Name == name);

    /// <summary>Made for the first figure; bones, slots and skins must not change after that.</summary>
    internal SkeletonIndex IndexFor(string skin)
    {
        if (!_indexBySkin.ContainsKey(skin))
            _indexBySkin[skin] = new SkeletonIndex(this, skin);
        return _indexBySkin[skin];
    }

    internal void ReportMissing(string what, string name)
    {
        if (_reportedMissing.Add($"{what} {name}"))
            GameConsole.Warning($"Skeleton \"{Name}\" has no {what} \"{name}\".", this);
    }

    /// <summary>A joint at rest, placed in its parent's space.</summary>
    [Authored]
    public sealed class Bone
    {
        public string Name = "";
        public string? Parent;
        public Vector2 Position;
        public float Rotation;
        public Vector2 Scale = Vector2.One;
    }

    /// <summary>A place in the draw order that shows one attachment at a time on a bone.</summary>
    [Authored]
    public sealed class Slot
    {
        public string Name = "";
        public string Bone = "";
        public Color Color = Color.White;
        public string? Attachment;
    }

    /// <summary>A set of pictures for the slots.</summary>
    [Authored]
    public sealed class Skin
    {
        public string Name = "";
        public List<Attachment> Attachments = [];
    }

    /// <summary>A rectangle of the picture, and where it lies on the slot's bone.</summary>
    [Authored]
    public sealed class Attachment
    {
        public string Slot = "";
        public string Name = "";

        /// <summary>In pixels of the picture, from its lower left corner.</summary>
        public Rect Region;

        /// <summary>In the bone's space.</summary>
        public Rect Area;
    }
}
