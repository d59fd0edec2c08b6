/*
 * Asks TableRows for the constants table on construction and files each row as it arrives: whole
 * in a dictionary, which GetUIntFirstParam reads, and for some ids also as a scaled float in a
 * public field. Both stay at their zero defaults if the load fails.
 */
using Pbdef;

/// <summary>The table of constants by their text ids. All is zero until the table has loaded.</summary>
public sealed class ConstConfigManager : Singleton<ConstConfigManager>
{
    public float MAIN_INTERFACE_DAMAGE_MIN;
    public float MAIN_INTERFACE_DAMAGE_MAX;
    public float MAIN_INTERFACE_DAMAGE_CRIT;
    public float DEFAULT_ATTR_TYPE_CRIT_MULTIPLE;

    private readonly Dictionary<string, CONST_CONF> m_dicConstConfig = [];

    public ConstConfigManager() => TableRows.Load<CONST_CONF>(Enter);

    /// <summary>
    /// The raw number, not divided as the fields are; 0 stands both for an unknown id and for a
    /// stored zero.
    /// </summary>
    public uint GetUIntFirstParam(string strId) => m_dicConstConfig.GetValueOrDefault(strId)?.Uint1 ?? 0;

    private void Enter(CONST_CONF row)
    {
        m_dicConstConfig[row.StrId] = row;

        // The table holds factors in ten-thousandths.
        float factor = row.Uint1 / 10_000f;
        // A row with Uint1 15000 sets its field to 1.5. The field's name is the id it is matched
        // by, so renaming a field cuts it off from its row.
        switch (row.StrId)
        {
            case nameof(MAIN_INTERFACE_DAMAGE_MIN):
                MAIN_INTERFACE_DAMAGE_MIN = factor;
                break;
            case nameof(MAIN_INTERFACE_DAMAGE_MAX):
                MAIN_INTERFACE_DAMAGE_MAX = factor;
                break;
            case nameof(MAIN_INTERFACE_DAMAGE_CRIT):
                MAIN_INTERFACE_DAMAGE_CRIT = factor;
                break;
            case nameof(DEFAULT_ATTR_TYPE_CRIT_MULTIPLE):
                DEFAULT_ATTR_TYPE_CRIT_MULTIPLE = factor;
                break;
        }
    }
}
