/*
 * Starts animations on an object's SkeletonGraphic and adjusts its skin, speed and slots. Both
 * ways of playing activate the object, set the starting values and initialize the graphic again;
 * the fuller one then subscribes to the player and sets the animation on track 0.
 */
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>
/// Plays animations on the skeleton graphic of an object. Each play starts the skeleton afresh, which drops earlier actions.
/// </summary>
public sealed class SpineUtils
{
    public static void PlaySpineAnimation(SceneObject? obj, bool isLoop, string? aniName)
    {
        if (Activate(obj) is not { } graphic)
            return;

        // Both starting values are set before Initialize, so that the fresh start finds them.
        graphic.StartLoops = isLoop;
        graphic.StartAnimation = aniName;
        graphic.Initialize(overwrite: true);
    }

    /// <param name="aniName">Empty for the graphic's starting animation.</param>
    /// <param name="completeAction">Called whenever an animation completes from now on; never when <paramref name="isLoop"/>.</param>
    public static void PlaySpineAnimation(SceneObject? obj, bool isLoop, string? aniName, Action? completeAction) =>
        PlaySpineAnimation(obj, isLoop, aniName, completeAction, null, null);

    /// <param name="eventAction">Told of the animation's events that are among the names.</param>
    public static void PlaySpineAnimation(
        SceneObject? obj, bool isLoop, string? aniName, Action? completeAction, Action<string>? eventAction, string[]? eventNames)
    {
        if (Activate(obj) is not { } graphic)
            return;

        // The name stays on the graphic: after a play of "a", a call with an empty name plays "a"
        // again.
        if (!string.IsNullOrEmpty(aniName))
            graphic.StartAnimation = aniName;
        // The player is taken only after this, since handlers added before would be dropped by the
        // fresh start.
        graphic.Initialize(overwrite: true);
        if (graphic.Player is not { } player || string.IsNullOrEmpty(graphic.StartAnimation))
            return;

        // A looping animation completes at the end of each round, so the action is left out for
        // it.
        if (!isLoop)
            player.Completed += _ => completeAction?.Invoke();
        // Each name gets its own handler, so a name listed twice calls eventAction twice for one
        // event.
        foreach (string wanted in eventNames ?? [])
        {
            player.Event += (_, name) =>
            {
                if (name == wanted)
                    eventAction?.Invoke(name);
            };
        }
        // Set last, so that the handlers are in place before the animation begins.
        player.Set(0, graphic.StartAnimation, isLoop);
    }

    public static void InitialSkinName(SceneObject? spineObj, string? initialName)
    {
        if (spineObj == null || spineObj.Get<SkeletonGraphic>() is not { } graphic)
            return;

        graphic.InitialSkin = initialName;
        // The fresh start applies the skin, and also drops completion and event actions hung on
        // the player earlier.
        graphic.Initialize(overwrite: true);
    }

    public static void ControlChildSkeletonGraphicTimeScale(SceneObject? spineObj, float timeScale)
    {
        foreach (SkeletonGraphic graphic in spineObj != null ? spineObj.GetAllBelow<SkeletonGraphic>() : [])
            graphic.TimeScale = timeScale;
    }

    public static void DettachSpriteFromSpine(SkeletonDrawer? spine, string slotName) => spine?.ClearSlot(slotName);

    [ForScripts]
    public static void AttachSpriteToSpine(SkeletonDrawer? spine, Sprite? sprite, Texture? alphaTexture, string slotName, float spriteScale)
    {
    }

    [ForScripts]
    public static void ClearAttachmentCache()
    {
    }

    /// <summary>
    /// The object is activated before the graphic is looked up, so it stays active even when null
    /// is answered.
    /// </summary>
    private static SkeletonGraphic? Activate(SceneObject? obj)
    {
        if (obj == null)
            return null;

        obj.Active = true;
        return obj.Get<SkeletonGraphic>();
    }
}
