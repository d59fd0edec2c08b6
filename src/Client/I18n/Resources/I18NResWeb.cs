using Engine.Assets;

/// <summary>A resource that the engine decodes. Every <see cref="Parse"/> makes a new object from the file.</summary>
public class I18NResWeb : I18NResBase
{
    public override object? Parse()
    {
        if (string.IsNullOrEmpty(FilePath))
            return _parsedObject;

        using WebLoader web = CreateWeb();
        _parsedObject = web.Error == null ? DoParseWebContent(web) : null;
        if (_parsedObject == null)
            Debug.LogError("I18NRes:can not decode:", Name);
        return _parsedObject;
    }

    protected virtual object? DoParseWebContent(WebLoader loader) => loader.Bytes;
}
