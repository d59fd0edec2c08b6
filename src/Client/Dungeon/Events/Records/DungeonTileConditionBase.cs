using Engine;

/// <summary>One comparison of a map variable, or of the map's state, with the operand that its operator reads.</summary>
[Authored]
public class DungeonTileConditionBase
{
    public string VariableName = "";
    public string? StringValue = "";
    public int IntValue;
    public float FloatValue;
    public ComparisonOperatorType OperatorType;
}
