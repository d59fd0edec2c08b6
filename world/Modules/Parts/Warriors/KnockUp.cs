using Engine.Skeletons;

/// <summary>Lies on an effect, and throws the warrior on whom that plays into the air, in step with its animation.</summary>
public sealed class KnockUp : ScriptComponent
{
    public SkeletonGraphic effect = null!;

    /// <summary>In the model's units, and in the animation's seconds.</summary>
    public float height, leaves, lands;

    private WarriorReactions? _thrown;

    public override void OnStart()
    {
        if (Owner.GetAbove<WarriorReactions>() is { warrior.IsGuildBoss: false } reactions)
            _thrown = reactions;
    }

    public override void OnFrame()
    {
        float share = effect.Progress(leaves, lands);
        _thrown?.Lift = 4 * height * share * (1 - share);
    }

    public override void OnDisabled() => _thrown?.Lift = 0;
}
