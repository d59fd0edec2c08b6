/// <summary>What the HTTP helpers of <see cref="Utils"/> must know about the deployment.</summary>
internal sealed class WebSettings
{
    public static WebSettings Current => SettingsFile.Section<WebSettings>("web");

    /// <summary>Scheme, host and first path segment of the mirror, without a closing slash; empty when there is none.</summary>
    public string MirrorBaseUrl { get; set; } = "";

    /// <summary>What the upload service expects the beginning of a file to be scrambled with.</summary>
    public uint UploadScramble { get; set; }
}
