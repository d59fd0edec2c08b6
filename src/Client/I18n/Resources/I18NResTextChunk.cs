/// <summary>A file as UTF-8 text. It keeps no bytes.</summary>
public sealed class I18NResTextChunk : I18NResBase
{
    public override void LoadFromFile(string? filePath) =>
        _parsedObject = Read(filePath) is { } bytes ? StringUtils.DecodeFile(bytes) : null;

    protected override void DoParse()
    {
    }
}
