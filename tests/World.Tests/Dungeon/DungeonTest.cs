using System.Numerics;
using Engine.Scene;
using Pbdef;

namespace World.Tests;

/// <summary>
/// Base of tests that play the dungeon by taps. Things are named by their kind, and counted from the top left of the floor.
/// </summary>
public abstract class DungeonTest : GameTest
{
    protected const string Dungeon = "Dungeon/Screen/UIDungeon";

    protected const string Story = "Dungeon/Story/UIStory";

    protected static DungeonMapController Map => SceneObject.FindAll<DungeonMapController>().Single();

    protected static CellPos Walker => Map.EventExecContext.RoleController.CurrentCellPos;

    protected static GTileMap Grid => Map.EventExecContext.NavMapDefault;

    protected static IEnumerable<DungeonTile> Things =>
        Map.GetAllBelow<DungeonTile>().Where(tile => tile.SubTiles.Count > 0).OrderBy(tile => (-tile.SourcePos.y, tile.SourcePos.x));

    protected static bool IsBusy =>
        !Map.ClickEnabled || Map.MapCamera.IsCameraAnimating() || Map.GetIntValue(DungeonMapCommonVariableNames.ROLE_MARCHING) != 0;

    protected static DungeonTile Thing(string kind, int number = 0) => Things.Where(tile => tile.StringTag == $"{kind};").ElementAt(number);

    protected static long Coins() => (long)glib.G.S.DataSystem.Get(UserData.sItemTypeToDataCenterKeyMap[ITEM_TYPE.Gold])!;

    protected void EnterDungeon()
    {
        Click("Dungeon");
        AwaitFloor();
    }

    protected void AwaitFloor(string depth = " floor")
    {
        AwaitWords(depth);
        Await(() => SceneObject.FindAll<DungeonMapController>() is [{ SortingOrderScript: not null }]);
        Settle();
        Await(() => SceneObject.FindAll<BlackEyeProperty>().Length == 0, "the eye has not opened");
    }

    /// <summary>Waits for the end of the dungeon, and takes the portals of floors that have been added behind the second.</summary>
    protected void AwaitWayOut()
    {
        for (uint id = 3; World.Server.Tables.DungeonFloors.TryGetValue(id, out DUNGEON_CONF? floor); id++)
        {
            AwaitFloor(Language.GetText(floor.Desc));
            Run(Thing("portal"), DungeonTileEventType.COMMON_MECHANISM_TRIGGER);
        }
        AwaitWords("found the way out");
    }

    protected void LeaveDungeon()
    {
        Click("Back");
        Click("Leave");
        Await(() => !IsOpen(Dungeon));
    }

    /// <summary>Clicks the first of these controls that can be reached, and answers whether there was one.</summary>
    protected static bool ClickFirstOf(params string[] names)
    {
        if (names.Select(Reachable).FirstOrDefault(point => point != null) is not { } control)
            return false;
        ClickAt(control);
        return true;
    }

    /// <summary>The next cell to tap on the way to a thing; null if no way leads there.</summary>
    protected static CellPos? Toward(DungeonTile thing)
    {
        if (Grid.IsNeighbor(Walker.x, Walker.y, thing.Pos.x, thing.Pos.y))
            return thing.Pos;

        List<CellPos> way = Grid.FindPath(Walker.x, Walker.y, thing.Pos.x, thing.Pos.y, ignoreRoot: true);
        return way.Count > 1 && Grid.IsPathReachable(way, thing.Pos.x, thing.Pos.y, 1) ? way[Math.Min(2, way.Count - 1)] : null;
    }

    protected static void Tap(CellPos cell) => ClickAt(PointOf(cell));

    protected static Vector2 PointOf(CellPos cell)
    {
        Vector3 point = Global.canvas!.UiCamera!.WorldToScreen(Map.GetWorldPosByCellPos(cell));
        return new Vector2(point.X, point.Y);
    }

    /// <summary>Walks up to a thing, as far ahead as the fog allows at a time, and taps it.</summary>
    protected void Touch(DungeonTile thing)
    {
        for (int taps = 0; !Grid.IsNeighbor(Walker.x, Walker.y, thing.Pos.x, thing.Pos.y); taps++)
        {
            List<CellPos> way = Grid.FindPath(Walker.x, Walker.y, thing.Pos.x, thing.Pos.y, ignoreRoot: true);
            Assert.True(taps < 40 && way.Count > 1, $"No way leads from {Walker} to the {thing.StringTag} on {thing.Pos}.");
            Tap(way[Math.Min(2, way.Count - 1)]);
            Settle();
        }
        Tap(thing.Pos);
    }

    protected void Use(string kind, int number = 0)
    {
        Touch(Thing(kind, number));
        Settle();
    }

    protected void Fight(DungeonTile monster)
    {
        Touch(monster);
        Click("Skip");
        Click("Onward");
        Settle();
    }

    /// <summary>Runs a thing's event of that type, wherever the walker is and whatever state the thing has.</summary>
    protected static void Run(DungeonTile thing, DungeonTileEventType type)
    {
        var events = thing.GetAllBelow<DungeonTile>(inactive: true).SelectMany(tile => tile.Triggers).SelectMany(trigger => trigger.Events);
        Map.DoDungeonEvent(thing, [events.First(step => step.EventType == type)]);
    }

    /// <summary>Skips what the keeper says, and waits until the map takes taps again and the camera has come to rest.</summary>
    protected void Settle()
    {
        int calm = 0;
        Await(() =>
        {
            if (IsOpen(Story) && Reachable("Skip") is { } skip)
                ClickAt(skip);
            calm = IsBusy ? 0 : calm + 1;
            return calm > 14;
        }, "the map is still busy");
    }
}
