/// <summary>Switches the selector of languages.</summary>
public sealed class GameCommandLANG : DebugDisplay
{
    public GameCommandLANG() : base(PrefsKeys.LanguageSelector, "LanguageSelector") => Restore();

    public void Handle() => Switch(!IsOpen);

    /// <summary>
    /// Stores 0 even when no selector is open, so the next start restores nothing.
    /// </summary>
    public void HideSelector() => Switch(false);
}
