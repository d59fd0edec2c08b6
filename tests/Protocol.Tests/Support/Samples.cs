/*
 * Builds random but repeatable messages. Make creates a message and fills its wire members with
 * what Value returns, and Value calls Make again, one level deeper, for a nested message. Both
 * draw from one random source, so the content depends on the order of the calls as well as on the
 * seed.
 */
using System.Collections;

namespace Protocol.Tests;

/// <summary>Fills messages with values that lean towards the edges of their types.</summary>
/// <param name="everyField">Whether every field of the outer message is set, and no map holds a default key or value.</param>
internal sealed class Samples(int seed, bool everyField)
{
    private const int DeepestFilled = 3;

    private static readonly ulong[] EdgeNumbers = [1, 127, 128, 16383, 16384, int.MaxValue, 1ul << 31, uint.MaxValue, ulong.MaxValue];
    /// <summary>
    /// The second set has characters of one to four bytes in UTF-8, and a quote to test the text
    /// form.
    /// </summary>
    private static readonly string[][] Alphabets = [["a", "Z", " "], ["a", "\"", "é", "雾", "😀"]];

    private readonly Random _random = new(seed);

    public static MessageType[] Types { get; } = [.. MessageType.All.OrderBy(type => type.Type.FullName, StringComparer.Ordinal)];

    /// <summary>
    /// Value types that are neither primitive nor an enumeration do not travel, so they are left
    /// out.
    /// </summary>
    public static IEnumerable<MessageMember> WireMembers(MessageType type) =>
        type.Members.Where(member => !member.Type.IsValueType || member.Type.IsPrimitive || member.Type.IsEnum);

    public IMessage Make(MessageType type, int depth = 0)
    {
        IMessage message = type.Create();
        foreach (MessageMember member in WireMembers(type))
        {
            // A field is filled with a chance of 1 in depth + 2, so half of them at the outer
            // level and a third one level in. Below the deepest level messages stay empty, which
            // ends the recursion for types that contain themselves.
            if (depth > DeepestFilled || (!(everyField && depth == 0) && _random.Next(depth + 2) > 0))
                continue;

            Type[] parts = member.Type.GenericTypeArguments;
            // The count is at least 1, as Sorted looks at the first key.
            int count = _random.Next(12) == 0 && depth == 0 ? 20 : _random.Next(1, 4);
            object[] Values(Type kind) => [.. Enumerable.Range(0, count).Select(_ => Value(kind, depth))];
            if (member.IsSingle)
                member.SetValue(message, Value(member.Type, depth));
            else if (member.GetValue(message) is IList list)
                Array.ForEach(Values(parts[0]), value => list.Add(value));
            else
                Array.ForEach(Sorted(Values(parts[0])), key => ((IDictionary)member.GetValue(message)!)[key] = Value(parts[1], depth));
        }
        return message;
    }

    // The judge writes a map in the order of its keys; we write it in the order of insertion.
    private static object[] Sorted(object[] keys) =>
        [.. keys[0] is string ? keys.OrderBy(key => (string)key, StringComparer.Ordinal) : keys.Order()];

    private object Value(Type type, int depth)
    {
        bool isDefault = !everyField && _random.Next(5) == 0;
        // The shift yields numbers of many sizes. The | 1 applies last and keeps the lowest bit
        // set, so the number is not 0 even after a cast to 32 bits.
        ulong number = isDefault ? 0
            : _random.Next(2) == 0 ? EdgeNumbers[_random.Next(EdgeNumbers.Length)]
            : (ulong)_random.NextInt64() >> _random.Next(63) | 1;
        int length = isDefault ? 0 : _random.Next(8) == 0 ? _random.Next(40, 300) : _random.Next(1, 12);

        return type.IsEnum ? Enum.ToObject(type, (int)number) : Type.GetTypeCode(type) switch
        {
            TypeCode.UInt32 => (uint)number,
            TypeCode.Int32 => (int)number,
            TypeCode.UInt64 => number,
            TypeCode.Int64 => (long)number,
            TypeCode.Boolean => !isDefault,
            TypeCode.Single => (int)number / 7f,
            TypeCode.String => string.Concat(_random.GetItems(Alphabets[_random.Next(2)], length)),
            _ when type == typeof(byte[]) => _random.GetItems<byte>([0, 1, 0x7F, 0x80, 0xFF], length),
            _ => Make(MessageType.Of(type), depth + 1),
        };
    }
}
