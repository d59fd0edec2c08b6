using Engine.Text;

/// <summary>A TTF or OTF file as a font. All holders share it, and with it the texture of its glyphs.</summary>
public sealed class I18NResFont : I18NResBase
{
    private const int DefaultSize = 16;

    protected override void DoParse()
    {
        _parsedObject = _fileBytes == null ? null : Font.FromFile(Name ?? "", _fileBytes, DefaultSize);
        if (_parsedObject == null)
            Debug.LogError("I18NRes:can not decode:", Name);
    }
}
