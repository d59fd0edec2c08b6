/// <summary>One settlement of a package, with the simulated action whose damage it shows and the frame at which that begins.</summary>
public record struct LevelTargetHpSettle(
    BattleRecordPlayerSkillRuntimeItem _skillRuntime, LevelBattleProperty _action, TimelineActionDef _actionDef, int _currentStartAt);
