using Pbdef;
using Velquin.Server;
using static DungeonTileEventType;
using static Velquin.Content.Dungeon.EffectSteps;
using static Velquin.Content.Dungeon.Steps;
using static Velquin.Content.Dungeon.Thing;
using static Velquin.Content.Dungeon.ThingLooks;

namespace Velquin.Content.Dungeon;

// The things that a floor can have. Each takes the letter of its place; those that move refuse a place where they could get stuck.
internal sealed partial class Floor
{
    private const float DriftStepSeconds = 0.4f, FlightStepSeconds = 0.3f;

    /// <summary>From the opening of the eye to the first step.</summary>
    private const float FirstLookSeconds = 0.3f;

    /// <summary>Where the walker begins. On the first visit the steps run once the floor is seen.</summary>
    public Thing Start(params DungeonTileEvent[] opening)
    {
        const string opened = "Opened";
        var start = new Thing("start", Picture['@'], _ => { }) { Blocks = false, Fitting = tile => tile.Add<DungeonTileFlagStore>() };
        var note = new DungeonTileEvent { EventType = RUNTIME_INT_MODIFY, Script = "SetValue", String0 = opened, Long0 = 1 };
        return Add(start).On(0, DungeonTileTriggerType.MAP_INIT, Equal(opened, 0), [Pause(FirstLookSeconds), note, .. opening]);
    }

    public Thing Keeper(char place, params DungeonTileEvent[] talk)
    {
        Thing keeper = Add(new("keeper", Picture[place], ThingLooks.Keeper));
        return keeper.OnTouch(0, talk).On(0, DungeonTileTriggerType.ROLE_POS_CHANGE, Beside(), CueThing(keeper, Cue.Approached));
    }

    public Thing Signpost(char place, string text) =>
        Add(new("signpost", Picture[place], ThingLooks.Signpost)).OnTouch(0, Pause(RockSeconds), Read(text));

    public Thing Lamp(char place, params DungeonTileEvent[] whenLit) =>
        Add(new("lamp", Picture[place], ThingLooks.Lamp)).OnTouch(0, [Spark(KindleSeconds), .. Become(Done), .. whenLit]);

    public Thing Chest(char place, params RewardItem[] prizes)
    {
        var spot = AddServerPlace(place, SpotKind.Chest);
        spot.Param1 = Gift(spot, 1, prizes);
        return Add(new("chest", Picture[place], ThingLooks.Chest)).OnTouch(0, Settle(ITEM_AWARD, spot));
    }

    public Thing Shrine(char place, RewardItem flame, RewardItem leaf, RewardItem shield)
    {
        var spot = AddServerPlace(place, SpotKind.Shrine);
        spot.Param1 = Gift(spot, 1, flame);
        spot.Param2 = Gift(spot, 2, leaf);
        spot.Param3 = Gift(spot, 3, shield);
        return Add(new("shrine", Picture[place], ThingLooks.Shrine)).OnTouch(0, Settle(RELIC_SELECT, spot));
    }

    public Thing Spring(char place) =>
        Add(new("spring", Picture[place], ThingLooks.Spring)).OnTouch(0, Settle(HERO_ATTR_MODIFY, AddServerPlace(place, SpotKind.Spring)));

    /// <param name="lineup">The six places of its battle by the initials of the monsters, the front row first.</param>
    /// <param name="patrolsTo">A place in a straight line, to which it walks and back.</param>
    public Thing Monster(char place, Figure leader, string lineup, uint level, char? patrolsTo = null)
    {
        var spot = AddServerPlace(place, SpotKind.Monster);
        var row = new DUNGEON_NPC_CONF { Id = spot.Id };
        row.DungeonList.AddRange(RoadTables.Lineup(lineup, level));
        _rows.Add(row);
        spot.Param1 = row.Id;

        List<CellPos>? beat = patrolsTo is { } end ? Picture.Line(place, end) : null;
        var monster = new Thing("monster", Picture[place], ThingLooks.Monster(leader, level)) { Fitting = Patrolling };
        return Add(monster).OnTouch(0, Settle(BATTLE, spot)).Whenever(Done, null, OwnCell(walkable: true));

        void Patrolling(DungeonTile tile)
        {
            if (beat == null)
                return;
            var entity = tile.Add<DungeonNpcEntity>();
            entity.EntityType = Patrol.EntityType;
            entity.EntityId = $"{spot.Id}";
            entity.MemberCells0 = [.. beat.Select(cell => (Cell)cell)];
        }
    }

    /// <summary>The way to the next floor, which wakes when all these things are done.</summary>
    public Thing Portal(char place, string asleep, params Thing[] wokenBy)
    {
        var descend = new DungeonTileEvent { EventType = COMMON_MECHANISM_TRIGGER, Long0 = AddServerPlace(place, SpotKind.Portal).Id };
        Thing portal = Add(new("portal", Picture[place], ThingLooks.Portal));
        return portal.OnTouch(0, Tip(asleep)).OnTouch(Done, CueWalker(Cue.Leaving), DrawIn(ShrinkSeconds), Pause(ShrinkSeconds), descend)
            .Whenever(0, AllDone(wokenBy), Revealing(place, portal, "Dungeon.PortalWakes", wokenBy));
    }

    public Thing Gate(char place, Thing openedBy)
    {
        Thing gate = Add(new("gate", Picture[place], ThingLooks.Gate));
        return gate.OnTouch(0, Tip("Dungeon.GateShut")).OpenWhenDone()
            .Whenever(0, AllDone(openedBy), Revealing(place, gate, "Dungeon.GateOpens", openedBy))
            .Whenever(Done, InState(openedBy, 0), Become(0));
    }

    public Thing Lever(char place) =>
        Add(new("lever", Picture[place], ThingLooks.Lever)).OnTouch(0, Become(Done)).OnTouch(Done, Become(0));

    public Thing Bridge(char place, Thing lever)
    {
        Picture.Ground[Picture[place]] = FloorPicture.Water;
        return Add(new("bridge", Picture[place], ThingLooks.Bridge) { IsFlat = true })
            .OnTouch(0, Tip("Dungeon.BridgeRaised")).OpenWhenDone()
            .Whenever(0, InState(lever, Done), [LiftFog(Picture.Near(place, 1)), .. Become(Done)])
            .Whenever(Done, InState(lever, 0), Become(0));
    }

    /// <summary>A raft floats in a straight line to the other place, and back.</summary>
    public Thing Raft(char place, char farEnd)
    {
        List<CellPos> crossing = Picture.Line(place, farEnd);
        Picture.Ground[crossing[0]] = FloorPicture.Water;
        Picture.Ground[crossing[^1]] = FloorPicture.Water;
        CellPos[] banks = [Behind(crossing[0], crossing[1]), Behind(crossing[^1], crossing[^2])];
        if (!LandAround([crossing[0], crossing[^1]]).SetEquals(banks) || crossing.Exists(Picture.IsLand))
            throw new ContentException("a raft needs water all the way, and land only straight behind its two ends");

        var drift = new DungeonTileEvent { EventType = DRIFT_ROLE_TO_DEST, Long1 = 1, Float0 = DriftStepSeconds };
        float arrival = HopSeconds + (crossing.Count - 1) * DriftStepSeconds;
        return Add(new("raft", crossing[0], ThingLooks.Raft) { IsFlat = true })
            .OnTouch(0, drift, CueWalker(Cue.Boarding), Nudge(5, after: arrival));
    }

    /// <summary>A millstone is pushed a cell at a time, and is done when it lies on the plate.</summary>
    public Thing Millstone(char place, char plate)
    {
        List<CellPos> run = Picture.Line(place, plate);
        if (!LandAround(run).SetEquals([.. run, Behind(run[0], run[1])]))
            throw new ContentException("a millstone needs a lane that can be entered only from behind it, and that ends at its plate");

        var onPlate = new DungeonTileCondition
        {
            OperatorType = ComparisonOperatorType.TILE_RUNTIME_POS_IS,
            StringValue = $"{run[^1]}",
            VariableName = $"{run[0]};",
        };
        var push = new DungeonTileEvent { EventType = PUSH_TILE_TO_DEST, Long0 = 1, Long1 = 1 };
        return Add(new("millstone", run[0], ThingLooks.Millstone) { Trace = (run[^1], Plate) })
            .OnTouch(0, CueWalker(Cue.Pushing), Pause(LeanSeconds), push, Dust())
            .OnTouch(Done, CueWalker(Cue.Pushing), Nudge(4, after: LeanSeconds))
            .Whenever(0, onPlate, Become(Done));
    }

    /// <summary>A crossbow shoots along its row, over whatever lies between, at a thorn bush on the other place.</summary>
    public Thing Crossbow(char place, char thornAt)
    {
        List<CellPos> flight = Picture.Line(place, thornAt);
        if (flight[0].y != flight[1].y)
            throw new ContentException("a crossbow and its thorns must stand in one row");

        string layer = $"air{place}";
        Layers[layer] = flight[..^1];
        Thing thorn = Add(new("thorn", flight[^1], Thorn) { Trace = (flight[^1], Stumps) }).OnTouch(0, Tip("Dungeon.Thorns"));

        bool shootsLeft = flight[1].x < flight[0].x;
        int cells = flight.Count - 1;
        var shot = new DungeonTileEvent
        {
            EventType = BULLET,
            String0 = "CustomMap",
            String1 = layer,
            String2 = thorn.Kind,
            TargetPos0 = flight[1],
            Long0 = 1,
            Long1 = 1,
            Float0 = BoltStepSeconds,
            Float1 = BurstSeconds,
        };
        var crossbow = new Thing("crossbow", flight[0], ThingLooks.Crossbow(shootsLeft))
        {
            Fitting = tile => AddBolt(tile, shootsLeft, cells),
        };

        DungeonTileEvent[] shooting =
            [LiftFog(Picture.Near(thornAt, 1)), Pause(AimSeconds), shot, CueThing(thorn, Cue.Hit, after: cells * BoltStepSeconds)];

        // Should the visit end while the bolt flies, the thorns still stand, and the crossbow's work is not done.
        return Add(crossbow).OnTouch(0, [.. shooting, .. Become(Done)]).OnTouch(Done, shooting)
            .On(Done, DungeonTileTriggerType.MAP_INIT, InState(thorn, 0), Become(0));
    }

    /// <summary>Two cranes, each of which flies the walker to the landing place beside the other.</summary>
    public void Cranes(char one, char besideOne, char other, char besideOther)
    {
        Crane(Picture[one], besideOther);
        Crane(Picture[other], besideOne);

        void Crane(CellPos perch, char landingPlace)
        {
            CellPos landing = Picture[landingPlace];
            bool fliesLeft = landing.x < perch.x;
            float seconds = FloorPicture.StepsBetween(perch, landing) * FlightStepSeconds;
            var flight = new DungeonTileEvent { EventType = ROLE_POS_CHANGE, Script = "Fly", TargetPos0 = landing, Float0 = seconds };
            Add(new("crane", perch, PerchedCrane(fliesLeft)) { Fitting = tile => AddFlight(tile, fliesLeft, seconds) })
                .OnTouch(0, LiftFog(Picture.Near(landingPlace, 1)), Pause(CrouchSeconds), flight);
        }
    }

    private static DungeonTileEvent[] Settle(DungeonTileEventType request, DUNGEON_MECHANISM_CONF spot) =>
        [new() { EventType = request, Long0 = spot.Id }, .. Become(Done)];

    private static CellPos Behind(CellPos cell, CellPos ahead) => cell.Step(ahead.DirectionOf(cell));

    /// <summary>The thing is done at once. After a look at the cause the camera follows sparks to it; its motion waits for that.</summary>
    private DungeonTileEvent[] Revealing(char place, Thing thing, string tip, params Thing[] causes) =>
    [
        LiftFog(Picture.Near(place, 1)),
        .. Become(Done),
        Pause(CauseSeconds),
        .. causes.Select(cause => Spark(RevealSeconds - CauseSeconds, from: cause)),
        Tip(tip),
        Tour(thing),
    ];

    private HashSet<CellPos> LandAround(List<CellPos> cells) => [.. cells.SelectMany(FloorPicture.Around).Where(Picture.IsLand)];
}
