using Engine;
using Pbdef;

/// <summary>
/// The progress of maps that the player has left, until the server has confirmed it. It is sent again and again meanwhile, and a map
/// that is entered before that takes it over, so that a bad link at the moment of leaving loses nothing.
/// </summary>
public static class DungeonExitRecords
{
    private static readonly Dictionary<(ulong Player, uint Map), (UserDungeonClientExtraData Record, ProgressRequest Request)> Pending = [];

    static DungeonExitRecords() => GameLoop.Resetting += Pending.Clear;

    public static bool IsPending(uint mapId) => Pending.ContainsKey((Global.userData.Uid, mapId));

    /// <summary>Call this before asking the server to begin a map anew, or the old progress may come back.</summary>
    public static void Forget(uint mapId) => Take(Global.userData.Uid, mapId);

    /// <summary>The same for a request that may fail: the result sends the record after all.</summary>
    public static Action Withhold(uint mapId)
    {
        ulong player = Global.userData.Uid;
        return Take(player, mapId) is { } record ? () => Send(player, mapId, record) : () => { };
    }

    internal static UserDungeonClientExtraData? Peek(ulong player, uint mapId) => Pending.GetValueOrDefault((player, mapId)).Record;

    internal static void Send(ulong player, uint mapId, UserDungeonClientExtraData record)
    {
        Take(player, mapId);
        var message = new UserDungeonClientExtraDataChangeReq { Itemid = mapId, ExtraData = record, Sync = true, IsFullData = true };
        var request = new ProgressRequest(message, Settles)
        {
            // It must never be saved for whoever logs in next.
            IsWanted = () => Global.userData.Uid == player,
        };
        Pending[(player, mapId)] = (record, request);
        if (request.IsWanted())
            request.Send();

        bool Settles(UserDungeonClientExtraDataChangeRsp? answer)
        {
            if (!IsFinal(answer))
                return false;
            Pending.Remove((player, mapId));
            return true;
        }
    }

    /// <summary>Stops sending a map's record and hands it over.</summary>
    internal static UserDungeonClientExtraData? Take(ulong player, uint mapId)
    {
        if (!Pending.Remove((player, mapId), out var pending))
            return null;
        pending.Request.Cancel();
        return pending.Record;
    }

    // The record of a map that the player has finished must not come back on his next visit.
    private static bool IsFinal(UserDungeonClientExtraDataChangeRsp? answer) =>
        ProgressRequest.IsAccepted(answer) || answer is { Ret: (int)ErrorCode.EUserdungeonItemNil };
}
