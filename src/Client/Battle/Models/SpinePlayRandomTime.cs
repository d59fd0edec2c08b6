/*
 * Keeps one cycle going: Play rebuilds the graphic with a starting animation that does not loop,
 * and its end sets a timer that calls Play again.
 */
using Engine;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Tweening;

/// <summary>Plays an animation again and again, with pauses of random length between.</summary>
public sealed class SpinePlayRandomTime : Component
{
    public SkeletonGraphic? spineGraphic;
    public string? spineAnimationName;
    public float minTime, maxTime;

    private Tween? sequence;

    public override void Created() => Play();

    /// <summary>
    /// Only the pause is a tween; killing it keeps Play from running after the component is gone.
    /// </summary>
    public override void Destroying() => sequence?.Kill();

    private void Play()
    {
        if (spineGraphic == null || string.IsNullOrEmpty(spineAnimationName))
            return;
        spineGraphic.StartAnimation = spineAnimationName;
        spineGraphic.StartLoops = false;
        spineGraphic.Initialize(overwrite: true);
        spineGraphic.Player?.Completed += _ => sequence = Tween.After(RandomSource.Shared.Range(minTime, maxTime), Play);
    }
}
