using System.Collections;
using System.Globalization;
using Engine;
using Engine.Assets;
using Engine.Scene;

/// <summary>
/// Keeps one runtime atlas for each family of small pictures, so that those on the screen share a texture. A family is called a bundle,
/// after the one it is loaded from; its sprites arrive only once that has been preloaded, by the configuration or by a script.
/// </summary>
public sealed class DynamicAtlasImageManager : Component
{
    /// <summary>Lines of "bundle:width,height"; a first ",true" makes the atlas at once, a second preloads its bundle.</summary>
    public const string CONF_PATH = "Preload/DynAtlasConf/atlas_conf.txt";

    private const float DESTROY_CHECK_DELTA = 3;

    private static DynamicAtlasImageManager? _instance;

    private readonly Dictionary<string, Int2> _schemeDic = [];
    private readonly Dictionary<string, EquilateralCellDynamicAtlas> _atlasMap = [];
    private bool _confLoadComplete;

    /// <summary>Null before it is made and after it is gone: giving a sprite back must not make one.</summary>
    internal static DynamicAtlasImageManager? Existing => _instance.OrNull();

    public override void Created() => RunRoutine(GameAssets.Fetch<TextFile>(CONF_PATH, TakeConf));

    public static void Initialize()
    {
        if (_instance == null)
            _instance = SceneObject.CreateKept<DynamicAtlasImageManager>("_DynamicAtlasImageManager");
    }

    public static DynamicAtlasImageManager GetInstance()
    {
        Initialize();
        return _instance!;
    }

    public void RetrieveSprite(IDynamicAtlasSprite holder, string bundleName, string spriteName, int version) =>
        RunRoutine(Retrieve(holder, bundleName, spriteName, version));

    public void ReturnBackSprite(IDynamicAtlasSprite image) =>
        _atlasMap.GetValueOrDefault(image.GetBundleName() ?? "")?.ReturnBackSprite(image);

    /// <summary>Loads the bundle. An atlas that had loaded it before is replaced by an empty one.</summary>
    public void PreloadBundle(string bundleName) => RunRoutine(Preload(bundleName));

    public void CheckAtlasDestroy()
    {
        foreach ((_, EquilateralCellDynamicAtlas atlas) in _atlasMap)
            atlas.CheckAtlasSpriteDestroy(DESTROY_CHECK_DELTA);
    }

    private IEnumerator Retrieve(IDynamicAtlasSprite holder, string bundleName, string spriteName, int version)
    {
        while (!_confLoadComplete)
            yield return null;
        if (holder.Version == version && AtlasOf(bundleName) is { } atlas)
            yield return atlas.LoadSprite(_schemeDic[bundleName].X, _schemeDic[bundleName].Y, bundleName, spriteName, version, holder);
    }

    private IEnumerator Preload(string bundleName)
    {
        while (!_confLoadComplete)
            yield return null;

        // One that has not begun to load is empty as it is, and retrievals may be waiting in it.
        if (_atlasMap.GetValueOrDefault(bundleName) is { HasAskedForBundle: true })
            _atlasMap.Remove(bundleName);
        if (AtlasOf(bundleName) is { } atlas)
            yield return atlas.PreloadBundle();
    }

    private EquilateralCellDynamicAtlas? AtlasOf(string bundleName)
    {
        if (_atlasMap.TryGetValue(bundleName, out EquilateralCellDynamicAtlas? atlas))
            return atlas;
        if (_schemeDic.TryGetValue(bundleName, out Int2 cell))
            return _atlasMap[bundleName] = new EquilateralCellDynamicAtlas(bundleName, cell.X, cell.Y);

        Debug.LogError($"Can not find bundle conf:{bundleName}, Please check '{CONF_PATH}'");
        return null;
    }

    /// <summary>Without the file no bundle is known, and every retrieval ends with that error.</summary>
    private void TakeConf(GameAssetRequest request)
    {
        _confLoadComplete = true;
        foreach (string line in (request.asset as TextFile)?.Text.Split('\n') ?? [])
        {
            if (!line.StartsWith('#') && line.Split(':') is [var bundleName, var settings, ..] && !_schemeDic.ContainsKey(bundleName))
                AddBundle(bundleName, settings.Replace("\r", "").Split(','));
        }
        request.Unload();
        CallLater(CheckAtlasDestroy, DESTROY_CHECK_DELTA, DESTROY_CHECK_DELTA);
    }

    private void AddBundle(string bundleName, string[] fields)
    {
        if (fields.Length < 2 || !IsSide(fields[0], out int width) || !IsSide(fields[1], out int height))
        {
            Debug.LogError($"{CONF_PATH} gives the bundle {bundleName} no usable cell size.");
            return;
        }

        _schemeDic[bundleName] = new Int2(width, height);
        if (fields is [_, _, "true", ..])
            AtlasOf(bundleName);
        if (fields is [_, _, "true", "true", ..])
            PreloadBundle(bundleName);

        static bool IsSide(string text, out int pixels) =>
            int.TryParse(text, CultureInfo.InvariantCulture, out pixels) && pixels is > 0 and <= EquilateralCellDynamicAtlas.LargestSprite;
    }
}
