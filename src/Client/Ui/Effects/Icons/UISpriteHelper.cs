using System.Collections;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;
using glib;

/// <summary>Shows icons by their name alone: one file tells each icon's atlas, and each atlas is a template with its sprites.</summary>
public static class UISpriteHelper
{
    /// <summary>In the package: a JSON object of icon names and the names of their atlases.</summary>
    public const string IconConfigPath = "UpdateRes/IconConfig/IconConfig.bytes";

    /// <summary>A text asset: the names of all atlases, separated by "|".</summary>
    public const string m_filesPath = "ArtRes/UpdateIcon/files";

    private static readonly Dictionary<string, AtlasSaveInfo> m_atlasSaveInfoMap = [];
    private static readonly Dictionary<string, string> m_name2AtlasMap = [];

    // The path that each image was given last, unless an icon was set by its name since.
    private static readonly ConditionalWeakTable<Image, string> AwaitedPaths = [];

    static UISpriteHelper() => GameLoop.Resetting += ClearCacheAtlas;

    public static string TemplateLoadPath => "ArtRes/UpdateIcon/{0}";

    /// <summary>Loads the names and all atlases, before the first icon is shown.</summary>
    [ForScripts]
    public static IEnumerator PreLoad()
    {
        PreloadName2AtlasMap();
        yield return PreloadAtlasInfoMap();
    }

    public static void PreloadName2AtlasMap() => RoutineProxy.StartWithoutStop(VersionedFile.ReadText(IconConfigPath, ReadIconNames));

    public static IEnumerator PreloadAtlasInfoMap()
    {
        List<string> names = [];
        yield return GameAssets.Fetch<TextFile>(m_filesPath, request =>
        {
            names.AddRange((request.asset as TextFile)?.Text.Split('|') ?? []);
            request.Unload();
        });
        yield return CreateAtlasInfo(names);
    }

    /// <summary>Loads the atlases one after the other. They stay loaded for good, since nobody knows who still shows their icons.</summary>
    public static IEnumerator CreateAtlasInfo(IEnumerable<string> names)
    {
        foreach (string name in names)
            yield return GameAssets.Fetch<SceneObject>(string.Format(TemplateLoadPath, name), request => TakeAtlas(name, request));
    }

    public static void ClearCacheAtlas()
    {
        m_atlasSaveInfoMap.Clear();
        m_name2AtlasMap.Clear();
    }

    /// <summary>Empty for an unknown icon.</summary>
    public static string GetAtlasName(string? iconName) => m_name2AtlasMap.GetValueOrDefault(iconName ?? "", "");

    public static AtlasSaveInfo? GetAtlasSaveInfo(string atlasName) => m_atlasSaveInfoMap.GetValueOrDefault(atlasName);

    /// <summary>Answers that material of the atlas; despite its name it sets nothing.</summary>
    public static Material? SetAtlasMaterial(string atlasName, AtlasMaterialType type) => RequireAtlas(atlasName)?.GetAtlasMaterial(type);

    /// <summary>An unknown icon changes nothing.</summary>
    public static void SetSprite(Image image, string spriteName) => SetSprite(image, "", spriteName);

    /// <param name="atlasName">Empty stands for the icon's own atlas.</param>
    public static void SetSprite(Image image, string? atlasName, string spriteName)
    {
        atlasName = string.IsNullOrEmpty(atlasName) ? GetAtlasName(spriteName) : atlasName;
        AtlasSaveInfo? atlas = atlasName == "" ? null : RequireAtlas(atlasName);
        if (atlas?.GetSprite(spriteName) is not { } sprite)
        {
            if (!string.IsNullOrEmpty(spriteName))
                Debug.LogWarning($"There is no icon \"{spriteName}\".");
            return;
        }

        AwaitedPaths.Remove(image);
        image.Sprite = sprite;
        if (image.Get<UIImageGray>() is { IsEnabled: true } grey)
            grey.Dirty = true;
        else if (image.Get<CircleImage>() is { } circle)
            circle.RefreshImageShader();
        else
            image.Material = atlas.GetAtlasMaterial(AtlasMaterialType.eNormalMaterial);
        image.IsEnabled = true;
    }

    /// <summary>The icon stays grey when it gets another sprite. Always true.</summary>
    public static bool SetGray(Image image, bool isGray)
    {
        if ((isGray ? image.GetOrAdd<UIImageGray>() : image.Get<UIImageGray>()) is not { } grey)
            return true;

        grey.Gray = isGray;
        grey.IsEnabled = isGray;
        if (!isGray)
            grey.ApplyChange();
        return true;
    }

    /// <summary>Ends the grey look, and leaves the image without a material.</summary>
    public static void ResetGray(Image image)
    {
        if (image.Get<UIImageGray>() is { } grey)
        {
            grey.Gray = false;
            grey.IsEnabled = false;
            image.Material = null;
        }
    }

    public static void ActiveCircleImage(Image image) => image.Get<CircleImage>()?.RefreshImageShader();

    /// <summary>The sprite stays loaded for good; <see cref="GraphicSetter"/> gives it back.</summary>
    public static void SetSpriteByPath(string? path, Image? image) => SetSpriteByPath(path, image, false);

    /// <inheritdoc cref="SetSpriteByPath(string, Image)"/>
    public static void SetSpriteByPath(string? path, Image? image, bool isNative) =>
        RoutineProxy.StartWithoutStop(LoadSpriteRes(path, image, isNative));

    public static IEnumerator LoadSpriteRes(string? assetPath, Image? image, bool isNative)
    {
        if (string.IsNullOrEmpty(assetPath))
            yield break;

        if (image is not null)
            AwaitedPaths.AddOrUpdate(image, assetPath);
        yield return GameAssets.Fetch<Sprite>(assetPath, request =>
        {
            // What loads slowly must not come over what was set after it.
            bool isAwaited = image is not null && AwaitedPaths.TryGetValue(image, out string? path) && path == assetPath;
            if (!isAwaited || !Show(image, request.asset, isNative))
                request.Unload();
        });
    }

    /// <summary>Answers false, and changes nothing, when image or asset is missing.</summary>
    internal static bool Show(Image? image, EngineObject? asset, bool isNative)
    {
        if (image == null || asset == null)
            return false;
        image.IsEnabled = true;
        image.Sprite = asset as Sprite;
        if (isNative)
            image.SetNativeSize();
        return true;
    }

    private static AtlasSaveInfo? RequireAtlas(string atlasName)
    {
        AtlasSaveInfo? atlas = GetAtlasSaveInfo(atlasName);
        if (atlas is null)
            Log.Error("atlasInfoMap not have " + atlasName);
        return atlas;
    }

    private static void TakeAtlas(string name, GameAssetRequest request)
    {
        if ((request.asset as SceneObject)?.Get<AtlasSaveInfo>() is { } atlas)
        {
            atlas.CacheSprites();
            m_atlasSaveInfoMap[name] = atlas;
        }
        else
        {
            Debug.LogError("读取saveinfo为空：" + name);
            request.Unload();
        }
    }

    private static void ReadIconNames(string json)
    {
        if (json == "")
            return;
        try
        {
            using var icons = JsonDocument.Parse(json);
            foreach (JsonProperty icon in icons.RootElement.EnumerateObject())
                m_name2AtlasMap[icon.Name] = icon.Value.GetString() ?? "";
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException)
        {
            Debug.LogError($"{IconConfigPath} cannot be read: {fault.Message}");
        }
    }
}
