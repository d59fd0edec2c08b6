using Engine.Graphics;
using Engine.TileMaps;

namespace Velquin.Content.Dungeon;

/// <summary>Builds the template of a floor as the dungeon map wants it: layers in units of 100 pixels, and a tile for each thing.</summary>
internal static class FloorTemplate
{
    public const float UnitsOfPixel = 0.01f;

    private const int SparkCount = 10;
    private const float CellWidth = 104, RowHeight = 56;

    /// <summary>How many of its pictures the sea reaches from the floor's middle: enough for the widest screen at the least zoom.</summary>
    private const int SeaColumns = 9, SeaRows = 7;

    public static void Build(RectTransform root, Floor floor)
    {
        var mapRoot = root.Point("MapRoot").Scaled(1 / UnitsOfPixel);
        var holder = root.Add<DungeonMapAssetsHolder>();
        holder.MapRoot = mapRoot;
        holder.TerrainLayer = Layer(mapRoot, "Ground");
        holder.ForegroundLayers = [Layer(mapRoot, "Things")];
        holder.NavigationLayers = [.. floor.Layers.Keys.Prepend("").Select(key => Layer(mapRoot, "#{nav_map_layer}" + key))];
        holder.warFogManager = Fog(root, holder.TerrainLayer);

        Vector2[] places = [.. floor.Picture.Ground.Keys.Select(cell => holder.TerrainLayer.CellToLocal(cell).To2D() / UnitsOfPixel)];
        Vector2 least = places.Aggregate(Vector2.Min), most = places.Aggregate(Vector2.Max);
        holder.DragingArea = root.Point("Area").With(area => area.SizeDelta = most - least);
        holder.DragingArea.AnchoredPosition = (least + most) / 2;
        Sea(mapRoot, holder.DragingArea.AnchoredPosition);
        Ground(holder.TerrainLayer, floor);

        TileLayer things = holder.ForegroundLayers[0];
        foreach (var (cell, sprite) in floor.Picture.Scenery)
            Scenery(things, cell, sprite);
        var tiles = floor.Things.ToDictionary(thing => thing, thing => Tile(things, thing));
        foreach (var (title, wanted) in floor.Goals)
        {
            var goal = root.Point("Goal").Add<FloorGoal>();
            goal.title = title;
            goal.things = [.. wanted.Select(thing => tiles[thing])];
        }
    }

    private static TileLayer Layer(RectTransform mapRoot, string name) => mapRoot.Point(name).Add<TileLayer>()
        .With(layer => layer.CellSize = new Vector2(CellWidth, RowHeight * 2 / MathF.Sqrt(3)) * UnitsOfPixel);

    private static RectTransform OnCell(TileLayer layer, CellPos cell) => layer.Point(cell.ObjectName).Scaled(UnitsOfPixel)
        .With(point => point.AnchoredPosition = layer.CellToLocal(cell).To2D());

    /// <summary>Clouds without end, in step with the cells. They take the taps and drags for the whole map.</summary>
    private static void Sea(RectTransform mapRoot, Vector2 middle)
    {
        var sea = mapRoot.Picture("Sea", Catalog.Get<Sprite>("Dungeon/Ground/sea")).Solid().Scaled(UnitsOfPixel);
        Vector2 tile = sea.Area().SizeDelta;
        sea.Type = ImageType.Tiled;
        sea.Area().SizeDelta = 2 * tile * new Vector2(SeaColumns, SeaRows);
        sea.Area().AnchoredPosition = Vector2.Round(middle / tile) * tile * UnitsOfPixel;
        sea.Transform.MoveFirst();
    }

    private static void Ground(TileLayer layer, Floor floor)
    {
        var ground = floor.Picture.Ground;
        foreach (var (cell, sprite) in ground)
        {
            var piece = OnCell(layer, cell);
            piece.Add<DungeonTileCloudIndicator>();
            piece.Piece($"Ground/{sprite}");
            if (floor.Traces.TryGetValue(cell, out string? trace))
                piece.Piece(trace);
        }

        // The sea laps over the foot of the land before it, or that would show below the fog.
        foreach (CellPos shore in ground.Keys.SelectMany(cell => new[] { cell.Step(5), cell.Step(6) }).Except(ground.Keys))
            OnCell(layer, shore).Piece("Ground/shore");
    }

    private static DungeonMapWarFogManager Fog(RectTransform root, TileLayer ground)
    {
        var fog = root.Point("Fog").Add<DungeonMapWarFogManager>();
        var cloud = fog.Piece("Ground/fog").Shown(false);
        cloud.Owner.Name = FloorClouds.CloudName;
        cloud.Area().SizeDelta *= UnitsOfPixel;
        fog._objCloudTemplate = cloud.Owner;
        fog._objInstanceRoot = ground.Owner;
        fog._fogFadeInDuration = 0;
        root.Add<FloorClouds>().lit = Catalog.Get<Sprite>("Dungeon/Ground/fog-lit");
        return fog;
    }

    /// <summary>A tile whose only child is hidden under the fog.</summary>
    private static DungeonTile Standing(TileLayer layer, CellPos cell, string kind)
    {
        var tile = OnCell(layer, cell).Add<DungeonTile>();
        tile.Add<Canvas>();
        tile.Pos = cell;
        tile.SourcePos = cell;
        tile.StringTag = $"{kind};";
        tile.InvisibleObjsOnMasking = [tile.Point("Seen").Fading((0, 0), (0.4f, 1)).Owner];
        return tile;
    }

    private static void Scenery(TileLayer layer, CellPos cell, string sprite) =>
        ThingLooks.Facing(sprite, left: (cell.x + cell.y) % 2 == 0)(Standing(layer, cell, sprite).Part<RectTransform>("Seen"));

    private static DungeonTile Tile(TileLayer layer, Thing thing)
    {
        DungeonTile tile = Standing(layer, thing.Cell, thing.Kind);
        tile.Add<CanvasInput>();

        // The walker is drawn before what lies on his cell, also while he hops onto it from the row behind.
        if (thing.IsFlat)
            tile.Add<AutoSetSortingOrderOffsetHolder>().OffsetY = 1.2f * RowHeight * UnitsOfPixel;
        foreach (var (state, look) in thing.Looks.Index())
        {
            var variant = tile.Part<RectTransform>("Seen").Point($"{state}").With(look).Shown(state == 0).Add<DungeonTile>();
            variant.Pos = thing.Cell;
            variant.SourcePos = thing.Cell;
            variant.Triggers = [.. thing.Triggers.Where(own => own.State == state).Select(own => own.Trigger)];
            tile.SubTiles.Add(variant);
            if (thing.Looks.Count > 1)
                variant.StateEnterAni = Flourish(variant, thing.Sound);
            if (!thing.IsFlat && variant.Triggers.Exists(trigger => trigger.TriggerType == DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE))
                variant.Block("Body", Color.Clear).Solid().Sized(52, 56).On(Anchor.MiddleCenter, 0, -54).Add<TallThing>().tile = tile;
        }
        thing.Fitting?.Invoke(tile);
        return tile;
    }

    private static SceneObject Flourish(DungeonTile variant, string sound)
    {
        var flourish = variant.Point("Flourish").Shown(false);
        flourish.Add<Flourish>().sound = sound;
        for (int spark = 0; spark < SparkCount; spark++)
            flourish.Picture("Spark", Sprites.Widget("diamond")).Sized(8 + spark % 3 * 3, 8 + spark % 3 * 3).Tinted(Palette.Lamp);
        return flourish.Owner;
    }
}
