using Engine.Tweening;

/// <summary>The title of a defeat, played whenever it is shown: the lamp flickers and goes out, the plate slips, smoke rises.</summary>
public sealed class DefeatPart : Part
{
    public const string Sound = "UI_defeat.ogg";

    private const float Flicker = 0.125f, Slip = 4, SmokeSeconds = 1.5f;

    public required Graphic light, smoke;
    public required Transform plate;

    public void OnEnabled()
    {
        AudioPlayer.Play(Sound);
        light.Color = Color.White;
        plate.LocalEulerAngles = Vector3.Zero;
        smoke.Transform.LocalScale = Vector3.Zero;
        new TweenSequence()
            .Append(light.TweenAlpha(0.2f, Flicker)).Append(light.TweenAlpha(0.9f, Flicker))
            .Append(light.TweenAlpha(0.1f, Flicker)).Append(light.TweenAlpha(0.6f, Flicker))
            .Append(light.TweenAlpha(0, Flicker))
            .Append(plate.TweenLocalRotation(new Vector3(0, 0, Slip), 0.4f).Ease(Ease.OutBounce))
            .Join(smoke.Transform.TweenScale(1, SmokeSeconds).Ease(Ease.OutCubic));
    }
}
