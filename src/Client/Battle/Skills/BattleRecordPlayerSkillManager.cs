/// <summary>Has no members. Packages are kept by <see cref="BattleSkillManager"/>.</summary>
[ForScripts]
public sealed class BattleRecordPlayerSkillManager;
