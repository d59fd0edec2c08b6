using System.Numerics;
using System.Text;

namespace Protocol;

/// <summary>How many bytes a value takes on the wire, without its tag.</summary>
public static class WireSize
{
    public static int OfUInt32(uint value) => BitOperations.Log2(value) / 7 + 1;

    public static int OfUInt64(ulong value) => BitOperations.Log2(value) / 7 + 1;

    public static int OfInt32(int value) => OfInt64(value);

    public static int OfInt64(long value) => OfUInt64((ulong)value);

    public static int OfSInt32(int value) => OfUInt32(WireWriter.ZigZag(value));

    public static int OfBool(bool value) => 1;

    public static int OfFloat(float value) => sizeof(float);

    public static int OfString(string value) => OfBlock(Encoding.UTF8.GetByteCount(value));

    public static int OfBytes(byte[] value) => OfBlock(value.Length);

    public static int OfMessage(IMessage value) => OfBlock(value.CalculateSize());

    /// <summary>A length followed by that many bytes.</summary>
    public static int OfBlock(int length) => OfUInt32((uint)length) + length;
}
