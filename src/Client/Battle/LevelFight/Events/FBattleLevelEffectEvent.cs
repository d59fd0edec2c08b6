using System.Numerics;
using Engine.Scene;

/// <summary>An event of the endless fight that shows an effect of the turn's package: at its trigger, or once that has loaded.</summary>
public abstract class FBattleLevelEffectEvent : FBattleEffectEvent
{
    protected LevelFightControll? levelFightControll;
    protected TimelineActionDef? actionDef;

    private bool _isDue;

    protected FBattleLevelEffectEvent() => isLevelFight = true;

    /// <summary>The layer below all warriors.</summary>
    protected Transform? Ground => TargetAnchors.TransformOf(levelFightControll?.allHeroDownParent);

    public override void HandleTrigger(float seconds)
    {
        _isDue = true;
        ShowWhenReady();
    }

    protected static float SmallScaleAt(uint position) => BattleDataSystemUtils.GetWarriorScaleByPos(false, position);

    /// <summary>An offset of a package, which is made for the full battle scene.</summary>
    protected static Vector2 Shrunk(Vector2 offset, int direction) =>
        EffectSpot.Facing(offset, direction) * BattleDataSystemUtils.levelVelocity;

    /// <summary>At an anchor among the targets, where it covers the attacker too if that stands in front.</summary>
    protected static EffectSpot? SpotAtAnchor(EnumTarget target, Transform? anchor, BattleRecordPlayerWarrior attacker, Vector2 offset) =>
        EffectSpot.At(LiesInARow(target) ? InFront(attacker, anchor) : anchor, anchor, offset);

    /// <summary>Asks at once for an effect that is not there yet, so that it is at the moment of the blow.</summary>
    protected void Prepare(object? fight, object? definition)
    {
        levelFightControll = fight as LevelFightControll;
        actionDef = definition as TimelineActionDef;
        if (template == null)
            RequestTemplate(levelFightControll?.currentSkillRunTimeItem, actionDef?.Res);
    }

    protected override void OnTemplateArrived() => ShowWhenReady();

    protected abstract void Show(EffectTemplate effect, TimelineActionDef definition);

    private void ShowWhenReady()
    {
        if (!_isDue || levelFightControll == null || actionDef is null || Effect is not { } effect)
            return;

        _isDue = false;
        Show(effect, actionDef);
    }
}
