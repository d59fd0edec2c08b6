using Engine.Skeletons;

/// <summary>A pale still of a warrior that stays on its place for a moment when it has dodged or vanished. Hidden until then.</summary>
public sealed class AfterImage : ScriptComponent
{
    private const float Alpha = 0.55f, Seconds = 0.45f;

    public RoleWarrior warrior = null!;
    public SkeletonGraphic still = null!;

    private float _secondsLeft;

    public override void OnFrame()
    {
        _secondsLeft -= warrior.Step();
        still.Color = still.Color.WithAlpha(Alpha * MathF.Sqrt(Math.Max(_secondsLeft / Seconds, 0)));
        Owner.Active = _secondsLeft > 0;
    }

    public void Leave()
    {
        if (warrior.SkeletonGraphic == null)
            return;

        Owner.Active = true;
        still.TakePoseOf(warrior);
        still.Color = still.Color.WithAlpha(Alpha);
        _secondsLeft = Seconds;
    }
}
