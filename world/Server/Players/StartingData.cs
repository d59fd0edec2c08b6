using Pbdef;

namespace Velquin.Server;

/// <summary>What a new player owns.</summary>
internal static class StartingData
{
    private const uint ServerId = 1;
    private const string Wanderer = "Wanderer";

    /// <summary>
    /// The party, in the order of its places: the front row first. Gear cannot be changed, so nobody has an empty place, and the spare
    /// pieces in the backpack are the plain ones.
    /// </summary>
    private static readonly (uint Id, uint Level, uint[] Equipment)[] Party =
    [
        (10001, 12, [1011, 1002, 1013, 1004, 1005]), (10002, 11, [1001, 1012, 1013, 1004, 1005]),
        (10005, 14, [1011, 1012, 1013, 1004, 1015]), (10003, 9, [1001, 1002, 1003, 1014, 1005]),
        (10006, 7, [1001, 1002, 1003, 1004, 1015]), (10004, 8, [1001, 1002, 1003, 1004, 1005]),
    ];

    private static readonly (uint Id, uint Count)[] Items =
    [
        (101, 4), (102, 1), (103, 6), (104, 3), (105, 1), (106, 2), (201, 3), (202, 8), (203, 1), (204, 2),
        (1002, 1), (1004, 1), (1005, 1),
    ];

    private static readonly (ITEM_TYPE Type, long Amount)[] Currencies =
        [(ITEM_TYPE.Gold, 128_400), (ITEM_TYPE.Diamond, 3_460), (ITEM_TYPE.HeroExperience, 860), (ITEM_TYPE.PlayerExperience, 60)];

    /// <param name="newcomer">What the client calls a newcomer, in the player's language.</param>
    public static void Fill(UserData data, ulong uid, DateTimeOffset now, Tables tables, string newcomer = "")
    {
        string word = Names.IsWord(newcomer) ? newcomer : Wanderer;
        uint seconds = (uint)now.ToUnixTimeSeconds();
        data.BaseInfo = new UserDataBase { Uid = uid, CreateTime = seconds };
        data.MetaInfo = new UserMetaInfo { RoleCreateTime = seconds };
        data.PropertyInfo = new UserPropertyInfo
        {
            Base = new UserPropertyBlockBase { Uid = uid, Name = $"{word} {uid}", Level = 1, ServerId = ServerId },
            Vipinfo = new UserVipData(),
            Level = 1,
            CanSpeak = true,
        };
        data.ItemPackage = new ItemPackage();
        data.HeroInfo = new HeroInfo();
        data.FullFormationInfo = new UserFormationInfo();
        data.TaskData = new TaskInfo();
        data.PveLevelInfo = new UserPveLevelInfo { CurrentChapterId = 1, CurrentLevelId = 1 };
        if (tables.Heroes.Count > 0)
            AddPossessions(data, uid, tables);
    }

    private static void AddPossessions(UserData data, ulong uid, Tables tables)
    {
        var formation = new FormationInfo();
        data.FullFormationInfo!.FullFormationInfo[(uint)FORMATION_TYPE.Main] = formation;
        foreach (var (id, level, equipment) in Party)
        {
            // A hero's serial number is the place in the party, counted from 1.
            uint place = (uint)data.HeroInfo!.Heros.Count + 1, stars = tables.Heroes[id].InitStar;
            var hero = new HeroItem { BasePartData = new() { Sid = place, Hid = id, Level = level, StarLevel = stars }, HeroEquip = new() };
            foreach (uint piece in equipment)
                hero.HeroEquip.HeroEquipment[tables.Items[piece].Type] = new() { Id = piece, Level = level };
            data.HeroInfo.Heros.Add(hero);
            formation.FormationItems[place] = new BattleArrayDataPosItem { Uid = uid, HeroSid = place, Hid = id, Star = stars };
        }

        foreach (var (index, (id, count)) in Items.Index())
            data.ItemPackage!.Items.Add(new ItemPackageItem { BaseInfo = new() { Sid = (ulong)index + 1, Id = id, Num = count } });
        foreach (var (type, amount) in Currencies)
            Purse.Set(data, type, amount);

        // Players look like one of their heroes, and neighbours unlike each other.
        data.PropertyInfo!.Base!.Head = $"{Party[(uid - 1) % 10_000 % (ulong)Party.Length].Id}";
        Strength.Recalculate(data, tables);
    }
}
