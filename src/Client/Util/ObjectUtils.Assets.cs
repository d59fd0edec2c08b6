using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Audio;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Text;

// Assets by path. Every load takes one reference of the path's shared request, and whoever gets the request in a callback gives it back.
// The forms that answer a stub have started, and do not call back when the load fails. Those that answer a routine start when it is run,
// and call back whatever the outcome. An empty path loads nothing, unless a form says otherwise.

/// <summary>What scripts do to objects: load them, copy them, set their widgets, and spread work over frames.</summary>
public static partial class ObjectUtils
{
    public static AssetLoadStub<SceneObject>? LoadGameAssetsTemplate(
        string? assetPath, Action<GameAssetRequest, SceneObject?>? onComplete, bool disposeActionClosure) =>
        Stub<SceneObject>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    /// <summary>The callback gets the template and a new top-level copy of it.</summary>
    public static AssetLoadStub<SceneObject>? LoadGameAssets(
        string? assetPath, Action<GameAssetRequest, SceneObject?, object?>? onComplete, bool disposeActionClosure) =>
        Stub<SceneObject>(assetPath, disposeActionClosure)?
            .SetComplete(onComplete, null).SetPostProcess(PostProcess_InstantiateSceneObject).StartLoad();

    /// <summary>The callback gets the template and the script adapter of a new copy; a copy without one stays in the scene.</summary>
    public static AssetLoadStub<SceneObject>? LoadGameAssetsForAdapter(
        string? assetPath, Action<GameAssetRequest, SceneObject?, object?>? onComplete, bool disposeActionClosure) =>
        Stub<SceneObject>(assetPath, disposeActionClosure)?
            .SetComplete(onComplete, null).SetPostProcess(PostProcess_InstantiateAndGetIlBehaviourAdapter).StartLoad();

    public static AssetLoadStub<TextFile>? LoadTemplate_TextAsset(
        string? assetPath, Action<GameAssetRequest, TextFile?>? onComplete, bool disposeActionClosure) =>
        Stub<TextFile>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static AssetLoadStub<SkeletonData>? LoadTemplate_Skeleton(
        string? assetPath, Action<GameAssetRequest, SkeletonData?>? onComplete, bool disposeActionClosure) =>
        Stub<SkeletonData>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static AssetLoadStub<Sprite>? LoadSpriteRes(
        string? assetPath, Action<GameAssetRequest, Sprite?>? onComplete, bool disposeActionClosure) =>
        Stub<Sprite>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static AssetLoadStub<Sprite>? LoadSpriteRes(
        string? assetPath, object? p1, object? p2, Action<GameAssetRequest, Sprite?, object?, object?>? onComplete,
        bool disposeActionClosure) => Stub<Sprite>(assetPath, disposeActionClosure)?.SetComplete(onComplete, p1, p2).StartLoad();

    public static AssetLoadStub<Texture>? LoadTextureRes(
        string? assetPath, Action<GameAssetRequest, Texture?>? onComplete, bool disposeActionClosure) =>
        Stub<Texture>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static AssetLoadStub<Texture>? LoadTextureRes(
        string? assetPath, object? p1, object? p2, Action<GameAssetRequest, Texture?, object?, object?>? onComplete,
        bool disposeActionClosure) => Stub<Texture>(assetPath, disposeActionClosure)?.SetComplete(onComplete, p1, p2).StartLoad();

    public static AssetLoadStub<Texture>? LoadTextureRes(
        string? assetPath, object? p1, object? p2, object? p3, Action<GameAssetRequest, Texture?, object?, object?, object?>? onComplete,
        bool disposeActionClosure) => Stub<Texture>(assetPath, disposeActionClosure)?.SetComplete(onComplete, p1, p2, p3).StartLoad();

    public static AssetLoadStub<SoundClip>? LoadAudioRes(
        string? assetPath, Action<GameAssetRequest, SoundClip?>? onComplete, bool disposeActionClosure) =>
        Stub<SoundClip>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static AssetLoadStub<Font>? LoadFontRes(
        string? assetPath, Action<GameAssetRequest, Font?>? onComplete, bool disposeActionClosure) =>
        Stub<Font>(assetPath, disposeActionClosure)?.SetComplete(onComplete).StartLoad();

    public static IEnumerator LoadFontRes(string? assetPath, Action<GameAssetRequest>? complete) => Fetch<Font>(assetPath, complete);

    public static IEnumerator LoadAudioClipRes(string? assetPath, Action<GameAssetRequest>? complete) =>
        Fetch<SoundClip>(assetPath, complete);

    public static IEnumerator LoadMaterialRes(string? assetPath, Action<GameAssetRequest>? complete) =>
        Fetch<Material>(assetPath, complete);

    /// <summary>Starts when the routine is run; the forms that answer a stub start by themselves.</summary>
    public static IEnumerator LoadTextureRes(string? assetPath, Action<GameAssetRequest>? complete) => Fetch<Texture>(assetPath, complete);

    public static IEnumerator LoadTextureRes(string? assetPath, object? p1, Action<GameAssetRequest, object?>? complete) =>
        Fetch<Texture>(assetPath, complete is null ? null : request => complete(request, p1));

    public static IEnumerator LoadTextureRes(
        string? assetPath, object? p1, object? p2, Action<GameAssetRequest, object?, object?>? complete) =>
        Fetch<Texture>(assetPath, complete is null ? null : request => complete(request, p1, p2));

    public static IEnumerator LoadTextureRes(
        string? assetPath, object? p1, object? p2, object? p3, Action<GameAssetRequest, object?, object?, object?>? complete) =>
        Fetch<Texture>(assetPath, complete is null ? null : request => complete(request, p1, p2, p3));

    /// <summary>The callback gets a new copy of the template. An empty path is a load that fails.</summary>
    public static IEnumerator LoadGameAssetsEnumerator(string? assetPath, Action<GameAssetRequest, SceneObject?>? onComplete) =>
        GameAssets.Fetch<SceneObject>(assetPath, request =>
        {
            SceneObject? instance = Instantiate(request.asset as SceneObject);
            onComplete?.Invoke(request, instance);
        });

    /// <summary>An empty path is a load that fails.</summary>
    public static IEnumerator LoadGameAssetsTemplateEnumerator(string? assetPath, Action<GameAssetRequest, SceneObject?>? onComplete) =>
        GameAssets.Fetch<SceneObject>(assetPath, onComplete is null ? null : request => onComplete(request, request.asset as SceneObject));

    /// <summary>Loads several textures of one bundle with a request of their own, which is not shared.</summary>
    public static IEnumerator LoadTextureResBatch(string? bundlePath, Action<GameAssetRequest>? complete, params string[] assetTypePaths)
    {
        if (string.IsNullOrEmpty(bundlePath))
            yield break;

        var request = new GameAssetRequest(true, typeof(Texture), bundlePath, assetTypePaths);
        yield return request;
        complete?.Invoke(request);
    }

    /// <summary>Fetches a whole file by its retriever address; a scene change ends that without a callback.</summary>
    public static void LoadStreamingAssetsByPath(string assetPath, Action<bool, string?, byte[]?> onComplete) =>
        RoutineProxy.Start(FileRetrieverFactory.LoadInRoutine(assetPath, onComplete));

    public static Font? LoadFontByResources(string assetPath) => BuiltIn.Load<Font>(assetPath);

    /// <summary>The path without its second-last segment, where it has at least three.</summary>
    public static string? ParsePath(string? path) =>
        path?.Split('/') is [_, .., _, _] segments ? string.Join('/', [.. segments[..^2], segments[^1]]) : path;

    public static void DisposeGameAsset(GameAssetRequest? assetRequest) => assetRequest?.Unload();

    public static void DisposeSpineAssets(GameAssetRequest? assetRequest, SceneObject? skeletonObj) =>
        DisposeSpineAssets(assetRequest, skeletonObj?.Get<SkeletonGraphic>());

    /// <summary>When that was the last reference, the graphic lets go of its material and data too.</summary>
    public static void DisposeSpineAssets(GameAssetRequest? assetRequest, SkeletonGraphic? skeletonGraphic)
    {
        assetRequest?.Unload();
        if (assetRequest is not { ReferencedCount: <= 0 } || skeletonGraphic == null)
            return;

        skeletonGraphic.Material = null;
        skeletonGraphic.Data = null;
    }

    public static void DisposeGameAssetAndObj(GameAssetRequest? assetRequest, SceneObject? obj)
    {
        EngineObject.Destroy(obj);
        assetRequest?.Unload();
    }

    public static void DisposeGameAssetAndBehaviour(GameAssetRequest? assetRequest, Component? obj) =>
        DisposeGameAssetAndObj(assetRequest, obj != null ? obj.Owner : null);

    /// <summary>Collects the assets that nobody refers to after that many seconds; for a negative number at once.</summary>
    public static void UnloadUnusedAssets(float delayTimes) => RoutineProxy.Start(UnloadResourcesByTime(delayTimes));

    private static IEnumerator UnloadResourcesByTime(float t)
    {
        if (t >= 0)
            yield return Yielders.GetWaitForSeconds(t);
        AssetStore.UnloadUnused();
    }

    private static void PostProcess_InstantiateSceneObject(
        GameAssetRequest request, SceneObject? template, AssetLoadStub<SceneObject> stub) => stub.SetP1(Instantiate(template));

    private static void PostProcess_InstantiateAndGetIlBehaviourAdapter(
        GameAssetRequest request, SceneObject? template, AssetLoadStub<SceneObject> stub)
    {
        IlBehaviourAdapter? adapter = Instantiate(template)?.Get<IlBehaviourAdapter>();
        adapter?.Init();
        stub.SetP1(adapter);
    }

    private static SceneObject? Instantiate(SceneObject? template) => template != null ? EngineObject.Copy(template) : null;

    private static AssetLoadStub<T>? Stub<T>(string? assetPath, bool disposeActionClosure) where T : EngineObject =>
        string.IsNullOrEmpty(assetPath) ? null : AssetLoadStub<T>.Get(assetPath, disposeActionClosure);

    private static IEnumerator Fetch<T>(string? assetPath, Action<GameAssetRequest>? complete) where T : EngineObject =>
        string.IsNullOrEmpty(assetPath) ? Array.Empty<object>().GetEnumerator() : GameAssets.Fetch<T>(assetPath, complete);
}
