/// <summary>Reads nothing: packages are read by <see cref="BattleRecordPlayerSkillConf"/>.</summary>
[ForScripts]
public sealed class BattleRecordPlayerSkillConfParser
{
    /// <summary>Has no effect.</summary>
    public void ParseConf(string confFileContent)
    {
    }
}
