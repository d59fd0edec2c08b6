/// <summary>Shown when a thing enters a state: it sounds, the thing springs up, and sparks rise.</summary>
public sealed class Flourish : ScriptComponent
{
    private const float Squash = 0.82f, SpringSeconds = 0.3f, SparkSeconds = 1.2f;

    public string sound = "";

    public override void OnEnabled()
    {
        AudioPlayer.Play(sound);
        Transform thing = Transform.Parent!;
        thing.LocalScale = new Vector3(1, Squash, 1);
        thing.TweenScale(1, SpringSeconds).Ease(Ease.OutBack);
        foreach (Graphic spark in this.GetAllBelow<Graphic>())
            RewardPart.Lift(spark, new Vector2(RandomSource.Shared.Range(-40f, 40f), RandomSource.Shared.Range(10f, 60f)), height: 60);
        CallLater(End, SparkSeconds);
    }

    private void End() => Owner.Active = false;
}
