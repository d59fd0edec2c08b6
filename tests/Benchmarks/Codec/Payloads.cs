/*
 * Builds four protobuf messages of very different size and shape: a login answer, a battle record,
 * a message with one number set and a table of 3,000 rows. PayloadFiller fills the first two from
 * their descriptors, while the table is written here field by field. The methods share no state,
 * since each makes its own seeded generator, so they can be called in any order. Within the table
 * the order of the draws decides the content: a draw added, removed or moved changes the values
 * that follow.
 */
using Google.Protobuf;
using Official = Peers.Official;

namespace Velquin.Benchmarks;

/// <summary>The messages that the codecs are measured with; the same in every run.</summary>
internal static class Payloads
{
    public static IMessage Login() => new PayloadFiller(new Random(5)).Fill(Official.LoginRsp.Descriptor);

    public static IMessage Battle() => new PayloadFiller(new Random(6)).Fill(Official.NormalBattleRecordData.Descriptor);

    public static IMessage Heartbeat() => new Official.OnlineRsp { ServerTime = 1_757_000_123_456 };

    /// <summary>600 skills of 5 levels. The levels of a skill share name, icon and resource, as in a designer's table.</summary>
    public static IMessage Skills()
    {
        var random = new Random(7);
        var filler = new PayloadFiller(random);
        var table = new Official.SKILL_CONF_ARR();
        for (uint number = 0; number < 600; number++)
        {
            Official.SKILL_CONF skill = Skill(number, filler, random);
            for (uint level = 1; level <= 5; level++)
            {
                // Clone copies lists and sub-messages deeply, so a row can be changed without
                // touching the other levels.
                Official.SKILL_CONF row = skill.Clone();
                // Ten ids are set apart for each skill, which keeps them unique and ascending:
                // skill 3 has 100,031 to 100,035.
                row.Id = 100_000 + number * 10 + level;
                // Chains the levels of a skill; the fifth ends the chain with 0, which is no row's
                // id.
                row.NextId = level < 5 ? row.Id + 1 : 0;
                (row.SkillLevel, row.OpenLevel, row.Power) = (level, level * 20, level * 350);
                (row.Quality, row.Priority, row.InitCd) = ((uint)random.Next(1, 6), (uint)random.Next(10), (uint)random.Next(3));
                // Level 1 deals 95% and level 5 deals 155%. Every other skill has Chinese text,
                // whose characters take three bytes each in UTF-8.
                row.Desc = $"Deals {80 + level * 15}% damage to {random.Next(1, 5)} enemies"
                    + (number % 2 == 0 ? "，并附加灼烧效果" : " and burns them for 2 rounds");
                table.Arr.Add(row);
            }
        }
        return table;
    }

    private static Official.SKILL_CONF Skill(uint number, PayloadFiller filler, Random random)
    {
        var skill = new Official.SKILL_CONF
        {
            Name = filler.Name(),
            Icon = $"skill_{number:0000}",
            SkillResName = $"Skill_{filler.Word()}_{random.Next(1, 200)}",
            Visible = 1,
            IsActive = number % 2,
            Group = number + 1,
            Cd = (uint)random.Next(6),
        };
        for (int left = random.Next(3); left > 0; left--)
            skill.HaloId.Add((uint)random.Next(2000, 90_000));
        // One skill in four gets one or two effects. The count is drawn once and runs down, so two
        // effects last 3 and then 2 rounds.
        for (int left = random.Next(4) == 0 ? random.Next(1, 3) : 0; left > 0; left--)
            skill.Special.Add(new Official.SkillSpecialEffects { Title = filler.Word(), Describe = $"Lasts {left + 1} rounds" });
        if (random.Next(3) == 0)
        {
            skill.CommonParamUint5.Add(new Official.CommonParamuint5 { Param1 = 1, Param2 = 30, Param3 = (uint)random.Next(1000) });
            skill.CommonParamString2 = new Official.CommonParamstring1 { Param1 = "atk" };
        }
        return skill;
    }
}
