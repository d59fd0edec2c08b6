/*
 * Relays focus and pause from the engine to subscribers through two delegates, keeps the latest
 * focus state, and adds the UIManager to its own object once it has become the single instance.
 */
using Engine;
using Engine.Assets;
using Engine.Scene;

/// <summary>Hands the application's focus and pause to the scripts.</summary>
[BuiltInOnly]
public sealed class GameManager : Component
{
    public static GameManager? Instance;

    public Action<bool>? OnGamePauseEvent;
    public Action<bool>? OnGameFocusEvent;

    public bool IsOnFocus { get; private set; }

    public override void Created()
    {
        if (Instance != null)
        {
            // A second copy removes only itself and returns before InitMgr, so the first keeps its
            // place.
            GameConsole.Error("Duplicated GameManager!");
            Destroy(this);
            return;
        }

        Instance = this;
        IsOnFocus = true;
        InitMgr();
    }

    public override void AppFocus(bool focused)
    {
        // Set before the event, so that handlers already read the new state.
        IsOnFocus = focused;
        OnGameFocusEvent?.Invoke(focused);
    }

    public override void AppPaused(bool paused) => OnGamePauseEvent?.Invoke(paused);

    public override void AppQuitting() => EventCenter.ClearOnApplicationQuit();

    public void InitMgr() => Owner.Add<UIManager>();

    public void OnLogOut()
    {
        UIManager.Instance?.ClearDataAndStatus();
        // Drops every subscriber; whoever needs the events after a logout must subscribe again.
        OnGamePauseEvent = OnGameFocusEvent = null;
    }
}
