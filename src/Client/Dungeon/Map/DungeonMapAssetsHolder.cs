using Engine;
using Engine.Scene;
using Engine.TileMaps;

/// <summary>On the root of a map's template: names its parts.</summary>
public sealed class DungeonMapAssetsHolder : Component
{
    public const int DefaultFogDispelRadius = 2;

    /// <summary>What the view may show when the player drags the map.</summary>
    public RectTransform? DragingArea;

    /// <summary>The parent of all layers: a rectangle with the scale 100.</summary>
    public Transform? MapRoot;

    /// <summary>Converts between cells and places. Its children named "x|y" are the ground pieces.</summary>
    public TileLayer? TerrainLayer;

    /// <summary>Hold tiles and NPCs; the first also gets the role.</summary>
    public TileLayer[] ForegroundLayers = [];

    /// <summary>Named "#{nav_map_layer}" and the layer's key, which is empty for the default layer.</summary>
    public TileLayer[] NavigationLayers = [];

    /// <summary>Prepared tiles by name, for conversions.</summary>
    public SerializableDictionaryBehaviour? TileTemplateDic;

    public Curve? RoleJumpCurve;
    public DungeonMapWarFogManager? warFogManager;

    /// <summary>Hold triggers for map-wide passes without standing on a cell.</summary>
    public DungeonTile?[] VirtualTiles = [];

    public int FogDispelRadius = DefaultFogDispelRadius;

    internal bool IsComplete =>
        MapRoot is RectTransform && TerrainLayer != null && warFogManager != null
        && ForegroundLayers is [_, ..] && NavigationLayers is [_, ..] && !ForegroundLayers.Concat(NavigationLayers).Any(Missing);

    public override void Destroying()
    {
        DragingArea = null;
        MapRoot = null;
        TerrainLayer = null;
        TileTemplateDic = null;
        RoleJumpCurve = null;
        warFogManager = null;
        ForegroundLayers = [];
        NavigationLayers = [];
        VirtualTiles = [];
    }
}
