/*
 * Turns the changes of a running map into save requests. BeginVisit comes before the map loads,
 * and ResetCurrentFullData fixes the player, map and version for what follows. The Push methods
 * write into _additionalData; SyncChangeToServer merges that into _fullData and queues it on
 * _reqList, from which CheckReqList sends the head; Settles, on its answer, moves on to the next.
 * On leaving, SyncFullDataToServer must run before Destroy, after which nothing more is sent.
 */
using Pbdef;
using Protocol;
using static DungeonMapUtil;

/// <summary>
/// Keeps the progress of one map in step with the server. Changes gather in a delta; deltas go out numbered and one at a time,
/// each until the server has acknowledged it.
/// </summary>
public sealed class DungeonMapClientExtraDataChangeManager : IDungeonMapClientExtraDataChangeManager
{
    /// <summary>One change more sends the delta.</summary>
    public const int MAX_CHANGE_COUNT = 48;

    private const string NestedTransaction = "Can not start a new transaction when another transaction in progress!";

    /// <summary>
    /// The request on its way stays at the head until it is acknowledged, so sending only peeks at
    /// it.
    /// </summary>
    private readonly Queue<UserDungeonClientExtraDataChangeReq> _reqList = [];
    private readonly HoldCounter _batchHolds;

    /// <summary>The server's record with every queued delta. It is the very object that the map's detail carries.</summary>
    private UserDungeonClientExtraData _fullData = new();
    /// <summary>
    /// Changes since the last batch, not yet merged into _fullData; a value here is newer than the
    /// one there.
    /// </summary>
    private UserDungeonClientExtraData _additionalData = new();
    private UnsavedProgress? _leftByLastVisit;
    /// <summary>
    /// Fixed when the visit starts, so that a record left after another login is still filed under
    /// the player who made it.
    /// </summary>
    private ulong _player;
    private uint _mapId;
    private bool _destroyed;
    /// <summary>
    /// Counts writes, not keys: a value that changes twice within a batch counts twice.
    /// </summary>
    private int _currentChangeCount;
    private bool _currentInTranscation;
    private uint _currentVersion;
    private uint _currentAckVersion;
    private uint? _refusedVersion;
    private ProgressRequest? _reqSending;

    /// <summary>
    /// Adding 0 leaves the count alone but repeats the check, so a batch that outgrew the limit
    /// under a hold still goes out.
    /// </summary>
    public DungeonMapClientExtraDataChangeManager() => _batchHolds = new HoldCounter(() => IncreaseChangeCountAndCheckSend(0));

    /// <summary>Starts from the server's record, and adds to it what the last visit could not save.</summary>
    public void ResetCurrentFullData(uint mapId, UserDungeonClientExtraData? fullData)
    {
        _player = Global.userData.Uid;
        _mapId = mapId;
        _fullData = fullData ?? new UserDungeonClientExtraData();
        JoinLayers(_fullData);
        // Numbering goes on from the record: after SyncVersion 7 the first delta is 8, which is
        // above 7 and so not yet acknowledged.
        _currentVersion = _fullData.SyncVersion;
        _currentAckVersion = _fullData.SyncVersion;
        // The record noted by BeginVisit serves when the server confirmed it during loading, since
        // it is then no longer listed.
        if ((UnsavedProgress.Of(mapId) ?? _leftByLastVisit) is { } left)
        {
            // TakeOver also cancels the old request, which could otherwise put the whole old
            // record over newer deltas.
            SyncExtraToExtra(left.TakeOver(), _additionalData);
            SyncChangeToServer(sync: true);
        }
    }

    public void Destroy()
    {
        _destroyed = true;
        DropQueue();
    }

    public void PushRolePos(CellPos pos)
    {
        _additionalData.RolePos = ConvertCoordToInt(pos);
        // Without this flag SyncExtraToExtra would skip the position. It is not compared with the
        // last one, so an unchanged position counts too.
        _additionalData.ClientSend = true;
        IncreaseChangeCountAndCheckSend(1);
    }

    public void PushIntValue(string varName, int value) => RecordAndCount(static data => data.IntMap, varName, value);

    public void PushFullIntValue(Dictionary<string, int>? valueDic) => RecordAll(static data => data.IntMap, valueDic);

    public void PushFloatValue(string varName, float value) => RecordAndCount(static data => data.FloatMap, varName, value);

    public void PushFullFloatValue(Dictionary<string, float>? valueDic) => RecordAll(static data => data.FloatMap, valueDic);

    public void PushStringValue(string varName, string value) => RecordAndCount(static data => data.StringMap, varName, value);

    public void PushFullStringValue(Dictionary<string, string>? valueDic) => RecordAll(static data => data.StringMap, valueDic);

    public void PushWarFogState(CellPos pos, bool state)
    {
        // A cell that no record names is covered.
        int key = ConvertCoordToInt(pos);
        // Covering is recorded only where an entry exists that it may have to overturn.
        if (state || _additionalData.WarFogChange.ContainsKey(key) || _fullData.WarFogChange.ContainsKey(key))
            RecordAndCount(static data => data.WarFogChange, key, state);
    }

    /// <summary>
    /// Unlike the single form, this also records covered cells that no record names.
    /// </summary>
    public void PushMultiWarFogState(List<CellPos>? posList, bool state) =>
        RecordAll(static data => data.WarFogChange, Keyed(posList, state));

    public void PushPosShift(CellPos oldPos, CellPos newPos) =>
        RecordAndCount(static data => data.PosShift, ConvertCoordToInt(oldPos), ConvertCoordToInt(newPos));

    /// <summary>Is not counted: it goes out with whatever is sent next.</summary>
    public void PushStateShift(CellPos pos, int state) => Record(static data => data.StateShift, ConvertCoordToInt(pos), state);

    public void PushMultiStateShift(List<CellPos>? posList, int state) => RecordAll(static data => data.StateShift, Keyed(posList, state));

    public void PushNavMapChange(CellPos pos, bool walkable) => PushMultiNavMapChange([pos], walkable);

    public void PushMultiNavMapChange(List<CellPos>? posList, bool walkable)
    {
        if (posList is null)
            return;
        // Written without comparing, so a cell counts even when its value stays the same; 49 cells
        // fill a batch on their own.
        foreach (CellPos pos in posList)
            _additionalData.NavMapChange[ConvertCoordToInt(pos)] = walkable;
        IncreaseChangeCountAndCheckSend(posList.Count);
    }

    public void PushExtraNavMapChange(string navLayerName, CellPos pos, bool walkable)
    {
        int key = ConvertCoordToInt(pos);
        // A layer missing from either record gives null, which counts as unknown; the delta gets
        // its layer only once there is a change to put in.
        MapField<int, bool>? changed = FindExtraNavMap(_additionalData, navLayerName)?.NavMapChange;
        if (IsKnown(changed, FindExtraNavMapInFullData(navLayerName)?.NavMapChange, key, walkable))
            return;
        EnsureExtraNavMapExist(_additionalData, navLayerName).NavMapChange[key] = walkable;
        IncreaseChangeCountAndCheckSend(1);
    }

    public bool IsInTransaction() => _currentInTranscation;

    public void StartTransaction()
    {
        if (_currentInTranscation)
        {
            Debug.LogError(NestedTransaction);
            GlobalScrollingTips.Instance.ShowTips(NestedTransaction);
            return;
        }
        // What came before goes out first, so that no batch mixes it with the transaction's
        // changes.
        SyncChangeToServer(sync: true);
        _currentInTranscation = true;
    }

    public void EndTransaction()
    {
        _currentInTranscation = false;
        SyncChangeToServer(sync: true);
    }

    /// <summary>
    /// Within a transaction the batch still goes out, only with sync false.
    /// </summary>
    public void CheckTransactionSyncChangeToServer(bool sync) => SyncChangeToServer(sync && !_currentInTranscation);

    public void IncreaseChangeCountAndCheckSend(int increaseCount)
    {
        _currentChangeCount += increaseCount;
        // From 40 changes, 8 more make 48 and wait, while 9 more make 49 and send. Under a hold
        // the count keeps growing; a direct call of SyncChangeToServer does not heed the hold.
        if (_currentChangeCount > MAX_CHANGE_COUNT && !_batchHolds.IsHeld)
            SyncChangeToServer(sync: false);
    }

    public void SyncChangeToServer(bool sync)
    {
        if (_destroyed)
            return;

        UserDungeonClientExtraData delta = TakeDelta();
        _currentChangeCount = 0;
        // Even an empty batch takes a number. Numbers must rise in queue order, because
        // CheckReqList stops at the first one that is not acknowledged.
        _currentVersion++;
        delta.SyncVersion = _currentVersion;
        _reqList.Enqueue(new UserDungeonClientExtraDataChangeReq { Itemid = _mapId, ExtraData = delta, Sync = sync });
        CheckReqList();
    }

    public void SyncFullDataToServer()
    {
        if (_destroyed)
            return;

        // Nothing is lost here: queued deltas were merged into _fullData when they were taken.
        DropQueue();
        // Called only for its merge, which brings the changes not yet batched into the full
        // record.
        TakeDelta();
        _fullData.SyncVersion = 0;
        UnsavedProgress.EndVisit(_player, _mapId, _fullData);
    }

    /// <summary>Sends the oldest delta that is not acknowledged, unless one is on its way.</summary>
    public void CheckReqList()
    {
        if (_reqSending is not null)
            return;
        // One answer can acknowledge several: with 8, 9 and 10 queued and 9 acknowledged, 8 and 9
        // are dropped and 10 is sent.
        while (_reqList.TryPeek(out var oldest) && IsAcknowledged(oldest))
            _reqList.Dequeue();
        if (!_reqList.TryPeek(out var next))
            return;

        _reqSending = new ProgressRequest(next, answer => Settles(next, answer));
        _reqSending.Send();
    }

    /// <summary>Writes a delta over a full record.</summary>
    public void SyncExtraToExtra(UserDungeonClientExtraData? extra, UserDungeonClientExtraData? full)
    {
        if (extra is null || full is null)
            return;

        // A delta without a move has ClientSend false, and its RolePos must not replace the known
        // one. The flag is set on the target too, because a record left behind is later merged as
        // a delta itself.
        if (extra.ClientSend && extra.RolePos != -1)
        {
            full.RolePos = extra.RolePos;
            full.ClientSend = true;
        }
        Overwrite(extra.IntMap, full.IntMap);
        Overwrite(extra.FloatMap, full.FloatMap);
        Overwrite(extra.StringMap, full.StringMap);
        Overwrite(extra.WarFogChange, full.WarFogChange);
        Overwrite(extra.PosShift, full.PosShift);
        Overwrite(extra.StateShift, full.StateShift);
        Overwrite(extra.NavMapChange, full.NavMapChange);
        foreach (UserDungeonClientExtraDataNavMapChange layer in extra.ExtraNavMapChanges)
            Overwrite(layer.NavMapChange, EnsureExtraNavMapExist(full, layer.NavMapName).NavMapChange);
    }

    /// <summary>The record's entry for a navigation layer, which is added when there is none.</summary>
    public UserDungeonClientExtraDataNavMapChange EnsureExtraNavMapExist(UserDungeonClientExtraData data, string navLayerName)
    {
        if (FindExtraNavMap(data, navLayerName) is { } found)
            return found;
        var added = new UserDungeonClientExtraDataNavMapChange { NavMapName = navLayerName };
        data.ExtraNavMapChanges.Add(added);
        return added;
    }

    public UserDungeonClientExtraDataNavMapChange? FindExtraNavMapInFullData(string navLayerName) =>
        FindExtraNavMap(_fullData, navLayerName);

    internal static UserDungeonClientExtraDataNavMapChange? FindExtraNavMap(UserDungeonClientExtraData data, string navLayerName) =>
        data.ExtraNavMapChanges.FirstOrDefault(layer => layer.NavMapName == navLayerName);

    /// <summary>The last visit's record may get through while the map loads, too late for the detail that the map starts from.</summary>
    internal void BeginVisit(uint mapId) => _leftByLastVisit = UnsavedProgress.BeginVisit(mapId);

    /// <summary>
    /// Puts off the sending of a full delta until the result is disposed, so that a batch does not end between changes that belong
    /// together, such as a lever and its bridge.
    /// </summary>
    internal IDisposable HoldBatch() => _batchHolds.Hold();

    private static IEnumerable<KeyValuePair<int, T>>? Keyed<T>(List<CellPos>? cells, T value) =>
        cells?.Select(cell => KeyValuePair.Create(ConvertCoordToInt(cell), value));

    private static void Overwrite<TKey, TValue>(MapField<TKey, TValue> source, MapField<TKey, TValue> target)
        where TKey : notnull
    {
        // Entries are added or replaced but not removed, so keys that the source does not name
        // keep their value in the target.
        foreach ((TKey key, TValue value) in source)
            target[key] = value;
    }

    // The delta is asked first: a value that has changed and then changes back must be written again.
    private static bool IsKnown<TKey, TValue>(MapField<TKey, TValue>? delta, MapField<TKey, TValue>? full, TKey key, TValue value)
        where TKey : notnull
    {
        // If the full record holds 3 and the delta 5, pushing 3 is compared with 5 and written. A
        // key in neither is unknown, so even 0 or false is recorded for it.
        MapField<TKey, TValue>? latest = delta?.ContainsKey(key) == true ? delta : full;
        return latest is not null && latest.TryGetValue(key, out TValue? known) && EqualityComparer<TValue>.Default.Equals(known, value);
    }

    /// <summary>Writes a value into one of the delta's maps; answers whether it was news.</summary>
    private bool Record<TKey, TValue>(Func<UserDungeonClientExtraData, MapField<TKey, TValue>> mapOf, TKey key, TValue value)
        where TKey : notnull
    {
        // The full record includes deltas that are still queued, so a value waiting there is not
        // queued twice.
        if (IsKnown(mapOf(_additionalData), mapOf(_fullData), key, value))
            return false;
        mapOf(_additionalData)[key] = value;
        return true;
    }

    private void RecordAll<TKey, TValue>(
        Func<UserDungeonClientExtraData, MapField<TKey, TValue>> mapOf, IEnumerable<KeyValuePair<TKey, TValue>>? entries)
        where TKey : notnull
    {
        if (entries is null)
            return;

        int changes = 0;
        foreach ((TKey key, TValue value) in entries)
        {
            if (Record(mapOf, key, value))
                changes++;
        }
        // Checked once after the loop, so that a list is not split: 60 new entries go out in one
        // batch.
        IncreaseChangeCountAndCheckSend(changes);
    }

    private void RecordAndCount<TKey, TValue>(Func<UserDungeonClientExtraData, MapField<TKey, TValue>> mapOf, TKey key, TValue value)
        where TKey : notnull
    {
        if (Record(mapOf, key, value))
            IncreaseChangeCountAndCheckSend(1);
    }

    /// <summary>A server may have added a batch's layers to its list instead of merging them. The last entry is the newest.</summary>
    private void JoinLayers(UserDungeonClientExtraData record)
    {
        // Copied first, because the list is emptied and refilled. Later entries win: a cell that
        // is true in a layer's first entry and false in its second ends as false.
        UserDungeonClientExtraDataNavMapChange[] entries = [.. record.ExtraNavMapChanges];
        record.ExtraNavMapChanges.Clear();
        foreach (UserDungeonClientExtraDataNavMapChange entry in entries)
            Overwrite(entry.NavMapChange, EnsureExtraNavMapExist(record, entry.NavMapName).NavMapChange);
    }

    private UserDungeonClientExtraData TakeDelta()
    {
        UserDungeonClientExtraData delta = _additionalData;
        // The old object becomes part of a queued request; writing on into it would alter a batch
        // that already has its number.
        _additionalData = new UserDungeonClientExtraData();
        SyncExtraToExtra(delta, _fullData);
        return delta;
    }

    private bool IsAcknowledged(UserDungeonClientExtraDataChangeReq request) => request.ExtraData!.SyncVersion <= _currentAckVersion;

    private bool Settles(UserDungeonClientExtraDataChangeReq request, UserDungeonClientExtraDataChangeRsp? answer)
    {
        if (ProgressRequest.IsAccepted(answer))
        {
            // The answer's version decides, not its acceptance: a request above it is not settled,
            // and ProgressRequest tries it again.
            _currentAckVersion = answer!.AckVersion;
        }
        else if (answer is not null && _refusedVersion != request.ExtraData!.SyncVersion)
        {
            // Remembered so that a delta refused at each try shows its error once; silence shows
            // none.
            _refusedVersion = request.ExtraData.SyncVersion;
            ErrorCodeHelper.ProcessErrorCodeGenerally(answer.Ret, "");
        }

        if (!IsAcknowledged(request))
            return false;
        // Cleared first, or CheckReqList would take this request to be still under way and send
        // nothing.
        _reqSending = null;
        CheckReqList();
        return true;
    }

    private void DropQueue()
    {
        _reqList.Clear();
        // Makes the request ignore a late answer, which would otherwise reach Settles and change
        // the acknowledged version.
        _reqSending?.Cancel();
        _reqSending = null;
    }
}
