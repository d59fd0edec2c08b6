/*
 * Checks what the player sees and touches on a floor: the opening, the curtain, zoom, taps and
 * fog. Tests that watch the loading click Dungeon themselves and poll, because EnterDungeon would
 * return too late for them; the others enter first and then feed input or map events. Positions on
 * the screen are worked out from the world through the UI camera at the moment of use, since
 * zooming moves them.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.TileMaps;
using Engine.UI;
using Pbdef;

namespace World.Tests;

/// <summary>What the dungeon's screen adds to the map's own input.</summary>
public sealed class FloorViewTests : DungeonTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Nothing_is_said_or_toured_before_the_eye_has_opened(uint floor)
    {
        ReachLobby();
        // These two answers put a new player straight on the given floor with no saved progress,
        // so that its opening is played.
        World.Server.Requests.Handle<UserDungeonListReq>((_, _) => new UserDungeonListRsp { CurDungeonId = floor });
        World.Server.Requests.Handle<UserDungeonItemDetailReq>((_, _) => new UserDungeonItemDetailRsp());
        Click("Dungeon");
        bool hasEyeBegun = false;
        Await(() =>
        {
            bool isEyeOpening = SceneObject.FindAll<BlackEyeProperty>().Length > 0;
            // Stays true once the eye has been seen, which tells "not yet begun" from "already
            // over". A story that shows before the eye fails by !hasEyeBegun, one that shows
            // during it by isEyeOpening. Camera movement before the eye is not counted as an
            // opening.
            hasEyeBegun |= isEyeOpening;
            bool isOpening = IsOpen(Story) || (hasEyeBegun && Map.MapCamera.IsCameraAnimating());
            Assert.False(isOpening && (isEyeOpening || !hasEyeBegun));
            return isOpening;
        }, "the floor has no opening");
    }

    [Fact]
    public void What_stands_on_a_floor_that_loads_lies_under_the_curtain()
    {
        ReachLobby();
        Click("Dungeon");
        // Waits just until the root of the things exists, which is early enough to compare them
        // with the curtain on each poll until the eye appears.
        Await(() => SceneObject.FindAll<DungeonMapController>() is [{ DynamicObjectRoot: not null }]);
        Canvas curtain = SceneObject.FindAll<CanvasGroup>().Single(cover => cover.Name == "Curtain").GetAbove<Canvas>()!;
        Await(() =>
        {
            Assert.All(Map.DynamicObjectRoot!.GetAllBelow<Canvas>(), thing => Assert.True(thing.SortingOrder < curtain.SortingOrder));
            return SceneObject.FindAll<BlackEyeProperty>().Length > 0;
        });
    }

    [Fact]
    public void Zoomed_out_a_tap_on_the_top_of_a_lamp_lights_it_and_does_not_lead_to_the_cell_behind()
    {
        ReachLobby();
        EnterDungeon();
        Transform lamp = Thing("lamp", 2).Transform;
        // The height on the screen of 70 units of the lamp before zooming. After the scroll the
        // same stretch must measure 0.7 to 0.8 of it.
        float height = (Point(70) - Point(0)).Y;

        InputFeed.MouseMove(Point(0));
        InputFeed.Scroll(new Vector2(0, -3));
        Settle();
        Assert.InRange((Point(70) - Point(0)).Y / height, 0.7f, 0.8f);

        ClickAt(Point(70));
        AwaitWords("1/3");

        Vector2 Point(float above) => Global.uiCamera!.WorldToScreen(lamp.PointToWorld(Vector3.UnitY * above)).To2D();
    }

    [Fact]
    public void A_tap_on_a_bush_beside_the_walker_is_marked_and_the_clouds_beyond_the_floor_are_fog_too()
    {
        ReachLobby();
        EnterDungeon();
        // The nearest cells are searched for one that cannot be walked on, so the mark must appear
        // although the tap leads nowhere.
        CellPos bush = Grid.GetVisibleTiles([Walker], areaRadius: 1).First(cell => !Grid.IsWalkable(cell));

        Tap(bush);
        Assert.True(IsMarkSeen());
        Await(() => !IsMarkSeen());
        Tap(new CellPos(Walker.x - 4, Walker.y));
        AwaitWords("fog is too thick");

        static bool IsMarkSeen() => SceneObject.FindAll<Image>().Any(picture => picture.Name == "tap");
    }

    [Fact]
    public void Fog_that_an_event_brings_back_lies_between_the_rows_and_is_lit_as_before()
    {
        ReachLobby();
        EnterDungeon();
        TileLayer ground = Map.MapAssetsHolder!.TerrainLayer!;
        var before = Clouds();
        RunFogEvent(new() { EventType = DungeonTileEventType.WAR_FOG_CLEAR, Script = "[All]" });
        Assert.Empty(Clouds());

        RunFogEvent(new() { EventType = DungeonTileEventType.WAR_FOG_CREATE, TargetPosList = [.. before.Keys] });
        Assert.Equal(before, Clouds());
        // The sort is stable, so pieces of one row keep their order and only the rows are tested:
        // rows 5, 5, 4 pass, while 5, 4, 5 would fail.
        Assert.Equal(Pieces().OrderByDescending(piece => piece.Cell.y), Pieces());

        IEnumerable<(CellPos Cell, Image? Cloud)> Pieces() => Enumerable.Range(0, ground.Transform.ChildCount)
            .Select(ground.Transform.Child).Select(piece => ((CellPos)ground.WorldToCell(piece.Position), piece.Get<Image>()));

        Dictionary<CellPos, string> Clouds() => Pieces().Where(piece => piece.Cloud != null)
            .ToDictionary(piece => piece.Cell, piece => piece.Cloud!.ActiveSprite!.Name);

        static void RunFogEvent(DungeonTileEvent step)
        {
            Map.DoDungeonEvent(Thing("start"), [step]);
            Pass(1, Frame);
        }
    }

    [Fact]
    public void A_pinch_zooms_the_floor_unless_a_window_covers_it_and_its_resting_finger_is_no_tap()
    {
        ReachLobby();
        EnterDungeon();
        CellPos start = Walker;
        // The resting finger lies on a walkable cell, so that a touch wrongly taken for a tap
        // would send the walker there.
        CellPos beside = Grid.GetVisibleTiles([start], areaRadius: 1).Last(Grid.IsWalkable);
        Transform floor = Map.MapAssetsHolder!.Transform.Parent!;

        Pinch(0.8f);
        Assert.Equal(0.8f, floor.LocalScale.X, 0.01f);
        Assert.Equal(start, Walker);

        Click("Back");
        Await(() => Reachable("Leave") != null);
        Pinch(1.5f);
        Assert.Equal(0.8f, floor.LocalScale.X, 0.01f);

        // One finger rests while the other moves from 200 to 200 times the factor away: 0.8 brings
        // them to 160 apart and the floor to scale 0.8. Under the window, 1.5 must change nothing.
        // The frames between the steps let the floor see each of them.
        void Pinch(float factor)
        {
            Vector2 resting = Global.uiCamera!.WorldToScreen(Map.GetWorldPosByCellPos(beside)).To2D();
            Vector2 spread = new(200, 0);
            InputFeed.TouchDown(1, resting + spread);
            InputFeed.TouchDown(2, resting);
            Step(2, Frame);
            InputFeed.TouchMove(1, resting + spread * factor);
            Step(2, Frame);
            InputFeed.TouchUp(1, resting + spread * factor);
            InputFeed.TouchUp(2, resting);
            Settle();
        }
    }
}
