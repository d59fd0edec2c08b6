/// <summary>Keys and the ids of the game at outside services: the section "keys" of the settings file. Never logged.</summary>
internal sealed class KeySettings
{
    public static KeySettings Current => SettingsFile.Section<KeySettings>("keys");

    public string SymKey { get; set; } = "";

    public string UserDataKey { get; set; } = "";

    public string AppStoreId { get; set; } = "";

    public string CrashReportAppId { get; set; } = "";
}
