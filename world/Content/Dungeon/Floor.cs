using Pbdef;
using Protocol;
using Velquin.Server;

namespace Velquin.Content.Dungeon;

/// <summary>
/// The plan of a floor: its picture, its things and its goals. From it come the map's template, its navigation files, and the rows by
/// which the server settles chests and battles.
/// </summary>
/// <param name="region">Where on the road its battles seem to be fought.</param>
[Helper]
internal sealed partial class Floor(uint id, int region, string picture)
{
    private const uint SpotsOfFloor = 100, GiftsOfSpot = 10;

    private readonly List<IMessage> _rows = [];
    private uint _spots;

    public FloorPicture Picture { get; } = new(picture);

    public List<Thing> Things { get; } = [];

    public List<(string Title, Thing[] Things)> Goals { get; } = [];

    /// <summary>The walkable cells of each navigation layer beside the default one, by its key.</summary>
    public Dictionary<string, List<CellPos>> Layers { get; } = [];

    private string TemplatePath => $"Dungeon/Floor{id}/map";

    public void Goal(string title, params Thing[] things) => Goals.Add((Steps.Joined(title), things));

    /// <summary>Ends the plan: adds the map and the rows.</summary>
    public void Pack()
    {
        if (Picture.Unused.Count > 0)
            throw new ContentException($"nothing stands on the place '{Picture.Unused.Min()}'");

        Catalog.AddRows(_rows);
        Catalog.AddRows(
        [
            new DUNGEON_CONF
            {
                Id = id,
                Name = Require.Text($"Floor.{id}"),
                Desc = Require.Text($"Floor.{id}.Depth"),
                BattleMap = TemplatePath,
                ChapterId = region,
            },
        ]);
        var blocked = Things.Where(thing => thing.Blocks).Select(thing => thing.Cell);
        AddNavigation("", Picture.Ground.Keys.Where(Picture.IsLand).Except(blocked));
        foreach (var (key, cells) in Layers)
            AddNavigation(key, cells);
        Catalog.AddTemplate(TemplatePath, root => FloorTemplate.Build(root, this));
    }

    private void AddNavigation(string key, IEnumerable<CellPos> walkable)
    {
        var all = Picture.Ground.Keys;
        var map = new NavMap
        {
            Bounds = new NavMapBound
            {
                LeftBottomX = all.Min(cell => cell.x) - 1,
                LeftBottomY = all.Min(cell => cell.y) - 1,
                RightTopX = all.Max(cell => cell.x) + 1,
                RightTopY = all.Max(cell => cell.y) + 1,
            },
        };
        map.Tiles.AddRange(walkable.Select(cell => new NavMapTileItem { X = cell.x, Y = cell.y, V = 1 }));
        Catalog.AddFile($"TileMaps/{id}{key}.bytes", map.ToByteArray());
    }

    private Thing Add(Thing thing)
    {
        if (Things.Exists(other => other.Cell == thing.Cell))
            throw new ContentException($"another thing stands where this {thing.Kind} should");
        Things.Add(thing);
        return thing;
    }

    /// <summary>Makes a place known to the server. Spots are numbered as they are added, and players' data holds these numbers.</summary>
    private DUNGEON_MECHANISM_CONF AddServerPlace(char place, SpotKind kind)
    {
        _spots++;
        var spot = new DUNGEON_MECHANISM_CONF
        {
            Id = id * SpotsOfFloor + _spots,
            DungeonId = id,
            EventId = (uint)kind,
            NavData = (uint)DungeonMapUtil.ConvertCoordToInt(Picture[place]),
        };
        _rows.Add(spot);
        return spot;
    }

    private uint Gift(DUNGEON_MECHANISM_CONF spot, uint number, params RewardItem[] prizes)
    {
        var gift = new DUNGEON_REWARD_CONF { Id = spot.Id * GiftsOfSpot + number };
        gift.Reward.AddRange(prizes);
        _rows.Add(gift);
        return gift.Id;
    }
}
