using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Loads a sprite or a texture by asset path into an image, and holds it until the next load or its own destruction.
/// A newer load ends the older one. A missing asset leaves the image as it is.
/// </summary>
public sealed class GraphicSetter : Component
{
    // What SetDefault loads into.
    public GraphicSetterType graphicSetterType;
    public Image? imageSetterSource;
    public RawImage? rawImageSetterSource;
    public ORawImage? oRawImageSetterSource;
    public AlphaCombinedImage? alphaCombinedImageSetterSource;

    private GameAssetRequest? currentGameAssetRequest;
    private RoutineHandle? currentLoadCortinue;
    private Action? loadCompleteAction;

    /// <summary>Whether the image still shows what it showed before.</summary>
    public bool IsLoading => currentLoadCortinue is { IsDone: false };

    /// <summary>What the image will show; null when nothing loads.</summary>
    public string? LoadingPath => IsLoading ? currentGameAssetRequest?.path : null;

    private RawImage? DefaultRawImage =>
        rawImageSetterSource != null ? rawImageSetterSource
        : oRawImageSetterSource != null ? oRawImageSetterSource
        : alphaCombinedImageSetterSource;

    public override void Destroying()
    {
        UnLoad();
        loadCompleteAction = null;
    }

    public override void Discarded() => Destroying();

    /// <inheritdoc cref="SetImage"/>
    public static void SetImageBySetter(string? path, Image? image, bool isNativeSize = false, Action? onComplete = null) =>
        SetterFor(path, image)?.SetImage(path, image, isNativeSize, onComplete);

    /// <inheritdoc cref="SetTexture(string, RawImage, bool, Action)"/>
    public static void SetTextureBySetter(string? path, RawImage? rawImage, bool isNativeSize = false, Action? onComplete = null) =>
        SetterFor(path, rawImage)?.SetTexture(path, rawImage, isNativeSize, onComplete);

    /// <inheritdoc cref="SetTexture(string, ORawImage, bool, Action)"/>
    public static void SetTextureBySetter(string? path, ORawImage? oRawImage, bool isNativeSize = false, Action? onComplete = null) =>
        SetterFor(path, oRawImage)?.SetTexture(path, oRawImage, isNativeSize, onComplete);

    /// <inheritdoc cref="SetTexture(string, AlphaCombinedImage, bool, Action)"/>
    public static void SetTextureBySetter(string? path, AlphaCombinedImage? image, bool isNativeSize = false, Action? onComplete = null) =>
        SetterFor(path, image)?.SetTexture(path, image, isNativeSize, onComplete);

    public static void UnLoadSetter(SceneObject? sceneObject) => sceneObject?.Get<GraphicSetter>()?.UnLoad();

    /// <summary>Calls back only when the sprite was set.</summary>
    public void SetImage(string? path, Image? image, bool isNativeSize = false, Action? onComplete = null) =>
        Load<Sprite>(path, image, onComplete, asset =>
        {
            if (!UISpriteHelper.Show(image, asset, isNativeSize))
                return false;
            UISpriteHelper.ActiveCircleImage(image!);
            return true;
        });

    /// <summary>Calls back only when the texture was set.</summary>
    public void SetTexture(string? path, RawImage? target, bool isNativeSize = false, Action? onComplete = null) =>
        Load<Texture>(path, target, onComplete, asset => Show(target, asset, isNativeSize));

    /// <summary>Calls back also when nothing was set.</summary>
    public void SetTexture(string? path, ORawImage? target, bool isNativeSize = false, Action? onComplete = null) =>
        LoadAndAlwaysComplete(path, target, isNativeSize, onComplete);

    /// <summary>Makes the image white, and calls back also when nothing was set.</summary>
    public void SetTexture(string? path, AlphaCombinedImage? target, bool isNativeSize = false, Action? onComplete = null) =>
        Load<Texture>(path, target, onComplete, asset =>
        {
            if (Show(target, asset, isNativeSize))
                target!.Color = Color.White;
            return true;
        });

    /// <summary>Loads into the template's target, and calls whatever callback the last load was given.</summary>
    public void SetDefault(string? path, bool isNativeSize = false)
    {
        if (path is null)
            return;
        UnLoad();
        if (graphicSetterType is GraphicSetterType.OImage or GraphicSetterType.Image)
            SetImage(path, imageSetterSource, isNativeSize, loadCompleteAction);
        else if (graphicSetterType is not GraphicSetterType.None)
            LoadAndAlwaysComplete(path, DefaultRawImage, isNativeSize, loadCompleteAction);
    }

    /// <summary>Ends the load and gives its asset back.</summary>
    public void UnLoad()
    {
        RoutineProxy.Stop(currentLoadCortinue);
        currentGameAssetRequest?.Unload();
        currentLoadCortinue = null;
        currentGameAssetRequest = null;
    }

    private static GraphicSetter? SetterFor(string? path, Graphic? target) =>
        path is not null && target != null ? target.GetOrAdd<GraphicSetter>() : null;

    private static bool Show(RawImage? target, EngineObject? asset, bool isNativeSize)
    {
        if (target == null || asset == null)
            return false;
        target.IsEnabled = true;
        target.Texture = asset as Texture;
        if (isNativeSize)
            target.SetNativeSize();
        return true;
    }

    private void LoadAndAlwaysComplete(string? path, RawImage? target, bool isNativeSize, Action? onComplete) =>
        Load<Texture>(path, target, onComplete, asset =>
        {
            Show(target, asset, isNativeSize);
            return true;
        });

    /// <param name="show">Gets the asset or null, and answers whether the callback is due.</param>
    private void Load<T>(string? path, Graphic? target, Action? onComplete, Func<EngineObject?, bool> show) where T : EngineObject
    {
        if (path is null || target == null)
            return;
        UnLoad();
        loadCompleteAction = onComplete;
        if (path == "")
            return;

        // Windows outlive scene changes, so their loads must too. One that ends inside the call may have begun the next already.
        currentGameAssetRequest = GameAssets.LoadAsync<T>(path);
        RoutineHandle? started = RoutineProxy.StartWithoutStop(Finish(currentGameAssetRequest, show));
        currentLoadCortinue ??= started;
    }

    private IEnumerator Finish(GameAssetRequest request, Func<EngineObject?, bool> show)
    {
        yield return request;
        if (show(request.asset))
            loadCompleteAction?.Invoke();
    }
}
