using Engine;

/// <summary>The state that the machine on a cell must be in for a warning to count.</summary>
[Authored]
public struct UnderStoneWarningCondtion
{
    public Cell pos;
    public uint state;
}
