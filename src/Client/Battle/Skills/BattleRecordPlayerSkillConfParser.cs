/// <summary>Kept for scripts. Packages are read by <see cref="BattleRecordPlayerSkillConf"/>.</summary>
public sealed class BattleRecordPlayerSkillConfParser
{
    /// <summary>Has no effect.</summary>
    public void ParseConf(string confFileContent)
    {
    }
}
