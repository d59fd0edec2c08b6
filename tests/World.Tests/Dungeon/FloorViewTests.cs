using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;

namespace World.Tests;

/// <summary>What the dungeon's screen adds to the map's own input.</summary>
public sealed class FloorViewTests : DungeonTest
{
    [Fact]
    public void Zoomed_out_a_tap_on_the_top_of_a_lamp_lights_it_and_does_not_lead_to_the_cell_behind()
    {
        ReachLobby();
        EnterDungeon();
        Transform lamp = Thing("lamp", 2).Transform;
        float height = (Point(70) - Point(0)).Y;

        InputFeed.MouseMove(Point(0));
        InputFeed.Scroll(new Vector2(0, -3));
        Settle();
        Assert.InRange((Point(70) - Point(0)).Y / height, 0.7f, 0.8f);

        ClickAt(Point(70));
        AwaitWords("1/3");

        Vector2 Point(float above) => Global.uiCamera!.WorldToScreen(lamp.PointToWorld(Vector3.UnitY * above)).To2D();
    }
}
