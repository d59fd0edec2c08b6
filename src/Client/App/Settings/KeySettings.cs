/// <summary>Keys and the ids of the game at outside services: the section "keys" of the settings file. Never logged.</summary>
internal sealed class KeySettings
{
    public static KeySettings Current => SettingsFile.Section<KeySettings>("keys");

    public string SymKey { get; set; } = "";

    public string UserDataKey { get; set; } = "";

    /// <summary>What the keys of enciphered files are made from: 16 bytes as 32 hexadecimal digits.</summary>
    public string AssetKey { get; set; } = "";

    /// <summary>What the start of a script module is scrambled with: 16 bytes as 32 hexadecimal digits.</summary>
    public string PackingTable { get; set; } = "";

    /// <summary>The access key of the geolocation service.</summary>
    public string LocationKey { get; set; } = "";

    public string WeChatAppId { get; set; } = "";

    public string QqAppId { get; set; } = "";

    public string AppStoreId { get; set; } = "";

    public string CrashReportAppId { get; set; } = "";
}
