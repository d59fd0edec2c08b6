using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

namespace Engine.Skeletons;

/// <summary>An animated figure on a canvas. Its origin is the pivot of the object, whose size does not count.</summary>
public class SkeletonGraphic : Graphic, IAdvancing
{
    /// <summary>Played on track 0 by <see cref="Initialize"/>, which also reads the next three.</summary>
    public string? StartAnimation;

    public bool StartLoops;
    public string? InitialSkin;
    public bool FlipX;
    public float TimeScale = 1;

    /// <summary>Stops the animations and keeps the last mesh.</summary>
    public bool IsFrozen;

    [Authored]
    private SkeletonData? _data;
    private SkeletonInstance? _instance;

    /// <summary>Assigning other data drops the player, until the next <see cref="Initialize"/>.</summary>
    public SkeletonData? Data
    {
        get => _data;
        set
        {
            if (ReferenceEquals(_data, value))
                return;
            _data = value;
            Replace(null);
        }
    }

    /// <summary>Null without data, and before <see cref="Initialize"/>.</summary>
    public SkeletonPlayer? Player => _instance?.Player;

    /// <summary>The triangles last handed over for drawing; null without a player.</summary>
    public Paint? CurrentMesh => Player == null ? null : Paint;

    /// <summary>Null unless one was assigned; the default then draws.</summary>
    public override Material? Material => AssignedMaterial;

    public override Texture MainTexture => _data?.Picture ?? WhiteTexture;

    FramePhase IAdvancing.Phase => FramePhase.Skeletons;

    public override void Created() => Initialize(overwrite: false);

    public override void Destroying() => Player?.Retire();

    /// <summary>Makes skeleton and player from the settings. Overwriting a player drops all its handlers.</summary>
    public void Initialize(bool overwrite)
    {
        if (Player is null || overwrite)
            Replace(_data == null ? null : new SkeletonInstance(_data, InitialSkin, FlipX, StartAnimation, StartLoops));
    }

    public override void FillMesh(MeshBuilder mesh) => _instance?.Pose.Fill(mesh, Color);

    void IAdvancing.Advance()
    {
        if (!IsFrozen && _instance?.Advance(TimeScale) is true)
            MarkVertices();
    }

    private void Replace(SkeletonInstance? instance)
    {
        Player?.Retire();
        _instance = instance;

        // Slots come into view one by one, and the mesh would grow with each.
        if (instance is not null)
            Paint.Reserve(quads: _data!.Slots.Count);
        MarkAll();
    }
}
