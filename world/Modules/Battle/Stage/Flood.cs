/// <summary>The scene of the Joint Art, a sea under a burning sky. It comes while waves cover the screen, and ebbs away.</summary>
public sealed class Flood : ScriptComponent
{
    /// <summary>Seconds at normal speed.</summary>
    public const float Lasts = 1.9f;
    private const float Ebbs = 0.4f;

    public CanvasGroup scene = null!;

    private float _secondsLeft;

    public override void OnEnabled() => EventCenter.AddListener(BattleEvents.SceneCovered, OnCovered);

    public override void OnFrame()
    {
        if (_secondsLeft <= 0)
            return;

        _secondsLeft -= Replay.Step;
        scene.Alpha = Math.Clamp(_secondsLeft / Ebbs, 0, 1);
        scene.Owner.Active = _secondsLeft > 0;
    }

    public override void OnDisabled() => EventCenter.RemoveListener(BattleEvents.SceneCovered, OnCovered);

    private void OnCovered(object? _) => _secondsLeft = Lasts;
}
