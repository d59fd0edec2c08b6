/*
 * Passes each call on to the graphics of an effect, skipping empty slots. The drawers in the
 * second array only follow the pace; they are neither started nor tinted here.
 */
using Engine;
using Engine.Scene;
using Engine.Skeletons;

/// <summary>Plays, paces and tints all skeletons of an effect together.</summary>
public class SpineProperty : Component
{
    public SkeletonGraphic?[]? skeletonGraphics;
    public SkeletonDrawer?[]? skeletonAnimations;

    /// <summary>
    /// Filtered anew at each use, so a graphic that has been destroyed since the last call is left
    /// out.
    /// </summary>
    private IEnumerable<SkeletonGraphic> Graphics => (skeletonGraphics ?? []).Where(graphic => graphic != null)!;

    public void PlaySkeletonGraphic(string? spineAniName, bool isLoop, Action? playComplete) =>
        PlaySkeletonGraphicWithEvent(spineAniName, isLoop, playComplete, null, null);

    public void PlaySkeletonGraphicWithEvent(
        string? spineAniName, bool isLoop, Action? playComplete, Action<string>? events, string[]? eventsName)
    {
        // Each graphic gets the same callbacks, and nothing here waits for the last one, so
        // playComplete does not tell that all have ended.
        foreach (SkeletonGraphic graphic in Graphics)
            SpineUtils.PlaySpineAnimation(graphic.Owner, isLoop, spineAniName, playComplete, events, eventsName);
    }

    public virtual void ControllSkeletonScale(float timeScale)
    {
        foreach (SkeletonGraphic graphic in Graphics)
            graphic.TimeScale = timeScale;
        foreach (SkeletonDrawer? drawer in skeletonAnimations ?? [])
            drawer?.TimeScale = timeScale;
    }

    public void ControllSkeletonColor(Color targetColor)
    {
        foreach (SkeletonGraphic graphic in Graphics)
            graphic.Color = targetColor;
    }
}
