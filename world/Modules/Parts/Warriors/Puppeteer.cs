using Engine.Skeletons;
using static BattleRecordPlayerWarrior;

/// <summary>
/// Plays what the client leaves out of a warrior's life: it flinches at harm without a blow, droops when it is badly hurt, floats
/// as a soul and unfolds when it is revived.
/// </summary>
public sealed class Puppeteer : ScriptComponent
{
    private const int LifeTrack = 1;
    private const float BadlyHurt = 0.3f;

    /// <summary>How a soul floats, in the model's units.</summary>
    private const float FloatHeight = 22, FloatSwing = 10, FloatSeconds = 2.4f;

    public BattleRecordPlayerWarrior warrior = null!;
    public AfterImage afterImage = null!;

    /// <summary>Of harm without a blow; none on a warrior without bars.</summary>
    public CommonAniationComplete? spark;

    private WarriorState _state;
    private string? _animation;
    private int _hp;
    private float _floatTime;

    /// <summary>How far the figure is thrown above its place, in the model's units.</summary>
    public float Lift { get; set; }

    private bool IsAtRest => _animation is RoleActionAniNames.IDLE or RoleActionAniNames.HURT && !warrior.IsFreeze;

    public override void OnStart()
    {
        if (spark == null)
            return;

        spark.OnAnimationComplete = shown => shown.Active = false;
        BattlePreloader.Prepare(spark.Owner);
    }

    public override void LateFrame()
    {
        if (warrior.SkeletonGraphic?.Player is not { } player)
            return;

        FollowAnimation(player.Current(0)?.AnimationName);
        FollowLife(player);
        FollowHp();
        Raise(warrior.RoleObj!.Transform);
    }

    public void Dodge()
    {
        afterImage.Leave();
        warrior.PlayAnimation(FigureAnimations.Dodge, loop: false);

        // The client has just shown the star of a hit, which it does for a miss too.
        if (warrior.containerEffectUp!.Transform is { ChildCount: > 0 } effects)
            Destroy(effects.Child(effects.ChildCount - 1).Owner);
    }

    private void FollowAnimation(string? animation)
    {
        if (animation == FigureAnimations.Vanish && _animation != animation)
            afterImage.Leave();
        _animation = animation;
    }

    private void FollowLife(SkeletonPlayer player)
    {
        if (_state == warrior.CurrentWarriorState)
            return;

        _state = warrior.CurrentWarriorState;
        if (_state != WarriorState.Died)
            player.Set(LifeTrack, _state == WarriorState.Soul ? FigureAnimations.Legless : FigureAnimations.Unfold, loop: false);
    }

    private void FollowHp()
    {
        bool isHarmed = warrior.CurrentHp < _hp;
        _hp = warrior.CurrentHp;
        if (!IsAtRest)
            return;

        bool droops = _state == WarriorState.Alive && _hp < BadlyHurt * warrior.MaxHp;
        string rest = droops ? RoleActionAniNames.HURT : RoleActionAniNames.IDLE;
        if (rest != _animation)
        {
            // The two weigh the same, so one must make way for the other.
            warrior.ClearAnimationWeights();
            warrior.PlayAnimation(rest, loop: true);
        }
        if (isHarmed)
        {
            warrior.PlayAnimation(RoleActionAniNames.HIT, loop: false);
            spark?.Owner.Active = true;
        }
    }

    private void Raise(Transform model)
    {
        float height = Lift;
        if (_state == WarriorState.Soul)
        {
            _floatTime += warrior.Step();
            height += FloatHeight + FloatSwing * MathF.Sin(MathF.Tau * _floatTime / FloatSeconds);
        }
        model.LocalPosition = Vector3.UnitY * height * model.LocalScale.Y;
    }
}
