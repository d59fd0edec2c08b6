/// <summary>Where the servers are, each as address, colon and port: the section "hosts" of the settings file.</summary>
public sealed class HostSettings
{
    public static HostSettings Current => SettingsFile.Section<HostSettings>("hosts");

    public string DevelopmentWeb { get; set; } = "";

    public string ProductionWeb { get; set; } = "";

    public string DevelopmentGame { get; set; } = "";

    public string ProductionGame { get; set; } = "";
}
