/// <summary>Has no members; kept for scripts.</summary>
public sealed class BattleRecordPlayerSkillRes;
