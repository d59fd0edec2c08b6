/*
 * Keeps a map's variables and script functions in dictionaries keyed by name. A pushed variable is
 * stored for reading and, unless its name is a system one, also handed to the change manager to be
 * saved. Script functions are registered under a name and called through it later, with NPC
 * functions grouped by entity type first. ClearRegistry empties all of it at once.
 */
using static DungeonMapCommonVariableNames;
using NpcFunction = System.Func<DungeonTileActionExecContext, DungeonTile, DungeonNpcEntity, bool>;
using RtCondition = System.Func<DungeonTileActionExecContext, DungeonTile, DungeonTileCondition?, bool>;
using RtFunction = System.Func<DungeonTileActionExecContext, DungeonTile, DungeonTileEvent, bool>;

// What a map knows by name: its variables, and the functions of its script.
public partial class DungeonMapController
{
    /// <summary>
    /// Each value type has its own store, so one name can hold an int, a float and a string side by
    /// side.
    /// </summary>
    private readonly Dictionary<string, int> _runtimeValueIntDic = [];
    private readonly Dictionary<string, float> _runtimeValueFloatDic = [];
    private readonly Dictionary<string, string> _runtimeValueStringDic = [];
    private readonly Dictionary<string, RtFunction> _rtFunctionMap = [];
    private readonly Dictionary<string, RtCondition> _rtConditionMap = [];
    /// <summary>
    /// Entity type first, then function name.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, NpcFunction>> _rtNpcEntityFunctionMap = [];

    /// <summary>
    /// An unset name reads as 0, which cannot be told from a stored 0.
    /// </summary>
    public int GetIntValue(string variableName) => _runtimeValueIntDic.GetValueOrDefault(variableName);

    public float GetFloatValue(string variableName) => _runtimeValueFloatDic.GetValueOrDefault(variableName);

    /// <summary>
    /// The fallback spares callers a null for an unset name.
    /// </summary>
    public string GetStringValue(string variableName) => _runtimeValueStringDic.GetValueOrDefault(variableName, "");

    public void PushIntValue(string variableName, int value)
    {
        _runtimeValueIntDic[variableName] = value;
        // System names stay in this store only and so never reach the saved progress from here.
        if (!IsSystem(variableName))
            _clientExtraDataChangeManager.PushIntValue(variableName, value);
    }

    public void PushFloatValue(string variableName, float value)
    {
        _runtimeValueFloatDic[variableName] = value;
        if (!IsSystem(variableName))
            _clientExtraDataChangeManager.PushFloatValue(variableName, value);
    }

    public void PushStringValue(string variableName, string value)
    {
        _runtimeValueStringDic[variableName] = value;
        if (!IsSystem(variableName))
            _clientExtraDataChangeManager.PushStringValue(variableName, value);
    }

    public void RegisterRtFunction(string? functionName, RtFunction? rtFunction) => Register(_rtFunctionMap, functionName, rtFunction);

    /// <summary>
    /// Remove throws on a null key, hence the substitute; a name that is not registered is ignored.
    /// </summary>
    public void UnregisterRtFunction(string? functionName) => _rtFunctionMap.Remove(functionName ?? "");

    /// <summary>
    /// False means either that nothing is registered under the name or that the function itself
    /// returned false.
    /// </summary>
    public bool CallRtFunction(
        string? functionName, DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonTileEvent evt) =>
        _rtFunctionMap.TryGetValue(functionName ?? "", out RtFunction? function) && function(execContext, sourceTile, evt);

    public void RegisterRtCondition(string? functionName, RtCondition? rtCondition) => Register(_rtConditionMap, functionName, rtCondition);

    public void UnregisterRtCondition(string? functionName) => _rtConditionMap.Remove(functionName ?? "");

    public void RegisterNpcEntityFunction(string? entityType, string? functionName, NpcFunction? rtFunction)
    {
        // The group for the type is made before Register checks the name and function, so a
        // refused registration can still leave an empty group.
        if (!string.IsNullOrEmpty(entityType))
            Register(EnsureEntityType(entityType), functionName, rtFunction);
    }

    public void UnregisterNpcEntityFunction(string? entityType, string? functionName) =>
        _rtNpcEntityFunctionMap.GetValueOrDefault(entityType ?? "")?.Remove(functionName ?? "");

    /// <summary>
    /// A null entity, an unknown type and an unknown function all give false without calling
    /// anything.
    /// </summary>
    public bool CallNpcEntityRtFunction(
        string? functionName, DungeonTileActionExecContext execContext, DungeonTile sourceTile, DungeonNpcEntity? entity) =>
        entity != null
        && _rtNpcEntityFunctionMap.GetValueOrDefault(entity.EntityType ?? "")?.GetValueOrDefault(functionName ?? "") is { } function
        && function(execContext, sourceTile, entity);

    /// <summary>The functions of one type of NPC.</summary>
    public Dictionary<string, NpcFunction> EnsureEntityType(string entityType)
    {
        // TryAdd keeps an existing group. The live dictionary is returned, so a caller that writes
        // to it directly passes by the checks in Register.
        _rtNpcEntityFunctionMap.TryAdd(entityType, []);
        return _rtNpcEntityFunctionMap[entityType];
    }

    private static void Register<T>(Dictionary<string, T> functions, string? name, T? function)
    {
        // A bad name or null function is ignored and leaves an earlier entry in place; a valid one
        // replaces it.
        if (!string.IsNullOrEmpty(name) && function is not null)
            functions[name] = function;
    }

    private void ClearRegistry()
    {
        _runtimeValueIntDic.Clear();
        _runtimeValueFloatDic.Clear();
        _runtimeValueStringDic.Clear();
        _rtFunctionMap.Clear();
        _rtConditionMap.Clear();
        // Drops the groups themselves, so a dictionary got earlier from EnsureEntityType is no
        // longer the one that calls look in.
        _rtNpcEntityFunctionMap.Clear();
    }
}
