/*
 * Holds the state that has to last while the actions of one package are scheduled one after
 * another. The caller asks for the next defender as each action needs one, and collects hits
 * through AddHit so that the damage can be shared out over them afterwards.
 */
using Pbdef;

/// <summary>One use of a package while its actions are scheduled: whose turn it is among the defenders, and the hits found so far.</summary>
internal sealed class LinkedSkill(
    BattleRecordPlayerSkillRuntimeItem package, NormalBattleSkillStepAction action, NormalBattleStepWarriorPos attacker)
{
    private const int TargetIsAttacker = 1;
    private const int TargetIsDefenders = 2;

    private int _defendTurn;
    private int _effectTurn;

    public BattleRecordPlayerSkillRuntimeItem Package => package;

    public NormalBattleSkillStepAction Action => action;

    public NormalBattleStepWarriorPos Attacker => attacker;

    /// <summary>
    /// The list is borrowed from the helper, which empties and hands out the same one again.
    /// Creating another LinkedSkill therefore clears these hits, so they must be used up first.
    /// </summary>
    public List<TargetHpSettle> Hits { get; } = BattleRecordPopulatorHelper.GetHpSettles();

    /// <summary>One defender, or none when the action has none.</summary>
    public NormalBattleDefender[] NextToDefend() => Next(ref _defendTurn);

    /// <inheritdoc cref="NextToDefend"/>
    public NormalBattleDefender[] NextToGetEffect() => Next(ref _effectTurn);

    public List<BattleRecordPlayerWarrior> WarriorsMovedBy(TimelineActionDef definition) => definition.Target switch
    {
        TargetIsAttacker => FBattleEvent.WarriorsAt([attacker]),
        TargetIsDefenders => FBattleEvent.WarriorsAt(action.Defenders().Positions()),
        _ => [],
    };

    /// <summary>
    /// The action's frames stay relative and startAt is kept beside them, so both are needed to
    /// find the hit on the timeline.
    /// </summary>
    public void AddHit(TimelineActionDef definition, int startAt) => Hits.Add(new TargetHpSettle
    {
        _skillRuntime = package,
        _action = action,
        _actionStartFrame = definition.StartFrame,
        _actionEndFrame = definition.EndFrame,
        _currentStartAt = startAt,
        _hpSettleIsStepType = definition.HpSettleIsStepType,
        _hpSettlePercent = definition.HpSettlePercent,
    });

    private NormalBattleDefender[] Next(ref int turn)
    {
        IReadOnlyList<NormalBattleDefender> all = action.Defenders();
        if (all.Count == 0)
            return [];

        // Starts over after the last defender: with three of them, four calls give 0, 1, 2 and 0.
        NormalBattleDefender next = all[turn % all.Count];
        turn++;
        return [next];
    }
}
