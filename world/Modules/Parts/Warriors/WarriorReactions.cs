using static BattleRecordPlayerWarrior;

/// <summary>
/// Plays what the client leaves out of a warrior's life: it flinches at harm without a blow, droops when it is badly hurt, leaps aside
/// from a blow that misses, floats as a soul and unfolds when it is revived.
/// </summary>
public sealed class WarriorReactions : ScriptComponent
{
    private const int LifeTrack = 1;
    private const float BadlyHurt = 0.3f;

    /// <summary>How a soul floats, in the model's units.</summary>
    private const float FloatHeight = 22, FloatSwing = 10, FloatSeconds = 2.4f;

    public BattleRecordPlayerWarrior warrior = null!;
    public AfterImage afterImage = null!;

    /// <summary>Is shown on harm without a blow.</summary>
    public CommonAniationComplete spark = null!;

    private string? _animation;
    private float _floatTime;

    /// <summary>Waits for a model that is still loading.</summary>
    private string? _changeOfLife;

    private bool _isHarmed;

    /// <summary>The client's own spark of the latest hit.</summary>
    private SceneObject? _hit;

    /// <summary>How far the figure is thrown above its place, in the model's units.</summary>
    public float Lift { get; set; }

    private bool IsAtRest => _animation is RoleActionAniNames.IDLE or RoleActionAniNames.HURT && !warrior.IsFreeze;

    public override void OnEnabled()
    {
        EventCenter.AddListener(BattleEvents.Revived, OnRevived);
        EventCenter.AddListener(BattleEvents.StateChanged, OnStateChanged);
        EventCenter.AddListener(BattleEvents.Harmed, OnHarmed);
        EventCenter.AddListener(BattleEvents.DefenderEffectShown, OnEffectShown);
        EventCenter.AddListener(BattleEvents.Dodged, OnDodged);
    }

    public override void OnStart()
    {
        spark.OnAnimationComplete = shown => shown.Active = false;
        BattlePreloader.Prepare(spark.Owner);
    }

    public override void LateFrame()
    {
        if (warrior.SkeletonGraphic?.Player is not { } player)
            return;

        FollowAnimation(player.Current(0)?.AnimationName);
        ShowChangeOfLife();
        if (IsAtRest)
            Rest();
        _isHarmed = false;
        Raise(warrior.RoleObj!.Transform);
    }

    public override void OnDisabled()
    {
        EventCenter.RemoveListener(BattleEvents.Revived, OnRevived);
        EventCenter.RemoveListener(BattleEvents.StateChanged, OnStateChanged);
        EventCenter.RemoveListener(BattleEvents.Harmed, OnHarmed);
        EventCenter.RemoveListener(BattleEvents.DefenderEffectShown, OnEffectShown);
        EventCenter.RemoveListener(BattleEvents.Dodged, OnDodged);
    }

    private void OnRevived(object? revived)
    {
        if (!ReferenceEquals(revived, warrior))
            return;

        ChangeLife(FigureAnimations.Unfold);

        // One who is healed back to life still lies as it fell.
        if (_animation == RoleActionAniNames.DIE)
            warrior.PlayAnimation(RoleActionAniNames.IDLE, loop: true);
    }

    private void OnStateChanged(object? arg)
    {
        if (arg is WarriorStateChange { State: BATTLE_STATE.Soul, HasBegun: true } change && change.Warrior == warrior)
            ChangeLife(FigureAnimations.Legless);
    }

    /// <summary>At once, while this frame's pose is still to be made.</summary>
    private void ChangeLife(string animation)
    {
        _changeOfLife = animation;
        ShowChangeOfLife();
    }

    private void ShowChangeOfLife()
    {
        if (_changeOfLife == null || warrior.SkeletonGraphic?.Player is not { } player)
            return;

        player.Set(LifeTrack, _changeOfLife, loop: false);
        _changeOfLife = null;
    }

    private void OnHarmed(object? harmed) => _isHarmed |= ReferenceEquals(harmed, warrior);

    private void OnEffectShown(object? arg)
    {
        if (arg is DefenderEffect { IsHit: true } shown && shown.Defender == warrior)
            _hit = shown.Effect;
    }

    private void OnDodged(object? dodger)
    {
        if (!ReferenceEquals(dodger, warrior))
            return;

        afterImage.Leave();
        warrior.PlayAnimation(FigureAnimations.Dodge, loop: false);
        Destroy(_hit);
    }

    private void FollowAnimation(string? animation)
    {
        if (animation == FigureAnimations.Vanish && _animation != animation)
            afterImage.Leave();
        _animation = animation;
    }

    private void Rest()
    {
        bool droops = warrior.CurrentWarriorState == WarriorState.Alive && warrior.CurrentHp < BadlyHurt * warrior.MaxHp;
        string rest = droops ? RoleActionAniNames.HURT : RoleActionAniNames.IDLE;
        if (rest != _animation)
        {
            // The two weigh the same, so one must make way for the other.
            warrior.ClearAnimationWeights();
            warrior.PlayAnimation(rest, loop: true);
        }
        if (_isHarmed)
        {
            warrior.PlayAnimation(RoleActionAniNames.HIT, loop: false);
            spark.Owner.Active = true;
        }
    }

    private void Raise(Transform model)
    {
        float height = Lift;
        if (warrior.CurrentWarriorState == WarriorState.Soul)
        {
            _floatTime += warrior.Step();
            height += FloatHeight + FloatSwing * MathF.Sin(MathF.Tau * _floatTime / FloatSeconds);
        }
        model.LocalPosition = Vector3.UnitY * height * model.LocalScale.Y;
    }
}
