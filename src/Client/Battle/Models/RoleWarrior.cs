using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Tweening;
using Engine.UI;
using Pbdef;

/// <summary>
/// A hero as an animated model, in battles and on any screen. This file places and tints it; the others load it, choose its
/// animations, and hang effects, sounds and clicks on it.
/// </summary>
public partial class RoleWarrior : Component
{
    /// <summary>The model's parent, which runs about and turns round while the warrior's own object keeps its place.</summary>
    public Transform? _containerRoles;

    /// <summary>The bars and icons above the model.</summary>
    public CanvasGroup? _containerUIRoot;

    /// <summary>The parents of the two effects with which it enters the stage.</summary>
    public SceneObject? containerEffectDown, containerEffectUp;

    /// <summary>Its side; all but 1 mirror the attached effects.</summary>
    public uint CurrentWarriorIndex = 1;
    public uint HeroHid, HeroLevel, HeroStar;

    [NotAuthored]
    public SceneObject? RoleObj;

    private readonly SceneObject?[] pointObjs = new SceneObject?[RolePoints.Count];
    private SkeletonGraphic? skeletonGraphic;
    private Vector3 _originalPosition;
    private Vector3 recordWarriorOriginalPosition;

    public HERONEW_CONF? HeroConfig { get; set; }

    /// <summary>Null while no model is shown.</summary>
    public SkeletonGraphic? SkeletonGraphic => skeletonGraphic.OrNull();

    /// <summary>Of a model that is drawn outside a canvas. None of ours is.</summary>
    public Renderer? SkeletonRender { get; private set; }

    /// <summary>A sorting order that waits for a <see cref="SkeletonRender"/>.</summary>
    public int needSetSkeletonLayer { get; set; }

    /// <summary>The material that the model came with.</summary>
    public Material? InitMaterial { get; set; }

    /// <summary>Where <see cref="_containerRoles"/> rests.</summary>
    public Vector3 GetOriginalPos => _originalPosition;

    /// <summary>Where the warrior's own object stands in the formation.</summary>
    public Vector3 GetWarriorOriginalPos => recordWarriorOriginalPosition;

    /// <summary>Scripts may call it too, so it stands being run twice.</summary>
    public override void Destroying()
    {
        StopAllCortinue();
        RoutineProxy.Stop(createRoleCortinue);
        StopMoving();
        UnloadLastHero();
        UnloadActionSound();
        ILBAUtils.ILBA_DestroyActionClosure(_aniPlayCompleteCallBack);
        ILBAUtils.ILBA_DestroyActionClosure(_aniPlayEventCallBack);
        ILBAUtils.ILBA_DestroyActionClosure(clickEvent);
        _aniPlayCompleteCallBack = null;
        _aniPlayEventCallBack = null;
        clickEvent = null;
        InitMaterial = null;
        SkeletonRender = null;
    }

    /// <summary>A model can be loaded before its screen is shown.</summary>
    public override void Discarded() => Destroying();

    /// <summary>Takes its present place for its own, and hides the bars.</summary>
    public virtual void Init(SceneObject? placeHolder, uint gamerIndex, uint gamerPos, NormalBattleGamerFormationWarrior? warriorRecord)
    {
        recordWarriorOriginalPosition = Transform.LocalPosition;
        if (_containerRoles != null)
            _originalPosition = _containerRoles.LocalPosition;
        SetContainerUIActive(false);
        if (warriorRecord == null)
            return;
        HeroLevel = warriorRecord.WarriorLevel;
        HeroStar = warriorRecord.WarriorStar;
    }

    public virtual void OnSkeletonLoadComplete() => MoveToPoint(_containerUIRoot, RolePoints.Top, Transform);

    public virtual void Respawn()
    {
        if (this == null)
            return;
        SendHome();
        Transform.LocalScale = Vector3.One;
        PlayAnimation(RoleActionAniNames.IDLE, loop: true);
    }

    public void ResetPos()
    {
        if (this == null)
            return;
        SendHome();
        Transform.LocalPosition = recordWarriorOriginalPosition;
    }

    public void SetOriginalPosition(Vector3 pos) => _originalPosition = pos;

    public void SetRecordWarriorOriginalPosition(Vector3 pos) => recordWarriorOriginalPosition = pos;

    /// <summary>
    /// One of <see cref="RolePoints"/>; the centre for one that the model lacks, and the warrior's own object without that.
    /// </summary>
    public SceneObject? GetPointByIndex(int index)
    {
        if (this == null)
            return null;
        SceneObject? point = pointObjs.ElementAtOrDefault(index);
        if (point != null)
            return point;
        return pointObjs[RolePoints.Center] != null ? pointObjs[RolePoints.Center] : Owner;
    }

    /// <param name="dir">1, or -1 to turn round.</param>
    public void ChangeDir(int dir)
    {
        if (_containerRoles != null)
            _containerRoles.LocalScale = new Vector3(dir, 1, 1);
    }

    public void SetRoleScale(float scaleFactor)
    {
        if (RoleObj != null)
            RoleObj.Transform.LocalScale = new Vector3(scaleFactor);
    }

    /// <summary>Counts from the next time that the skeleton is initialised.</summary>
    public void InitRoleFilp(bool isFlip) => SkeletonGraphic?.FlipX = isFlip;

    public void SetOrder(int order)
    {
        if (SkeletonRender == null)
        {
            needSetSkeletonLayer = order;
            return;
        }

        SkeletonRender.SortingOrder = needSetSkeletonLayer != 0 ? needSetSkeletonLayer : order;
        SkeletonRender.SortingLayer = BattleDataSystemUtils.BattleSortingLayer;
        needSetSkeletonLayer = 0;
    }

    public void SetColor(Color target) => SkeletonGraphic?.Color = target;

    public void SetGraphicAlpha(float targetValue, float duration) => SkeletonGraphic?.FadeAlpha(targetValue, duration, realTime: true);

    /// <summary>Fades the materials of the <see cref="SkeletonRender"/>; a model on a canvas stays as it is.</summary>
    public void StartFade(float endValue, float fadeTime, bool endKillTween)
    {
        if (SkeletonGraphic == null || SkeletonRender == null)
            return;
        foreach (Material? material in SkeletonRender.SharedMaterials)
            material?.TweenAlpha(endValue, fadeTime);
    }

    /// <summary>Fades the bars in, or hides them at once.</summary>
    public void SetContainerUIActive(bool isActive)
    {
        if (_containerUIRoot == null)
            return;

        Tween.KillAllOn(_containerUIRoot);
        _containerUIRoot.Owner.Active = isActive;
        if (isActive)
            _containerUIRoot.TweenAlpha(1, BattleDataSystemUtils.ContainerRoleBloodBarFadeInTime);
        else
            _containerUIRoot.Alpha = 0;
    }

    public void SetContainerUIActiveOnlyActive(bool isActive) => ObjectUtils.SetSceneObjectActiveStateSafe(isActive, _containerUIRoot);

    /// <summary>Gives the piece the place that an attach point has in that space.</summary>
    private protected void MoveToPoint(Component? piece, int point, Transform space)
    {
        if (piece != null && GetPointByIndex(point) is { } target)
            piece.Transform.LocalPosition = space.PointToLocal(target.Transform.Position);
    }

    private void SendHome()
    {
        StopMoving();
        if (_containerRoles != null)
            _containerRoles.LocalPosition = _originalPosition;
        ClearAnimationWeights();
    }

    private protected virtual void StopMoving()
    {
        if (_containerRoles != null)
            Tween.KillAllOn(_containerRoles);
    }
}
