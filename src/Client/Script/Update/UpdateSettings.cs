/// <summary>Where updates come from and whom they must be signed by: the section "update" of the settings file.</summary>
public sealed class UpdateSettings
{
    public static UpdateSettings Current => SettingsFile.Section<UpdateSettings>("update");

    /// <summary>The version server's host. A port written behind it holds against the usual ones.</summary>
    public string VersionHost { get; set; } = "";

    /// <summary>The file in the package that holds the publisher's public key, as PEM. Without it no script is downloaded.</summary>
    public string PublicKeyFile { get; set; } = "";

    /// <summary>Where <see cref="UpdateVersion"/> finds its files: scheme, host and a closing slash.</summary>
    public string PluginFileServer { get; set; } = "";

    /// <summary>Where <see cref="UpdateVersion"/> asks whether the app itself is out of date.</summary>
    public string AppCheckUrl { get; set; } = "";
}
