/*
 * Runs the events of triggers whose type and condition fit, for the whole map or for a single
 * tile. TriggerEvent visits the grid, then the virtual tiles, then the NPCs; TriggerCellEvent
 * serves one tile and tells its caller whether to go on. Both go through RunTriggers to
 * DoDungeonEvent, which hands each event to its processor. RunPass wraps these entries, counts
 * their depth and lets only the outermost one catch a failure.
 */
using System.Runtime.CompilerServices;
using static DungeonMapCommonVariableNames;

// The event engine. Actions may raise triggers, so passes nest; they then share the key list, the marks and the stop flags.
public partial class DungeonMapController
{
    /// <summary>
    /// Zero between passes; RunPass raises it on entry and lowers it in a finally block, so a
    /// failure cannot leave it too high.
    /// </summary>
    private int _passDepth;

    public void TriggerEvent(DungeonTileTriggerType triggerType) => RunPass(() =>
    {
        PushIntValue(CURRENT_TRIGGER_TYPE, (int)triggerType);
        RefineTileDic();
        _eventExecContext.TurnExecStopped = false;
        VisitGrid(triggerType);
        foreach (DungeonTile? tile in _mapAssetsHolder?.VirtualTiles ?? [])
        {
            if (tile != null && !_eventExecContext.TurnExecStopped)
                RunTriggers(tile.Triggers, tile, triggerType);
        }
        // NPCs are told even when a tile has stopped the turn. The count is read anew in each
        // round because an action may change the list.
        for (int i = 0; i < _dungeonNpcEntities.Count; i++)
            _dungeonNpcEntities.GetAt(i).Value.Notify(_eventExecContext, triggerType);
        PushIntValue(CURRENT_TRIGGER_TYPE, 0);
    });

    public bool TriggerCellEvent(CellPos cellPos, DungeonTileTriggerType triggerType)
    {
        RefineTileDic();
        // A cell without a tile answers true, so a tap on bare ground goes on to a walk.
        return _tileIndex.EntryOf(cellPos) is not { } tile || TriggerCellEvent(tile, triggerType);
    }

    public bool TriggerCellEvent(DungeonTile? tile, DungeonTileTriggerType triggerType)
    {
        bool isStopped = false;
        RunPass(() =>
        {
            PushIntValue(CURRENT_TRIGGER_TYPE, (int)triggerType);
            if (triggerType != DungeonTileTriggerType.NONE && ShownOf(tile) is { } shown)
            {
                // A stop leaves before the NPC on the tile is notified. If the outermost pass
                // fails instead, isStopped is still false and the caller goes on.
                isStopped = !RunTriggers(shown.Triggers, tile!, triggerType);
                if (isStopped)
                    return;
                shown.NpcEntity?.Notify(_eventExecContext, triggerType);
            }
            PushIntValue(CURRENT_TRIGGER_TYPE, 0);
        });
        return !isStopped;
    }

    public bool TriggerCellEvent_SpecNext(DungeonTile? tile, DungeonTileEvent? evt, int start, int count)
    {
        if (evt is not null && ShownOf(tile)?.Triggers.Find(trigger => trigger.Events.Contains(evt)) is { Events: var events })
        {
            // Counts from the event behind evt: with the events A, B, C, D, evt A, start 1 and
            // count 1, only C runs. A count of -1 takes all that remain.
            IEnumerable<DungeonTileEvent> rest = events.Skip(Array.IndexOf(events, evt) + 1).Skip(start);
            DoDungeonEvent(tile!, [.. count == -1 ? rest : rest.Take(count)]);
        }
        return true;
    }

    public bool DoDungeonEvent(DungeonTile sourceTile, DungeonTileEvent[]? evts)
    {
        bool hasRunAll = false;
        RunPass(() =>
        {
            foreach (DungeonTileEvent evt in evts ?? [])
            {
                // An event without a processor is passed over, since null is not false. Only an
                // action that answers false, or a map destroyed by an earlier event, ends the row.
                if (_destroyed || CreateEventProcessorByType(evt)?.DoAction(_eventExecContext, sourceTile, evt) == false)
                    return;
            }
            hasRunAll = true;
        });
        return hasRunAll;
    }

    public void CreateNewTriggerAt(CellPos targetPos, DungeonTileTrigger newTrigger, bool unique)
    {
        if (GetTileByPos(targetPos)?.Triggers is not { } triggers)
            return;
        if (!unique || !triggers.Exists(known => known.TriggerType == newTrigger.TriggerType))
            triggers.Add(newTrigger);
    }

    public void RemoveTriggerByType(CellPos targetPos, DungeonTileTriggerType triggerType, bool removeAll)
    {
        if (GetTileByPos(targetPos)?.Triggers is not { } triggers)
            return;
        if (removeAll)
            triggers.RemoveAll(IsOfType);
        else if (triggers.Find(IsOfType) is { } first)
            triggers.Remove(first);

        bool IsOfType(DungeonTileTrigger trigger) => trigger.TriggerType == triggerType;
    }

    /// <summary>The tile or variant whose triggers count.</summary>
    private static DungeonTile? ShownOf(DungeonTile? tile) => tile != null && tile.Current != null ? tile.Current : null;

    private void VisitGrid(DungeonTileTriggerType triggerType)
    {
        foreach (DungeonTile tile in _tileIndex.TilesToVisit())
        {
            DungeonTile shown = tile.Current!;
            // ExecStopped ends only the triggers of this tile, and the visit goes on with the next
            // one; TurnExecStopped ends the visit.
            RunTriggers(shown.Triggers, shown, triggerType);
            if (_eventExecContext.TurnExecStopped)
                return;
        }
    }

    /// <summary>Answers false when one of them stopped execution. The list may change meanwhile.</summary>
    private bool RunTriggers(List<DungeonTileTrigger> triggers, DungeonTile source, DungeonTileTriggerType triggerType)
    {
        _eventExecContext.ExecStopped = false;
        for (int i = 0; i < triggers.Count; i++)
        {
            DungeonTileTrigger trigger = triggers[i];
            if (trigger.TriggerType != triggerType || !CheckConditionFulfil(source, trigger.Condition))
                continue;
            // The answer is not needed: a refused action ends the events of its own trigger, and
            // the next trigger still gets its turn.
            DoDungeonEvent(source, trigger.Events);
            if (_eventExecContext.ExecStopped)
                return false;
        }
        return true;
    }

    /// <summary>A failure ends all nested passes, but never reaches the walk or the movement that raised the outermost.</summary>
    private void RunPass(Action pass)
    {
        using IDisposable batch = _clientExtraDataChangeManager.HoldBatch();
        bool isOutermost = _passDepth == 0;
        _passDepth++;
        try
        {
            // A real stack overflow cannot be caught and would end the process. This check throws
            // in time, and the exception unwinds through the nested passes to the outermost one.
            RuntimeHelpers.EnsureSufficientExecutionStack();
            pass();
        }
        catch (InsufficientExecutionStackException) when (isOutermost)
        {
            Debug.LogError($"The triggers of dungeon {_dungeonId} raise one another without end.");
            PushIntValue(CURRENT_TRIGGER_TYPE, 0);
        }
        catch (Exception failure) when (isOutermost)
        {
            Debug.LogException(failure, this);
            // The failed pass never came to its own reset, so the trigger type is cleared here.
            PushIntValue(CURRENT_TRIGGER_TYPE, 0);
        }
        finally
        {
            _passDepth--;
        }
    }
}
