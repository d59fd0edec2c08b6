/*
 * Plays whole battles and checks what they load and keep. One test gathers the names of skill and
 * buff bundles up to the result and expects none beyond those present at the start; the other
 * compares the Holdings after two battles with those after more, so that what is loaded once and
 * kept belongs to the baseline.
 */
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;

namespace World.Tests;

[Collection(MemoryCollection.Name)]
public sealed class BattleAssetTests : BattleTest
{
    /// <summary>What the runtime's own threads and buffers come and go by.</summary>
    private const long Slack = 512 << 10;

    [Fact]
    public void All_that_skills_and_buffs_show_is_loaded_before_the_field_opens()
    {
        ReachLobby();
        Serve(Records.Any(70, Uid));
        March();
        HashSet<string> loaded = [.. Effects()];
        // The set only grows, so a bundle that is dropped and loaded again under its name does not
        // count as new.
        int before = loaded.Count;
        StepUntil(() =>
        {
            loaded.UnionWith(Effects());
            return HasResult;
        }, mostFrames: 4000, Frame);

        Assert.Equal(before, loaded.Count);

        static IEnumerable<string> Effects() =>
            AssetStore.Bundles.Select(bundle => bundle.Name).Where(name => name.StartsWith("skills/") || name.StartsWith("buffs/"));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(50, Explicit = true)]
    public void Battles_in_a_row_leave_behind_what_two_did(int battles)
    {
        ReachLobby();
        Window.Open("Test", Screen.Width, Screen.Height, offscreen: true);
        Picture.PaintsOnDemand = true;

        // The lobby's own fight would change every count by itself.
        BattleDataSystemUtils.SetMainLobbyDataSystem(nameof(BattleAssetTests), isFreeze: true);
        Serve(Records.Any(70, Uid));
        Holdings afterTwo = After(2);
        Holdings afterAll = After(battles - 2);

        Assert.NotEqual(0, afterTwo.Textures);
        // Bytes are left out of the exact comparison and may grow by up to 512 KiB; shrinking is
        // fine.
        Assert.Equal(afterTwo with { Bytes = 0 }, afterAll with { Bytes = 0 });
        Assert.InRange(afterAll.Bytes - afterTwo.Bytes, long.MinValue, Slack);
    }

    /// <summary>Of every four, two are watched and two skipped, each at another moment.</summary>
    private Holdings After(int battles)
    {
        for (int battle = 0; battle < battles; battle++)
        {
            March();
            // Battles 2 and 3 are skipped after 0.8 and 1.2 seconds, 6 and 7 after 2.4 and 2.8.
            if (battle % 4 > 1)
            {
                Pass(battle * 0.4 % 4, Frame);
                Click("Skip");
            }
            WatchToTheEnd();
            GoOn();
        }
        Pass(3, Frame);
        GameAssets.UnloadUnusedAssets();
        Step(3, Frame);
        // Logged entries take memory too, so they go before the count.
        ForgetLog();
        return Holdings.Count();
    }
}
