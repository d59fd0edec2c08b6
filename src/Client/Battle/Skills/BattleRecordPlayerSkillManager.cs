/// <summary>Has no members; kept for scripts. Packages are kept by <see cref="BattleSkillManager"/>.</summary>
public sealed class BattleRecordPlayerSkillManager;
