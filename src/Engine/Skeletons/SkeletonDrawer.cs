using Engine.Graphics;
using Engine.Scene;

namespace Engine.Skeletons;

/// <summary>An animated figure in the world, as <see cref="SkeletonGraphic"/> is one on a canvas. Scale its object to size it.</summary>
public sealed class SkeletonDrawer : Renderer, IAdvancing
{
    /// <summary>Played on track 0 by <see cref="Initialize"/>, which also reads the next three.</summary>
    public string? StartAnimation;

    public bool StartLoops;
    public string? InitialSkin;
    public bool FlipX;
    public float TimeScale = 1;

    /// <summary>Stops the animations and keeps the last mesh.</summary>
    public bool IsFrozen;

    private SkeletonInstance? _instance;

    /// <summary>Assigning other data drops the player, until the next <see cref="Initialize"/>.</summary>
    [Authored]
    public SkeletonData? Data
    {
        get;
        set
        {
            if (!ReferenceEquals(field, value))
                Replace(null);
            field = value;
        }
    }

    [Authored]
    public Color Color { get; set => SetShape(ref field, value); } = Color.White;

    /// <summary>Null without data, and before <see cref="Initialize"/>.</summary>
    public SkeletonPlayer? Player => _instance?.Player;

    protected override Texture? MainTexture => Data?.Picture;

    FramePhase IAdvancing.Phase => FramePhase.Skeletons;

    public override void Created() => Initialize(overwrite: false);

    public override void Destroying() => Player?.Retire();

    /// <inheritdoc cref="SkeletonGraphic.Initialize"/>
    public void Initialize(bool overwrite)
    {
        if (Player is null || overwrite)
            Replace(Data == null ? null : new SkeletonInstance(Data, InitialSkin, FlipX, StartAnimation, StartLoops));
    }

    /// <summary>Empties a slot, until an animation puts something there. An unknown slot does nothing.</summary>
    public void ClearSlot(string name)
    {
        _instance?.Pose.ClearSlot(name);
        MarkMesh();
    }

    void IAdvancing.Advance()
    {
        if (!IsFrozen && _instance?.Advance(TimeScale) is true)
            MarkMesh();
    }

    protected override void FillMesh(MeshBuilder mesh) => _instance?.Pose.Fill(mesh, Color);

    private void Replace(SkeletonInstance? instance)
    {
        Player?.Retire();
        _instance = instance;
        MarkMesh();
    }
}
