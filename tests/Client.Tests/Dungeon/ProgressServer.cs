/*
 * Redirects GNetworkManager.SendMessage to the static Receive, which parses the message afresh and
 * hands it to the instance in _current, so one server can be in use at a time. Serve logs the
 * request, asks NextMood how to behave, lets Store apply the change and answers through a Tween,
 * so an answer needs frames to pass. Dispose takes the redirection away again.
 */
using Engine.Tweening;
using glib;
using Pbdef;
using Protocol;

namespace Client.Tests;

/// <summary>Stands in for the network and for the server's store of one map's progress, and misbehaves when told to.</summary>
public sealed class ProgressServer : IDisposable
{
    private static ProgressServer _current = null!;

    private UserDungeonClientExtraData _stored = new();

    public ProgressServer()
    {
        _current = this;
        Assert.True(Hotfixer.FixMethod("glib.GNetworkManager", "SendMessage", ((Delegate)Receive).Method));
    }

    public enum Mood
    {
        Answers,
        Refuses,
        LosesRequest,
        LosesAnswer,
        AnswersLate,
    }

    public Func<Mood> NextMood { get; set; } = () => Mood.Answers;

    /// <summary>One that may pass, unless set to that of a map which is gone.</summary>
    public int Refusal { get; set; } = (int)ErrorCode.EDoesNotLogin;

    public List<UserDungeonClientExtraDataChangeReq> Requests { get; } = [];

    /// <summary>Read and written as it would come over the wire.</summary>
    public UserDungeonClientExtraData Record
    {
        get => UserDungeonClientExtraData.Parser.ParseFrom(_stored.ToByteArray());
        set => _stored = value;
    }

    public void Dispose() => Hotfixer.FixMethod("glib.GNetworkManager", "SendMessage", null);

    private static void Receive(object network, IMessage? message, Action<IMessage?>? onResponse) =>
        _current.Serve(UserDungeonClientExtraDataChangeReq.Parser.ParseFrom(message!.ToByteArray()), onResponse!);

    private void Serve(UserDungeonClientExtraDataChangeReq request, Action<IMessage?> answer)
    {
        // Logged before NextMood is asked, so a mood function that reads Requests.Count already
        // counts the present request.
        Requests.Add(request);
        Mood mood = NextMood();
        if (mood == Mood.LosesRequest)
            return;

        var response = new UserDungeonClientExtraDataChangeRsp { Ret = mood == Mood.Refuses ? Refusal : Store(request) };
        // Read after Store, so it is the new version on success and the standing one on refusal.
        // LosesAnswer gets this far too: the change is kept and only the answer is missing.
        response.AckVersion = _stored.SyncVersion;
        if (mood != Mood.LosesAnswer)
            Tween.After(mood == Mood.AnswersLate ? 4 : 0, () => answer(response), realTime: true);
    }

    private int Store(UserDungeonClientExtraDataChangeReq request)
    {
        UserDungeonClientExtraData delta = request.ExtraData!;
        // Full data replaces the record whatever its version; a delta must be newer. With 3
        // stored, a delta of 1 is turned down and the answer carries 3.
        if (request.IsFullData)
            _stored = new UserDungeonClientExtraData();
        else if (delta.SyncVersion <= _stored.SyncVersion)
            return (int)ErrorCode.EUserdungeonClientVersionTooLow;

        _stored.MergeFrom(delta.ToByteArray());
        // MergeFrom appends to repeated fields, so a layer sent twice stands there twice. Merging
        // the entries by name, in order, leaves one in which the later value of a cell wins.
        var layers = _stored.ExtraNavMapChanges.GroupBy(layer => layer.NavMapName).ToList();
        _stored.ExtraNavMapChanges.Clear();
        foreach (var entries in layers)
        {
            var layer = new UserDungeonClientExtraDataNavMapChange();
            entries.ToList().ForEach(entry => layer.MergeFrom(entry.ToByteArray()));
            _stored.ExtraNavMapChanges.Add(layer);
        }
        return 0;
    }
}
