/// <summary>A comparison that is joined with further conditions, which may be groups themselves.</summary>
public class DungeonTileCondition : DungeonTileConditionBase
{
    public ComparisonGroupType GroupType;
    public DungeonTileConditionBase?[] GroupCond = [];
}
