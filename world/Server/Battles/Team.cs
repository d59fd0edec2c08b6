/*
 * Builds one side of a fight, either from a player's stored data or from a list of monsters. Both
 * factory methods describe the side in a gamer record, turn each source entry into a fighter and
 * hand the two to the private constructor, which orders the fighters by place and writes the
 * side's power into the record. A hero's attributes are read as stored, while a monster's are
 * worked out from its level and its row.
 */
using Pbdef;

namespace Velquin.Server;

/// <summary>One side of one fight.</summary>
public sealed class Team
{
    private const uint Percent = 100;

    private Team(NormalBattleGamer gamer, IEnumerable<Fighter> fighters, Tables tables)
    {
        Gamer = gamer;
        Fighters = [.. fighters.OrderBy(fighter => fighter.Place)];
        // Each attribute counts by its weight from the table. Worth takes the amount as a long, so
        // products and sum are worked out in 64 bits.
        long power = Fighters.Sum(fighter => Worth(ATTR_TYPE.Attack, fighter.Attack) + Worth(ATTR_TYPE.Defend, fighter.Defence)
            + Worth(ATTR_TYPE.Hp, fighter.MaxHp) + Worth(ATTR_TYPE.Speed, fighter.Speed));
        gamer.CommonKeyValueStr = new() { Data = { new KeyValuePairStringString { Key = "power", Value = $"{power}" } } };

        long Worth(ATTR_TYPE attribute, long amount) => amount * tables.Attributes[(uint)attribute].Power;
    }

    public IReadOnlyList<Fighter> Fighters { get; }

    internal NormalBattleGamer Gamer { get; }

    /// <summary>The way to the Joint Art, in per cent. Only players have one.</summary>
    internal uint Gauge { get; set; }

    internal bool IsPlayer => Gamer.GamerType == NormalBattleGamerType.NbgtGamer;

    /// <summary>A player's main party, as it is stored.</summary>
    public static Team Of(UserData data, Tables tables)
    {
        UserPropertyBlockBase player = data.PropertyInfo!.Base!;
        var gamer = new NormalBattleGamer
        {
            GamerType = NormalBattleGamerType.NbgtGamer,
            GamerId = player.Uid,
            GamerName = player.Name,
            GamerLevel = player.Level,
            GamerHead = player.Head,
        };
        var places = data.FullFormationInfo!.FullFormationInfo[(uint)FORMATION_TYPE.Main].FormationItems;
        return new Team(gamer, places.Select(place => Hero(place.Key, place.Value.HeroSid)), tables);

        Fighter Hero(uint place, ulong serial)
        {
            // Throws when no owned hero has this serial number, so a formation may only name
            // heroes the player has.
            HeroItem hero = data.HeroInfo!.Heros.First(own => own.BasePartData!.Sid == serial);
            HeroItemBase basics = hero.BasePartData!;
            return new Fighter(tables.Heroes[basics.Hid], place, basics.Level, basics.StarLevel, id => hero.Attribute[(uint)id], tables);
        }
    }

    /// <summary>Monsters, who go by the name and the head of the one with the highest level.</summary>
    public static Team Of(IEnumerable<NpcStarLevel> monsters, Tables tables)
    {
        NpcStarLevel leader = monsters.MaxBy(monster => monster.Level)!;
        var gamer = new NormalBattleGamer
        {
            GamerType = NormalBattleGamerType.NbgtNpc,
            GamerName = tables.Monsters[leader.Id].Name,
            GamerLevel = leader.Level,
            GamerHead = $"{tables.Monsters[leader.Id].HeroId}",
        };
        return new Team(gamer, monsters.Select(Monster), tables);

        Fighter Monster(NpcStarLevel monster)
        {
            NPCNEW_CONF row = tables.Monsters[monster.Id];
            var averages = tables.HeroLevels[monster.Level].InitAttrList;
            // A monster has a percentage of its level's average. Attribute ids start at 1 and the
            // lists at 0. Multiplying before the integer division keeps precision: 250 at 30 per
            // cent gives 7500 / 100 = 75, whereas dividing first would give 2 * 30 = 60.
            return new Fighter(tables.Heroes[row.HeroId], monster.Pos, monster.Level, monster.Star,
                id => averages[(int)id - 1] * row.AttrList[(int)id - 1] / Percent, tables);
        }
    }
}
