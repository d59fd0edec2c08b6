/// <summary>In a floor's template: things that are to be lit, opened or beaten. Each counts once it has left its first state.</summary>
public sealed class FloorGoal : ScriptComponent
{
    /// <summary>A text key.</summary>
    public string title = "";
    public DungeonTile[] things = [];

    public int Done => things.Count(thing => thing == null || thing.CurrentState != 0);
}
