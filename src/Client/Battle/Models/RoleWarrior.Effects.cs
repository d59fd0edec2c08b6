/*
 * Shows the one-shot effects of an entrance and keeps up to two attached effects, upper and lower,
 * in step with the playing animation. Whenever an animation starts, PlayWarriorAdditionSpine swaps
 * the attached pair through Replace, which checks that an effect exists, loads it and has Attach
 * place it under RoleObj. Each AttachedEffect owns its load, request and object, so it must be
 * removed before it loads again. HeroHid, CurrentTimeScale and currentScaleFactor come from the
 * setup of the model and must be set first.
 */
using System.Collections;
using System.Numerics;
using Engine.Routines;
using Engine.Scene;
using Engine.Skeletons;

// The effects of an entrance, and those that some heroes have above and below certain of their animations.
public partial class RoleWarrior
{
    private const string EntranceAnimation = "zhandouchuchang";
    private const int UpperEffect = 1, LowerEffect = 2;

    // The effects of two heroes are drawn facing left, and a third hero borrows the upper ones of the second.
    private const uint FirstMirroredHero = 20000000, SecondMirroredHero = 20000001, BorrowingHero = 20000002;

    private readonly AttachedEffect _upperEffect = new(), _lowerEffect = new();
    private bool isPlayAdditionEffect;

    public void OnShowStageEffect()
    {
        OnEnterStageLoadCompleteUp();
        OnEnterStageLoadCompleteDown();
    }

    /// <summary>
    /// Reads currentScaleFactor, which SetupRoleMesh therefore sets before it starts the entrance
    /// routine.
    /// </summary>
    public void OnEnterStageLoadCompleteUp() => PlayEntrance(
        Global.assets.heroEffectsUpAssetTemplate, containerEffectUp, BattleDataSystemUtils.GetScaleFactorBySmallScale(currentScaleFactor));

    public void OnEnterStageLoadCompleteDown() => PlayEntrance(Global.assets.heroEffectsDownAssetTemplate, containerEffectDown, 1);

    /// <summary>Replaces the attached effects by those of that animation. Without an upper one, the lower one stays.</summary>
    public void PlayWarriorAdditionSpine(string? additionName)
    {
        if (!isPlayAdditionEffect || HeroHid == 0 || string.IsNullOrEmpty(additionName))
            return;
        // For hero 20000002 and "attack" the upper effect is looked up under 20000001 with layer
        // 1, the lower one under 20000002 with layer 2.
        if (Replace(_upperEffect, HeroHid == BorrowingHero ? SecondMirroredHero : HeroHid, additionName, UpperEffect))
            Replace(_lowerEffect, HeroHid, additionName, LowerEffect);
    }

    public void UnloadIdleEffect()
    {
        _upperEffect.Remove();
        _lowerEffect.Remove();
    }

    /// <summary>An effect that is loaded shows in the frame of its cause. For any other, answers the routine that loads it.</summary>
    private protected static IEnumerator? CopyEffect(string path, Action<GameAssetRequest, SceneObject?> show)
    {
        if (GameAssets.TakeIfLoaded(path) is not { } request)
            return ObjectUtils.LoadGameAssetsEnumerator(path, show);

        // An asset that is no SceneObject still hands over its request with a null object, so that
        // the receiver can release it.
        show(request, request.asset is SceneObject template ? Copy(template) : null);
        return null;
    }

    private static void PlayEntrance(SceneObject? template, SceneObject? parent, float scale)
    {
        if (template == null || parent == null)
            return;
        SceneObject effect = ObjectUtils.InstantiateObjectAndSetToRaw(template, parent.Transform);
        effect.Transform.LocalScale = new Vector3(scale);
        effect.Get<AutoDeactiveSpineParticle>()?.PlayNoTimeScale(EntranceAnimation);
    }

    private bool Replace(AttachedEffect effect, uint hero, string animation, int layer)
    {
        // Comes before the checks, so the effect of the previous animation goes even when the new
        // one has none.
        effect.Remove();
        if (!BattleDataSystemUtils.MayHaveHeroAction(animation))
            return false;

        string entry = StringUtils.Format(BattleDataSystemUtils.HeroEffectCheckPath, hero, animation, layer);
        if (!BattleDataSystemUtils.CheckHasHeroAction(entry))
            return false;

        Load(effect, StringUtils.Format(BattleDataSystemUtils.HeroEffectPath, hero, animation, layer), animation);
        return true;
    }

    private void Load(AttachedEffect effect, string path, string animation) => effect.Load(path, shown => Attach(shown, animation));

    private void Attach(SceneObject effect, string animation)
    {
        ObjectUtils.ResetParentAndTransformToRaw(effect, RoleObj);
        if (HeroHid is FirstMirroredHero or SecondMirroredHero)
            effect.Transform.LocalScale = new Vector3(-1, 1, 1);
        if (effect.Get<RoleWarriorSpine>() is not { } spine)
            return;

        // Puts the effect before its siblings under RoleObj, so that it is drawn behind the
        // figure.
        if (spine.createdBackHero)
            effect.Transform.MoveFirst();
        // RunAt passes over an effect that is still loading, so a late one takes up the current
        // speed here.
        spine.PlaySpineProperty(animation, CurrentTimeScale, CurrentWarriorIndex);
    }

    /// <summary>One effect from its load to its removal, which may come first.</summary>
    private sealed class AttachedEffect
    {
        private RoutineHandle? _load;
        private GameAssetRequest? _request;
        private SceneObject? _shown;

        public void Load(string path, Action<SceneObject> attach)
        {
            // For a loaded effect Show has already run inside CopyEffect, which then answers null,
            // and there is no routine to keep.
            if (CopyEffect(path, Show) is { } load)
                _load = RoutineProxy.Start(load);

            void Show(GameAssetRequest request, SceneObject? shown)
            {
                _request = request;
                _shown = shown;
                if (shown != null)
                    attach(shown);
            }
        }

        public void RunAt(float timeScale)
        {
            if (_shown != null)
                _shown.Get<RoleWarriorSpine>()?.RunAt(timeScale);
        }

        public void Remove()
        {
            // The load is stopped first, or Show could fill the fields again after they are
            // cleared and attach an effect that nobody wants any more. The graphic is looked up
            // before its object is destroyed.
            RoutineProxy.Stop(_load);
            ObjectUtils.DisposeSpineAssets(_request, _shown != null ? _shown.GetBelow<SkeletonGraphic>() : null);
            Destroy(_shown);
            _load = null;
            _request = null;
            _shown = null;
        }
    }
}
