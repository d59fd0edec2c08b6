using Engine;
using Engine.Scene;
using Engine.Time;

/// <summary>Calls callbacks once after a delay in game time, one a frame at most.</summary>
public sealed class GameTimeCallback : Component
{
    public bool ClearOnDisable = true;

    private readonly Dictionary<Action, float> _gameCallbacks = [];
    private Action? _nextEvent;

    public override void EachFrame()
    {
        if (_nextEvent is not { } next || GameClock.Now < _gameCallbacks[next])
            return;

        Guarded.Run(next, this);
        _gameCallbacks.Remove(next);
        FindNextEvent();
    }

    public override void Disabled()
    {
        if (ClearOnDisable)
            Clear();
    }

    /// <summary>Uses the component on or below the node, or adds one, and answers it.</summary>
    public static GameTimeCallback AddEvent(SceneObject node, Action callback, float seconds)
    {
        GameTimeCallback timer = node.GetBelow<GameTimeCallback>(inactive: true) ?? node.Add<GameTimeCallback>();
        timer.AddEvent(callback, seconds);
        return timer;
    }

    /// <summary>A callback that is pending only gets a new time, so one cannot add itself again. A delay of 0 is ignored.</summary>
    public void AddEvent(Action callback, float seconds)
    {
        if (!(seconds > 0))
            return;

        _gameCallbacks[callback] = GameClock.Now + seconds;
        FindNextEvent();
    }

    /// <inheritdoc cref="AddEvent(Action, float)"/>
    public void AddEvent(Action callback, long seconds) => AddEvent(callback, (float)seconds);

    public void Clear()
    {
        _gameCallbacks.Clear();
        _nextEvent = null;
    }

    private void FindNextEvent()
    {
        _nextEvent = null;
        foreach ((Action callback, float due) in _gameCallbacks)
        {
            if (_nextEvent == null || due <= _gameCallbacks[_nextEvent])
                _nextEvent = callback;
        }
    }
}
