/*
 * Makes the rows for items, equipment and item types. Items lists the currencies, the usable
 * things, a few others and the gear, and Item builds each row. Items and Equipment both number the
 * Gear list by position, which is what ties a piece to its bonus. Types is worked out from Items,
 * so a new type needs no entry of its own.
 */
using Pbdef;

namespace Velquin.Content;

/// <summary>Currencies, whose ids are their types, and what lies in the backpack or is worn.</summary>
internal static class ItemTables
{
    /// <summary>
    /// Items writes these ids again as plain numbers, so change both places together. RoadTables
    /// gives these items as prizes.
    /// </summary>
    public const uint Peach = 101, Elixir = 102, Journal = 103, Ingot = 104, Chest = 105, Rune = 202;

    /// <summary>Each piece comes plain (ids from 1001) and fine (from 1011), and adds its bonus once for each of its levels.</summary>
    private static readonly (ITEM_TYPE Type, string Icon, ATTR_TYPE Attribute, uint Bonus)[] Gear =
    [
        (ITEM_TYPE.EquipWeapon, "sabre", ATTR_TYPE.Attack, 4), (ITEM_TYPE.EquipHelmet, "helm", ATTR_TYPE.Hp, 20),
        (ITEM_TYPE.EquipArmor, "armour", ATTR_TYPE.Defend, 3), (ITEM_TYPE.EquipBoots, "boots", ATTR_TYPE.Speed, 1),
        (ITEM_TYPE.GodEquip, "gourd", ATTR_TYPE.Hp, 30),
    ];

    /// <summary>
    /// Data1 is the item's id and Data2 the count. Currencies work too, as they have item rows of
    /// their own.
    /// </summary>
    [Helper]
    public static RewardItem Prize(uint item, uint count) =>
        new() { Type = (uint)RewardType.PrizeTypeAddItems, Data1 = Require.Row<ITEM_CONF>(item), Data2 = count };

    [Table]
    private static IEnumerable<ITEM_CONF> Items()
    {
        yield return Currency(ITEM_TYPE.Diamond, "gem", 4);
        yield return Currency(ITEM_TYPE.Gold, "coin", 2);
        yield return Currency(ITEM_TYPE.PlayerExperience, "signpost", 3);
        yield return Currency(ITEM_TYPE.HeroExperience, "incense", 5);
        yield return Usable(101, "Peach", "peach", 2, ITEM_TYPE.HeroExperience, 120);
        yield return Usable(102, "Elixir", "potion", 4, ITEM_TYPE.HeroExperience, 600);
        yield return Usable(103, "Journal", "book", 3, ITEM_TYPE.PlayerExperience, 80);
        yield return Usable(104, "Ingot", "ingot", 5, ITEM_TYPE.Gold, 20_000);
        yield return Usable(105, "Chest", "chest", 6, ITEM_TYPE.Diamond, 300);
        yield return Usable(106, "Purse", "bag", 2, ITEM_TYPE.Gold, 3_000);
        yield return Usable(202, "Rune", "rune", 4, ITEM_TYPE.Gold, 2_000);
        yield return Item(201, ITEM_TYPE.ActivityItem, "Key", "key", 1);
        yield return Item(203, ITEM_TYPE.SoulExp, "Dew", "soul", 6);
        yield return Item(204, ITEM_TYPE.ActivityItem, "Dice", "dice", 3);
        // Ids run from 1001 to 1005 and the quality alternates between 3 and 4. An eleventh piece
        // would get 1011, where the fine ones begin.
        foreach (var (index, piece) in Gear.Index())
            yield return Item(1001 + (uint)index, piece.Type, $"Plain.{piece.Icon}", piece.Icon, 3 + (uint)index % 2);
        // Indexes 0 and 4, the sabre and the gourd, get quality 6 and the rest 5.
        foreach (var (index, piece) in Gear.Index())
            yield return Item(1011 + (uint)index, piece.Type, $"Fine.{piece.Icon}", piece.Icon, index % 4 == 0 ? 6u : 5u);
    }

    /// <summary>
    /// Two rows for each piece, under the ids that Items uses. The fine one has double the bonus: 4
    /// and 8 attack for the sabre.
    /// </summary>
    [Table]
    private static IEnumerable<EQUIP_CONF> Equipment() => Gear.SelectMany((piece, index) => new[]
    {
        Equip(1001 + (uint)index, piece.Attribute, piece.Bonus), Equip(1011 + (uint)index, piece.Attribute, 2 * piece.Bonus),
    });

    /// <summary>
    /// Runs through Items again and keeps one row for each type found. A type that occurs in Gear
    /// counts as equipment.
    /// </summary>
    [Table]
    private static IEnumerable<ITEM_TYPE_CONF> Types() => Items().Select(item => item.Type).Distinct().Select(type => new ITEM_TYPE_CONF
    {
        Id = type,
        Category = (uint)(Gear.Any(piece => (uint)piece.Type == type) ? ITEM_CATEGORY.Equip : ITEM_CATEGORY.Normalitem),
    });

    /// <summary>
    /// The type is id, type and text key at once: Diamond needs the texts Item.Diamond and
    /// Item.Diamond.Desc.
    /// </summary>
    [Helper]
    private static ITEM_CONF Currency(ITEM_TYPE type, string icon, uint quality) => Item((uint)type, type, $"{type}", icon, quality);

    [Helper]
    private static ITEM_CONF Usable(uint id, string name, string icon, uint quality, ITEM_TYPE gives, uint amount)
    {
        // Param1 holds the currency and Param2 the amount for one item: a peach has hero
        // experience and 120.
        var item = Item(id, ITEM_TYPE.CostItem, name, icon, quality);
        item.CanUse = 1;
        item.Param1 = (uint)gives;
        item.Param2 = amount;
        return item;
    }

    [Helper]
    private static ITEM_CONF Item(uint id, ITEM_TYPE type, string name, string icon, uint quality) => new()
    {
        Id = id,
        Type = (uint)type,
        Name = Require.Text($"Item.{name}"),
        Desc = Require.Text($"Item.{name}.Desc"),
        Icon = Sprites.IconPath(icon),
        Quality = quality,
    };

    /// <summary>
    /// The bonus is a plain amount, unlike the heroes' shares, which use the mode Prob.
    /// </summary>
    private static EQUIP_CONF Equip(uint id, ATTR_TYPE attribute, uint bonus) =>
        new() { Id = id, Attrs = { new AdditionAttrItem { Id = (uint)attribute, Mode = (uint)ATTR_ADD_MODE.Value, Value = bonus } } };
}
