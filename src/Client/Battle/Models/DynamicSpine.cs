using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>Makes an animated model of a material and a skeleton that it loads by path. The caller runs its routines.</summary>
public sealed class DynamicSpine : Component
{
    private readonly List<GameAssetRequest> _loadedAssetList = [];
    private DynamicSpineConfig? _spineConfig;

    public static DynamicSpine CreateWithParent(Transform parent)
    {
        var owner = new SceneObject(nameof(DynamicSpine)) { Layer = parent.Owner.Layer };
        owner.Transform.SetParent(parent, keepWorld: false);
        return owner.Add<DynamicSpine>();
    }

    public static IEnumerator PlayWithParent(Transform parent, DynamicSpineConfig spineCfg, bool isDestroyOnFinish)
    {
        yield return CreateWithParent(parent).Play(spineCfg, isDestroyOnFinish);
    }

    public static IEnumerator Play(SceneObject go, DynamicSpineConfig spineCfg, bool isDestroyOnFinish)
    {
        var spine = go.GetOrAdd<DynamicSpine>();
        spine.ResetLastSpineOnDifferent(spineCfg);
        yield return spine.Play(spineCfg, isDestroyOnFinish);
    }

    public static IEnumerator PlayCommonRewardSpine(SceneObject go, string spineName) =>
        Play(go, DynamicSpineConfig.CreateByName(spineName), isDestroyOnFinish: false);

    public override void Created()
    {
        if (_spineConfig is null)
            ClearGraphic();
    }

    public override void Destroying()
    {
        _loadedAssetList.ForEach(request => request.Unload());
        _loadedAssetList.Clear();
    }

    public override void Discarded() => Destroying();

    public void ResetLastSpineOnDifferent(DynamicSpineConfig curCfg)
    {
        if (_spineConfig is not null && _spineConfig.skelDataPath != curCfg.skelDataPath)
            ClearGraphic();
    }

    /// <summary>Ends when the model has begun to play. One that is overtaken by a later play while it loads shows nothing.</summary>
    /// <param name="isDestroyOnFinish">Removes the object when the last animation has played once.</param>
    public IEnumerator Play(DynamicSpineConfig spineCfg, bool isDestroyOnFinish)
    {
        _spineConfig = spineCfg;
        GameAssetRequest material = LoadSpineAsset<Material>(spineCfg.materialPath);
        GameAssetRequest skeleton = LoadSpineAsset<SkeletonData>(spineCfg.skelDataPath);

        // The requests go with this object, and one that was let go must not be waited for.
        while (this != null && (material.MoveNext() || skeleton.MoveNext()))
            yield return null;
        yield return Yielders.EndOfFrame;
        if (this != null && _spineConfig == spineCfg && material.asset is Material look && skeleton.asset is SkeletonData data)
            Show(spineCfg, look, data, isDestroyOnFinish);
    }

    private void Show(DynamicSpineConfig config, Material material, SkeletonData data, bool isDestroyOnFinish)
    {
        Owner.Active = true;
        var graphic = this.GetOrAdd<SkeletonGraphic>();
        graphic.Data = data;
        graphic.Material = material;
        graphic.IsEnabled = true;
        graphic.StartLoops = config.isStartLoop;
        graphic.StartAnimation = config.startAnimationName;
        graphic.Initialize(overwrite: true);

        SkeletonPlayer player = graphic.Player!;
        player.Event += config.OnAnimationEvent;
        config.OnPlay();
        TrackEntry? last = player.Current(0);
        foreach (SpineAnimationNode node in config.followUpClipList)
            last = player.Queue(0, node.name, node.isLoop);
        if (isDestroyOnFinish && last is null or { IsDone: true })
            Destroy(Owner);
        else if (isDestroyOnFinish)
            last!.Completed += _ => Destroy(Owner);
    }

    private GameAssetRequest LoadSpineAsset<T>(string path) where T : EngineObject
    {
        if (TryGetAssetFromLoaded(path) is { } known)
            return known;

        _loadedAssetList.Add(GameAssets.LoadAsync<T>(path));
        return _loadedAssetList[^1];
    }

    /// <summary>A request that has failed is not used again, so a second play tries anew.</summary>
    private GameAssetRequest? TryGetAssetFromLoaded(string path) =>
        _loadedAssetList.Find(loaded => loaded.path == path && loaded.asset != null);

    private void ClearGraphic()
    {
        if (this.Get<SkeletonGraphic>() is not { } graphic)
            return;

        graphic.Material = null;
        graphic.Data = null;
        graphic.IsEnabled = false;
    }
}
