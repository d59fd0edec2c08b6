/// <summary>
/// Collects what changes on a map and saves it on the server in batches. A value that is saved already is not sent again.
/// </summary>
public interface IDungeonMapClientExtraDataChangeManager
{
    /// <summary>Sends the collected changes as the next batch, even if there are none.</summary>
    /// <param name="sync">Tells the server that this is a point worth keeping.</param>
    void SyncChangeToServer(bool sync);

    /// <summary>On leaving: sends the whole progress in place of all waiting batches.</summary>
    void SyncFullDataToServer();

    /// <summary><see cref="SyncChangeToServer"/>, but no point within a transaction is one to keep.</summary>
    void CheckTransactionSyncChangeToServer(bool sync);

    void PushRolePos(CellPos pos);

    void PushIntValue(string varName, int value);

    void PushFullIntValue(Dictionary<string, int>? valueDic);

    void PushFloatValue(string varName, float value);

    void PushFullFloatValue(Dictionary<string, float>? valueDic);

    void PushStringValue(string varName, string value);

    void PushFullStringValue(Dictionary<string, string>? valueDic);

    /// <param name="state">True for cleared.</param>
    void PushWarFogState(CellPos pos, bool state);

    void PushMultiWarFogState(List<CellPos>? posList, bool state);

    /// <param name="oldPos">Where the tile was authored.</param>
    void PushPosShift(CellPos oldPos, CellPos newPos);

    /// <param name="pos">Where the tile was authored.</param>
    /// <param name="state">Negative for a removed tile.</param>
    void PushStateShift(CellPos pos, int state);

    void PushMultiStateShift(List<CellPos>? posList, int state);

    void StartTransaction();

    void EndTransaction();
}
