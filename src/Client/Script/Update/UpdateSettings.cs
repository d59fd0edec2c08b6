/// <summary>Where updates come from and whom they must be signed by: the section "update" of the settings file.</summary>
public sealed class UpdateSettings
{
    private const int UsualPort = 7183;
    private const int ReviewPort = 7185;
    private const string ReviewSandbox = "releaseios";

    public static UpdateSettings Current => SettingsFile.Section<UpdateSettings>("update");

    /// <summary>The version server's host, or "https://" and its host. A port written behind it holds against the usual ones.</summary>
    public string VersionHost { get; set; } = "";

    /// <summary>The file in the package that holds the publisher's public key, as PEM. Without it no script is downloaded.</summary>
    public string PublicKeyFile { get; set; } = "";

    /// <summary>Where <see cref="UpdateVersion"/> finds its files: scheme, host and a closing slash.</summary>
    public string PluginFileServer { get; set; } = "";

    /// <summary>
    /// Where <see cref="UpdateVersion"/> asks whether the app itself is out of date. It opens the store page that the answer names only for
    /// an https address, or one on this machine.
    /// </summary>
    public string AppCheckUrl { get; set; } = "";

    /// <summary>Scheme, host and port of the version server in the present sandbox, without a closing slash.</summary>
    public string VersionRoot
    {
        get
        {
            (string scheme, string host) = VersionHost.Split("://") is [var given, var rest] ? (given, rest) : ("http", VersionHost);
            if (host.LastIndexOf(':') <= host.LastIndexOf(']'))
                host += $":{(GameSettings.Instance.SandBox == ReviewSandbox ? ReviewPort : UsualPort)}";
            return Utils.ComposeSandboxUrl($"{scheme}://[#SandBox]{host}", "", ".");
        }
    }
}
