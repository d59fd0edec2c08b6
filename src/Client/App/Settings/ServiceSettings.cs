/// <summary>Where the maker's pages and outside services are: the section "services" of the settings file.</summary>
internal sealed class ServiceSettings
{
    public static ServiceSettings Current => SettingsFile.Section<ServiceSettings>("services");

    /// <summary>The maker's web pages, without a closing slash.</summary>
    public string SiteUrl { get; set; } = "";

    public string SurveyUrl { get; set; } = "";

    /// <summary>The game's page in its store.</summary>
    public string UpdateUrl { get; set; } = "";

    /// <summary>The page on which players rate the game.</summary>
    public string CommentUrl { get; set; } = "";

    /// <summary>The geolocation service, without a closing slash.</summary>
    public string LocationUrl { get; set; } = "";

    public string MiniGameLoginHost { get; set; } = "";
}
