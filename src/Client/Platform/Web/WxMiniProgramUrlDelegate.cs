/// <summary>Leads an address through the maker's proxy, since a mini-game may reach only registered hosts.</summary>
public static class WxMiniProgramUrlDelegate
{
    public static string DelegateUrl(string rawUrl) => $"https://{ServiceSettings.Current.MiniGameLoginHost}:20006/p/{rawUrl}";
}
