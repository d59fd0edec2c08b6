/*
 * Compares the generated classes with the official compiler in two ways. Sample messages are
 * encoded by the compiler from their text, then read, measured and written by our code; and the
 * compiler's description of the schema is matched with the classes found by reflection. The first
 * part depends on the order of Samples.Types, because the message at index 0 is field 1 of the
 * wrapper, and so on.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Protocol.Tests;

/// <summary>Every generated class against the official compiler.</summary>
public sealed class JudgeTests(Protoc protoc) : IClassFixture<Protoc>
{
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Every_message_agrees_both_ways(int seed, bool everyField)
    {
        var samples = new Samples(seed, everyField);
        IMessage[] messages = [.. Samples.Types.Select(type => samples.Make(type))];
        string[] values = [.. messages.Select(TextForm.Of)];
        // Each message becomes one field of the wrapper, so a single run of the compiler encodes
        // them all.
        byte[] judged = protoc.Encode(string.Join('\n', values.Select((text, index) => $"m{index + 1} {text}")));

        var theirs = new CodedInputStream(judged);
        var ours = new WireWriter();
        foreach ((int index, IMessage message) in messages.Index())
        {
            string name = message.GetType().Name;
            // The tag is only stepped over: the fields come in ascending number, so the next block
            // belongs to this message.
            theirs.ReadTag();
            byte[] theirBytes = theirs.ReadBytes().ToByteArray(), ourBytes = message.ToByteArray();
            IMessage read = Samples.Types[index].Create();
            read.MergeFrom(theirBytes);

            // The name stands on both sides so that a failure tells which message differs.
            Assert.Equal(name + values[index], name + TextForm.Of(read));
            Assert.Equal((name, ourBytes.Length), (name, message.CalculateSize()));
            // The judge spells out a map's default keys and values, which we leave out; then only the meaning can be compared.
            if (everyField)
                Assert.Equal($"{name} {Convert.ToHexString(theirBytes)}", $"{name} {Convert.ToHexString(ourBytes)}");

            // Wire type 2 marks a block with a length; index 0 gives the tag 10.
            ours.WriteTag((uint)(index + 1) << 3 | 2);
            ours.WriteBytes(ourBytes);
        }
        // This compares the meaning in both runs, also where the bytes were not compared.
        Assert.Equal(protoc.Decode(judged), protoc.Decode(ours.Written.ToArray()));
    }

    [Fact]
    public void Every_declaration_has_its_class_or_enumeration()
    {
        FileDescriptorProto[] files = protoc.Describe();
        Assert.Equal(
            files.SelectMany(file => file.MessageType).SelectMany(message => Outline("Pbdef", message)).Order(StringComparer.Ordinal),
            Samples.Types.Select(Outline).Order(StringComparer.Ordinal));

        Assert.All(files.SelectMany(file => file.EnumType), declared =>
        {
            Type type = typeof(IMessage).Assembly.GetType("Pbdef." + declared.Name, throwOnError: true)!;
            Assert.Equal(
                declared.Value.ToDictionary(value => value.Name, value => value.Number),
                Enum.GetNames(type).ToDictionary(name => name, name => (int)Enum.Parse(type, name)));
        });
    }

    private static string Outline(MessageType type) =>
        $"{Protoc.SchemaName(type)}: {string.Join(' ', Samples.WireMembers(type).Select(member => member.Name))}";

    /// <summary>Lists and maps come first, then the single fields, each in the order of their declaration.</summary>
    private static IEnumerable<string> Outline(string scope, DescriptorProto message)
    {
        string name = $"{scope}.{message.Name}";
        // False sorts before true and OrderBy is stable, so repeated fields lead and each group
        // keeps its order.
        var fields = message.Field.OrderBy(field => field.Label != FieldDescriptorProto.Types.Label.Repeated).Select(field => field.Name);
        // The schema describes a map as a repeated field of a nested entry type, which has no
        // class to compare.
        return message.NestedType.Where(nested => nested.Options?.MapEntry != true)
            .SelectMany(nested => Outline(name, nested))
            .Prepend($"{name}: {string.Join(' ', fields)}");
    }
}
