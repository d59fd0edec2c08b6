/// <summary>
/// Where scripts put the functions and conditions that a map calls by name. A function's answer says whether its list of events
/// goes on; a name that nobody registered answers false.
/// </summary>
public interface IDungeonMapRtFunctionManager
{
    void RegisterRtFunction(string? functionName, Func<DungeonTileActionExecContext, DungeonTile, DungeonTileEvent, bool>? rtFunction);

    void UnregisterRtFunction(string? functionName);

    bool CallRtFunction(string? functionName, DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt);

    void RegisterRtCondition(
        string? functionName, Func<DungeonTileActionExecContext, DungeonTile, DungeonTileCondition?, bool>? rtCondition);

    void UnregisterRtCondition(string? functionName);

    void RegisterNpcEntityFunction(
        string? entityType, string? functionName, Func<DungeonTileActionExecContext, DungeonTile, DungeonNpcEntity, bool>? rtFunction);

    void UnregisterNpcEntityFunction(string? entityType, string? functionName);

    bool CallNpcEntityRtFunction(
        string? functionName, DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonNpcEntity? entity);
}
