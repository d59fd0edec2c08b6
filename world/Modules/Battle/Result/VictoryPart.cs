/*
 * Each enabling puts the parts back to their starting pose and plays the title anew. The plate
 * lands after 0.25 s, and at 0.3 s the lamp, rays, wings and sparks start together, the tweens
 * ending at 0.6 s.
 */
using Engine.Tweening;

/// <summary>The title of a victory, which plays whenever it is shown: the plate drops, the lamp lights, the wings fan out.</summary>
public sealed class VictoryPart : Part
{
    public const string Sound = "UI_victory.ogg";

    private const float Drop = 90, Folded = 50, Lights = 0.3f;

    public required Text label;
    public required RectTransform plate;
    public required Transform lamp, rays, leftWing, rightWing;
    public required RewardPart sparks;

    public void OnEnabled()
    {
        AudioPlayer.Play(Sound);
        plate.AnchoredPosition = new Vector2(0, Drop);
        plate.TweenAnchoredPosition(Vector2.Zero, 0.25f).Ease(Ease.OutBack);
        foreach (Transform light in (Transform[])[lamp, rays, leftWing, rightWing])
        {
            light.LocalScale = Vector3.Zero;
            light.TweenScale(1, 0.3f).Ease(Ease.OutBack).Delay(Lights);
        }
        // The wings are in the loop above too, so they grow and unfold at the same time.
        foreach (Transform wing in (Transform[])[leftWing, rightWing])
        {
            wing.LocalEulerAngles = new Vector3(0, 0, Folded);
            wing.TweenLocalRotation(Vector3.Zero, 0.3f).Ease(Ease.OutBack).Delay(Lights);
        }
        ILBAUtils.ILBA_DelayedCall(this, Lights, nameof(Flare));
    }

    /// <summary>
    /// OnEnabled hands this over by name, so it must keep taking no arguments.
    /// </summary>
    public void Flare() => sparks.Play();
}
