/*
 * Loads one skeleton and plays its idle animation in a loop on the owner, keeping the asset
 * request until it is replaced or the component goes.
 */
using Engine.Scene;
using Engine.Skeletons;

/// <summary>Shows one fixed skeleton on its object, whatever role is asked for.</summary>
public sealed class BattleRecordPlayerRole : Component
{
    public const string SkeletonPath = "SkeletonData/skeleton_11";

    private SkeletonGraphic? _skeletonGraphic;
    private GameAssetRequest? _request;

    public override void Destroying() => _request?.Unload();

    public override void Discarded() => Destroying();

    public void SetupRole(string? roleId) => SpineHelper.GetSkeletonDataAsset(SkeletonPath, Show, disposeActionClosure: true);

    private void Show(GameAssetRequest request, SkeletonData? data)
    {
        // The load may end after the component has been destroyed. Destroying has then already
        // run, so the request has to be returned here.
        if (this == null)
        {
            request.Unload();
            return;
        }

        // A repeated SetupRole replaces the earlier request, which is released first so that only
        // one is held.
        _request?.Unload();
        _request = request;
        _skeletonGraphic = Owner.GetOrAdd<SkeletonGraphic>();
        _skeletonGraphic.Data = data;
        _skeletonGraphic.StartAnimation = RoleActionAniNames.IDLE;
        _skeletonGraphic.StartLoops = true;
        _skeletonGraphic.Initialize(overwrite: true);
    }
}
