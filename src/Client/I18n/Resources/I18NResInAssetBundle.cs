/// <summary>An asset of an <see cref="I18NResourceBundleAssetBundle"/>. It is counted, but goes only with its bundle.</summary>
public sealed class I18NResInAssetBundle : II18NRes
{
    public string? Name { get; set; }

    public string? FilePath { get; set; }

    public int RefCount { get; set; }

    public II18NResourceBundle? ResBundle { get; set; }

    public object? CachedObject { get; set; }

    public int DecreaseRefCount() => --RefCount;

    public object? Parse() => CachedObject;

    public byte[]? GetBytes() => null;

    public void LoadFromFile(string? filePath)
    {
    }

    public void DestroyRes()
    {
    }
}
