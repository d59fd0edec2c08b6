/// <summary>A buff that lies on a warrior.</summary>
public struct BuffProperty
{
    public uint buffId;

    /// <summary>Its effects, as far as they have loaded.</summary>
    public List<BuffSpineProperty> buffObj;
    public bool isActive;

    /// <summary>Its layers.</summary>
    public uint buffCount;

    /// <summary>The round in which the record last named it.</summary>
    public int updatedRound;
}
