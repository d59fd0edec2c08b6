using Engine.Graphics;
using Engine.Scene;
using Engine.Time;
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
    private SkeletonPose? _pose;

    /// <summary>Assigning other data drops the player, until the next <see cref="Initialize"/>.</summary>
    public SkeletonData? Data
    {
        get => _data;
        set
        {
            if (ReferenceEquals(_data, value))
                return;
            _data = value;
            DropPlayer();
        }
    }

    /// <summary>None without data, and before <see cref="Initialize"/>.</summary>
    public SkeletonPlayer? Player { get; private set; }

    /// <summary>The triangles last handed over for drawing; none without a player.</summary>
    public Paint? CurrentMesh => Player == null ? null : Paint;

    /// <summary>None unless one was assigned; the default then draws.</summary>
    public override Material? Material => AssignedMaterial;

    public override Texture MainTexture => _data?.Picture ?? WhiteTexture;

    FramePhase IAdvancing.Phase => FramePhase.Skeletons;

    public override void Created() => Initialize(overwrite: false);

    public override void Destroying() => Player?.Retire();

    /// <summary>Makes skeleton and player from the settings. Overwriting a player drops all its handlers.</summary>
    public void Initialize(bool overwrite)
    {
        if (Player != null && !overwrite)
            return;
        DropPlayer();
        if (_data == null)
            return;

        _pose = new SkeletonPose(_data, InitialSkin, FlipX);
        Player = new SkeletonPlayer(_data);
        if (!string.IsNullOrEmpty(StartAnimation))
            Player.Set(0, StartAnimation, StartLoops);
        Player.ApplyTo(_pose);
    }

    public override void FillMesh(MeshBuilder mesh) => _pose?.Fill(mesh, Color);

    void IAdvancing.Advance()
    {
        if (IsFrozen)
            return;
        Player?.Advance(GameClock.Step * Math.Max(TimeScale, 0));
        if (Player is { HasChanged: true })
        {
            Player.ApplyTo(_pose!);
            MarkVertices();
        }
    }

    private void DropPlayer()
    {
        Player?.Retire();
        (Player, _pose) = (null, null);
        MarkAll();
    }
}
