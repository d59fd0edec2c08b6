/*
 * Talks to the server with raw requests, without a client's game logic in between, to pin down how
 * it merges saved progress, what a client's save cannot undo and which chests it refuses. Save and
 * Detail write and read the record of floor item 1, and the tests compare what comes back with
 * what was sent.
 */
using Pbdef;

namespace World.Tests;

/// <summary>What the server keeps of a floor, and what it refuses.</summary>
public sealed class DungeonRequestTests : GameServerTest
{
    private const uint Chest = 101, Tiger = 104, ChestOfSecondFloor = 201;

    [Fact]
    public void Batches_add_up_and_outlast_a_restart_and_a_repeated_one_is_only_acknowledged()
    {
        RawClient client = LoggedIn("walker");
        Send(new() { SyncVersion = 1, ClientSend = true, RolePos = 7, IntMap = { ["a"] = 1 }, NavMapChange = { [1] = true } }, cell: 1);
        Send(new() { SyncVersion = 2, IntMap = { ["a"] = 0, ["b"] = 2 }, NavMapChange = { [1] = false } }, cell: 2);
        // Version 1 is behind the stored 2, so the batch is refused with the stored version as
        // acknowledgement, and its b = 9 must not show up later.
        var repeated = Send(new() { SyncVersion = 1, IntMap = { ["b"] = 9 } }, cell: 3);
        AssertCode(ErrorCode.EUserdungeonClientVersionTooLow, repeated.Ret);
        Assert.Equal(2u, repeated.AckVersion);

        Restart();
        // A fresh login, as the first client was connected to the server before its restart.
        UserDungeonClientExtraData record = Detail(LoggedIn("walker")).RecordsInfo!;
        // The batches merge key by key: a goes from 1 to 0 and is kept as 0, b is 2, and the
        // position stays 7 because the second batch does not set it.
        Assert.Equal((2u, 7, 0, 2, false),
            (record.SyncVersion, record.RolePos, record.IntMap["a"], record.IntMap["b"], record.NavMapChange[1]));
        // Cells 1 and 2 join under the one name "air"; cell 3 came with the refused batch.
        Assert.Equal([1, 2], Assert.Single(record.ExtraNavMapChanges).NavMapChange.Keys);

        UserDungeonClientExtraDataChangeRsp Send(UserDungeonClientExtraData batch, int cell)
        {
            batch.ExtraNavMapChanges.Add(new() { NavMapName = "air", NavMapChange = { [cell] = true } });
            return Save(client, batch, isFullData: false);
        }
    }

    [Fact]
    public void A_beaten_monster_stays_beaten_whatever_the_client_saves_and_the_wounds_are_kept()
    {
        RawClient client = LoggedIn("fighter");
        var first = client.Ask<UserDungeonSplotBattleSpecialRsp>(new UserDungeonSplotBattleSpecialReq { SplotsId = Tiger });
        var again = client.Ask<UserDungeonSplotBattleSpecialRsp>(new UserDungeonSplotBattleSpecialReq { SplotsId = Tiger });
        // An empty full record would wipe the victory if the server simply took it over.
        Save(client, new UserDungeonClientExtraData(), isFullData: true);

        Assert.True(first.IsWin && again.IsWin);
        // The second request still reports a win but carries no battle data.
        Assert.Empty(again.Data);
        UserDungeonItemDetailRsp detail = Detail(client);
        Assert.Equal([1], detail.RecordsInfo!.StateShift.Values);
        Assert.Contains(detail.CurHp.Values, health => health < 10_000);
    }

    [Theory]
    [InlineData(Tiger)]
    [InlineData(ChestOfSecondFloor)]
    [InlineData(Chest + 50)]
    public void Only_a_chest_of_the_present_floor_can_be_opened(uint spot)
    {
        var answer = LoggedIn("thief").Ask<UserDungeonSplotTakeRewardRsp>(new UserDungeonSplotTakeRewardReq { SplotsId = spot });
        AssertCode(ErrorCode.EUserdunsplotsEventNotmatch, answer.Ret);
    }

    /// <summary>
    /// With isFullData false the progress is merged as a batch; with true it is sent as the whole
    /// record.
    /// </summary>
    private static UserDungeonClientExtraDataChangeRsp Save(RawClient client, UserDungeonClientExtraData progress, bool isFullData) =>
        client.Ask<UserDungeonClientExtraDataChangeRsp>(
            new UserDungeonClientExtraDataChangeReq { Itemid = 1, ExtraData = progress, IsFullData = isFullData });

    private static UserDungeonItemDetailRsp Detail(RawClient client) =>
        client.Ask<UserDungeonItemDetailRsp>(new UserDungeonItemDetailReq { ItemId = 1 });
}
