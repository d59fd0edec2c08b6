using Pbdef;

/// <summary>The table of buffs by id. It knows none until the table has loaded.</summary>
public sealed class BuffConfigManager : Singleton<BuffConfigManager>
{
    private readonly Dictionary<uint, BUFF_CONF> m_buffConfigDic = [];

    public BuffConfigManager() => TableRows.Load<BUFF_CONF>(row => m_buffConfigDic[row.Id] = row);

    public BUFF_CONF? GetBuffConfById(uint buffId) => m_buffConfigDic.GetValueOrDefault(buffId);
}
