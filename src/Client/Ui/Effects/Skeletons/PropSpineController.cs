using Engine.Scene;

/// <summary>Plays a reward's model on its object whenever it is enabled.</summary>
public sealed class PropSpineController : Component
{
    public string spineNameOnEngineTemplate = "";

    public override void Enabled() => Play(spineNameOnEngineTemplate);

    public void Play(string? spineName)
    {
        if (!string.IsNullOrEmpty(spineName))
            RunRoutine(DynamicSpine.PlayCommonRewardSpine(Owner, spineName));
    }
}
