namespace lorvansdk;

/// <summary>Something to share through the maker's SDK.</summary>
[ForScripts]
public sealed class ShareInfo
{
    public string? title;
    public string? content;
    public string? imgPath;
    public string? imgUrl;
    public string? url;
    public string? type;
    public string? shareTo;
    public string? extenal;
}
