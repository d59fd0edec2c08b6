/*
 * Turns a floor's description into the object tree that the dungeon map runs on. Build makes the
 * layers, fog, drag area, sea and land first, then one tile per scenery cell and per thing, and
 * last the traces and goals, which need those tiles. Positions are worked out by the terrain layer
 * in map units and taken back to pixels where they are used outside the layers. Tile stacks the
 * look, one variant per state and the thing's own fitting on the bare tile from Standing. Lookups
 * between these steps go by object name, such as "Seen" or a cell's ObjectName.
 */
using Engine.Graphics;
using Engine.TileMaps;

namespace Velquin.Content.Dungeon;

/// <summary>Builds the template of a floor as the dungeon map wants it: layers in units of 100 pixels, and a tile for each thing.</summary>
[Helper]
internal static class FloorTemplate
{
    /// <summary>
    /// The map root is scaled by 1 / 0.01 = 100 and what stands on a cell by 0.01, so the two
    /// cancel out and art keeps its pixel size while the layers count in units.
    /// </summary>
    public const float UnitsOfPixel = 0.01f;

    /// <summary>Sorting offsets, in the map's units.</summary>
    public const float BeforeAll = -100, BehindAll = 100;

    private const float CellWidth = 104, RowHeight = 56, UnveilSeconds = 0.4f;

    /// <summary>How many of its pictures the sea reaches from the floor's middle: enough for the widest screen at the least zoom.</summary>
    private const int SeaColumns = 9, SeaRows = 7;

    public static void Build(RectTransform root, Floor floor)
    {
        var mapRoot = root.EmptyChild("MapRoot").Scaled(1 / UnitsOfPixel);
        var holder = root.Add<DungeonMapAssetsHolder>();
        holder.MapRoot = mapRoot;
        holder.TerrainLayer = Layer(mapRoot, "Ground");
        holder.ForegroundLayers = [Layer(mapRoot, "Things")];
        // The empty key comes first, so the first navigation layer has the bare name and the named
        // ones follow in the order of floor.Layers.
        holder.NavigationLayers = [.. floor.Layers.Keys.Prepend("").Select(key => Layer(mapRoot, "#{nav_map_layer}" + key))];
        holder.warFogManager = Fog(root, holder.TerrainLayer);

        // Aggregate has no seed here and throws on an empty sequence, so a floor needs at least
        // one ground cell.
        Vector2[] places = [.. floor.Picture.Ground.Keys.Select(cell => holder.TerrainLayer.CellToLocal(cell).To2D() / UnitsOfPixel)];
        Vector2 least = places.Aggregate(Vector2.Min), most = places.Aggregate(Vector2.Max);
        // Spans the origins of the outermost cells, not their edges.
        holder.DragingArea = root.EmptyChild("Area").With(area => area.SizeDelta = most - least);
        holder.DragingArea.AnchoredPosition = (least + most) / 2;
        Sea(mapRoot, holder.DragingArea.AnchoredPosition);
        Ground(holder.TerrainLayer, floor.Picture.Ground);

        TileLayer things = holder.ForegroundLayers[0];
        foreach (var (cell, sprite) in floor.Picture.Scenery)
            Scenery(things, cell, sprite);
        // Keeps the tile of each thing for the traces and goals below. A goal that names a thing
        // missing from floor.Things fails on the lookup.
        var tiles = floor.Things.ToDictionary(thing => thing, thing => Tile(things, thing));
        foreach (var (thing, tile) in tiles)
            Trace(holder.TerrainLayer, thing, tile);
        foreach (var (title, wanted) in floor.Goals)
        {
            var goal = root.EmptyChild("Goal").Add<FloorGoal>();
            goal.title = title;
            goal.things = [.. wanted.Select(thing => tiles[thing])];
        }
    }

    /// <summary>
    /// The cell height is 56 * 2 / √3, about 64.7 pixels, which makes CellSize about 1.04 by 0.647
    /// units.
    /// </summary>
    private static TileLayer Layer(RectTransform mapRoot, string name) => mapRoot.EmptyChild(name).Add<TileLayer>()
        .With(layer => layer.CellSize = new Vector2(CellWidth, RowHeight * 2 / MathF.Sqrt(3)) * UnitsOfPixel);

    /// <summary>
    /// The child's name is the key by which Trace finds the cell again, so both must use
    /// ObjectName.
    /// </summary>
    private static RectTransform OnCell(TileLayer layer, CellPos cell) => layer.EmptyChild(cell.ObjectName).Scaled(UnitsOfPixel)
        .With(point => point.AnchoredPosition = layer.CellToLocal(cell).To2D());

    /// <summary>Clouds without end, in step with the cells. They take the taps and drags for the whole map.</summary>
    private static void Sea(RectTransform mapRoot, Vector2 middle)
    {
        var sea = mapRoot.Picture("Sea", Catalog.Get<Sprite>("Dungeon/Ground/sea")).Solid().Scaled(UnitsOfPixel);
        // Read before SizeDelta is overwritten below, while it is still the size of one picture.
        Vector2 tile = sea.Area().SizeDelta;
        sea.Type = ImageType.Tiled;
        // Twice 9 by 7 gives 18 by 14 pictures, half of them on either side of the middle.
        sea.Area().SizeDelta = 2 * tile * new Vector2(SeaColumns, SeaRows);
        // Rounded to whole pictures, so the pattern keeps its phase to the map's origin: a middle
        // 2.3 pictures away puts the sea 2 pictures away.
        sea.Area().AnchoredPosition = Vector2.Round(middle / tile) * tile * UnitsOfPixel;
        sea.Transform.MoveFirst();
    }

    /// <summary>
    /// Trace later looks for these cells by name, so the ground must be laid before it runs. Except
    /// also drops repeats, so a shore cell below two land cells gets one piece.
    /// </summary>
    private static void Ground(TileLayer layer, OrderedDictionary<CellPos, string> ground)
    {
        foreach (var (cell, sprite) in ground)
        {
            var piece = OnCell(layer, cell);
            piece.Add<DungeonTileCloudIndicator>();
            piece.Piece($"Ground/{sprite}");
        }

        // The sea laps over the foot of the land before it, or that would show below the fog.
        foreach (CellPos shore in ground.Keys.SelectMany(cell => new[] { cell.Step(5), cell.Step(6) }).Except(ground.Keys))
            OnCell(layer, shore).Piece("Ground/shore");
    }

    private static DungeonMapWarFogManager Fog(RectTransform root, TileLayer ground)
    {
        var fog = root.EmptyChild("Fog").Add<DungeonMapWarFogManager>();
        var cloud = fog.Piece("Ground/fog").Named(FloorClouds.CloudName).Shown(false);
        // The cloud's root is the ground layer, which counts in units, so its size is converted
        // here instead of by a scale.
        cloud.Area().SizeDelta *= UnitsOfPixel;
        fog._objCloudTemplate = cloud.Owner;
        fog._objInstanceRoot = ground.Owner;
        fog._fogFadeInDuration = 0;
        fog._fogFadeOutDuration = FloorClouds.LiftSeconds;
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
        // Goes from alpha 0 to 1 within 0.4 seconds. Scenery and Tile hang their pictures below
        // this child, so they appear with it.
        tile.InvisibleObjsOnMasking = [tile.EmptyChild("Seen").Fading((0, 0), (UnveilSeconds, 1)).Owner];
        return tile;
    }

    /// <summary>
    /// Mirrors every other cell by the parity of x + y, so equal sprites side by side differ: (2,
    /// 4) is mirrored, (2, 3) is not.
    /// </summary>
    private static void Scenery(TileLayer layer, CellPos cell, string sprite) =>
        Standing(layer, cell, sprite).Find<RectTransform>("Seen").Piece($"Things/{sprite}", y: Look.Foot)
            .Scaled(1, mirrored: (cell.x + cell.y) % 2 == 0);

    private static DungeonTile Tile(TileLayer layer, Thing thing)
    {
        DungeonTile tile = Standing(layer, thing.Cell, thing.Kind);
        tile.Add<CanvasInput>();

        // The walker is drawn before what lies on his cell, also while he hops onto it from the row behind.
        if (thing.IsFlat)
            tile.Add<AutoSetSortingOrderOffsetHolder>().OffsetY = 1.2f * RowHeight * UnitsOfPixel;

        var seen = tile.Find<RectTransform>("Seen");
        Dress(seen, thing.Kind, thing.Look, tile);
        // Runs up to and including Done, so that the index in SubTiles equals the state.
        for (int state = 0; state <= Thing.Done; state++)
            tile.SubTiles.Add(Variant(seen, thing, state, tile));
        // Comes last, so a fitting finds the look and all variants in place.
        thing.Fitting?.Invoke(tile);
        return tile;
    }

    /// <summary>The tile with the triggers of one state.</summary>
    private static DungeonTile Variant(RectTransform seen, Thing thing, int state, DungeonTile main)
    {
        var variant = seen.EmptyChild($"{state}").Shown(state == 0).Add<DungeonTile>();
        variant.Pos = thing.Cell;
        variant.SourcePos = thing.Cell;
        variant.Triggers = [.. thing.Triggers.Where(own => own.State == state).Select(own => own.Trigger)];
        // The block is invisible and only widens what can be tapped. It sits below the variant, so
        // it is shown and hidden with that state, and it passes taps to the main tile.
        if (!thing.IsFlat && variant.Triggers.Exists(trigger => trigger.TriggerType == DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE))
            variant.Block("Body", Color.Clear).Solid().Sized(52, 56).On(Anchor.MiddleCenter, 0, -54).Add<TapArea>().tile = main;
        return variant;
    }

    private static void Trace(TileLayer ground, Thing thing, DungeonTile tile)
    {
        // A thing without a trace is skipped. The cell must already have an object on the terrain
        // layer, as land or shore. The "-trace" suffix gives the trace clip paths of its own.
        if (thing.Trace is var (cell, look))
            tile.GetBelow<Prop>()!.trace = Dress(ground.Find<RectTransform>(cell.ObjectName), $"{thing.Kind}-trace", look, tile);
    }

    private static Prop Dress(RectTransform parent, string kind, Action<Look> build, DungeonTile tile)
    {
        var look = new Look(parent, kind);
        // Must be set before build runs, because Look.Watching reads Prop.tile.
        look.Prop.tile = tile;
        build(look);
        return look.Prop;
    }
}
