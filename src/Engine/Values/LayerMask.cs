namespace Engine;

/// <summary>A set of scene layers, one bit for each layer number.</summary>
public readonly record struct LayerMask(int Bits)
{
    public static LayerMask Everything => new(-1);
    public static LayerMask Nothing => default;

    public bool Contains(int layer) => (uint)layer < 32 && (Bits >> layer & 1) != 0;

    /// <summary>This set and one more layer; a number that is no layer adds nothing.</summary>
    public LayerMask With(int layer) => (uint)layer < 32 ? new(Bits | 1 << layer) : this;
}
