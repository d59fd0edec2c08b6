/*
 * Checks the two maps between command ids and message types, PbMsgToCmdIdMapper and
 * ScriptCommands, first with chosen ids and then over all messages of Samples.Types. Each map has
 * a sending and a receiving direction, and answers null for an id or 0 for a message that it does
 * not know. Ids lays out one direction of one map as an array in the order of Messages, so that
 * arrays can be compared by position.
 */
using Pbdef;

namespace Protocol.Tests;

public sealed class CommandTests
{
    private static readonly IMessage[] Messages = [.. Samples.Types.Select(type => type.Create())];

    [Theory]
    [InlineData(1000001, typeof(LoginReq), typeof(LoginRsp))]
    [InlineData(1010008, null, typeof(CommonRsp))]
    [InlineData(1030004, null, typeof(ActivityGiftInfo))]
    [InlineData(1007019, typeof(AidFightReq), typeof(AidFightRsp))]
    [InlineData(3900000, typeof(DayMissionReq), null)]
    [InlineData(100105, null, null)]
    [InlineData(0, null, null)]
    [InlineData(uint.MaxValue, null, null)]
    public void The_compiled_map_knows(uint id, Type? sent, Type? received) =>
        Assert.Equal((sent, received), (PbMsgToCmdIdMapper.GetSendMsgType(id), PbMsgToCmdIdMapper.GetRecvMsgType(id)));

    /// <summary>
    /// The maps complement each other: 3900000 is DayMissionReq when sent in the compiled map and
    /// DayMissionRsp when received in this one.
    /// </summary>
    [Theory]
    [InlineData(100105, null, typeof(ServerWillShutdownNotify))]
    [InlineData(100108, null, typeof(BeKickOutNotify))]
    [InlineData(101001, typeof(RegisterReq), typeof(RegisterRsp))]
    [InlineData(3900000, null, typeof(DayMissionRsp))]
    [InlineData(7900030, typeof(UserGuideSpecialFightReq), typeof(UserGuideSpecialFightRsp))]
    public void The_scripts_map_knows(uint id, Type? sent, Type? received) =>
        Assert.Equal((sent, received), (ScriptCommands.GetSendMsgType(id), ScriptCommands.GetRecvMsgType(id)));

    [Fact]
    public void No_message_and_no_id_is_mapped_twice()
    {
        uint[] sent = Ids(PbMsgToCmdIdMapper.GetSendMsgCmdId, PbMsgToCmdIdMapper.GetSendMsgType);
        uint[] received = Ids(PbMsgToCmdIdMapper.GetRecvMsgCmdId, PbMsgToCmdIdMapper.GetRecvMsgType);
        uint[] sentByScripts = Ids(ScriptCommands.GetSendMsgCmdId, ScriptCommands.GetSendMsgType);
        uint[] receivedByScripts = Ids(ScriptCommands.GetRecvMsgCmdId, ScriptCommands.GetRecvMsgType);

        Assert.Equal((457, 506), (sent.Count(id => id != 0), received.Count(id => id != 0)));
        // Intersect works on distinct values, so the 0 of unmapped messages is all that two maps
        // may share.
        Assert.Equal([0u], sent.Intersect(sentByScripts));
        Assert.Equal([0u], received.Intersect(receivedByScripts));
        // The same index means the same message in all four arrays, so at most one of them may
        // hold an id there.
        Assert.All(Messages.Index(), each =>
            Assert.True(new[] { sent, received, sentByScripts, receivedByScripts }.Count(ids => ids[each.Index] != 0) <= 1));
        // What is sent must also be received under the same id, CTest excepted; the 0 drops out
        // with the received ids.
        Assert.Equal([(uint)CmdId.CTest], sent.Union(sentByScripts).Except(received).Except(receivedByScripts));
    }

    // An error's text is looked up under its name, so a number must have exactly one.
    [Theory]
    [InlineData(typeof(CmdId), 734, 1000, "COnline")]
    [InlineData(typeof(ErrorCode), 679, 1002016, "EBackpackItemInsufficient")]
    [InlineData(typeof(ConstCode), 14, 5000, "CArenaQualifyingBattleBgid")]
    public void Every_number_has_one_name(Type type, int count, int number, string name)
    {
        // GetNames counts aliases while Distinct folds equal numbers, so a second name for a
        // number makes the counts differ.
        Assert.Equal((count, count), (Enum.GetNames(type).Length, Enum.GetValues(type).Cast<int>().Distinct().Count()));
        Assert.Equal(name, Enum.GetName(type, number));
    }

    /// <summary>Each message's id in one map, or 0; every id must lead back to its message.</summary>
    private static uint[] Ids(Func<IMessage, uint> idOf, Func<uint, Type?> typeOf)
    {
        Assert.All(Messages.Where(message => idOf(message) != 0), message => Assert.Equal(message.GetType(), typeOf(idOf(message))));
        return [.. Messages.Select(idOf)];
    }
}
