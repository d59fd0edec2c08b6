/*
 * Lets a seeded walker play until both floors are finished or his turns run out. Each turn answers
 * a window, taps, leaves or kills the program. Meanwhile FaultOf picks the fate of each request,
 * and NoteCarriedOut keeps what the server really took in. ComeBack reads the reopened map, which
 * Leave compares with the map at closing and Kill with the server's notes. Those notes are written
 * and compared under _gate, as the server's callbacks and the test share them.
 */
using Engine.Scene;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>
/// A restless player gets through both floors: he taps at random, leaves and is killed at any moment, and every other batch of his
/// progress and every other descent meets a fault. VELQUIN_WALKS names other seeds, separated by spaces.
/// </summary>
public sealed class RandomWalkTests : DungeonTest
{
    private const int MostTurns = 2_000, MostTries = 6;
    /// <summary>
    /// The exact gain over both floors. The test ends with an equality, so a reward that was lost
    /// shows as well as one that was paid twice.
    /// </summary>
    private const long CoinsInChests = 23_000;

    private static readonly RequestFault[] Faults = Enum.GetValues<RequestFault>();
    private static readonly string[] Spots = ["chest;", "monster;", "shrine;", "spring;"];
    /// <summary>
    /// Must stand below Spots, because static fields are set in the order of their text. The tags
    /// are compared whole, semicolon included.
    /// </summary>
    private static readonly string[] Tasks = [.. Spots, "lamp;", "millstone;", "lever;", "crossbow;"];
    private static readonly string[] Carriers = ["raft;", "crane;"];

    /// <summary>The controls that lead out of whatever lies over the map.</summary>
    private static readonly string[] WaysOn = ["Onward", "Answer1", "Skip", "Charm2", "Ok"];

    private readonly Lock _gate = new();
    private readonly HashSet<CellPos> _savedClearings = [];
    private readonly List<string> _requests = [];
    private Random _random = new();
    /// <summary>
    /// Null until a batch with a position has been carried out on this floor; Kill then expects the
    /// walker at the start.
    /// </summary>
    private CellPos? _savedWalker;

    /// <summary>The server refuses the batches of any other.</summary>
    private uint? _floor;
    /// <summary>
    /// While this is set, progress and descents are dropped, so the notes on them stand still until
    /// the comparison is done.
    /// </summary>
    private bool _isBeingKilled;

    /// <summary>
    /// "5 12" gives two runs, with seeds 5 and 12. Anything that is not a number, such as the gap
    /// between two spaces in a row, makes the parsing throw.
    /// </summary>
    public static TheoryData<int> Seeds => [.. (Environment.GetEnvironmentVariable("VELQUIN_WALKS") ?? "5").Split(' ').Select(int.Parse)];

    private static UIWin? DungeonWindow => UIManagerNew.Instance.GetWinInstance(Dungeon);

    private bool HasFinished => _floor > 2 || Words.Contains("found the way out");

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Nothing_is_lost_and_both_floors_can_be_finished(int seed)
    {
        _random = new Random(seed);
        // Faults are drawn from a generator of their own, so the number of requests does not shift
        // the walker's draws.
        var fate = new Random(-seed);
        ReachLobby();
        long coins = Coins();
        Disturb(request => FaultOf(request, fate));
        World.Server.Requests.Received += NoteCarriedOut;
        ComeBack();

        for (int turn = 0; !HasFinished; turn++)
        {
            if (turn == MostTurns)
                Assert.Fail($"The walker is stuck on {Walker}. The screen says:\n{Words}");
            TakeTurn();
            Step(_random.Next(1, 25), Frame);
            TakeErrors("Connection");
            TakeErrors("ErrorCode");
        }

        Assert.Equal(coins + CoinsInChests, Coins());
    }

    private static bool IsWanted(DungeonTile thing) => Tasks.Contains(thing.StringTag) && thing.CurrentState == 0;

    private static CellPos? NextMove()
    {
        DungeonTile[] wanted = [.. Things.Where(IsWanted)];
        IEnumerable<DungeonTile> goals = wanted.Length == 0 ? [Thing("portal")] : wanted;
        // Takes the first goal for which Toward gives a cell, with carriers tried last: if no open
        // task yields one, the walker makes for a raft or crane. The portal is a goal only when no
        // task is left. Null means that this turn taps nothing.
        return goals.Concat(Things.Where(thing => Carriers.Contains(thing.StringTag))).Select(Toward).FirstOrDefault(cell => cell != null);
    }

    /// <summary>What the map shows, a fact a line.</summary>
    private static List<(CellPos Cell, string Fact)> Facts() =>
    [
        (Walker, "walker"),
        (default(CellPos), $"opened={Map.GetIntValue("Opened")}"),
        .. Things.Where(thing => !thing.__removed).Select(thing => (thing.Pos, $"{thing.StringTag}{thing.CurrentState}")),
        .. Map.EventExecContext.WarFogManager.GetWarFogClearedCells().Select(cell => (cell, "clear")),
        .. Grid.GetVisibleTiles([Walker], areaRadius: 40).Where(Grid.IsWalkable).Select(cell => (cell, "walkable")),
    ];

    /// <summary>Things whose work was cut short: the server may have settled a spot, and a crossbow is loaded again.</summary>
    private static CellPos[] Unsettled() =>
    [
        .. from thing in Things
           where !Map.ClickEnabled && (thing.StringTag == "crossbow;" || Spots.Contains(thing.StringTag))
           where Grid.IsNeighbor(Walker.x, Walker.y, thing.Pos.x, thing.Pos.y)
           select thing.Pos,
    ];

    private static string Describe(IMessage request) => request is UserDungeonClientExtraDataChangeReq { ExtraData: { } batch } change
        ? $"Batch {batch.SyncVersion} of floor {change.Itemid} with the walker on {DungeonMapUtil.ConvertIntToCoord(batch.RolePos)}"
        : request.GetType().Name;

    private RequestFault FaultOf(IMessage request, Random fate)
    {
        lock (_gate)
        {
            RequestFault fault = RequestFault.None;
            // Half of these requests pass at once. The other half draw from all values of the
            // enum, None among them, so a little more than half go through unharmed.
            if (request is UserDungeonClientExtraDataChangeReq or UserDungeonCommonSplotReq)
                fault = _isBeingKilled ? RequestFault.Dropped : fate.Next(2) == 0 ? RequestFault.None : Faults[fate.Next(Faults.Length)];
            if (request.GetType().Name.StartsWith("UserDungeon", StringComparison.Ordinal))
                _requests.Add($"{Describe(request)}: {fault}");
            return fault;
        }
    }

    /// <summary>After a broken link, the server refuses what comes before the player has logged in again.</summary>
    private void NoteCarriedOut(RequestContext context)
    {
        // Late and Unanswered count as carried out: the server did the work, whatever the player
        // learns of it. Without them the notes would lag behind the saved progress.
        if (context.Link.Player == null || context.Fault is not (RequestFault.None or RequestFault.Late or RequestFault.Unanswered))
            return;

        lock (_gate)
        {
            switch (context.Request)
            {
                case UserDungeonItemDetailReq detail:
                    _floor = detail.ItemId;
                    break;
                case UserDungeonClientExtraDataChangeReq { ExtraData: { } batch } change when change.Itemid == _floor:
                    _savedClearings.UnionWith(batch.WarFogChange.Keys.Select(DungeonMapUtil.ConvertIntToCoord));
                    // The position is taken over only when ClientSend is set; the cleared fog of
                    // the batch counts either way.
                    if (batch.ClientSend)
                        _savedWalker = DungeonMapUtil.ConvertIntToCoord(batch.RolePos);
                    break;
                // A descent makes the notes on the old floor worthless. The floor stays null until
                // the next detail request names it, and TakeTurn uses that gap to notice a descent
                // that threw the player out.
                case UserDungeonCommonSplotReq:
                    _savedClearings.Clear();
                    _savedWalker = null;
                    _floor = null;
                    break;
            }
        }
    }

    private string LastRequests()
    {
        lock (_gate)
            return $"The server last saw:\n{string.Join('\n', _requests.TakeLast(40))}";
    }

    private void TakeTurn()
    {
        bool isOnFloor = SceneObject.FindAll<DungeonMapController>() is [{ SortingOrderScript: not null }] && Grid.TileMapInitialized;
        // From 0 to 99: 0 kills, 1 to 6 leave while a task is open, up to 29 stray, and the rest
        // head for a goal. With no task open, a 3 falls through to straying. An answered window
        // uses up the turn, except when a kill comes first.
        int whim = _random.Next(100);
        Assert.True(IsOpen(Dungeon) || _floor != null, $"A descent was carried out and taken for failed.\n{LastRequests()}");
        if (!IsOpen(Dungeon))
            ComeBack();
        else if (isOnFloor && whim < 1)
            Kill();
        else if (ClickFirstOf(WaysOn) || !isOnFloor || Reachable("Back") == null)
            return;
        else if (whim < 7 && Things.Any(IsWanted))
            Leave();
        else if (whim < 30)
            Stray();
        else if (NextMove() is { } cell)
            Tap(cell);
    }

    private void Stray()
    {
        // The upper bound is exclusive, so each step lies between -2 and 2. The portal and its
        // four neighbours are spared: for a portal on (5, 5), cell (6, 5) is skipped and (6, 6)
        // may be tapped.
        var cell = new CellPos(Walker.x + _random.Next(-2, 3), Walker.y + _random.Next(-2, 3));
        if (Math.Abs(cell.x - Thing("portal").Pos.x) + Math.Abs(cell.y - Thing("portal").Pos.y) > 1)
            Tap(cell);
    }

    private void Leave()
    {
        List<(CellPos Cell, string Fact)>? left = null;
        CellPos[]? unsettled = null;
        // Note is put in front of the existing handlers, so the facts are read before those run.
        // They are kept in the chain, as the window still needs them to close.
        DungeonWindow!.onClose = (Action)Note + DungeonWindow.onClose;
        Await(() =>
        {
            // Leave is tried first and Back last, so that Back is clicked only when neither the
            // question nor another window offers a way on.
            ClickFirstOf(["Leave", .. WaysOn, "Back"]);
            return !IsOpen(Dungeon);
        }, "the dungeon cannot be left");
        Step(_random.Next(30), Frame);

        var found = ComeBack();
        // Compares in both directions. A chest that went from 0 to 1 shows twice, as "lost:
        // chest;0" and "new: chest;1"; changes on unsettled cells are then left out of the report.
        var changes = left!.Except(found).Select(fact => (fact.Cell, $"lost: {fact.Fact}"))
            .Concat(found.Except(left!).Select(fact => (fact.Cell, $"new: {fact.Fact}")));

        // The giant's fall wakes the portal, and lifts the fog around it.
        if (Things.Any(thing => thing.StringTag == "monster;" && unsettled!.Contains(thing.Pos)))
            unsettled = [.. unsettled!, .. Grid.GetVisibleTiles([Thing("portal").Pos], areaRadius: 1)];
        string report = string.Join(' ', changes.Where(change => !unsettled!.Contains(change.Cell)));
        Assert.True(report == "", $"{report}\n{LastRequests()}");

        void Note()
        {
            left ??= Facts();
            unsettled ??= Unsettled();
        }
    }

    private void Kill()
    {
        // A frame begins only when the server has dealt with what the last one sent.
        Step(1, seconds: 0);
        // Set after the empty frame above, so that requests already sent still meet their ordinary
        // fate and are noted.
        lock (_gate)
            _isBeingKilled = true;
        Launch();
        Enter();
        var found = ComeBack();
        lock (_gate)
        {
            _isBeingKilled = false;
            // Checked one way only: the map may show more cleared cells than were noted, but not
            // fewer.
            string lost = string.Join(' ', _savedClearings.Select(cell => (cell, "clear")).Except(found));
            Assert.True(lost == "", $"Lost: {lost}\n{LastRequests()}");
            Assert.Equal(_savedWalker ?? Thing("start").Pos, Walker);
        }
    }

    /// <summary>Enters the dungeon, and answers what the map shows as it opens.</summary>
    private List<(CellPos Cell, string Fact)> ComeBack()
    {
        List<(CellPos Cell, string Fact)>? found = null;

        // A link that is lost on the way in leads back to the lobby.
        for (int tries = 0; found == null; tries++)
        {
            Assert.True(tries < MostTries, "The floor does not open.");
            Await(() => !ClickFirstOf(WaysOn) && Reachable("Dungeon") != null, "the lobby has not come back");
            Press(Reachable("Dungeon")!.Value);
            Await(() => IsOpen(Dungeon));
            Await(() =>
            {
                // Each poll adds the callback again, as a map may appear at any time. The first
                // call fills found and the later ones change nothing, so the facts are those of
                // the moment the map was ready. If the window closes instead, the loop tries
                // again.
                foreach (DungeonMapController map in SceneObject.FindAll<DungeonMapController>())
                    map.OnMapInitComplete.Add(() => found ??= Facts());
                return found != null || !IsOpen(Dungeon);
            }, "the floor has not opened");
        }
        return found;
    }
}
