using Engine.Assets;

/// <summary>A resource that was extracted to a file. It is read when first asked for, and all holders share the result.</summary>
public class I18NResBase : II18NRes
{
    protected byte[]? _fileBytes;
    protected object? _parsedObject;

    private bool _fileParsed;

    public string? Name { get; set; }

    public string? FilePath { get; set; }

    public int RefCount { get; set; }

    public II18NResourceBundle? ResBundle { get; set; }

    public int DecreaseRefCount() => --RefCount;

    public virtual object? Parse()
    {
        if (!_fileParsed)
        {
            _fileParsed = true;
            LoadFromFile(FilePath);
            DoParse();
        }
        return _parsedObject;
    }

    public byte[]? GetBytes() => _fileBytes;

    public virtual void LoadFromFile(string? filePath) => _fileBytes = Read(filePath);

    public virtual void DestroyRes() => ResBundle?.DestroyRes(this);

    protected virtual void DoParse() => _parsedObject = _fileBytes;

    protected WebLoader CreateWeb() => new(FilePath);

    /// <summary>Makes that file this record's, and reads it; null, and logged, when that fails.</summary>
    private protected byte[]? Read(string? filePath)
    {
        FilePath = filePath;
        byte[]? bytes = null;
        if (filePath != null)
            Disk.Try(filePath, file => bytes = File.ReadAllBytes(file));
        return bytes;
    }
}
