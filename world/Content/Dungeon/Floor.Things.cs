using Pbdef;
using Velquin.Content.Sounds;
using Velquin.Server;
using static DungeonTileEventType;
using static Velquin.Content.Dungeon.Steps;
using static Velquin.Content.Dungeon.Thing;
using static Velquin.Content.Dungeon.ThingLooks;

namespace Velquin.Content.Dungeon;

// The things that a floor can have. Each takes the letter of its place; those that move refuse a place where they could get stuck.
internal sealed partial class Floor
{
    private const float FlightSeconds = 1.6f, BoltStepSeconds = 0.12f, HitSeconds = 0.25f;

    /// <summary>Where the walker begins; the steps run on the first visit.</summary>
    public Thing Start(params DungeonTileEvent[] opening)
    {
        const string opened = "Opened";
        var start = new Thing("start", Picture['@'], Nothing) { Blocks = false, Fitting = tile => tile.Add<DungeonTileFlagStore>() };
        var note = new DungeonTileEvent { EventType = RUNTIME_INT_MODIFY, Script = "SetValue", String0 = opened, Long0 = 1 };
        return Add(start).On(0, DungeonTileTriggerType.MAP_INIT, Equal(opened, 0), [note, .. opening]);
    }

    public Thing Keeper(char place, params DungeonTileEvent[] talk) =>
        Add(new("keeper", Picture[place], Breathing("keeper"))).OnTouch(0, talk);

    public Thing Signpost(char place, string text) => Add(new("signpost", Picture[place], Still("signpost"))).OnTouch(0, Read(text));

    public Thing Lamp(char place, params DungeonTileEvent[] whenLit) =>
        Add(new("lamp", Picture[place], Still("lamp-unlit"), LitLamp) { Sound = DungeonSounds.Kindle })
            .OnTouch(0, [.. Become(Done), .. whenLit]);

    public Thing Chest(char place, params RewardItem[] prizes)
    {
        var spot = Spot(place, SpotKind.Chest);
        spot.Param1 = Gift(spot, 1, prizes);
        return Add(new("chest", Picture[place], Still("chest-shut"), Still("chest-open"))).OnTouch(0, Settle(ITEM_AWARD, spot));
    }

    public Thing Shrine(char place, RewardItem flame, RewardItem leaf, RewardItem shield)
    {
        var spot = Spot(place, SpotKind.Shrine);
        spot.Param1 = Gift(spot, 1, flame);
        spot.Param2 = Gift(spot, 2, leaf);
        spot.Param3 = Gift(spot, 3, shield);
        return Add(new("shrine", Picture[place], Still("shrine-ready"), Still("shrine-spent")) { Sound = DungeonSounds.Kindle })
            .OnTouch(0, Settle(RELIC_SELECT, spot));
    }

    public Thing Spring(char place) =>
        Add(new("spring", Picture[place], Still("spring-full"), Still("spring-empty")) { Sound = DungeonSounds.Kindle })
            .OnTouch(0, Settle(HERO_ATTR_MODIFY, Spot(place, SpotKind.Spring)));

    /// <param name="band">The six places of its battle by the initials of the monsters, the front row first.</param>
    /// <param name="patrolsTo">A place in a straight line, to which it walks and back.</param>
    public Thing Monster(char place, Figure leader, string band, uint level, char? patrolsTo = null)
    {
        var spot = Spot(place, SpotKind.Monster);
        var row = new DUNGEON_NPC_CONF { Id = spot.Id };
        row.DungeonList.AddRange(RoadTables.Band(band, level));
        _rows.Add(row);
        spot.Param1 = row.Id;

        List<CellPos>? beat = patrolsTo is { } end ? Picture.Line(place, end) : null;
        var monster = new Thing("monster", Picture[place], Foe(leader, level), Nothing)
        {
            Sound = DungeonSounds.Vanish,
            Fitting = Patrolling,
        };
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
        var descend = new DungeonTileEvent { EventType = COMMON_MECHANISM_TRIGGER, Long0 = Spot(place, SpotKind.Portal).Id };
        var portal = Add(new("portal", Picture[place], Still("portal-dark"), LitPortal) { Sound = DungeonSounds.Wake });
        return portal.OnTouch(0, Tip(asleep)).OnTouch(Done, descend)
            .Whenever(0, AllDone(wokenBy), [LiftFog(Picture.Near(place, 1)), .. Become(Done), Tip("Dungeon.PortalWakes"), Tour(portal)]);
    }

    public Thing Gate(char place, Thing openedBy)
    {
        var gate = Add(new("gate", Picture[place], Still("gate-shut"), Still("gate-open")));
        return gate.OnTouch(0, Tip("Dungeon.GateShut")).OpenWhenDone()
            .Whenever(0, AllDone(openedBy), [LiftFog(Picture.Near(place, 1)), .. Become(Done), Tip("Dungeon.GateOpens"), Tour(gate)]);
    }

    public Thing Lever(char place) =>
        Add(new("lever", Picture[place], Still("lever-left"), Still("lever-right"))).OnTouch(0, Become(Done)).OnTouch(Done, Become(0));

    public Thing Bridge(char place, Thing lever)
    {
        Picture.Ground[Picture[place]] = FloorPicture.Water;
        return Add(new("bridge", Picture[place], Still("bridge-raised"), Still("bridge-lowered")) { IsFlat = true })
            .OnTouch(0, Tip("Dungeon.BridgeRaised")).OpenWhenDone()
            .Whenever(0, InState(lever, Done), [LiftFog(Picture.Near(place, 1)), .. Become(Done)])
            .Whenever(Done, InState(lever, 0), Become(0));
    }

    /// <summary>It floats in a straight line to the other place, and back.</summary>
    public Thing Raft(char place, char farEnd)
    {
        List<CellPos> crossing = Picture.Line(place, farEnd);
        Picture.Ground[crossing[0]] = FloorPicture.Water;
        Picture.Ground[crossing[^1]] = FloorPicture.Water;
        CellPos[] banks = [Behind(crossing[0], crossing[1]), Behind(crossing[^1], crossing[^2])];
        if (!LandAround([crossing[0], crossing[^1]]).SetEquals(banks) || crossing.Exists(Picture.IsLand))
            throw new ContentException("a raft needs water all the way, and land only straight behind its two ends");

        return Add(new("raft", crossing[0], Afloat("raft")) { IsFlat = true })
            .OnTouch(0, new DungeonTileEvent { EventType = DRIFT_ROLE_TO_DEST, Long1 = 1, Float0 = 0.4f });
    }

    /// <summary>It is pushed a cell at a time, and is done when it lies on the plate.</summary>
    public Thing Millstone(char place, char plate)
    {
        List<CellPos> run = Picture.Line(place, plate);
        if (!LandAround(run).SetEquals([.. run, Behind(run[0], run[1])]))
            throw new ContentException("a millstone needs a lane that can be entered only from behind it, and that ends at its plate");

        Traces[run[^1]] = "Ground/plate-up";
        var onPlate = new DungeonTileCondition
        {
            OperatorType = ComparisonOperatorType.TILE_RUNTIME_POS_IS,
            StringValue = $"{run[^1]}",
            VariableName = $"{run[0]};",
        };
        return Add(new("millstone", run[0], Still("millstone"), Still("plate-down", "millstone")))
            .OnTouch(0, new DungeonTileEvent { EventType = PUSH_TILE_TO_DEST, Long0 = 1, Long1 = 1 })
            .Whenever(0, onPlate, Become(Done));
    }

    /// <summary>It shoots along its row, over whatever lies between, at a thorn bush on the other place.</summary>
    public Thing Crossbow(char place, char thornAt)
    {
        List<CellPos> flight = Picture.Line(place, thornAt);
        if (flight[0].y != flight[1].y)
            throw new ContentException("a crossbow and its thorns must stand in one row");

        string layer = $"air{place}";
        Layers[layer] = flight[..^1];
        Traces[flight[^1]] = "Things/thorn-cleared";
        Thing thorn = Add(new("thorn", flight[^1], Still("thorn-whole"))).OnTouch(0, Tip("Dungeon.Thorns"));

        bool shootsLeft = flight[1].x < flight[0].x;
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
            Float1 = HitSeconds,
        };
        var crossbow = new Thing("crossbow", flight[0], Facing("crossbow-loaded", shootsLeft), Facing("crossbow-loosed", shootsLeft))
        {
            Fitting = tile => AddBolt(tile, shootsLeft),
        };

        // Should the visit end while the bolt flies, the thorns still stand, and the crossbow is loaded again.
        return Add(crossbow).OnTouch(0, [shot, .. Become(Done)]).On(Done, DungeonTileTriggerType.MAP_INIT, InState(thorn, 0), Become(0));
    }

    /// <summary>Two cranes, each of which flies the walker to the landing place beside the other.</summary>
    public void Cranes(char one, char besideOne, char other, char besideOther)
    {
        Crane(Picture[one], Picture[besideOther]);
        Crane(Picture[other], Picture[besideOne]);

        void Crane(CellPos perch, CellPos landing)
        {
            bool fliesLeft = landing.x < perch.x;
            DungeonTileEvent flight = new() { EventType = ROLE_POS_CHANGE, Script = "Fly", TargetPos0 = landing, Float0 = FlightSeconds };
            Add(new("crane", perch, Facing("crane-rest", fliesLeft)) { Fitting = tile => AddFlight(tile, fliesLeft) }).OnTouch(0, flight);
        }
    }

    private static DungeonTileEvent[] Settle(DungeonTileEventType request, DUNGEON_MECHANISM_CONF spot) =>
        [new() { EventType = request, Long0 = spot.Id }, .. Become(Done)];

    private static CellPos Behind(CellPos cell, CellPos ahead) => cell.Step(ahead.DirectionOf(cell));

    private HashSet<CellPos> LandAround(List<CellPos> cells) => [.. cells.SelectMany(FloorPicture.Around).Where(Picture.IsLand)];
}
