/*
 * Copies the rows of three tables into dictionaries by id, each filled by its own load, so one may
 * be ready before another. The getters answer null for an id that is not there.
 */
using Pbdef;

/// <summary>Items, item types and equipment by id. Nothing is found until the tables have loaded.</summary>
public sealed class ItemConfigManager : Singleton<ItemConfigManager>
{
    private readonly Dictionary<uint, ITEM_CONF> m_dicItemConfig = [];
    private readonly Dictionary<uint, ITEM_TYPE_CONF> m_dicItemTypeConfig = [];
    private readonly Dictionary<uint, EQUIP_CONF> m_dicEquipConfig = [];

    /// <summary>
    /// Of two rows with the same id, the later one stays.
    /// </summary>
    public ItemConfigManager()
    {
        TableRows.Load<ITEM_CONF>(row => m_dicItemConfig[row.Id] = row);
        TableRows.Load<ITEM_TYPE_CONF>(row => m_dicItemTypeConfig[row.Id] = row);
        TableRows.Load<EQUIP_CONF>(row => m_dicEquipConfig[row.Id] = row);
    }

    public ITEM_CONF? GetItemConfigByID(uint id) => m_dicItemConfig.GetValueOrDefault(id);

    public ITEM_TYPE_CONF? GetItemTypeConfByID(uint id) => m_dicItemTypeConfig.GetValueOrDefault(id);

    public EQUIP_CONF? GetEquipConfigByID(uint id) => m_dicEquipConfig.GetValueOrDefault(id);

    /// <summary>
    /// Goes from the item to its type row and casts that row's category. None results when either
    /// row is missing, so also while only one of the two tables has loaded.
    /// </summary>
    public ITEM_CATEGORY ItemType(uint id) =>
        GetItemConfigByID(id) is { } item && GetItemTypeConfByID(item.Type) is { } type ? (ITEM_CATEGORY)type.Category : ITEM_CATEGORY.None;
}
