/// <summary>The paths of the game's web services, below <see cref="ServerHostConfig.GetCGIBasePath"/>.</summary>
public static class URLs
{
    public const string GameLogin = "game/login/";
    public const string BindAccount = "game/bind/";
    public const string CheckUpdate = "appUpdate/check/";
    public const string Report = "report/unity/";
    public const string ReportLogin = "report/info/";
    public const string ReportToken = "report/token/";
}
