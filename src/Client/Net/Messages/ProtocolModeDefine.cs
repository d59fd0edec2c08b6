/// <summary>Which message a web service answers with. No service does at present, so the table is empty.</summary>
public sealed class ProtocolModeDefine : Singleton<ProtocolModeDefine>
{
    private static readonly Dictionary<string, Type> s_urlToProtoTypeMap = [];

    public Type? GetUrlResultMessageType(string url) => s_urlToProtoTypeMap.GetValueOrDefault(NetUtils.ConvertFullUrlToGameUrl(url));
}
