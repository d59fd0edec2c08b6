using Engine.Graphics;
using Engine.Skeletons;

/// <summary>Turns the client's plain grey into stone, which climbs from the feet: a still in the old colours is cut away over it.</summary>
public sealed class Petrifaction : ScriptComponent
{
    private const float ClimbSeconds = 0.4f;

    public RoleWarrior warrior = null!;
    public Material stone = null!;

    /// <summary>Hangs from above the head, and clips the still.</summary>
    public RectTransform window = null!;
    public SkeletonGraphic still = null!;
    public float windowHeight;

    private Material? _worn;
    private float _secondsLeft;

    public override void LateFrame()
    {
        if (warrior.SkeletonGraphic is not { } model)
            return;

        if (!ReferenceEquals(model.Material, _worn))
            OnMaterialChanged(model);
        if (!window.Owner.Active)
            return;

        window.SizeDelta = window.SizeDelta with { Y = windowHeight * Math.Max(_secondsLeft / ClimbSeconds, 0) };
        still.Transform.Position = model.Transform.Position;
        window.Owner.Active = _secondsLeft > 0;
        _secondsLeft -= warrior.Step();
    }

    private void OnMaterialChanged(SkeletonGraphic model)
    {
        bool isGrey = model.Material?.Shader?.Name == UiShaders.Grey;
        window.Owner.Active = isGrey;
        if (isGrey)
        {
            model.Material = stone;
            window.MoveLast();
            still.TakePoseOf(warrior);
            _secondsLeft = ClimbSeconds;
        }
        _worn = model.Material;
    }
}
