/*
 * Joins the items of eight skill groups into one catalog file, and saves an effect that belongs to
 * no single group.
 */
using Engine.Assets;
using Pbdef;
using Protocol;
using Velquin.Content.Effects;
using static FBattleEventSpineParticle;

namespace Velquin.Content.Skills;

/// <summary>Packs every skill's package with the list of their lengths.</summary>
internal static class AllSkills
{
    [Assets]
    private static void Add()
    {
        // A group must be named in this list for its items to get into the file.
        var all = new SkillConfMetaItemAry();
        all.Ary.AddRange(
        [
            .. LancerSkills.All(), .. GuardSkills.All(), .. ArcherSkills.All(), .. HealerSkills.All(), .. DancerSkills.All(),
            .. FerrySkills.All(), .. MonsterSkills.All(), .. PartySkills.All(),
        ]);
        Catalog.Add("Preload/SkillMeta/Skills.bytes", new TextFile(all.ToByteArray()));

        // Folder and file both take the name SharedFlare, so they change together.
        var flare = new SkeletalEffect("shared");
        flare.Add("quake", 0, 0.4f).Grows(0.2f, 1.1f).Fades(0.25f);
        flare.Scatter("spark", 9, at: 0.02f, 0, -60, reach: 230, spread: 170);
        flare.SaveAs($"Common/{SharedFlare}/{SharedFlare}");
    }
}
