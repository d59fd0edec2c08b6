/*
 * Feeds broken, randomly damaged and deeply nested bytes to the message parsers, which must either
 * accept them or raise WireFormatException. Accepts turns that into true or false and lets any
 * other exception through, which fails the test. Damage spoils sound bytes at random, and Nest
 * builds a message of a chosen depth. Memory use, bytes outside the given range and the state
 * after a failed read are checked as well.
 */
using Pbdef;

namespace Protocol.Tests;

public sealed class HostileInputTests
{
    /// <summary>
    /// A tag is the field number times 8 plus the wire type: 7B opens a group of field 15, and 74
    /// ends one of field 14. In the last three rows the split-off "0801" lies outside the inner
    /// length, and a reader that ignored this length would find the rest of the cut value there.
    /// </summary>
    [Theory]
    [InlineData("08", "a tag without its value")]
    [InlineData("80", "a tag cut short")]
    [InlineData("0880", "a number cut short")]
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01", "a number of eleven bytes")]
    [InlineData("0000", "field number 0")]
    [InlineData("0E00", "wire type 6")]
    [InlineData("0F00", "wire type 7")]
    [InlineData("0C", "the end of a group that never began")]
    [InlineData("7B0801", "a group without an end")]
    [InlineData("7B74", "a group with another group's end")]
    [InlineData("7901020304", "eight bytes cut short")]
    [InlineData("220561", "a text longer than the input")]
    [InlineData("22FFFFFFFF07", "a text of 2 GB")]
    [InlineData("12FFFFFFFF0F", "a message of negative length")]
    [InlineData("7AFFFFFFFFFFFFFFFFFF01", "an unknown field of negative length")]
    [InlineData("12078201FFFFFFFF07", "a packed list of 2 GB")]
    [InlineData("120482010180" + "0801", "a packed list that ends inside a number")]
    [InlineData("1203A00180" + "0801", "a number that runs out of its message")]
    [InlineData("1204D2010108" + "0801", "a value that runs out of its map entry")]
    public void Is_refused_without_allocating_for_it(string hex, string fault)
    {
        byte[] bytes = Convert.FromHexString(hex);
        Assert.IsType<WireFormatException>(Record.Exception(() => LoginRsp.Parser.ParseFrom(bytes)));

        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.False(Accepts(new LoginRsp(), [.. bytes, .. new byte[20]], 0, bytes.Length), fault);
        // The allowance covers the message, the joined array and the exception, but not a buffer
        // of the length that the input claims.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    [Fact]
    public void Damage_raises_nothing_else_and_neighbouring_bytes_never_count()
    {
        var samples = new Samples(seed: 3, everyField: true);
        var random = new Random(3);
        int accepted = 0, refused = 0;
        foreach (MessageType type in Samples.Types)
        {
            byte[] sound = samples.Make(type).ToByteArray();
            for (int attempt = 0; attempt < 12; attempt++)
            {
                byte[] damaged = Damage(sound, random);
                // These bytes can pass for tags, values or unfinished numbers, so a read beyond
                // the range is likely to change the result.
                byte[] neighbours = random.GetItems<byte>([0, 1, 8, 10, 0x80, 0xFF], 12);
                IMessage alone = type.Create(), embedded = type.Create();

                bool isAccepted = Accepts(alone, damaged, 0, damaged.Length);
                Assert.Equal(isAccepted, Accepts(embedded, [.. neighbours, .. damaged, .. neighbours], neighbours.Length, damaged.Length));
                // The same verdict is not enough; encoding both again shows whether the same
                // content was read.
                if (isAccepted)
                    Assert.Equal(alone.ToByteArray(), embedded.ToByteArray());
                _ = isAccepted ? accepted++ : refused++;
            }
        }
        // Guards the test itself: with hardly any input on one side, the comparisons above would
        // show little.
        Assert.True(accepted > 1000 && refused > 1000);
    }

    [Theory]
    [InlineData(WireReader.MaxDepth, true)]
    [InlineData(WireReader.MaxDepth + 1, false)]
    [InlineData(200_000, false)]
    public void Nesting_is_bounded(int depth, bool isAccepted)
    {
        byte[] singles = Nest(new ActivityConditionTree { Left = new() }, depth);
        Assert.Equal(isAccepted, Accepts(new ActivityConditionTree(), singles, 0, singles.Length));

        byte[] lists = Nest(new NormalBattleSkillStepAction { AdditionalHitActions = { new() } }, depth);
        Assert.Equal(isAccepted, Accepts(new NormalBattleSkillStepAction(), lists, 0, lists.Length));

        // 7B opens a group of field 15 and 7C closes it. The groups are balanced, so depth alone
        // decides.
        byte[] groups = [.. Enumerable.Repeat((byte)0x7B, depth), .. Enumerable.Repeat((byte)0x7C, depth)];
        Assert.Equal(isAccepted, Accepts(new OnlineRsp(), groups, 0, groups.Length));
    }

    [Fact]
    public void A_failure_keeps_whole_elements_and_leaves_the_next_read_unharmed()
    {
        var table = new RewardItem_ARR();
        // The first row is whole and has Type 7. The second reads Type 9 and then meets 0F, which
        // has wire type 7, so this half-read row must not reach the list.
        Assert.Throws<WireFormatException>(() => table.MergeFrom(Convert.FromHexString("0A020807" + "0A0308090F")));
        Assert.Equal(7u, Assert.Single(table.Arr).Type);

        table.MergeFrom(Convert.FromHexString("0A020808"));
        Assert.Equal([7u, 8u], table.Arr.Select(row => row.Type));
    }

    private static bool Accepts(IMessage message, byte[] bytes, int offset, int count)
    {
        try
        {
            message.MergeFrom(bytes, offset, count);
            return true;
        }
        catch (WireFormatException)
        {
            return false;
        }
    }

    private static byte[] Damage(byte[] sound, Random random)
    {
        // The position may equal the length; both the range and Skip(at + 1) then give nothing
        // instead of throwing.
        int at = random.Next(sound.Length + 1);
        var noise = new byte[random.Next(1, 30)];
        random.NextBytes(noise);
        // Case 2 inserts a complete five-byte number of at least 268,435,455, which is a huge
        // length if it lands where one is read.
        return random.Next(5) switch
        {
            0 => sound[..at],
            1 => noise,
            2 => [.. sound[..at], 0xFF, 0xFF, 0xFF, 0xFF, (byte)random.Next(16), .. sound[at..]],
            3 => [.. sound[..at], .. sound.Skip(at + 1)],
            _ => [.. sound[..at], noise[0], .. sound.Skip(at + 1)],
        };
    }

    /// <summary>Repeats the one field of the example inside itself; written back to front, so that no recursion is needed.</summary>
    private static byte[] Nest(IMessage example, int depth)
    {
        // The example's inner message is empty, so its bytes are the tag and a length of 0;
        // without the last byte the tag remains.
        byte[] tag = example.ToByteArray()[..^1];
        var bytes = new Stack<byte>();
        for (int level = 0; level < depth; level++)
        {
            var length = new WireWriter(10);
            length.WriteInt32(bytes.Count);
            // The count taken above is the size of all inner levels. A stack is enumerated from
            // the top, so pushing in reverse brings the bytes out in reading order: with the tag
            // 0A, two levels give 0A 02 0A 00.
            foreach (byte part in tag.Concat(length.Written.ToArray()).Reverse())
                bytes.Push(part);
        }
        return [.. bytes];
    }
}
