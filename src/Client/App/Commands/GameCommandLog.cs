/// <summary>Switches debug logging on, with its display; only the display switches it off again.</summary>
public sealed class GameCommandLog() : DebugDisplay(PrefsKeys.Logger, "Reporter")
{
    public void Handle()
    {
        if (IsOpen)
            return;

        Debug.enabled = true;
        Switch(true);
    }

    public void CloseLogger()
    {
        if (!IsOpen)
            return;

        Debug.enabled = Utils.IsEditor;
        Switch(false);
    }
}
