/// <summary>The geolocation service's answer.</summary>
public sealed class ResponseBody
{
    public string? address;
    public Content? content;
    public int status;
}
