using Pbdef;

namespace Client.Tests;

/// <summary>Base of tests of the fights that the client makes up. Every hit has the factor 0.5, and none is critical.</summary>
public abstract class LevelFightTest : ReplayTest
{
    protected LevelFightTest() => LoadTable(new CONST_CONF_ARR
    {
        Arr =
        {
            new() { Id = 1, StrId = nameof(ConstConfigManager.MAIN_INTERFACE_DAMAGE_MIN), Uint1 = 5_000 },
            new() { Id = 2, StrId = nameof(ConstConfigManager.MAIN_INTERFACE_DAMAGE_MAX), Uint1 = 5_000 },
            new() { Id = 3, StrId = nameof(ConstConfigManager.DEFAULT_ATTR_TYPE_CRIT_MULTIPLE), Uint1 = 20_000 },
        },
    });

    /// <summary>The row that all warriors have.</summary>
    protected HERONEW_CONF HeroRow => Hero.HeroConfig!;

    /// <summary>Makes it everybody's only skill.</summary>
    protected void Teach(uint skill, uint rule, uint picks = 0)
    {
        HeroRow.SkillUseList.Clear();
        HeroRow.SkillUseList.Add(new HeroSkillUseItem { Id = skill, Target = rule, Param = picks });
    }
}
