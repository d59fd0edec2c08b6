/// <summary>The record of one resource in a bundle: makes the object that the game asks for, and counts who holds it.</summary>
public interface II18NRes
{
    /// <summary>What its bundle calls it.</summary>
    string? Name { get; set; }

    /// <summary>The file that it was extracted to.</summary>
    string? FilePath { get; set; }

    int RefCount { get; set; }

    II18NResourceBundle? ResBundle { get; set; }

    /// <summary>Answers the new count.</summary>
    int DecreaseRefCount();

    /// <summary>The object; null when the file is gone or holds something else.</summary>
    object? Parse();

    byte[]? GetBytes();

    void LoadFromFile(string? filePath);

    void DestroyRes();
}
