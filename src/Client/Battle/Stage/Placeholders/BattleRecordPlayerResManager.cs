/// <summary>Has nothing to load.</summary>
[ForScripts]
public sealed class BattleRecordPlayerResManager
{
    public void LoadResource(Action? onComplete) => onComplete?.Invoke();
}
