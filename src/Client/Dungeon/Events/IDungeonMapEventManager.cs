/// <summary>A map's variables, triggers and tile states. Whatever names a cell without a tile does nothing.</summary>
public interface IDungeonMapEventManager
{
    void PushStringValue(string variableName, string value);

    void PushFloatValue(string variableName, float value);

    void PushIntValue(string variableName, int value);

    string GetStringValue(string variableName);

    float GetFloatValue(string variableName);

    int GetIntValue(string variableName);

    /// <summary>Runs the tile's triggers of that type; false when one of them stopped execution.</summary>
    bool TriggerCellEvent(DungeonTile? tile, DungeonTileTriggerType triggerType);

    /// <inheritdoc cref="TriggerCellEvent(DungeonTile, DungeonTileTriggerType)"/>
    bool TriggerCellEvent(CellPos cellPos, DungeonTileTriggerType triggerType);

    /// <summary>Goes on with the list that an event has interrupted: passes over <paramref name="start"/> events, then runs some.</summary>
    /// <param name="count">-1 runs all the rest.</param>
    bool TriggerCellEvent_SpecNext(DungeonTile? tile, DungeonTileEvent? evt, int start, int count);

    /// <summary>Runs the triggers of that type on the whole map: tiles, then virtual tiles, then the NPCs that subscribe to it.</summary>
    void TriggerEvent(DungeonTileTriggerType triggerType);

    bool CheckConditionFulfil(DungeonTile tile, DungeonTileConditionBase? condition);

    /// <summary>Runs events in order; false when one of them ended the list.</summary>
    bool DoDungeonEvent(DungeonTile sourceTile, DungeonTileEvent[]? evts);

    /// <summary>The tile that stands on a cell. One that was removed or has moved away counts as none.</summary>
    DungeonTile? GetTileByPos(CellPos cellPos);

    /// <param name="unique">Whether a tile that has a trigger of the same type is left as it is.</param>
    void CreateNewTriggerAt(CellPos targetPos, DungeonTileTrigger newTrigger, bool unique);

    void RemoveTriggerByType(CellPos targetPos, DungeonTileTriggerType triggerType, bool removeAll);

    /// <summary>Shows and saves a state. A tile saved with a negative one is gone at the next visit.</summary>
    void ChangeTileState(CellPos pos, int state, string? changeScript);

    void SetAnimatorVariable(CellPos pos, string? animatorScript);

    void SetRootAnimatorInteger(CellPos pos, string varName, int value);

    void SetRootAnimatorBool(CellPos pos, string varName, bool value);

    void SetRootAnimatorFloat(CellPos pos, string varName, float value);

    void SetRootAnimatorTrigger(CellPos pos, string varName);
}
