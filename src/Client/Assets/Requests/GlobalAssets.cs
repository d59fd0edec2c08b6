/*
 * Loads the templates, materials and sprites that many screens share and keeps them in public
 * fields. The routines go through GameAssets.Fetch and leave the request unreleased, while
 * LoadScreenAssets goes through the counted GameAssets.Load. PreLoadAssets comes first, since it
 * loads the bundle manifest; LoadPreBundles then adds materials and battle effects and marks the
 * preload as done. A field is null until its load has run, so readers have to allow for that.
 */
using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// The assets that the whole client keeps at hand; what is loaded here stays for good. <see cref="Global.assets"/> is the one.
/// </summary>
public sealed class GlobalAssets
{
    internal const string HeadsPath = "Preload/Emblems/Heads";
    internal const string UnionFlagsPath = "Preload/Emblems/UnionFlags";

    // Filled by the preloads; null for what has failed.
    public SceneObject? globalCanvasTemplate;
    public SceneObject? heroEffectsUpAssetTemplate;
    public SceneObject? heroEffectsDownAssetTemplate;
    public SceneObject? bundleSkillBaoQiAssetTemplate;
    public Bundle? bundleBuffAssetBundle;
    public Material? uiGreyMat;
    public Material? uiGreyWithAlphaMat;

    // Filled by scripts.
    public CurveRecord? curves;
    public OImageAlphaSpriteHolder? alphaSpriteHolder;
    public SceneObject? mainChangePanelEffectTemplate;
    public SceneObject? uiMainTemplate;
    public SceneObject? uiMenuTemplate;
    public SceneObject? loadingTemplate;
    public SceneObject? alertDialogTemplate;
    public SceneObject? tipInexactTemplate;
    public SceneObject? blackMask;
    public Sprite?[]? heads;
    public Sprite?[]? unionFlags;
    public Sprite?[] puzzleSprites = new Sprite?[9];
    public SpriteCache? rewardAssets;
    public Material? headMat;
    public TextFile? emojiText;
    public Material? emojiMat;

    private readonly Dictionary<string, SceneObject?> _loadedTemplateDic = [];
    /// <summary>
    /// Set at the end of LoadPreBundles, not by PreLoadAssets, which therefore does its work on
    /// each call until then.
    /// </summary>
    private bool _isPreloaded;
    private string[]? _preloadABList;
    private Transform? _container;

    /// <summary>
    /// Built at the first read and then kept, so Global.platform has to be final by that time. The
    /// platform's name is lowered to match the other bundle names: a value named Android would give
    /// "platform/android".
    /// </summary>
    public string[] PreloadAssetBundleList => _preloadABList ??=
    [
        "preload/fonts", "preload/font01", "preload/font02", "preload/font03", "preload/font04",
        "platform/" + Global.platform.ToString().ToLowerInvariant(), GameAssets.COMMON_AB_NAME,
    ];

    /// <summary>The parent of the copies made here; it survives scene loads.</summary>
    public Transform container
    {
        get
        {
            if (_container == null)
            {
                _container = new SceneObject(nameof(GlobalAssets)).Transform;
                _container.Owner.KeepAcrossScenes();
            }

            return _container!;
        }
    }

    /// <summary>What start-up needs before the first window: the manifest, the canvas and the top tip.</summary>
    public IEnumerator PreLoadAssets()
    {
        if (_isPreloaded)
            yield break;

        yield return AssetBundleManager.loader.LoadManifest();
        // The false hands over the template itself, not a copy under the container. The yield lets
        // TopTip start only after the field is set, or left null by a failed load.
        yield return LoadAssetToSceneObject("Preload/Common/GlobalCanvas", template => globalCanvasTemplate = template, false);
        yield return TopTip.Initialize();
    }

    /// <summary>What popups, greyed images and portraits count on, loaded inside the call. It comes after the preload.</summary>
    [ForScripts]
    public void LoadScreenAssets()
    {
        // A missing asset or component leaves null instead of throwing. Running this method again
        // returns the same assets and raises their user counts in GameAssets; nothing here lowers
        // them, which is what keeps the assets loaded.
        curves = GameAssets.Load<SceneObject>("Preload/Common/Curves")?.Get<CurveRecord>();
        blackMask = GameAssets.Load<SceneObject>("Preload/Common/BlackMask");
        // LoadPreBundles writes this field and the next one too. The later of the two decides, and
        // a failed load puts null over a good value.
        uiGreyMat = GameAssets.Load<Material>("Preload/Common/UIGrey");
        uiGreyWithAlphaMat = GameAssets.Load<Material>("Preload/Common/UIGreyWithAlpha");

        // One load serves both fields below, as the component carries the sprites together with
        // their material.
        AtlasSaveInfo? builtInHeads = GameAssets.Load<SceneObject>(HeadsPath)?.Get<AtlasSaveInfo>();
        heads = builtInHeads?.m_sprites;
        headMat = builtInHeads?.m_mat;
        unionFlags = GameAssets.Load<SceneObject>(UnionFlagsPath)?.Get<AtlasSaveInfo>()?.m_sprites;
    }

    /// <summary>The grey materials and the effects of every battle.</summary>
    [ForScripts]
    public IEnumerator LoadPreBundles()
    {
        yield return LoadAsset<Material>("Preload/Common/UIGrey", asset => uiGreyMat = asset as Material, false);
        yield return LoadAsset<Material>("Preload/Common/UIGreyWithAlpha", asset => uiGreyWithAlphaMat = asset as Material, false);

        yield return LoadIfListed("artres/bufficon", icons => bundleBuffAssetBundle = icons);
        // The same name is the last part of the bundle's name and the name of the asset inside it,
        // so the two have to change together.
        yield return LoadIfListed(
            $"common/{FBattleEventSpineParticle.SharedFlare}",
            skill => bundleSkillBaoQiAssetTemplate = skill.Load<SceneObject>(FBattleEventSpineParticle.SharedFlare));
        // Both effects come from one bundle, so one load is enough. Mind the order: number 0 is
        // the down effect and number 1 the up effect.
        yield return LoadIfListed("effects/enterstage", effects =>
        {
            heroEffectsDownAssetTemplate = effects.Load<SceneObject>("EnterEffect_0");
            heroEffectsUpAssetTemplate = effects.Load<SceneObject>("EnterEffect_1");
        });
        // Reached even when bundles are unlisted or fail to load, because LoadIfListed simply ends
        // then. From here on PreLoadAssets returns at once.
        _isPreloaded = true;
    }

    [ForScripts]
    public IEnumerator LoadAssets()
    {
        yield break;
    }

    /// <summary>
    /// The material with alpha goes only to an OImage that supports the split and has a separate
    /// alpha or an atlas tag. With support, no SeparateAlpha and the tag "icons" it gets
    /// uiGreyWithAlphaMat; with an empty tag too, uiGreyMat. A plain Image or null also gets
    /// uiGreyMat.
    /// </summary>
    public Material? GetImageGreyMaterial(Image? image) =>
        image is OImage own && own.IsAlphaSplitSupported() && (own.SeparateAlpha != null || !string.IsNullOrEmpty(own.AtlasTag))
            ? uiGreyWithAlphaMat
            : uiGreyMat;

    public void Unload()
    {
        foreach (string path in _loadedTemplateDic.Keys)
            GameAssets.Unload(path);
        _loadedTemplateDic.Clear();
    }

    /// <summary>Content without battles has none of their bundles, and that is no error.</summary>
    private static IEnumerator LoadIfListed(string bundleName, Action<Bundle> loaded)
    {
        // Ends without calling back, so the field that the caller would fill keeps its earlier
        // value. The same holds below when the load brings no bundle.
        if (!AssetBundleManager.loader.IsListed(bundleName))
            yield break;

        AssetBundleOperation load = AssetBundleManager.Load(bundleName);
        yield return load;
        if (load.assetBundle is { } bundle)
            loaded(bundle);
    }

    private SceneObject? LoadTemplate(string path) =>
        _loadedTemplateDic.TryGetValue(path, out SceneObject? kept) ? kept : _loadedTemplateDic[path] = GameAssets.Load<SceneObject>(path);

    private IEnumerator LoadAssetToSceneObject(string assetPath, Action<SceneObject?> OnFinish, bool isNeedInst) =>
        LoadAsset<SceneObject>(assetPath, asset => OnFinish(asset as SceneObject), isNeedInst);

    /// <summary>
    /// Copies only a SceneObject, and only when asked; otherwise the asset itself is passed on,
    /// null after a failure. Fetch leaves the release to this callback, which does not release, so
    /// the sweep in GameAssets passes the request over and the asset stays.
    /// </summary>
    private IEnumerator LoadAsset<T>(string assetPath, Action<EngineObject?> OnFinish, bool isNeedInst) where T : EngineObject =>
        GameAssets.Fetch<T>(assetPath, request =>
            OnFinish(isNeedInst && request.asset is SceneObject template ? EngineObject.Copy(template, container) : request.asset));
}
