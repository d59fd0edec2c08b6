using static CommonLibInitializer;

/// <summary>A script that is a component itself.</summary>
public sealed class Spinner : ScriptComponent
{
    public int Speed;

    public override void OnCreate() => Tell($"spins at {Speed}");
}
