/*
 * Loads the game's tables into dictionaries keyed by row id, which the rules then use for prices,
 * levels, items and attributes. All reading happens while the object is constructed, so a missing
 * file or a repeated id stops construction instead of surfacing at a later lookup. Without a
 * folder each dictionary is empty, and indexing one by id throws.
 */
using System.Collections;
using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>The rows that the server goes by, read from the same files as the client's, so that the two agree on every price.</summary>
public sealed class Tables(string? folder)
{
    private readonly Dictionary<uint, CONST_CONF> _constants = Read<CONST_CONF>(folder, row => row.Id);

    /// <summary>
    /// BaseAttrFactor scales the level's averages in ten-thousandths: an average of 200 with a
    /// factor of 12,000 gives 240.
    /// </summary>
    public Dictionary<uint, HERONEW_CONF> Heroes { get; } = Read<HERONEW_CONF>(folder, row => row.Id);

    /// <summary>By level: the attributes of an average hero, and what the next level costs. The last level has no price.</summary>
    public Dictionary<uint, HERO_TEMPLATE_CONF> HeroLevels { get; } = Read<HERO_TEMPLATE_CONF>(folder, row => row.Id);

    /// <summary>
    /// Power is what one point of the attribute adds to a hero's power.
    /// </summary>
    public Dictionary<uint, ATTR_CONF> Attributes { get; } = Read<ATTR_CONF>(folder, row => row.Id);

    /// <summary>
    /// A row whose Id equals its Type is a currency and goes to the purse.
    /// </summary>
    public Dictionary<uint, ITEM_CONF> Items { get; } = Read<ITEM_CONF>(folder, row => row.Id);

    public Dictionary<uint, EQUIP_CONF> Equipment { get; } = Read<EQUIP_CONF>(folder, row => row.Id);

    /// <summary>
    /// Levelling stops where the next level has no row, so the ids must run without gaps.
    /// </summary>
    public Dictionary<uint, PLAYER_CONF> PlayerLevels { get; } = Read<PLAYER_CONF>(folder, row => row.Id);

    public Dictionary<uint, MAIL_CONF> Notices { get; } = Read<MAIL_CONF>(folder, row => row.Id);

    public Dictionary<uint, SKILL_CONF> Skills { get; } = Read<SKILL_CONF>(folder, row => row.Id);

    public Dictionary<uint, TRIBE_CONF> Tribes { get; } = Read<TRIBE_CONF>(folder, row => row.Id);

    public Dictionary<uint, NPCNEW_CONF> Monsters { get; } = Read<NPCNEW_CONF>(folder, row => row.Id);

    public Dictionary<uint, LEVEL_CONF> Levels { get; } = Read<LEVEL_CONF>(folder, row => row.Id);

    public Dictionary<uint, GUILD_BOSS_TEMPLATE_CONF> BossBoxes { get; } = Read<GUILD_BOSS_TEMPLATE_CONF>(folder, row => row.Id);

    public Dictionary<uint, DUNGEON_CONF> DungeonFloors { get; } = Read<DUNGEON_CONF>(folder, row => row.Id);

    public Dictionary<uint, DUNGEON_MECHANISM_CONF> DungeonSpots { get; } = Read<DUNGEON_MECHANISM_CONF>(folder, row => row.Id);

    public Dictionary<uint, DUNGEON_NPC_CONF> DungeonMonsters { get; } = Read<DUNGEON_NPC_CONF>(folder, row => row.Id);

    public Dictionary<uint, DUNGEON_REWARD_CONF> DungeonRewards { get; } = Read<DUNGEON_REWARD_CONF>(folder, row => row.Id);

    /// <summary>
    /// Scans by name, and throws unless exactly one row bears it, so also when no folder was given.
    /// </summary>
    public uint Constant(string name) => _constants.Values.Single(row => row.StrId == name).Uint1;

    private static Dictionary<uint, TRow> Read<TRow>(string? folder, Func<TRow, uint> idOf) where TRow : IMessage
    {
        if (folder == null)
            return [];

        // The row type's name leads to both its container and its file: CONST_CONF is read as
        // CONST_CONF_ARR from CONST_CONF.pbdata. The container must be in the same assembly and
        // namespace.
        var tableType = MessageType.Of(typeof(TRow).Assembly.GetType($"{typeof(TRow).FullName}_ARR", throwOnError: true)!);
        IMessage table = tableType.Create();
        table.MergeFrom(File.ReadAllBytes(Path.Combine(folder, $"{typeof(TRow).Name}.pbdata")));
        return ((IEnumerable)tableType.FindMember("Arr")!.GetValue(table)!).Cast<TRow>().ToDictionary(idOf);
    }
}
