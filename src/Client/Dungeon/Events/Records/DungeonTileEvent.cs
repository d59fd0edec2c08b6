using Engine;

/// <summary>
/// One step of a trigger. The action of its type gives the fields their meaning; a switch is on only when it is exactly 1.
/// </summary>
[Authored]
public class DungeonTileEvent
{
    public DungeonTileEventType EventType;
    public string Script = "";
    public string String0 = "";
    public string String1 = "";
    public string String2 = "";
    public long Long0;
    public long Long1;
    public float Float0;
    public float Float1;
    public CellPos TargetPos0;
    public List<CellPos> TargetPosList = [];

    public static DungeonTileEvent Create(DungeonTileEventType eventType) => new() { EventType = eventType };
}
