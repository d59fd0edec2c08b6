/*
 * Replaces the standing model by another, either with a stage entrance (SetupRole) or without one
 * (SetUpRoleNotEffects and its async form). Both ways end in CreateWarrior, which fades out the
 * old model, removes it, loads the new one, places it and starts its animation. Loads can overlap,
 * so lastModelRequest says which of them is current, and a load that finds another request there
 * gives up. lastModelId and shownModelId let a repeated request for the same model without an
 * entrance be answered without a reload.
 */
using System.Collections;
using System.Numerics;
using Engine.Routines;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Tweening;
using glib;
using Pbdef;

// Loading a model in place of the last one. A load that fails leaves no model, and does not report completion.
public partial class RoleWarrior
{
    private const float FadeOutSeconds = 0.13f, FadeInSeconds = 0.25f;
    private const float SecondsBeforeBlood = 1;
    private const uint SecondStageStars = 6, ThirdStageStars = 10;

    /// <summary>
    /// Holds the entrance routine, while cortinue holds a load without an entrance; StopAllCortinue
    /// stops just the latter.
    /// </summary>
    private RoutineHandle? createRoleCortinue;
    private RoutineHandle? cortinue;
    private GameAssetRequest? lastModelRequest;
    private float currentScaleFactor;

    /// <summary>The model that <see cref="cortinue"/> was last started for; 0 for none. The end of the scene may have stopped it.</summary>
    private uint lastModelId;

    /// <summary>The model that stands there; 0 for none, and for one that fades out.</summary>
    private uint shownModelId;

    /// <summary>Whether the bars are still wanted when the entrance is over.</summary>
    private protected virtual bool ShowsBlood => true;

    /// <summary>A hero with fewer models than stages keeps its last one.</summary>
    public static uint GetModelResByStar(HERONEW_CONF heroConf, uint star) =>
        GetModel(heroConf, star >= ThirdStageStars ? 3 : star >= SecondStageStars ? 2 : 1);

    /// <summary>Enters the stage, with the effects that go with that.</summary>
    public void SetupRole(
        HERONEW_CONF? heroConf, bool isFlip, float scaleFactor, uint star, string? initAniName,
        bool showBlood = false, float timeScale = 1, bool playAddtionEffect = false, Action? complete = null)
    {
        if (heroConf == null)
            return;
        isPlayAdditionEffect = playAddtionEffect;
        if (TakeHero(heroConf, star) is { } model)
            SetupRoleMesh(model, isFlip, scaleFactor, initAniName, showBlood, timeScale, complete);
    }

    /// <summary>Shows a model without an entrance. The one that was last shown this way is left as it is.</summary>
    public void SetUpRoleNotEffects(
        uint modelRes, float scaleFactor, string? aniName, bool isFilp,
        Action? complete = null, float timeScale = 1, bool playAddtionEffect = false)
    {
        if (modelRes == lastModelId && (modelRes == shownModelId || cortinue is { IsDone: false }))
        {
            // Runs at once, even while that model is still loading. The scale, flip, animation and
            // speed of this call are not applied.
            complete?.Invoke();
            return;
        }

        StopAllCortinue();
        lastModelId = modelRes;
        isPlayAdditionEffect = playAddtionEffect;
        CurrentTimeScale = timeScale;
        cortinue = RoutineProxy.Start(CreateWarrior(modelRes, isFilp, scaleFactor, aniName, complete));
    }

    public void SetUpRoleNotEffects(
        HERONEW_CONF? heroConf, bool isFlip, float scaleFactor, uint star, string? initAniName,
        Action? complete = null, float timeScale = 1, bool playAddtionEffect = false, bool playActionSound = false)
    {
        if (TakeHero(heroConf, star) is not { } model)
            return;
        isPlayActionSound = playActionSound;
        SetUpRoleNotEffects(model, scaleFactor, initAniName, isFlip, complete, timeScale, playAddtionEffect);
    }

    /// <summary>A routine for the caller to run, which loads in any case.</summary>
    public IEnumerator SetUpRoleNotEffectsAsync(
        HERONEW_CONF? heroConf, bool isFlip, float scaleFactor, uint star, string? initAniName,
        Action? complete = null, float timeScale = 1, bool playAddtionEffect = false, bool playActionSound = false)
    {
        if (TakeHero(heroConf, star) is not { } model)
            yield break;

        StopAllCortinue();
        // With the id forgotten, a later SetUpRoleNotEffects does not take its model for one that
        // it has already asked for.
        lastModelId = 0;
        isPlayAdditionEffect = playAddtionEffect;
        isPlayActionSound = playActionSound;
        CurrentTimeScale = timeScale;
        // The caller's routine runs this load and cortinue does not hold it, so StopAllCortinue
        // cannot stop it. Once its request is out, it ends by itself when lastModelRequest
        // changes.
        yield return CreateWarrior(model, isFlip, scaleFactor, initAniName, complete);
    }

    /// <summary>Stops a load that has no entrance.</summary>
    public void StopAllCortinue()
    {
        RoutineProxy.Stop(cortinue);
        cortinue = null;
    }

    public void UnloadLastHero()
    {
        // RemoveModel also empties lastModelRequest, which makes a load that is still waiting for
        // its asset give up.
        lastModelId = 0;
        RemoveModel();
    }

    internal void SetupRoleMesh(
        uint roleId, bool isFlip, float scaleFactor, string? initAniName, bool showBlood, float timeScale, Action? complete)
    {
        lastModelId = 0;
        currentScaleFactor = scaleFactor;
        CurrentTimeScale = timeScale;
        RoutineProxy.Stop(createRoleCortinue);
        // CreateWarrior is an iterator, so nothing of it runs here; the old model stays until
        // CreateStageEffect yields it.
        createRoleCortinue =
            RoutineProxy.Start(CreateStageEffect(CreateWarrior(roleId, isFlip, scaleFactor, initAniName, complete), showBlood));
    }

    /// <summary>
    /// With two models, stage 3 gives Math.Min(3, 2) - 1 = 1, the last one. An empty list would
    /// give index -1, so TakeHero checks the count before it asks.
    /// </summary>
    private static uint GetModel(HERONEW_CONF heroConf, int stage) => heroConf.ModelRes[Math.Min(stage, heroConf.ModelRes.Count) - 1];

    private uint? TakeHero(HERONEW_CONF? heroConf, uint star)
    {
        if (heroConf == null)
            return null;
        HeroConfig = heroConf;
        HeroHid = heroConf.Id;
        HeroStar = star;
        return heroConf.ModelRes.Count > 0 ? GetModelResByStar(heroConf, star) : null;
    }

    private IEnumerator CreateStageEffect(IEnumerator loadModel, bool showBlood)
    {
        OnShowStageEffect();
        EventCenter.Invoke(BattleEvents.Entered, this);
        if (showBlood)
        {
            yield return Yielders.GetWaitForSeconds(BattleDataSystemUtils.CreateStageEffectSecondWaitTime);

            // Whoever has asked for another model meanwhile is told when that is shown, however long it loads.
            while (cortinue is { IsDone: false })
                yield return cortinue;
        }

        // A request made during the wait has set this id, but the load below replaces that model.
        lastModelId = 0;
        yield return loadModel;
        if (!showBlood)
            yield break;

        yield return Yielders.GetWaitForSeconds(SecondsBeforeBlood);
        // ShowsBlood is read after the wait, so an override can still answer no for what happened
        // during the entrance.
        SetContainerUIActive(ShowsBlood);
    }

    private IEnumerator CreateWarrior(uint roleId, bool isFlip, float scaleFactor, string? initAniName, Action? complete)
    {
        if (SkeletonGraphic is { } leaving)
        {
            // Cleared before the fade, so that asking for this model again while it fades starts a
            // new load instead of counting it as shown.
            shownModelId = 0;
            // A fade-in that is still running would work against the fade-out on the same alpha.
            Tween.KillAllOn(leaving);
            yield return leaving.TweenAlpha(0, FadeOutSeconds);
        }
        RemoveModel();

        GameAssetRequest request = GameAssets.LoadAsync<SceneObject>(StringUtils.Format(BattleDataSystemUtils.HeroModelPath, roleId));
        lastModelRequest = request;

        // Meanwhile the model may be unloaded, or another one asked for. A request that was let go must not be waited for.
        while (lastModelRequest == request && request.MoveNext())
            yield return null;
        // Leaves without cleaning up, because the fields now belong to another load or to a model
        // that already stands, and UnloadLastHero would tear that down.
        if (lastModelRequest != request || RoleObj != null)
            yield break;
        if (this == null || request.asset is not SceneObject template || !PlaceModel(template, roleId, scaleFactor))
        {
            // PlaceModel may have failed after it created RoleObj, so the half-placed model is
            // removed along with the request.
            UnloadLastHero();
            yield break;
        }

        shownModelId = roleId;
        StartModel(skeletonGraphic!, isFlip, initAniName);
        OnSkeletonLoadComplete();
        complete?.Invoke();
    }

    /// <summary>
    /// On false RoleObj may already be set, and the caller has to unload it.
    /// </summary>
    private bool PlaceModel(SceneObject template, uint roleId, float scaleFactor)
    {
        RoleObj = Copy(template, _containerRoles != null ? _containerRoles : Transform);
        RoleObj.Transform.LocalPosition = Vector3.Zero;
        SetRoleScale(scaleFactor);
        warriorSound = RoleObj.Get<RoleWarriorSound>();
        PreloadWarriorSounds();
        if (RoleObj.Transform.FindChild("animation") is not { } animation)
            return false;

        skeletonGraphic = animation.Get<SkeletonGraphic>();
        if (skeletonGraphic == null)
            Log.Error(roleId);
        return skeletonGraphic != null;
    }

    private void StartModel(SkeletonGraphic graphic, bool isFlip, string? initAniName)
    {
        ProcessClickEvent();
        FindPoints(graphic.Transform, isFlip);
        // An animation that the model lacks gives way to idle. One such as "appear" plays once,
        // and when it completes with no other waiting, OnAnimationComplete leads back to a looping
        // idle.
        graphic.StartAnimation = graphic.Data?.FindAnimation(initAniName) != null ? initAniName : RoleActionAniNames.IDLE;
        graphic.StartLoops = graphic.StartAnimation == RoleActionAniNames.IDLE;
        graphic.FlipX = isFlip;
        // The start values and the flip are set before this call so that it builds with them. The
        // handlers are added after it, to the player that it leaves in place.
        graphic.Initialize(overwrite: true);
        graphic.Player?.Completed += OnAnimationComplete;
        graphic.Player?.Event += OnAnimationEvent;
        InitMaterial = graphic.Material;
        // Goes through SetTimeScale so that a model frozen during the load stays at speed 0.
        SetTimeScale(CurrentTimeScale);
        // The start animation does not pass through SetCurrentPlayingAni, so its effects are asked
        // for here.
        PlayWarriorAdditionSpine(graphic.StartAnimation);

        graphic.Color = graphic.Color.WithAlpha(0);
        graphic.TweenAlpha(1, FadeInSeconds);
    }

    /// <summary>
    /// A point that the model lacks leaves null in its slot. For a flipped model with Behind at x
    /// -50 and Front at x 40, Behind ends at 40 and Front at -50; if either is missing, neither
    /// moves.
    /// </summary>
    private void FindPoints(Transform model, bool isFlip)
    {
        for (int index = 0; index < pointObjs.Length; index++)
        {
            Transform? point = model.FindChild(BattleDataSystemUtils.pointMessages[index]);
            (point as RectTransform)?.SizeDelta = Vector2.Zero;
            pointObjs[index] = point?.Owner;
        }

        // A flip mirrors the mesh alone.
        if (isFlip && pointObjs[RolePoints.Behind]?.Transform is { } behind && pointObjs[RolePoints.Front]?.Transform is { } front)
            (behind.LocalPosition, front.LocalPosition) = (front.LocalPosition, behind.LocalPosition);
    }

    private void RemoveModel()
    {
        // The effects hang under RoleObj but hold requests of their own, which destroying RoleObj
        // alone would not release.
        UnloadIdleEffect();
        Destroy(RoleObj);
        ObjectUtils.DisposeSpineAssets(lastModelRequest, skeletonGraphic);
        Array.Clear(pointObjs);
        shownModelId = 0;
        lastModelRequest = null;
        skeletonGraphic = null;
        RoleObj = null;
    }
}
