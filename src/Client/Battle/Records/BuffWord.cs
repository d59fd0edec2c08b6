/// <summary>A buff as a record carries it in one number: the id in the low 20 bits, above them its layers. No layers remove it.</summary>
public readonly record struct BuffWord(uint Id, uint Layers)
{
    private const int IdBits = 20;

    public uint Packed => Layers << IdBits | Id;

    public static BuffWord Unpack(uint word) => new(word & ((1 << IdBits) - 1), word >> IdBits);
}
