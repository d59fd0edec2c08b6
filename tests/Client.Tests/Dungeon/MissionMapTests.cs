/*
 * Checks a second kind of tile map, made of a front and a back layer of machines under one
 * controller. The constructor builds the controller by hand, and the tests add machines to its
 * layers and then ask for the end of a slide, switch the state of a machine or let a player jump.
 * No dungeon is loaded; only the helper that reads cells from text is borrowed from the dungeon
 * tests.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.TileMaps;
using static Client.Tests.DungeonTest;

namespace Client.Tests;

public sealed class MissionMapTests : ClientTest
{
    private readonly TileMapController _map;

    public MissionMapTests()
    {
        _map = Make<TileMapController>();
        _map.m_frontGroundItem = Layer();
        _map.m_backGroundItem = Layer();
        _map.mTileMapMetaData = _map.Owner.Add<GTileMapMetaData>();
        // The upper right corner of the grid, inside which a slide has to find its machine.
        _map.mTileMapMetaData.RightTopX = 8;
        _map.mTileMapMetaData.RightTopY = 8;
    }

    /// <summary>
    /// The two cells of the step give the direction. With the rock on 7,2 the slide passes 4,2 to
    /// 6,2 and parks there; with the rock right ahead it passes nothing and parks where the step
    /// ended. Null means no slide: the step joins cells that are not neighbors, or no landing
    /// machine lies on the line.
    /// </summary>
    [Theory]
    [InlineData("2,2 3,2", "7,2", "4,2 5,2 6,2")]
    [InlineData("2,2 3,2", "4,2", "")]
    [InlineData("5,2 4,2", "2,2", "3,2")]
    [InlineData("2,2 2,3", "4,6", "3,4 3,5")]
    [InlineData("2,2 1,3", "0,6", "1,4 0,5")]
    [InlineData("4,5 4,4", "2,1", "3,3 3,2")]
    [InlineData("4,5 5,4", "6,1", "5,3 6,2")]
    [InlineData("2,2 4,2", "7,2", null)]
    [InlineData("2,2 3,2", "7,3", null)]
    public void A_slide_parks_before_the_first_landing_machine(string step, string rock, string? passed)
    {
        Build(_map.m_backGroundItem!, Cells(rock)[0], Tile(landing: true));
        Build(_map.m_backGroundItem!, new CellPos(5, 2), Tile(landing: true));
        // Both layers have a machine on 5,2, and just the back one allows landing. The front one
        // decides, so the slide goes over it.
        Build(_map.m_frontGroundItem!, new CellPos(5, 2), Tile(landing: false));

        TileMapEndDir? slide = _map.GetMoveEndPos(Cells(step)[0], Cells(step)[1]);
        Assert.Equal(passed, slide is null ? null : string.Join(' ', (slide.GetMovePos() ?? []).Select(cell => (CellPos)cell)));
        // With nothing passed, the last cell of this text is the end of the step itself.
        if (slide is not null)
            Assert.Equal((Cells(rock)[0], Cells($"{step} {passed}")[^1]), ((CellPos)slide.GetLandPos(), (CellPos)slide.GetParkPos()));
    }

    [Fact]
    public void A_machine_shows_one_state_at_a_time()
    {
        MachineTile chest = Tile(landing: true);
        chest.m_TileType = TileType.Machine;
        // State 2 has no tile on purpose: it is a valid next state that has nothing to show.
        chest.m_CommonMachineProperty =
        [
            new() { machineState = 1, machineTile = Tile(landing: true) },
            new() { machineState = 2 },
            new() { machineState = 3, machineTile = Tile(landing: false) },
        ];
        var cell = new Cell(3, -2);
        TileItemProperty machine = Build(_map.m_frontGroundItem!, cell, chest);
        string Shown() => string.Concat(machine.GetAllBelow<TileItem>().Select(item => item.Name));

        // Items are named by their index in the list, so state 1 shows as 0 and state 3 as 2.
        Assert.Equal(("0", 2u), (Shown(), _map.GetNextState(cell)));
        Assert.Null(machine.GetNextTileItem());
        _map.Refresh(cell, 3);
        _map.RefreshColor(cell, 3, Color.Red);
        Assert.Equal(("2", Color.Red), (Shown(), _map.GetMachineTIleCurrentItemByPoint(cell)!.GetSpriteRender()!.Color));
        // A state the machine does not have hides the previous item and shows none.
        _map.Refresh(cell, 9);
        Assert.Equal("", Shown());
        Assert.Null(machine.CurrentTileItem);
    }

    [Fact]
    public void A_jump_arcs_above_the_straight_line()
    {
        var player = Make<TileMapPlayer>();
        player.StartJump(1, new Vector3(0, 10, 0), new Vector3(100, 20, 0));
        Pass(0.5);
        // Halfway, the straight line is at 50,15; the arc lies 30 above it.
        Assert.InRange(Vector3.Distance(new Vector3(50, 45, 0), player.Transform.LocalPosition), 0, 0.01f);
    }

    private static MachineTile Tile(bool landing) => new() { m_landing = landing, m_showSprite = new Sprite(Texture.White) };

    private static TileMapItem Layer()
    {
        var layer = Make<TileMapItem>();
        layer.m_tileMap = layer.Owner.Add<TileLayer>();
        layer.dictBehavior = layer.Owner.Add<SerializableDictionaryBehaviour>();
        return layer;
    }

    private static TileItemProperty Build(TileMapItem layer, Cell cell, MachineTile tile)
    {
        var machine = Make<TileItemProperty>(layer.Transform);
        machine.UpdatePropertyByItem(cell, tile, order: 1);
        layer.AddTileItemProperty(machine);
        return machine;
    }
}
