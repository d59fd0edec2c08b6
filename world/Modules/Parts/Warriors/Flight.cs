using Engine.Skeletons;

/// <summary>
/// Lies on an effect at a defender, and brings it there from whoever attacks: a package cannot know how far apart the two stand.
/// </summary>
public sealed class Flight : ScriptComponent
{
    /// <summary>A child, which has no size until it is in its place.</summary>
    public SkeletonGraphic effect = null!;

    /// <summary>In the animation's seconds.</summary>
    public float leaves, lands;

    /// <summary>Unless this is 0 the effect stays: it is drawn for an attacker so far away, and stretched to the real one.</summary>
    public float span;

    // Made once, so that an effect that ends in mid-battle allocates nothing.
    private readonly Action<object?> _onEffectShown;
    private Transform? _start;

    public Flight() => _onEffectShown = OnEffectShown;

    public override void OnEnabled() => EventCenter.AddListener(BattleEvents.DefenderEffectShown, _onEffectShown);

    public override void OnDisabled() => EventCenter.RemoveListener(BattleEvents.DefenderEffectShown, _onEffectShown);

    public override void LateFrame()
    {
        if (_start == null)
            return;

        Vector3 start = Transform.PointToLocal(_start.Position);
        float tilt = MathF.Atan2(start.Y * MathF.Sign(start.X), Math.Abs(start.X));
        effect.Transform.LocalEulerAngles = new Vector3(0, 0, float.RadiansToDegrees(tilt));
        effect.Transform.LocalPosition = span == 0 ? start * (1 - effect.Progress(leaves, lands)) : Vector3.Zero;
        effect.Transform.LocalScale = new Vector3(span == 0 ? 1 : start.Length() / span, 1, 1);
    }

    private void OnEffectShown(object? shown)
    {
        if (shown is DefenderEffect { Attacker: { } attacker } flying && flying.Effect == Owner)
            _start = attacker.GetPointByIndex(RolePoints.Front)?.Transform;
    }
}
