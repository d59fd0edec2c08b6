using Pbdef;

/// <summary>One hit of a skill: the moment at which a share of the defenders' changes is shown.</summary>
public struct TargetHpSettle
{
    public BattleRecordPlayerSkillRuntimeItem _skillRuntime;
    public NormalBattleSkillStepAction _action;
    public int _actionStartFrame;
    public int _actionEndFrame;
    public int _currentStartAt;
    public bool _hpSettleIsStepType;
    public int _hpSettlePercent;

    [ForScripts]
    public readonly void Dispose()
    {
    }
}
