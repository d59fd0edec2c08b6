using System.Diagnostics.CodeAnalysis;
using Protocol;

/// <summary>Small helpers around the game's web services and messages.</summary>
public static class NetUtils
{
    /// <summary>Adds what every form for the web services carries; null makes a new form.</summary>
    public static List<KeyValuePair<string, string>> AddDefaultFields(List<KeyValuePair<string, string>>? form = null)
    {
        form ??= [];
        form.Add(new("language", SupportedLanguages.ServerMap[Language.CurrentLanguage]));
        return form;
    }

    /// <summary>Every request passes here. Nothing is added.</summary>
    [ForScripts]
    public static void AddDefaultProtoFields(IMessage message)
    {
    }

    public static string AddCGIBaseURL(string path) => Global.userData != null ? Global.CgiBaseUrl + path : path;

    public static string ConvertFullUrlToGameUrl(string url) =>
        string.IsNullOrEmpty(Global.CgiBaseUrl) ? url : url.Replace(Global.CgiBaseUrl, "");

    /// <summary>"game/login/" gives "game_login".</summary>
    public static string GetFunctionName(string gameUrl) =>
        gameUrl.Split('/') is [var first, var second, ..] ? $"{first}_{second}" : gameUrl;

    public static string GetFunctionNameFromFullUrl(string url) => GetFunctionName(ConvertFullUrlToGameUrl(url));

    public static void BadNetwork() => TopTip.Show(ErrorCodeHelper.BadNetworkText());

    [return: NotNullIfNotNull(nameof(message))]
    public static byte[]? GetByteArrayByMessage(IMessage? message) => ProtocolHelper.Serialize(message);

    /// <summary>The encoding as the value of another message's bytes field, which is an array too.</summary>
    [return: NotNullIfNotNull(nameof(message))]
    public static byte[]? GetByteStringByMessage(IMessage? message) => ProtocolHelper.Serialize(message);
}
