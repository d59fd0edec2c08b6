/// <summary>Has nothing to load; kept for scripts.</summary>
public sealed class BattleRecordPlayerResManager
{
    public void LoadResource(Action? onComplete) => onComplete?.Invoke();
}
