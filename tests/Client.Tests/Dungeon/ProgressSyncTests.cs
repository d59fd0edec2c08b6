/*
 * Checks how DungeonMapClientExtraDataChangeManager gathers changes into numbered batches, sends
 * them to ProgressServer, repeats what fails and hands over the whole record on leaving. A typical
 * case scripts Server.NextMood, pushes values, lets time run with Step or Pass and then compares
 * Server.Requests or Server.Record. The constructor starts _sync on MapId without an earlier
 * record; some cases also open the map itself through the base class, to see what a visit makes of
 * the stored record.
 */
using Engine.Time;
using glib;
using Pbdef;
using Mood = Client.Tests.ProgressServer.Mood;

namespace Client.Tests;

public sealed class ProgressSyncTests : DungeonTest
{
    private static readonly int Key = DungeonMapUtil.ConvertCoordToInt(Start);

    private readonly DungeonMapClientExtraDataChangeManager _sync = new();

    public ProgressSyncTests() => _sync.ResetCurrentFullData(MapId, null);

    [Fact]
    public void The_49th_change_sends_a_batch_and_known_values_do_not_count()
    {
        for (int i = 0; i < 48; i++)
        {
            _sync.PushIntValue("n", i);
            _sync.PushIntValue("n", i);
            _sync.PushStateShift(Start, i);
            _sync.PushWarFogState(At(i, 0), false);
        }
        Assert.Empty(Server.Requests);

        _sync.PushRolePos(Start);
        var sent = Assert.Single(Server.Requests);
        Assert.Equal((MapId, 1u, false), (sent.Itemid, sent.ExtraData!.SyncVersion, sent.Sync));
        // 47 is the last value of the loop. The 48 fog pushes of false leave no entry, while the
        // role's position, pushed last, is part of the very batch it set off.
        Assert.Equal((47, 47, Key, 0),
            (Server.Record.IntMap["n"], Server.Record.StateShift[Key], Server.Record.RolePos, Server.Record.WarFogChange.Count));
    }

    [Fact]
    public void A_value_that_changes_back_within_a_batch_is_saved_as_it_ends()
    {
        void Push(int value)
        {
            _sync.PushIntValue("i", value);
            _sync.PushFullFloatValue(new() { ["f"] = value });
            _sync.PushStringValue("s", $"{value}");
            _sync.PushWarFogState(Start, value == 2);
            _sync.PushPosShift(Start, At(value, 0));
            _sync.PushMultiStateShift([Start], value);
            _sync.PushExtraNavMapChange(Water, Start, value == 2);
        }

        // The first batch carries 1, and the second goes to 2 and back to 1. Dropping the last
        // push because 1 had been sent before would leave 2 on the server.
        Push(1);
        _sync.SyncChangeToServer(false);
        Push(2);
        Push(1);
        _sync.SyncChangeToServer(false);
        Step(3);

        UserDungeonClientExtraData saved = Server.Record;
        Assert.Equal((1, 1f, "1", false), (saved.IntMap["i"], saved.FloatMap["f"], saved.StringMap["s"], saved.WarFogChange[Key]));
        Assert.Equal((At(1, 0), 1), (DungeonMapUtil.ConvertIntToCoord(saved.PosShift[Key]), saved.StateShift[Key]));
        Assert.False(Assert.Single(saved.ExtraNavMapChanges).NavMapChange[Key]);
    }

    [Fact]
    public void Batches_go_one_at_a_time_and_one_answer_may_cover_several()
    {
        // The client numbers its batches from 1 while the server already holds 3. Batch 1 is
        // refused as too low with an AckVersion of 3, which also settles 2 and 3, so 4 and 5 are
        // the next to go.
        Server.Record = new UserDungeonClientExtraData { SyncVersion = 3 };
        for (int i = 0; i < 5; i++)
            _sync.SyncChangeToServer(false);
        Assert.Single(Server.Requests);

        Step(5);
        Assert.Equal([1u, 4, 5], Server.Requests.Select(request => request.ExtraData!.SyncVersion));
    }

    /// <summary>
    /// The gaps after a refusal are 1, 2, 4, 8, 16, 30 and 30 seconds: they double up to a ceiling
    /// of 30. After a lost request they are 21, 22, 24 and 28, the same doubling on top of 20
    /// seconds of waiting for an answer.
    /// </summary>
    [Theory]
    [InlineData(Mood.Refuses, new[] { 0, 1, 3, 7, 15, 31, 61, 91 }, 1)]
    [InlineData(Mood.LosesRequest, new[] { 0, 21, 43, 67, 95 }, 0)]
    public void A_batch_is_sent_again_with_growing_pauses_and_one_complaint(Mood mood, int[] seconds, int complaints)
    {
        Translate($"{ErrorCodeHelper.GetErrorMessageKey(Server.Refusal)} = refused");
        float start = GameClock.RealNow;
        List<int> sentAt = [];
        Server.NextMood = () =>
        {
            // The cast cuts off the fraction, so the 0.01 keeps a time such as 2.999 from counting
            // as 2.
            sentAt.Add((int)(GameClock.RealNow - start + 0.01f));
            return sentAt.Count < seconds.Length ? mood : Mood.Answers;
        };
        _sync.PushIntValue("n", 1);
        _sync.SyncChangeToServer(true);
        // Runs far beyond the last expected second, 95, so that one attempt too many would show up
        // in sentAt.
        Pass(200, longestFrame: 0.05);

        TakeErrors($"{Server.Refusal}");
        Assert.Equal(seconds, sentAt);
        Assert.Equal(complaints, Tips.Count);
        Assert.Equal(1, Server.Record.IntMap["n"]);
    }

    [Fact]
    public void No_point_within_a_transaction_is_one_to_keep()
    {
        _sync.StartTransaction();
        _sync.StartTransaction();
        _sync.CheckTransactionSyncChangeToServer(true);
        _sync.EndTransaction();
        _sync.CheckTransactionSyncChangeToServer(true);
        // Batches leave one at a time, each after the answer to the one before, so the queue needs
        // several frames to empty.
        Step(6);

        ExpectError("another transaction");
        Assert.Equal([true, false, true, true], Server.Requests.Select(request => request.Sync));
    }

    [Fact]
    public void Leaving_replaces_the_queue_by_the_whole_record_which_outlives_the_map()
    {
        // The request at hand is already counted, so the first two are lost and the third is
        // answered: one delta, then the full record twice.
        Server.NextMood = () => Server.Requests.Count < 3 ? Mood.LosesRequest : Mood.Answers;
        _sync.PushIntValue("queued", 1);
        _sync.SyncChangeToServer(true);
        _sync.PushIntValue("fresh", 2);
        _sync.SyncFullDataToServer();
        _sync.Destroy();
        // The manager is destroyed by now, so the repeated full record has to be sent without it.
        Pass(100, longestFrame: 0.25);

        Assert.Equal([false, true, true], Server.Requests.Select(request => request.IsFullData));
        Assert.Equal((1, 2, 0u), (Server.Record.IntMap["queued"], Server.Record.IntMap["fresh"], Server.Record.SyncVersion));
        Assert.Null(UnsavedProgress.Of(MapId));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_unsaved_record_reaches_neither_the_next_player_nor_a_map_begun_anew(bool isOtherPlayer)
    {
        // Only the first request is lost. A repeat that slipped out in the 60 seconds below would
        // be stored, and the empty IntMap would give it away.
        Server.NextMood = () => Server.Requests.Count == 1 ? Mood.LosesRequest : Mood.Answers;
        _sync.PushIntValue("n", 1);
        _sync.SyncFullDataToServer();
        Global.userData.dataSystem = G.S.DataSystem;
        if (isOtherPlayer)
            G.S.DataSystem.Set(UserDataKey.uid, 99UL);
        else
            UnsavedProgress.Of(MapId)!.Forget();
        Pass(60, longestFrame: 0.25);

        Open();
        Assert.Empty(Server.Record.IntMap);
        Assert.Equal(0, Map.GetIntValue("n"));
    }

    [Fact]
    public void The_last_record_of_a_finished_map_is_given_up_and_is_not_there_on_the_next_visit()
    {
        // Unlike the default refusal, this one is final: a minute later there is still just one
        // request.
        Server.Refusal = (int)ErrorCode.EUserdungeonItemNil;
        Server.NextMood = () => Mood.Refuses;
        _sync.PushIntValue("n", 1);
        _sync.SyncFullDataToServer();
        Pass(60, longestFrame: 0.25);
        Assert.Single(Server.Requests);

        Server.NextMood = () => Mood.Answers;
        Open();
        Assert.Empty(Server.Record.IntMap);
        Assert.Equal(0, Map.GetIntValue("n"));
    }

    [Fact]
    public void The_last_record_goes_out_after_the_same_player_has_logged_in_again()
    {
        Global.userData.dataSystem = G.S.DataSystem;
        G.S.DataSystem.Set(UserDataKey.uid, 7UL);
        Server.NextMood = () => Server.Requests.Count == 1 ? Mood.LosesRequest : Mood.Answers;
        // The constructor's reset came before there was a uid, so the record is begun again under
        // player 7.
        _sync.ResetCurrentFullData(MapId, null);
        _sync.PushIntValue("n", 1);
        _sync.SyncFullDataToServer();
        // Without a uid the repeat is held back, however long that lasts; once 7 is back, it goes
        // out within two seconds.
        G.S.DataSystem.Set(UserDataKey.uid, null);
        Pass(100, longestFrame: 0.25);
        Assert.Single(Server.Requests);

        G.S.DataSystem.Set(UserDataKey.uid, 7UL);
        Pass(2);
        Assert.Equal(1, Server.Record.IntMap["n"]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_old_record_does_not_come_back_over_what_the_player_has_done_elsewhere(bool hasLeft)
    {
        Open();
        Server.NextMood = () => Mood.LosesRequest;
        Map.PushIntValue("n", 1);
        if (hasLeft)
            Leave();
        // The kick-out comes once after leaving, when the record is already waiting to be sent,
        // and once while the map is still open. The value 1 must be dropped either way.
        EventCenter.Invoke(EventNames.OnDupLoginKickOutNotify);
        if (!hasLeft)
            Leave();

        // Written straight into the store, as if played on another device. A late repeat of the
        // old record would turn the 2 back into 1.
        Server.Record = new UserDungeonClientExtraData { IntMap = { ["n"] = 2 } };
        Server.NextMood = () => Mood.Answers;
        Pass(60, longestFrame: 0.25);
        Open();
        Assert.Equal((2, 2), (Server.Record.IntMap["n"], Map.GetIntValue("n")));

        // From here on this machine counts again.
        Map.PushIntValue("n", 3);
        Reenter();
        Assert.Equal(3, Map.GetIntValue("n"));
    }
}
