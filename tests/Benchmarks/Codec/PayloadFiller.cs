using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Velquin.Benchmarks;

/// <summary>
/// Fills the official library's messages with values that suit their fields' names. Which fields are set follows a few patterns
/// for each type, as in real data; with purely random ones every codec would only wait for mispredicted branches.
/// </summary>
internal sealed class PayloadFiller(Random random)
{
    private const int DeepestFilled = 12;

    private static readonly string[] Words =
        "Ember Frost Warden Moon Iron Serpent Oath Dawn Hollow Thorn Gale Star Abyss Lance Veil".Split(' ');

    private static readonly string[] ChineseWords =
        "烈焰 寒霜 守望 月影 钢铁 巨蛇 誓言 黎明 空谷 荆棘 疾风 星辰 深渊 长枪 面纱".Split(' ');

    public string Word() => Words[random.Next(Words.Length)];

    public string Name() => random.Next(3) == 0 ? ChineseWord() + ChineseWord() : $"{Word()} {Word()}";

    public IMessage Fill(MessageDescriptor type, int depth = 0)
    {
        IMessage message = type.Parser.ParseFrom(ByteString.Empty);
        int pattern = random.Next(16) switch { < 6 => 0, < 10 => 1, < 12 => 2, var rare => rare - 9 };
        foreach (FieldDescriptor field in type.Fields.InFieldNumberOrder())
        {
            if (field.Name == "CommonKeyValueStr" && random.Next(50) != 0)
                continue;

            (int least, int most) = depth > DeepestFilled ? (0, 0) : PayloadShape.Counts.GetValueOrDefault(field.FullName, (0, 3));
            int count = random.Next(least, most + 1);
            if (field.IsMap)
            {
                FillMap((IDictionary)field.Accessor.GetValue(message), field, count, depth);
            }
            else if (field.IsRepeated)
            {
                for (int i = 0; i < count; i++)
                    ((IList)field.Accessor.GetValue(message)).Add(Value(field, field.Name, depth));
            }
            else if (IsSet(field, pattern, depth))
            {
                field.Accessor.SetValue(message, Value(field, field.Name, depth));
            }
        }
        return message;
    }

    private void FillMap(IDictionary map, FieldDescriptor field, int count, int depth)
    {
        int id = random.Next(1, 5000);
        for (int i = 0; i < count; i++)
        {
            id += random.Next(1, 5);
            object key = field.MessageType.Fields[1].FieldType switch
            {
                FieldType.UInt32 => (uint)id,
                FieldType.UInt64 => (ulong)id,
                FieldType.Int32 => id,
                _ => "key" + id,
            };
            map[key] = Value(field.MessageType.Fields[2], field.Name, depth);
        }
    }

    private bool IsSet(FieldDescriptor field, int pattern, int depth)
    {
        if (field.FieldType != FieldType.Message)
        {
            return InPattern(field, pattern, PayloadShape.Sparse.Contains(field.ContainingType.Name) ? 0.38 : 0.75)
                || (field.FieldNumber == 1 && field.Name != "Ret");
        }
        return depth <= DeepestFilled
            && (PayloadShape.Presence.TryGetValue(field.FullName, out double chance)
                ? random.NextDouble() < chance
                : InPattern(field, pattern, 0.75));
    }

    private bool InPattern(FieldDescriptor field, int pattern, double chance)
    {
        if (random.Next(20) == 0)
            return random.NextDouble() < chance;
        var patterns = new Random($"{field.ContainingType.Name}.{field.FieldNumber}".Aggregate(17, (hash, letter) => hash * 31 + letter));
        for (int skipped = 0; skipped < pattern; skipped++)
            patterns.NextDouble();
        return patterns.NextDouble() < chance;
    }

    private object Value(FieldDescriptor field, string name, int depth) => field.FieldType switch
    {
        FieldType.Message => Fill(field.MessageType, depth + 1),
        FieldType.String => Text(name),
        FieldType.Bool => true,
        FieldType.UInt32 => (uint)Number(name),
        FieldType.UInt64 => (ulong)Number(name),
        FieldType.Int32 => random.Next(6) == 0 ? -random.Next(1, 100_000) : (int)Number(name),
        FieldType.SInt32 => random.Next(-100_000, 100_000),
        FieldType.Int64 => Number(name),
        FieldType.Float => random.NextSingle(),
        _ => ByteString.CopyFrom(BitConverter.GetBytes(random.NextInt64())),
    };

    private string Text(string name) =>
        Mentions(name, "idstr") ? random.NextInt64(10_000_000_000, 900_000_000_000_000).ToString()
        : Mentions(name, "token", "sig", "uniqueid", "uuid") ? random.GetHexString(32)
        : Mentions(name, "url", "path", "icon", "head", "res") ? $"ui/icon/{Word()}_{random.Next(1, 60):000}"
        : Mentions(name, "reward") ? string.Join('|', Enumerable.Range(0, random.Next(1, 4)).Select(_ => Reward()))
        : Mentions(name, "desc", "name") ? Name()
        : Word() + random.Next(1, 100);

    private long Number(string name) =>
        Mentions(name, "times") ? random.Next(1, 12)
        : Mentions(name, "time", "expire", "start", "end$") ? random.Next(1_700_000_000, 1_760_000_000)
        : Mentions(name, "sid$", "uid$") ? random.NextInt64(1_000_000_000_000, 4_000_000_000_000_000)
        : Mentions(name, "level", "progress", "percent") ? random.Next(1, 300)
        : Mentions(name, "star", "state", "type", "quality", "pos", "index", "mode", "round") ? random.Next(1, 12)
        : Mentions(name, "id") ? random.Next(1000, 200_000)
        : Mentions(name, "power", "hp", "stats", "exp", "value", "golds") ? random.Next(100, 5_000_000)
        : random.Next(1, 2000);

    private string Reward() => $"{random.Next(1, 9)},{random.Next(1000, 90_000)},{random.Next(1, 500)}";

    private string ChineseWord() => ChineseWords[random.Next(ChineseWords.Length)];

    /// <summary>A "$" stands for the name's end.</summary>
    private static bool Mentions(string name, params string[] parts) =>
        parts.Any(part => (name + "$").Contains(part, StringComparison.OrdinalIgnoreCase));
}
