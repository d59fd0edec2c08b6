using Pbdef;

namespace Velquin.Content;

/// <summary>The heroes, their skills and their growth. Names and descriptions are keys of the texts, icons are asset paths.</summary>
internal static class HeroTables
{
    private const uint HighestLevel = 60;
    private const uint WarmHands = 901, LastLight = 902;

    /// <summary>Attack, defence, health and speed are in per cent of the average. The icons are those of the two own skills.</summary>
    private static readonly (Figure Figure, uint Stars, uint Tribe, uint Calling, uint[] Attributes, string[] Icons)[] Heroes =
    [
        (Figure.Lancer, 4, 1, 2, [112, 100, 104, 102], ["soul", "swords"]),
        (Figure.Guard, 4, 4, 1, [78, 140, 135, 90], ["armour", "helm"]),
        (Figure.Archer, 3, 2, 3, [118, 84, 88, 110], ["campaign", "boots"]),
        (Figure.Healer, 3, 3, 5, [86, 92, 100, 106], ["potion", "gourd"]),
        (Figure.Dancer, 5, 5, 4, [132, 82, 90, 108], ["fire", "sabre"]),
        (Figure.Ferry, 4, 6, 4, [110, 94, 96, 98], ["lantern", "rune"]),
    ];

    [Table]
    private static IEnumerable<HERONEW_CONF> HeroRows() => Heroes.Select(hero =>
    {
        uint id = (uint)hero.Figure;
        var row = new HERONEW_CONF
        {
            Id = id,
            Name = Refer.Text($"Hero.{hero.Figure}"),
            Card = Refer.Asset($"ArtRes/Heads/{hero.Figure}"),
            InitStar = hero.Stars,
            MaxStar = 5,
            Tribe = Refer.Row<TRIBE_CONF>(hero.Tribe),
            Profession = Refer.Row<HERO_PROFESSION_CONF>(hero.Calling),
            IsShow = 1,
            ModelRes = { id },
            SkillOpenList = { SkillId(hero.Figure, 0), SkillId(hero.Figure, 1), WarmHands, LastLight },
        };
        row.BaseAttrFactor.AddRange(hero.Attributes.Select((share, index) =>
            new AdditionAttrItem { Id = (uint)index + 1, Mode = (uint)ATTR_ADD_MODE.Prob, Value = share * 100 }));
        return row;
    });

    [Table]
    private static IEnumerable<HERO_BIOGRAPHY_CONF> Stories() =>
        Heroes.Select(hero => new HERO_BIOGRAPHY_CONF { Id = (uint)hero.Figure, Desc = Refer.Text($"Hero.{hero.Figure}.Story") });

    [Table]
    private static IEnumerable<SKILL_CONF> Skills() =>
    [
        .. Heroes.SelectMany(hero => hero.Icons.Select((icon, index) =>
            Skill(SkillId(hero.Figure, index), $"Skill.{hero.Figure}{index + 1}", icon, hero.Stars + 1 - (uint)index, openLevel: 1))),
        Skill(WarmHands, "Skill.WarmHands", "peach", quality: 4, openLevel: 10),
        Skill(LastLight, "Skill.LastLight", "star", quality: 5, openLevel: 20),
    ];

    /// <summary>By level: attack, defence, health and speed of the average hero, and the price of the next level.</summary>
    [Table]
    private static IEnumerable<HERO_TEMPLATE_CONF> Levels()
    {
        for (uint level = 1; level <= HighestLevel; level++)
        {
            var row = new HERO_TEMPLATE_CONF { Id = level };
            row.InitAttrList.AddRange([80 + 22 * level, 40 + 9 * level, 900 + 160 * level, 100 + level]);
            if (level < HighestLevel)
                row.LevelConsume.AddRange([Price(ITEM_TYPE.HeroExperience, 10 * level), Price(ITEM_TYPE.Gold, 400 * level)]);
            yield return row;
        }
    }

    [Table]
    private static ATTR_CONF[] Attributes() =>
    [
        Attribute(ATTR_TYPE.Attack, "sabre", power: 6), Attribute(ATTR_TYPE.Defend, "armour", power: 5),
        Attribute(ATTR_TYPE.Hp, "peach", power: 1), Attribute(ATTR_TYPE.Speed, "boots", power: 4),
    ];

    /// <summary>The first four beat one another in a circle, the last two each other.</summary>
    [Table]
    private static IEnumerable<TRIBE_CONF> Tribes() => ((uint[])[2, 3, 4, 1, 6, 5]).Select((beaten, index) => new TRIBE_CONF
    {
        Id = (uint)index + 1,
        Name = Refer.Text($"Tribe.{index + 1}"),
        Icon = Sprites.IconPath($"tribe-{index + 1}"),
        Restraint = beaten,
    });

    [Table]
    private static IEnumerable<HERO_PROFESSION_CONF> Callings() =>
        Enumerable.Range(1, 5).Select(id => new HERO_PROFESSION_CONF { Id = (uint)id, Name = Refer.Text($"Calling.{id}") });

    private static uint SkillId(Figure figure, int index) => (uint)figure * 10 + (uint)index + 1;

    private static SKILL_CONF Skill(uint id, string key, string icon, uint quality, uint openLevel) => new()
    {
        Id = id,
        Name = Refer.Text(key),
        Desc = Refer.Text($"{key}.Desc"),
        Icon = Sprites.IconPath(icon),
        SkillLevel = 1,
        Quality = quality,
        OpenLevel = openLevel,
        IsActive = openLevel == 1 ? 1u : 0u,
    };

    private static DeductItem Price(ITEM_TYPE currency, uint amount) =>
        new() { Type = (uint)RewardType.PrizeTypeAddItems, Data1 = Refer.Row<ITEM_CONF>((uint)currency), Data2 = amount };

    private static ATTR_CONF Attribute(ATTR_TYPE type, string icon, uint power) =>
        new() { Id = (uint)type, Name = Refer.Text($"Attribute.{type}"), Icon = Sprites.IconPath(icon), Power = power };
}
