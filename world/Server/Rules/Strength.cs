using Pbdef;

namespace Velquin.Server;

/// <summary>The attributes and the power of heroes. They are kept in the player's data, so that no client has to work them out.</summary>
internal static class Strength
{
    private const uint Whole = 10_000;

    /// <summary>Brings every hero up to date, and the player's power, which is their sum.</summary>
    public static void Recalculate(UserData data, Tables tables)
    {
        foreach (HeroItem hero in data.HeroInfo!.Heros)
            Recalculate(hero, tables);
        data.PropertyInfo!.Base!.FightingPower = (uint)data.HeroInfo.Heros.Sum(hero => (long)hero.PowerCache);
    }

    private static void Recalculate(HeroItem hero, Tables tables)
    {
        // The averages of a level stand in the order of the attributes' ids.
        var averages = tables.HeroLevels[hero.BasePartData!.Level].InitAttrList;
        foreach (AdditionAttrItem factor in tables.Heroes[hero.BasePartData.Hid].BaseAttrFactor)
            hero.Attribute[factor.Id] = averages[(int)factor.Id - 1] * factor.Value / Whole;

        foreach (ItemPackageItemEquipInfo piece in hero.HeroEquip!.HeroEquipment.Values)
        {
            foreach (AdditionAttrItem bonus in tables.Equipment[piece.Id].Attrs)
                hero.Attribute[bonus.Id] += bonus.Value * piece.Level;
        }
        hero.PowerCache = (ulong)hero.Attribute.Sum(attribute => (long)attribute.Value * tables.Attributes[attribute.Key].Power);
    }
}
