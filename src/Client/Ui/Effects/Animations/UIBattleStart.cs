using Engine;
using Engine.Skeletons;
using glib;

/// <summary>The window before a battle: plays its animation once, then calls the action that it was opened with.</summary>
public sealed class UIBattleStart : UIWin
{
    public SkeletonGraphic? startGraphic;

    private Action? actionAction;

    public override void Destroying()
    {
        base.Destroying();
        ObjectUtils.DisposeSpineAssets(null, startGraphic);
        (startGraphic, actionAction) = (null, null);
    }

    /// <param name="data">Carries the action in <see cref="ParamDataBusFull.ExtendedData0"/>.</param>
    public override void OnOpen(ParamDataBusFull? data)
    {
        if (startGraphic == null)
            return;
        if (data != null)
            actionAction = data.ExtendedData0 as Action;
        SpineUtils.PlaySpineAnimation(startGraphic.Owner, isLoop: false, "animation", Finish);
    }

    private void Finish()
    {
        // The action comes last, because it may open the window again.
        ObjectUtils.SetSceneObjectActiveStateSafe(false, startGraphic);
        Guarded.Run(actionAction, this);
    }
}
