/*
 * Checks message encoding and decoding against vectors.txt, whose lines after the first hold a
 * message name, its values as JSON, the expected bytes in hex and, in a fourth cell that may be
 * empty, other bytes that must read as the same values. Build makes the message from the JSON,
 * calling itself for nested values. What is read back is compared through TextForm.
 */
using System.Collections;
using System.Text.Json;

namespace Protocol.Tests;

/// <summary>The bytes that servers and table files rely on, from vectors.txt.</summary>
public sealed class VectorTests
{
    [Fact]
    public void Values_and_bytes_match_both_ways() =>
        Assert.All(File.ReadLines(Path.Combine(AppContext.BaseDirectory, "vectors.txt")).Skip(1), line =>
        {
            // The JSON must not hold a '|', which would shift the cells after it.
            string[] cells = line.Split('|', StringSplitOptions.TrimEntries);
            MessageType type = MessageType.Find("Pbdef." + cells[0])!;
            var message = (IMessage)Build(type.Type, JsonElement.Parse(cells[1]));
            byte[] bytes = Hex(cells[2]);

            Assert.Equal(bytes, message.ToByteArray());
            Assert.Equal(bytes.Length, message.CalculateSize());
            // An empty fourth cell only repeats the expected bytes.
            foreach (byte[] input in new[] { bytes, cells[3] == "" ? bytes : Hex(cells[3]) })
            {
                IMessage read = type.Create();
                read.MergeFrom(input);
                Assert.Equal(TextForm.Of(message), TextForm.Of(read));
            }
        });

    private static byte[] Hex(string text) => Convert.FromHexString(text.Replace(" ", ""));

    private static object Build(Type type, JsonElement json)
    {
        // The recursion ends here; bytes are written as hex, so "0a ff" gives two bytes.
        if (!type.IsAssignableTo(typeof(IMessage)))
            return type == typeof(byte[]) ? Hex(json.GetString()!) : json.Deserialize(type)!;

        IMessage message = MessageType.Of(type).Create();
        foreach (JsonProperty property in json.EnumerateObject())
        {
            MessageMember member = MessageType.Of(type).FindMember(property.Name)!;
            Type[] parts = member.Type.GenericTypeArguments;
            // Lists and maps are filled in place in the message's own collection, while a single
            // value is built first and then set.
            switch (member.IsSingle ? null : member.GetValue(message))
            {
                case IList list:
                    foreach (JsonElement item in property.Value.EnumerateArray())
                        list.Add(Build(parts[0], item));
                    break;
                case IDictionary map:
                    foreach (JsonProperty entry in property.Value.EnumerateObject())
                        map.Add(Convert.ChangeType(entry.Name, parts[0]), Build(parts[1], entry.Value));
                    break;
                default:
                    member.SetValue(message, Build(member.Type, property.Value));
                    break;
            }
        }
        return message;
    }
}
