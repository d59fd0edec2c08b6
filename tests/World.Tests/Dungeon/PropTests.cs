/*
 * Compares the names of the pictures on the floor's things while a state changes and again when
 * the floor is reopened. Pictures and IsAnyBursting read the scene anew at each use, so a list to
 * compare with must be stored first.
 */
using Engine.Particles;
using Engine.Scene;
using Engine.UI;

namespace World.Tests;

/// <summary>How the things of a floor show their states.</summary>
public sealed class PropTests : DungeonTest
{
    private static string[] Pictures => [.. Things.SelectMany(thing => thing.GetAllBelow<Image>()).Select(picture => picture.Name)];

    private static bool IsAnyBursting => Things.Any(thing => thing.GetAllBelow<ParticleSystem>().Any(burst => burst.Count > 0));

    [Fact]
    public void A_thing_moves_into_its_new_state_and_a_restored_floor_shows_that_at_once()
    {
        ReachLobby();
        EnterDungeon();
        Use("chest", 1);
        Touch(Thing("lamp", 2));
        Await(() => Thing("lamp", 2).CurrentState == 1);
        Step(2, Frame);
        // The lamp's state is already 1 here, but its picture has to lag behind while the change
        // is being shown.
        Assert.DoesNotContain("lantern-lit", Pictures);
        Await(() => IsAnyBursting);
        Pass(2, Frame);
        string[] left = Pictures;
        Assert.Contains("lantern-lit", left);
        Assert.Contains("chest-open", left);

        LeaveDungeon();
        Await(() => Reachable("Dungeon") != null);
        Press(Reachable("Dungeon")!.Value);
        Await(() => SceneObject.FindAll<DungeonMapController>() is [{ SortingOrderScript: not null }]);
        // Looks from the first frames of the reopened floor onward, because a replayed change
        // would be over after a while and leave the same pictures.
        for (int frame = 0; frame < 20; frame++)
        {
            Step(1, Frame);
            Assert.Equal(left, Pictures);
            Assert.False(IsAnyBursting);
        }
    }
}
