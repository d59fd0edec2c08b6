/*
 * Checks what the message classes promise: empty defaults, hotfix slots, exact encoding, sparing
 * use of memory and access to members by name. Some tests run over all of Samples.Types, others
 * build single messages by hand. Allocated measures what a call costs on the heap. WriteDoubled,
 * ReadPlusOne and AfterConstruction are put into the static slots of DbChatMessage by one test,
 * which must empty them again, as the slots outlive it.
 */
using System.Reflection;
using glib;
using Pbdef;

namespace Protocol.Tests;

/// <summary>The form that all generated classes share, on which tables and scripts rely.</summary>
public sealed class MessageTests
{
    private const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Static;

    [Fact]
    public void A_new_message_is_empty() => Assert.All(Samples.Types, type =>
    {
        IMessage message = type.Create();
        Assert.Empty(message.ToByteArray());
        Assert.Equal(0, message.CalculateSize());
        // The comparison works in both directions: a member that holds a message starts as null,
        // and any other member must not.
        Assert.All(type.Members, member => Assert.Equal(member.Type.IsAssignableTo(typeof(IMessage)), member.GetValue(message) == null));
    });

    [Fact]
    public void Every_class_has_the_four_slots_and_two_have_a_fifth() => Assert.All(Samples.Types, type =>
    {
        string getter = type.Type == typeof(HeroSkillUseItem_ARR) ? "__Hotfix_get_Arr "
            : type.Type == typeof(HERONEW_CONF) ? "__Hotfix_get_SkillUseList "
            : "";
        IEnumerable<FieldInfo> slots = type.Type.GetFields(Hidden).Where(field => field.FieldType == typeof(DelegateBridge));
        // Reflection promises no order of fields, so they are sorted by metadata token, which
        // follows their place in the assembly.
        Assert.Equal(
            getter + "__Hotfix_WriteTo __Hotfix_CalculateSize __Hotfix_MergeFrom _c__Hotfix_ctor",
            string.Join(' ', slots.OrderBy(slot => slot.MetadataToken).Select(slot => slot.Name)));
    });

    // The writer reserves room for several fields at once; a miscount shows only when the buffer happens to end there.
    [Fact]
    public void Every_buffer_size_gives_the_same_bytes()
    {
        var samples = new Samples(seed: 4, everyField: false);
        foreach (IMessage message in Samples.Types.Select(type => samples.Make(type)))
        {
            byte[] expected = message.ToByteArray();
            // The capacity runs to one byte more than the message needs, so the buffer ends once
            // at each position of a short message; the cap of 600 bounds the work for long ones.
            for (int capacity = 0; capacity < Math.Min(expected.Length + 2, 600); capacity++)
            {
                var writer = new WireWriter(capacity);
                message.WriteTo(writer);
                if (!writer.Written.SequenceEqual(expected))
                    Assert.Fail($"{message.GetType().Name} differs in a buffer of {capacity} bytes.");
            }
        }
    }

    /// <summary>
    /// A length takes one byte up to 127 and two up to 16,383. A text of 125 still has a one-byte
    /// length, but its own tag and length and the Level beside it push the enclosing message past
    /// 127; 16,381 does the same at the next limit.
    /// </summary>
    [Theory]
    [InlineData(125)]
    [InlineData(126)]
    [InlineData(16_381)]
    [InlineData(3_000_000)]
    public void Long_blocks_get_long_lengths(int length)
    {
        var message = new ChatRsp { NewMsg = new DbChatMessage { Message = new string('x', length), Level = 9 } };
        byte[] bytes = message.ToByteArray();
        DbChatMessage read = ChatRsp.Parser.ParseFrom(bytes).NewMsg!;
        Assert.Equal((message.CalculateSize(), message.NewMsg.Message, 9u), (bytes.Length, read.Message, read.Level));
    }

    [Fact]
    public void Client_only_members_and_null_texts_never_travel()
    {
        Assert.Empty(new ItemPackageItem { AdditionalData = new Vector2Long { v1 = 1 } }.ToByteArray());
        Assert.Empty(new SystemMessageNotify { Message = null! }.ToByteArray());

        var hero = new HeroItem { AdditionalData = new Vector2Long { v2 = 2 }, AdditionalData2 = new Vector3Long { v3 = 3 } };
        Assert.Empty(hero.ToByteArray());
        // Merging a full message must leave the client-only members alone, so the 2 and the 3 set
        // above survive.
        hero.MergeFrom(new Samples(seed: 5, everyField: true).Make(MessageType.Of(typeof(HeroItem))).ToByteArray());
        Assert.Equal((2, 3), (hero.AdditionalData.v2, hero.AdditionalData2.v3));
    }

    [Fact]
    public void Bytes_are_copied_out_of_the_input()
    {
        // 22 is the tag of field 4 with wire type 2, followed by the length 2. If Data were a view
        // of the input, clearing the array would empty it too.
        byte[] input = [0x22, 0x02, 0xAB, 0xCD];
        SoulDiceBattleRsp message = SoulDiceBattleRsp.Parser.ParseFrom(input);
        Array.Clear(input);
        Assert.Equal([0xAB, 0xCD], message.Data);
    }

    [Fact]
    public void A_table_keeps_equal_texts_once_and_similar_ones_apart()
    {
        var table = new SKILL_CONF_ARR();
        // Halving the row number gives each text to two neighbours, so 6000 rows hold 3000 texts
        // that differ in four digits at most.
        table.Arr.AddRange(Enumerable.Range(0, 6000).Select(row => new SKILL_CONF { Name = $"name {row / 2:0000} of a skill of ours" }));
        RepeatedField<SKILL_CONF> rows = SKILL_CONF_ARR.Parser.ParseFrom(table.ToByteArray()).Arr;

        Assert.Equal(table.Arr.Select(row => row.Name), rows.Select(row => row.Name));
        Assert.Same(rows[0].Name, rows[1].Name);
    }

    [Fact]
    public void Decoding_allocates_the_message_only_and_encoding_nothing()
    {
        byte[] heartbeat = new OnlineRsp { ServerTime = 1767225600000 }.ToByteArray();
        Assert.Equal(Allocated(() => new OnlineRsp()), Allocated(() => OnlineRsp.Parser.ParseFrom(heartbeat)));

        byte[] rows = [.. Enumerable.Repeat<byte[]>([0x0A, 0x02, 0x08, 0x01], 1000).SelectMany(row => row)];
        // The least that decoding can cost: the table, its 1000 rows and one array of 1000
        // references. A list that grew step by step would leave smaller arrays behind and exceed
        // it.
        long floor = Allocated(() => new RewardItem_ARR()) + 1000 * Allocated(() => new RewardItem()) + Allocated(() => new object[1000]);
        long sharedTexts = Allocated(() => new SharedTexts(rows));
        Assert.Equal(floor + sharedTexts, Allocated(() => RewardItem_ARR.Parser.ParseFrom(rows)));

        IMessage player = new Samples(seed: 6, everyField: true).Make(MessageType.Of(typeof(UserData)));
        var writer = new WireWriter();
        // Allocated runs the work once before it measures, so the buffer has its full size by
        // then, and Clear must keep it.
        Assert.Equal(0, Allocated(() =>
        {
            writer.Clear();
            player.WriteTo(writer);
            return writer;
        }));
    }

    [Fact]
    public void Replacements_run_inside_other_messages()
    {
        string[] slots = ["__Hotfix_WriteTo", "__Hotfix_MergeFrom", "_c__Hotfix_ctor"];
        string[] replacements = [nameof(WriteDoubled), nameof(ReadPlusOne), nameof(AfterConstruction)];
        try
        {
            foreach ((string slot, string replacement) in slots.Zip(replacements))
                Assert.True(Hotfixer.FixRaw("Pbdef.DbChatMessage", slot, typeof(MessageTests).GetMethod(replacement, Hidden)));

            // CalculateSize is not replaced and still counts City, which WriteDoubled leaves out.
            // The outer message can be read back only if the inner length comes from the bytes
            // really written.
            byte[] bytes = new ChatMessageNotify { Msg = new DbChatMessage { Level = 100 }, ChannelType = 6 }.ToByteArray();
            ChatMessageNotify read = ChatMessageNotify.Parser.ParseFrom(bytes);
            // Level 100 is written as 200 and read as 201. City was still empty when the
            // constructor's replacement ran on the new object, and ChannelType shows that the
            // outer message is unaffected.
            Assert.Equal((201u, "was 0 long", 6u), (read.Msg!.Level, read.Msg.City, read.ChannelType));
        }
        finally
        {
            Array.ForEach(slots, slot => Hotfixer.FixRaw("Pbdef.DbChatMessage", slot, null));
        }
    }

    [Theory]
    [InlineData("Pbdef.ITEM_CONF_ARR", typeof(ITEM_CONF_ARR))]
    [InlineData("Pbdef.CrossChatGetRoomListRsp+Types+CrossChatRoomItem", typeof(CrossChatGetRoomListRsp.Types.CrossChatRoomItem))]
    [InlineData("Pbdef.item_conf_arr", null)]
    [InlineData("Pbdef.CmdId", null)]
    [InlineData("Pbdef.ITEM_CONF[]", null)]
    [InlineData("Pbdef.ITEM_CONF, Other", null)]
    [InlineData("", null)]
    public void Classes_are_found_by_their_exact_name(string name, Type? expected) => Assert.Equal(expected, MessageType.Find(name)?.Type);

    [Fact]
    public void Members_are_read_by_name_without_boxing()
    {
        MessageType type = MessageType.Of(typeof(ITEM_CONF));
        var row = new ITEM_CONF { Id = 7 };
        Func<object, uint> id = type.FindMember("Id")!.Getter<uint>()!;

        Assert.Equal(7u, id(row));
        // The lambda returns one of two existing objects, since returning the number itself as an
        // object would box it and spoil the measurement.
        Assert.Equal(0, Allocated(() => id(row) == 7 ? row : type));
        Assert.Same(row.AcquireWay, type.FindMember("AcquireWay")!.Getter<RepeatedField<uint>>()!(row));
        // A uint member asked for as int gives null, not a converted value.
        Assert.Null(type.FindMember("Id")!.Getter<int>());
        Assert.Null(type.FindMember("id"));
        Assert.Throws<InvalidCastException>(() => id(new OnlineRsp()));
    }

    private static long Allocated(Func<object> work)
    {
        // The first call pays for one-time costs such as static constructors, caches and growing
        // buffers, so the second shows the lasting cost alone.
        work();
        long before = GC.GetAllocatedBytesForCurrentThread();
        object result = work();
        long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        GC.KeepAlive(result);
        return bytes;
    }

    private static void WriteDoubled(DbChatMessage self, WireWriter output)
    {
        output.WriteTag(8);
        output.WriteUInt32(self.Level * 2);
    }

    private static void ReadPlusOne(DbChatMessage self, WireReader input)
    {
        // Tag 0 means the end of this message. Other tags are taken for Level, the one field that
        // WriteDoubled writes.
        while (input.ReadTag() != 0)
            self.Level = input.ReadUInt32() + 1;
    }

    private static void AfterConstruction(DbChatMessage self) => self.City = $"was {self.City.Length} long";
}
