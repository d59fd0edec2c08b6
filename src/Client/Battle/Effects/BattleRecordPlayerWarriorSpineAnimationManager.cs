using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>Shows skeletons under its object, each for one pass of its "idle" at the speed that the battle has when it begins.</summary>
public sealed class BattleRecordPlayerWarriorSpineAnimationManager : Component
{
    private bool _autoReverse;

    public SceneObject? ContainerAnimationRoot { get; private set; }

    public void Init(SceneObject? containerAnimationRoot) => ContainerAnimationRoot = containerAnimationRoot;

    /// <summary>Mirrors the animations that begin from now on.</summary>
    public void SetAutoReverse(bool autoReverse) => _autoReverse = autoReverse;

    public void PlayNewAnimation(SkeletonData? skeletonDataAsset, int attachPoint) =>
        PlayNewAnimation(skeletonDataAsset, attachPoint, Vector2.Zero);

    public void PlayNewAnimation(SkeletonData? skeletonDataAsset, int attachPoint, Vector2 myFinalPos)
    {
        if (skeletonDataAsset == null)
            return;

        var shown = new SceneObject(skeletonDataAsset.Name) { Layer = Owner.Layer };
        var graphic = shown.Add<SkeletonGraphic>();
        graphic.Data = skeletonDataAsset;
        graphic.TimeScale = BattleRecordPlayerTimelineContext.TimeScale;
        graphic.Initialize(overwrite: false);
        graphic.Player!.Set(0, RoleActionAniNames.IDLE, loop: false).Completed += _ => Destroy(shown);

        ObjectUtils.ResetParentAndTransformToRaw(shown, Owner);
        shown.Transform.LocalPosition = myFinalPos.To3D();
        shown.Transform.LocalScale = new Vector3(_autoReverse ? -1 : 1, 1, 1);
    }
}
