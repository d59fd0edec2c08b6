/*
 * Checks the hexagonal grid on its own, without a map around it: paths, directions, rings,
 * straight drifts and bounds, and also how a cell is packed into one integer. Grids are built by
 * loading a generated navigation file, with the cells in it walkable and the others blocked. Odd
 * rows sit half a cell further right than even ones, which is why the neighbors of a cell depend
 * on its row.
 */
using static Client.Tests.DungeonTest;

namespace Client.Tests;

public sealed class GridTests
{
    /// <summary>
    /// A blocked or walled-in end gives a path to a cell near it: 3,3 with its six neighbors
    /// blocked is approached up to 2,2. A blocked start gives an empty path unless ignoreRoot is
    /// set, and a start outside the grid gives one even then. From the corner 0,0 the path comes
    /// without its start.
    /// </summary>
    [Theory]
    [InlineData("", "1,1 5,1", false, "1,1 2,1 3,1 4,1 5,1")]
    [InlineData("", "1,0 3,4", false, "1,0 1,1 2,2 2,3 3,4")]
    [InlineData("", "2,2 2,2", false, "2,2")]
    [InlineData("3,3", "1,3 3,3", false, "1,3 2,3")]
    [InlineData("2,3 4,3 3,2 4,2 3,4 4,4", "0,3 3,3", false, "0,3 1,3 2,2")]
    [InlineData("1,1", "1,1 4,1", true, "1,1 2,1 3,1 4,1")]
    [InlineData("1,1", "1,1 4,1", false, "")]
    [InlineData("", "0,0 3,0", true, "1,0 2,0 3,0")]
    [InlineData("", "-4,1 3,1", true, "")]
    public void A_path_is_the_shortest_or_leads_as_near_as_it_can(string blocked, string ends, bool ignoreRoot, string path) =>
        Assert.Equal(Cells(path), Open(blocked).FindPathBetween(Cells(ends)[0], Cells(ends)[1], ignoreRoot));

    [Fact]
    public void Paths_through_changing_mazes_are_as_short_as_a_flood_finds_them()
    {
        GTileMap grid = Load(-7, -5, 8, 9, []);
        var random = new Random(1);
        List<CellPos> all = grid.GetTotalMapPoints()![1..];
        for (int round = 0; round < 200; round++)
        {
            all.ForEach(cell => grid.SetTileState(cell.x, cell.y, random.Next(3) > 0));
            CellPos start = all[random.Next(all.Count)], end = all[random.Next(all.Count)];
            // The dictionary is also the queue of the flood: it grows while the loop walks it in
            // order of insertion. TryAdd keeps the first count of a cell, which is its smallest.
            var steps = new OrderedDictionary<CellPos, int> { [start] = 0 };
            for (int i = 0; i < steps.Count; i++)
            {
                (CellPos cell, int count) = steps.GetAt(i);
                grid.GetVisibleTiles([cell], 1).FindAll(grid.IsWalkable).ForEach(next => steps.TryAdd(next, count + 1));
            }

            List<CellPos> path = grid.FindPathBetween(start, end, ignoreRoot: true);
            // If the end cannot be reached, the path must still stop on a cell the flood knows, by
            // a shortest way.
            Assert.Equal(steps.ContainsKey(end), path[^1] == end);
            Assert.Equal(steps[path[^1]], path.Count - 1);
            Assert.All(
                path.Zip(path.Skip(1)), step => Assert.True(grid.IsNeighbor(step.First.x, step.First.y, step.Second.x, step.Second.y)));
        }
    }

    /// <summary>
    /// The three rows stand for an odd, an even and a negative odd row. Row -1 must behave as odd,
    /// although -1 % 2 is -1 in C#.
    /// </summary>
    [Theory]
    [InlineData("4,3", "5,3 5,4 4,4 3,3 4,2 5,2")]
    [InlineData("4,2", "5,2 4,3 3,3 3,2 3,1 4,1")]
    [InlineData("0,-1", "1,-1 1,0 0,0 -1,-1 0,-2 1,-2")]
    public void Directions_run_counter_clockwise_from_the_right(string from, string neighbors) =>
        Assert.Equal([1, 2, 3, 4, 5, 6], Cells(neighbors).Select(cell => Open().GetDirectionInt(Cells(from)[0], cell)));

    [Fact]
    public void Rings_grow_by_column_and_stay_within_the_grid()
    {
        Assert.Equal(Cells("4,4 3,3 3,4 3,5 4,3 4,5 5,4"), Open().GetVisibleTiles(Cells("4,4"), 1));
        // One cell, six around it and twelve around those make 19.
        Assert.Equal(19, Open().GetVisibleTiles(Cells("3,3"), 2).Count);
        Assert.Equal(Cells("0,0 0,1 1,0"), Open().GetVisibleTiles(Cells("0,0"), 1));
    }

    /// <summary>
    /// The two start cells give the direction, and the line begins with the second. A limit of 0
    /// means none, while 2 allows two steps. The first cell with other ground ends the line and
    /// belongs to it only with addsLast. Reaching the edge without a change, or starting from cells
    /// that are not neighbors, gives no drift.
    /// </summary>
    [Theory]
    [InlineData("5,2", "1,2 2,2", 0, true, "2,2 3,2 4,2 5,2")]
    [InlineData("5,2", "1,2 2,2", 0, false, "2,2 3,2 4,2")]
    [InlineData("3,2", "1,2 2,2", 0, true, "2,2 3,2")]
    [InlineData("", "1,2 2,2", 2, true, "2,2 3,2 4,2")]
    [InlineData("3,5", "1,0 1,1", 0, true, "1,1 2,2 2,3 3,4 3,5")]
    [InlineData("2,1", "4,5 4,4", 0, false, "4,4 3,3 3,2")]
    [InlineData("", "1,2 2,2", 0, true, null)]
    [InlineData("5,2", "1,2 3,2", 0, true, null)]
    public void A_drift_runs_straight_until_the_ground_changes(string blocked, string start, int most, bool addsLast, string? line)
    {
        List<CellPos> result = [];
        bool drifts = Open(blocked).Drift(Cells(start)[0], Cells(start)[1], result, true, most, addsLast, false);
        Assert.Equal(line, drifts ? string.Join(' ', result) : null);
    }

    [Fact]
    public void Bounds_grow_to_even_numbers_and_nothing_outside_them_wraps_onto_another_row()
    {
        // The bounds become -4 to 6 and -6 to 8, 11 by 15 cells. In a flat array with rows of 11,
        // 7,0 would fall on -4,1, -5,1 on 6,0 and 8,-7 on the walkable -3,-6. The walkable list
        // counts from the lower left corner, so -3,-6 appears as 1,0; the corner itself is not
        // listed.
        GTileMap grid = Load(-3, -5, 6, 7, Cells("-4,-6 -3,-6 7,0"));
        grid.SetTileState(-5, 1, true);

        Assert.Equal(11 * 15, grid.GetTotalMapPoints()!.Count);
        Assert.Equal(Cells("1,0"), grid.GetCurrentWalkableTiles());
        Assert.False(grid.GetTileState(8, -7));
    }

    /// <summary>
    /// The key is (x + 256) * 65536 + (y + 256). For -1,2 that is 255 * 65536 + 258 = 16711938. An
    /// x below -256 makes the key negative, and 32511,65279 is the last cell that fits.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 16777472)]
    [InlineData(-1, 2, 16711938)]
    [InlineData(-300, 0, -2883328)]
    [InlineData(32511, 65279, int.MaxValue)]
    public void Cells_are_packed_as_the_server_stores_them(int x, int y, int key)
    {
        Assert.Equal(key, DungeonMapUtil.ConvertCoordToInt(new CellPos(x, y)));
        Assert.Equal(new CellPos(x, y), DungeonMapUtil.ConvertIntToCoord(key));
    }

    /// <summary>
    /// The square from 0,0 to 5,5 plus 6,2. The extra cell keeps row 2 walkable up to the grown
    /// right edge, so an unhindered drift there meets no change of ground.
    /// </summary>
    private static GTileMap Open(string blocked = "") =>
        Load(0, 0, 5, 5, (from x in Enumerable.Range(0, 6) from y in Enumerable.Range(0, 6) select new CellPos(x, y))
            .Concat(Cells("6,2")).Except(Cells(blocked)));

    private static GTileMap Load(int left, int bottom, int right, int top, IEnumerable<CellPos> walkable)
    {
        var grid = new GTileMap();
        grid.InitializeNavMap(NavFile(left, bottom, right, top, walkable));
        return grid;
    }
}
