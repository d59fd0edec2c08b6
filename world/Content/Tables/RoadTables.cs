/*
 * Makes the rows for monsters, regions, levels, the boxes of the guild's boss and some constants.
 * Levels is the source of the road: Regions cuts it into groups, and LevelRow turns each entry
 * into a row with the help of Lineup, Rewards and the averages from HeroTables. An entry's
 * position decides its id, region and prizes, so inserting one renumbers those behind it. A
 * monster has a look and a row of attributes under the same id.
 */
using System.Runtime.CompilerServices;
using Pbdef;
using Velquin.Content.Lobby;
using static Velquin.Content.ItemTables;

namespace Velquin.Content;

/// <summary>The monsters, the four regions of five levels in which they wait, and the boxes of the guild's boss.</summary>
internal static class RoadTables
{
    /// <summary>
    /// Used for cutting the regions, for numbering the levels and for the elixir at a region's end,
    /// so all three move together.
    /// </summary>
    private const uint LevelsInRegion = 5;
    private const uint Boss = 20005, BossType = 1;

    /// <summary>The client shows this row in place of a boss where there is no room for one.</summary>
    private const uint BossStandIn = 11030001;

    /// <summary>Attack, defence, health and speed are in per cent of the average hero's.</summary>
    private static readonly (Figure Figure, uint Tribe, uint[] Attributes)[] Monsters =
    [
        (Figure.Tiger, 2, [195, 90, 95, 104]), (Figure.Moth, 3, [170, 70, 75, 112]),
        (Figure.Wisp, 6, [175, 70, 75, 96]), (Figure.Giant, 4, [180, 130, 150, 84]),
    ];

    /// <summary>The six places of each level by the initials of the monsters, the front row first, and the level that they have.</summary>
    private static readonly RoadLevel[] Levels =
    [
        new("T.T.MW", 14), new("TTT.W.", 15), new("T.TM.W", 17), new("TMT.WW", 16), new(".G.WMT", 22),
        new("TTTM.M", 22), new("TWTMM.", 23), new("G.TW.M", 27), new("TGTMW.", 25), new("TGTWMW", 24),
        new("WWWM.M", 33), new("TWTWMW", 30), new("G.GMW.", 32), new("WGWMWM", 30), new("GTGWMW", 29),
        new("MMMT.T", 38), new("TGTMMM", 31), new("GWGM.M", 37), new("TGTWMW", 36), new("GMGWMW", 35),
    ];

    private static readonly (ulong Harm, uint Item, uint Count)[] Boxes =
    [
        (0, (uint)ITEM_TYPE.Gold, 3_000), (8_000, Peach, 1), (14_000, Journal, 1),
        (21_000, Elixir, 1), (30_000, Ingot, 1), (42_000, Chest, 1),
    ];

    /// <param name="places">The six places by the initials of the monsters, the front row first; "." is an empty one.</param>
    [Helper]
    public static IEnumerable<NpcStarLevel> Lineup(string places, uint level)
    {
        // Checked at the call, before the lazy query below is read. Except leaves the characters
        // that are neither an initial nor a dot, and the first of them is named: "TXT.W." fails
        // with 'X'.
        if (places.Except(Monsters.Select(monster => InitialOf(monster.Figure)).Append('.')).ToArray() is [var unknown, ..])
            throw new ContentException($"no monster has the initial '{unknown}'");

        // Places are numbered before the empty ones are dropped, so "T.T.MW" fills the positions
        // 1, 3, 5 and 6.
        return places.Index().Where(place => place.Item != '.').Select(place => new NpcStarLevel
        {
            Id = (uint)Monsters.Single(monster => InitialOf(monster.Figure) == place.Item).Figure,
            Level = level,
            Star = 1,
            Pos = (uint)place.Index + 1,
        });
    }

    [Table]
    private static IEnumerable<HERONEW_CONF> Looks() =>
    [
        .. Monsters.Select(monster => HeroTables.Row(monster.Figure, $"Monster.{monster.Figure}", monster.Tribe)),
        BossRow(Boss, BossType), BossRow(BossStandIn, type: 0),
    ];

    [Table]
    private static IEnumerable<NPCNEW_CONF> MonsterRows() =>
    [
        .. Monsters.Select(monster => MonsterRow((uint)monster.Figure, $"Monster.{monster.Figure}", monster.Attributes)),
        MonsterRow(Boss, "Monster.Boss", [130, 30, 100_000, 90]),
    ];

    /// <summary>
    /// The length is that of the actual group, so a last region with fewer levels gets the right
    /// maximum.
    /// </summary>
    [Table]
    private static IEnumerable<CHAPTER_CONF> Regions() => Levels.Chunk((int)LevelsInRegion).Select((levels, index) =>
        new CHAPTER_CONF { Id = (uint)index + 1, Name = Require.Text($"Chapter.{index + 1}"), Maxlevel = (uint)levels.Length });

    [Table]
    private static IEnumerable<LEVEL_CONF> LevelRows() => Levels.Select((level, index) =>
    {
        // The try is inside the query so that a mistake is caught with the entry it belongs to.
        // The compiler filled in File and Line where the entry was written, and the new exception
        // points there.
        try
        {
            return LevelRow(level, index);
        }
        catch (ContentException mistake)
        {
            throw ContentException.In(level.File, level.Line, mistake);
        }
    });

    /// <summary>
    /// The boxes are listed by rising harm and numbered from 1; the first asks for none.
    /// </summary>
    [Table]
    private static IEnumerable<GUILD_BOSS_TEMPLATE_CONF> BossBoxes() => Boxes.Select((box, index) =>
        new GUILD_BOSS_TEMPLATE_CONF { Id = (uint)index + 1, Damage = box.Harm, Reward = { Prize(box.Item, box.Count) } });

    /// <summary>
    /// In the first four rows 3,000 is 30 per cent and 15,000 is one and a half times. The last is
    /// 28,800, eight hours in seconds.
    /// </summary>
    [Table]
    private static CONST_CONF[] Constants() =>
    [
        // In ten-thousandths, for the fights that the client makes up itself.
        new() { Id = 1, StrId = nameof(ConstConfigManager.MAIN_INTERFACE_DAMAGE_MIN), Uint1 = 3_000 },
        new() { Id = 2, StrId = nameof(ConstConfigManager.MAIN_INTERFACE_DAMAGE_MAX), Uint1 = 6_000 },
        new() { Id = 3, StrId = nameof(ConstConfigManager.MAIN_INTERFACE_DAMAGE_CRIT), Uint1 = 1_500 },
        new() { Id = 4, StrId = nameof(ConstConfigManager.DEFAULT_ATTR_TYPE_CRIT_MULTIPLE), Uint1 = 15_000 },

        new() { Id = 5, StrId = ChestPart.FullAfter, Uint1 = 8 * 3600 },
    ];

    /// <summary>The ids count from 1 along the road. The first of the free texts is the key of the level's name.</summary>
    private static LEVEL_CONF LevelRow(RoadLevel level, int index)
    {
        // Index 7 gives id 8 in region 7 / 5 + 1 = 2, where it is number 7 % 5 + 1 = 3.
        uint id = (uint)index + 1, region = (uint)index / LevelsInRegion + 1;
        // A longer road needs more lanterns on the page first, or the tables fail here.
        if (id > RoadPage.LanternCount)
            throw new ContentException($"{nameof(RoadPage)} has no place for the lantern of level {id}");

        // Taken at the monsters' level, not at the level's number on the road. The first entry has
        // monsters of level 14, so it gives 388 attack and 3,140 health.
        uint[] averages = HeroTables.Averages(level.Level);
        var row = new LEVEL_CONF
        {
            Id = id,
            ChapterId = region,
            LevelNum = (uint)index % LevelsInRegion + 1,
            BattleMap = Require.Asset(RegionPart.PathOf(region)),
            MaxNpcAtk = averages[0],
            MaxNpcHp = averages[2],
            CommonParamString1 = { new CommonParamstring1 { Param1 = Require.Text($"Level.{id}") } },
            Leveldrop = { Prize((uint)ITEM_TYPE.Gold, 40 + 8 * id), Prize((uint)ITEM_TYPE.HeroExperience, 1 + id / 4) },
        };
        row.LevelRewardList.AddRange(Rewards(id));
        row.LevelNpcList.AddRange(Lineup(level.Places, level.Level));
        // Works on the list filled just above, so the score counts the monsters actually placed,
        // and one that stands twice counts twice.
        foreach (NpcStarLevel placed in row.LevelNpcList)
        {
            var monster = Monsters.Single(monster => (uint)monster.Figure == placed.Id);
            // Each share is rounded down before its weight is applied. A tiger of level 14 has
            // 756, 149, 2,983 and 118, which with the weights 6, 5, 1 and 4 makes 8,736. The long
            // 100L is there because Sum has no form for uint.
            row.Score += (uint)HeroTables.Attributes()
                .Select((worth, at) => averages[at] * monster.Attributes[at] / 100L * worth.Power).Sum();
        }
        return row;
    }

    /// <summary>
    /// The end of a region is tested before even numbers, so level 10 gives two elixirs and not
    /// runes. Level 2 gives two runes and level 1 two peaches. For level 10 the rest is 70
    /// diamonds, 360 player experience, 950 hero experience and 48,000 gold.
    /// </summary>
    private static RewardItem[] Rewards(uint level) =>
    [
        level % LevelsInRegion == 0 ? Prize(Elixir, level / LevelsInRegion) : level % 2 == 0 ? Prize(Rune, 2) : Prize(Peach, 2),
        Prize((uint)ITEM_TYPE.Diamond, 20 + 5 * level),
        Prize((uint)ITEM_TYPE.PlayerExperience, 60 + 30 * level),
        Prize((uint)ITEM_TYPE.HeroExperience, 150 + 80 * level),
        Prize((uint)ITEM_TYPE.Gold, 6_000 + 4_200 * level),
    ];

    /// <summary>
    /// Lineup finds a monster by this letter with Single, so no two may share one. T, M, W and G
    /// are taken.
    /// </summary>
    private static char InitialOf(Figure monster) => $"{monster}"[0];

    private static NPCNEW_CONF MonsterRow(uint id, string nameKey, uint[] attributes)
    {
        // The monster's id is also the id of its look, which Require.Row asks for.
        var row = new NPCNEW_CONF { Id = id, Name = Require.Text(nameKey), HeroId = Require.Row<HERONEW_CONF>(id) };
        row.AttrList.AddRange(attributes);
        return row;
    }

    /// <summary>The boss fights as a giant does.</summary>
    private static HERONEW_CONF BossRow(uint id, uint type)
    {
        // Row fills in the giant's id, model, card and skills. The id is replaced at once; the
        // skills stay the giant's.
        HERONEW_CONF row = HeroTables.Row(Figure.Giant, "Monster.Boss", tribe: 2);
        row.Id = id;
        row.Type = type;
        if (type == BossType)
        {
            // Row has put exactly one model into the list, so this replaces it instead of adding a
            // second.
            row.ModelRes[0] = (uint)Figure.Boss;
            row.Card = Require.Asset($"ArtRes/Heads/{Figure.Boss}");
        }
        return row;
    }

    /// <summary>A level, and where it is written.</summary>
    private readonly record struct RoadLevel(string Places, uint Level, [CallerFilePath] string File = "", [CallerLineNumber] int Line = 0);
}
