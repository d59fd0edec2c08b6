using Engine.Skeletons;

namespace Velquin.Content.Figures;

/// <summary>Strings poses into an animation of one figure. Cloth and hair follow the body a little late.</summary>
[Helper]
internal sealed class Motion(SkeletonData figure, Pose first)
{
    private const float ClothDelay = 0.08f;

    private static readonly string[] Cloth = ["skirt", "sash", "back", "hair", "crest", "charm", "tail", "tails"];

    private readonly List<(float Time, Pose Pose)> _keys = [(0, first)];
    private readonly List<SkeletonAnimation.NameKey> _events = [];
    private Curve? _height, _fold;
    private string[]? _tinted;
    private Gradient? _tint;

    private float Length => _keys[^1].Time;

    public Motion To(Pose pose, float seconds)
    {
        _keys.Add((Length + seconds, pose));
        return this;
    }

    public Motion Hold(float seconds) => To(_keys[^1].Pose, seconds);

    /// <summary>An event at the pose reached last, for whoever listens to the skeleton's player.</summary>
    public Motion Raising(string name)
    {
        _events.Add(new() { Time = Length, Name = name });
        return this;
    }

    /// <summary>Moves the whole figure up and down, in canvas units.</summary>
    public Motion Raised(Curve height)
    {
        _height = height;
        return this;
    }

    /// <summary>Scales the height of the whole figure: at 0 it lies flat.</summary>
    public Motion Folded(Curve height)
    {
        _fold = height;
        return this;
    }

    /// <summary>Hides those of the parts that the figure has.</summary>
    public Motion Without(params string[] parts)
    {
        _tinted = parts;
        return Tinted((0, Color.Clear));
    }

    public Motion Tinted(params (float Time, Color Color)[] keys)
    {
        _tint = new Gradient(
            keys.Select(key => new Gradient.ColorKey(key.Time, key.Color)),
            keys.Select(key => new Gradient.AlphaKey(key.Time, key.Color.A)));
        return this;
    }

    public SkeletonAnimation Named(string name) => new()
    {
        Name = name,
        Length = Length,
        Events = _events,
        Bones = [.. figure.Bones.Select(KeysOf).Where(keys => (keys.X ?? keys.Y ?? keys.Rotation ?? keys.ScaleY) != null)],
        Slots = _tint == null ? [] : [.. TintedSlots().Select(slot => new SkeletonAnimation.SlotKeys { Slot = slot, Color = _tint })],
    };

    private IEnumerable<string> TintedSlots() => figure.Slots.Select(slot => slot.Name).Where(slot => _tinted?.Contains(slot) != false);

    // Poses speak as the art does; in a skeleton y points up and turns run against the clock.
    private SkeletonAnimation.BoneKeys KeysOf(SkeletonData.Bone bone) => new()
    {
        Bone = bone.Name,
        Rotation = Course(pose => -pose[bone.Name], Cloth.Contains(bone.Name) ? ClothDelay : 0),
        X = bone.Name == "hip" ? Course(pose => pose.HipMove.X) : null,
        Y = bone.Name == "hip" ? Course(pose => -pose.HipMove.Y) : bone.Parent == null ? _height : null,
        ScaleY = bone.Parent == null ? _fold : null,
    };

    private Curve? Course(Func<Pose, float> valueIn, float delay = 0) => _keys.All(key => valueIn(key.Pose) == 0)
        ? null
        : Curve.Through(_keys.Select(key => (Math.Min(key.Time + delay, Length), valueIn(key.Pose))));
}
