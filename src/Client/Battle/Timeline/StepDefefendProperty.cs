using Pbdef;

/// <summary>One defender's turn in a skill that hits one after another.</summary>
[ForScripts]
public struct StepDefefendProperty
{
    public BattleRecordPlayerSkillRuntimeItem? _skillRunTime;
    public NormalBattleDefender? _currentDefender;
    public TimelineActionDef? _defendDef;
    public TimelineActionDef? _settleHpDef;
    public int _currentStartAt;
}
