/// <summary>The kinds of <see cref="RichTextTag"/>.</summary>
public enum RichTextTagType
{
    None,
    Underline,
}
