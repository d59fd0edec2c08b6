using Engine.Scene;
using Engine.Skeletons;

/// <summary>Plays animations on the skeleton graphic of an object.</summary>
public sealed class SpineUtils
{
    /// <summary>Activates the object and starts its skeleton afresh, which also drops the completion action of an earlier call.</summary>
    /// <param name="aniName">Empty for the graphic's starting animation.</param>
    /// <param name="completeAction">Called whenever an animation completes from now on; never when <paramref name="isLoop"/>.</param>
    public static void PlaySpineAnimation(SceneObject? obj, bool isLoop, string? aniName, Action? completeAction)
    {
        if (obj == null)
            return;

        obj.Active = true;
        if (obj.Get<SkeletonGraphic>() is not { } graphic)
            return;

        if (!string.IsNullOrEmpty(aniName))
            graphic.StartAnimation = aniName;
        graphic.Initialize(overwrite: true);
        if (graphic.Player is not { } player || string.IsNullOrEmpty(graphic.StartAnimation))
            return;

        if (!isLoop)
            player.Completed += _ => completeAction?.Invoke();
        player.Set(0, graphic.StartAnimation, isLoop);
    }
}
