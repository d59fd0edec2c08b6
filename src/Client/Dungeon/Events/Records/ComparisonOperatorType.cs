/// <summary>How a condition compares. A variable that was never set reads as 0, or as no text, which is not the empty one.</summary>
public enum ComparisonOperatorType
{
    TRUE = 0,
    INT_EQ = 1,
    INT_NE = 2,
    INT_GT = 3,
    INT_GE = 4,
    INT_LT = 5,
    INT_LE = 6,
    FLOAT_EQ = 7,
    FLOAT_NE = 8,
    FLOAT_GT = 9,
    FLOAT_GE = 10,
    FLOAT_LT = 11,
    FLOAT_LE = 12,
    FLOAT_APPROXIMATE_EQ = 13,
    FLOAT_APPROXIMATE_NE = 14,
    STRING_EQ = 15,
    STRING_NE = 16,
    STRING_CONTAINS = 17,
    STRING_START_WITH = 18,
    STRING_END_WITH = 19,
    STRING_LENGTH_NE = 20,
    STRING_LENGTH_EQ = 21,
    STRING_LENGTH_GE = 22,
    STRING_LENGTH_LE = 23,

    /// <summary>Asks the script condition that the text operand names before its first "||".</summary>
    RT_CONDITION = 24,

    /// <summary>
    /// Whether the tile on the cell "x,y" came from those in the variable's name: 0 is, 1 is not, 2 is among, 3 is not among.
    /// </summary>
    TILE_RUNTIME_POS_IS = 25,

    /// <summary>Whether the role stands on the cell "x,y".</summary>
    ROLE_RUNTIME_POS_IS = 26,
}
