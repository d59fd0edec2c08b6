/*
 * Makes the rows for heroes, their stories, levels, attributes, tribes and professions. The Heroes
 * list feeds both the hero rows and the stories. A level's row has the averages and a hero's row
 * has its share of them, so neither alone gives a hero's strength. RoadTables shares Row, Averages
 * and Attributes for its monsters, and a change to them is felt there too.
 */
using Pbdef;
using Velquin.Server;

namespace Velquin.Content;

/// <summary>The heroes and their growth. Names and descriptions are keys of the texts, icons are asset paths.</summary>
internal static class HeroTables
{
    private const uint HighestLevel = 60;

    /// <summary>Attack, defence, health and speed are in per cent of the average.</summary>
    private static readonly (Figure Figure, uint Stars, uint Tribe, uint Profession, uint[] Attributes)[] Heroes =
    [
        (Figure.Lancer, 4, 1, 2, [112, 100, 104, 102]),
        (Figure.Guard, 4, 4, 1, [78, 140, 135, 90]),
        (Figure.Archer, 3, 2, 3, [118, 84, 88, 110]),
        (Figure.Healer, 3, 3, 5, [86, 92, 100, 106]),
        (Figure.Dancer, 5, 5, 4, [132, 82, 90, 108]),
        (Figure.Ferry, 4, 6, 4, [110, 94, 96, 98]),
    ];

    /// <summary>Attack, defence, health and speed of the average hero.</summary>
    public static uint[] Averages(uint level) => [80 + 22 * level, 40 + 9 * level, 900 + 160 * level, 100 + level];

    /// <summary>What the row of a hero and that of a monster have in common.</summary>
    public static HERONEW_CONF Row(Figure figure, string nameKey, uint tribe)
    {
        // The figure's number serves as both id and model. Callers overwrite what differs: heroes
        // their stars, the boss its id and model.
        var row = new HERONEW_CONF
        {
            Id = (uint)figure,
            Name = Require.Text(nameKey),
            Icon = $"{figure}".ToLowerInvariant(),
            Card = Require.Asset($"ArtRes/Heads/{figure}"),
            InitStar = 1,
            MaxStar = 5,
            Tribe = Require.Row<TRIBE_CONF>(tribe),
            ModelRes = { (uint)figure },
        };
        // The skills follow the figure and not the row's id, so a caller may change the id
        // afterwards and keep them.
        SkillTables.AddSkills(row, figure);
        return row;
    }

    [Table]
    private static IEnumerable<HERONEW_CONF> HeroRows() => Heroes.Select(hero =>
    {
        HERONEW_CONF row = Row(hero.Figure, $"Hero.{hero.Figure}", hero.Tribe);
        row.InitStar = hero.Stars;
        row.Profession = Require.Row<HERO_PROFESSION_CONF>(hero.Profession);
        row.IsShow = 1;
        // Added behind the figure's own arts, which Row has already put into the list.
        row.SkillOpenList.AddRange([(uint)Skill.WarmHands, (uint)Skill.LastLight]);
        // The position in the list gives the attribute's id, from 1. Shares become
        // ten-thousandths: the lancer's attack of 112 is stored as 11,200.
        row.BaseAttrFactor.AddRange(hero.Attributes.Select((share, index) =>
            new AdditionAttrItem { Id = (uint)index + 1, Mode = (uint)ATTR_ADD_MODE.Prob, Value = share * 100 }));
        return row;
    });

    [Table]
    private static IEnumerable<HERO_BIOGRAPHY_CONF> Stories() =>
        Heroes.Select(hero => new HERO_BIOGRAPHY_CONF { Id = (uint)hero.Figure, Desc = Require.Text($"Hero.{hero.Figure}.Story") });

    /// <summary>By level: the averages, and the price of the next level.</summary>
    [Table]
    private static IEnumerable<HERO_TEMPLATE_CONF> Levels()
    {
        for (uint level = 1; level <= HighestLevel; level++)
        {
            var row = new HERO_TEMPLATE_CONF { Id = level };
            // Level 10 gives 300 attack, 130 defence, 2,500 health and 110 speed, in this order.
            row.InitAttrList.AddRange(Averages(level));
            // The price stands in the row of the level that is left: going from 10 to 11 costs 100
            // hero experience and 4,000 gold. The highest level has nothing to buy, so its list
            // stays empty.
            if (level < HighestLevel)
                row.LevelConsume.AddRange([Price(ITEM_TYPE.HeroExperience, 10 * level), Price(ITEM_TYPE.Gold, 400 * level)]);
            yield return row;
        }
    }

    /// <summary>
    /// Keep the order of attack, defence, health and speed: RoadTables matches these rows by
    /// position with the averages and the monsters' shares when it adds up a level's score.
    /// </summary>
    [Table]
    public static ATTR_CONF[] Attributes() =>
    [
        Attribute(ATTR_TYPE.Attack, "sabre", power: 6), Attribute(ATTR_TYPE.Defend, "armour", power: 5),
        Attribute(ATTR_TYPE.Hp, "peach", power: 1), Attribute(ATTR_TYPE.Speed, "boots", power: 4),
    ];

    /// <summary>The first four beat one another in a circle, the last two each other.</summary>
    [Table]
    private static IEnumerable<TRIBE_CONF> Tribes() => ((uint[])[2, 3, 4, 1, 6, 5]).Select((beaten, index) => new TRIBE_CONF
    {
        Id = (uint)index + 1,
        Name = Require.Text($"Tribe.{index + 1}"),
        Icon = Sprites.IconPath($"tribe-{index + 1}"),
        Restraint = beaten,
    });

    [Table]
    private static IEnumerable<HERO_PROFESSION_CONF> Professions() =>
        Enumerable.Range(1, 5).Select(id => new HERO_PROFESSION_CONF { Id = (uint)id, Name = Require.Text($"Profession.{id}") });

    /// <summary>
    /// A currency's item id is the number of its type, so the cast is enough to find its row.
    /// </summary>
    private static DeductItem Price(ITEM_TYPE currency, uint amount) =>
        new() { Type = (uint)RewardType.PrizeTypeAddItems, Data1 = Require.Row<ITEM_CONF>((uint)currency), Data2 = amount };

    private static ATTR_CONF Attribute(ATTR_TYPE type, string icon, uint power) =>
        new() { Id = (uint)type, Name = Require.Text($"Attribute.{type}"), Icon = Sprites.IconPath(icon), Power = power };
}
