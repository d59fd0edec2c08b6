using Engine;
using Pbdef;

/// <summary>
/// Owns what the server has not confirmed of a map that the player has left: the visit's last record. It is being sent, or suspended
/// while the server is asked to begin the map anew, until the server has it, the next visit takes it over, or it no longer counts.
/// </summary>
public sealed class UnsavedProgress
{
    private static readonly Dictionary<(ulong Player, uint Map), UnsavedProgress> LeftMaps = [];

    /// <summary>Set by a login elsewhere until the next visit begins: what the present one leaves would undo what is done there.</summary>
    private static bool _isPlayedElsewhere;

    private readonly (ulong Player, uint Map) _key;
    private readonly UserDungeonClientExtraData _record;
    private readonly ProgressRequest _saving;

    static UnsavedProgress() => GameLoop.Resetting += Reset;

    private UnsavedProgress(ulong player, uint mapId, UserDungeonClientExtraData record)
    {
        _key = (player, mapId);
        _record = record;
        var message = new UserDungeonClientExtraDataChangeReq { Itemid = mapId, ExtraData = record, Sync = true, IsFullData = true };
        _saving = new ProgressRequest(message, Settles)
        {
            // It must never be saved for whoever logs in next.
            MaySend = () => Global.userData.Uid == player,
        };
    }

    private bool IsLeft => LeftMaps.GetValueOrDefault(_key) == this;

    /// <summary>Null when the server has everything.</summary>
    public static UnsavedProgress? Of(uint mapId) => LeftMaps.GetValueOrDefault((Global.userData.Uid, mapId));

    /// <summary>
    /// Stops the sending. Call this before asking the server to begin the map anew, or the old progress may come back; then either
    /// <see cref="Resume"/> or <see cref="Forget"/>.
    /// </summary>
    public void Suspend() => _saving.Cancel();

    public void Resume()
    {
        if (IsLeft)
            _saving.Send();
    }

    public void Forget()
    {
        _saving.Cancel();
        if (IsLeft)
            LeftMaps.Remove(_key);
    }

    /// <summary>Call this before the map loads; answers what its last visit has left.</summary>
    internal static UnsavedProgress? BeginVisit(uint mapId)
    {
        _isPlayedElsewhere = false;

        // On the bus of the present session; a second time changes nothing.
        EventCenter.AddListener(EventNames.OnDupLoginKickOutNotify, OnPlayedElsewhere);
        return Of(mapId);
    }

    internal static void EndVisit(ulong player, uint mapId, UserDungeonClientExtraData record)
    {
        if (_isPlayedElsewhere)
            return;

        LeftMaps.GetValueOrDefault((player, mapId))?.Forget();
        var left = new UnsavedProgress(player, mapId, record);
        LeftMaps[left._key] = left;
        left.Resume();
    }

    /// <summary>Hands the record to the next visit, which saves it from now on.</summary>
    internal UserDungeonClientExtraData TakeOver()
    {
        Forget();
        return _record;
    }

    private static void OnPlayedElsewhere(object? _)
    {
        _isPlayedElsewhere = true;
        ForgetAll(left => left._key.Player == Global.userData.Uid);
    }

    private static void Reset()
    {
        _isPlayedElsewhere = false;
        ForgetAll(_ => true);
    }

    private static void ForgetAll(Func<UnsavedProgress, bool> isMeant)
    {
        foreach (UnsavedProgress left in LeftMaps.Values.Where(isMeant).ToArray())
            left.Forget();
    }

    private bool Settles(UserDungeonClientExtraDataChangeRsp? answer)
    {
        // The record of a map that the player has finished must not come back on his next visit.
        bool isSettled = ProgressRequest.IsAccepted(answer) || answer is { Ret: (int)ErrorCode.EUserdungeonItemNil };
        if (isSettled)
            Forget();
        return isSettled;
    }
}
