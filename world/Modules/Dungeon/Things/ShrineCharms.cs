/// <summary>On the prop of a shrine: its charms, in the order of their gifts.</summary>
public sealed class ShrineCharms : ScriptComponent
{
    public Image[] charms = [];
}
