/// <summary>How a condition's own comparison is joined with those of its group.</summary>
public enum ComparisonGroupType
{
    NONE = 0,
    AND = 1,
    OR = 2,
}
