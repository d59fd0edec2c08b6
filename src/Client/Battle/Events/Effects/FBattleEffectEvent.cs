using Engine.Scene;

/// <summary>
/// An event that shows an effect of a package. It asks for it when it is placed, and shows nothing if that has not arrived.
/// </summary>
public abstract class FBattleEffectEvent : FBattleEvent
{
    protected const string NoAnchorError = "目标所在列的前排或者中排时没有父节点。。。。生成不了特效";

    protected BattleRecordPlayerSkillRuntimeItem? _runTimeItem;
    protected SceneObject? template;
    protected bool isLevelFight;

    private GameAssetRequest? request;
    private bool _isDisposed;

    protected EffectTemplate? Effect => template == null ? null : new EffectTemplate(template, request, isLevelFight);

    public override void Dispose()
    {
        base.Dispose();
        _isDisposed = true;
        request?.Unload();
        request = null;
        template = null;
        _runTimeItem = null;
    }

    /// <summary>The scene may go without its timeline having been disposed.</summary>
    public override void Destroying() => Dispose();

    protected static float ScaleAt(uint position) => BattleDataSystemUtils.GetWarriorScaleByPos(true, position);

    /// <summary>Effects of an attacker are drawn for the left side.</summary>
    protected static int AttackDirection(uint side) => side == Formation.OwnSide ? 1 : -1;

    /// <summary>Effects on a defender are drawn for the right side.</summary>
    protected static int DefendDirection(uint side) => side == Formation.FoeSide ? 1 : -1;

    protected static bool IsSoul(BattleRecordPlayerWarrior? warrior) =>
        warrior?.CurrentWarriorState == BattleRecordPlayerWarrior.WarriorState.Soul;

    /// <summary>These two lie between the places, so an effect there needs a warrior to be sorted with.</summary>
    protected static bool LiesInARow(EnumTarget target) => target is EnumTarget.TargetFrontOfRow or EnumTarget.TargetMiddleOfMiddle;

    /// <summary>Of attacker and target, the one that stands lower is drawn later, and an effect there covers both.</summary>
    protected static Transform? InFront(BattleRecordPlayerWarrior? attacker, Transform? target) =>
        attacker != null && target != null && target.LocalPosition.Y > attacker.Transform.LocalPosition.Y
            ? attacker.containerEffectUp?.Transform
            : target;

    protected void RequestTemplate(object? package, string? resource)
    {
        _runTimeItem = package as BattleRecordPlayerSkillRuntimeItem;
        _runTimeItem?.InstantiateRuntimeSceneObjectRes(resource, OnTemplateLoaded);
    }

    protected virtual void OnTemplateArrived()
    {
    }

    private void OnTemplateLoaded(GameAssetRequest loadedRequest, SceneObject loadedTemplate)
    {
        if (_isDisposed)
        {
            loadedRequest.Unload();
            return;
        }

        request = loadedRequest;
        template = loadedTemplate;
        OnTemplateArrived();
    }
}
