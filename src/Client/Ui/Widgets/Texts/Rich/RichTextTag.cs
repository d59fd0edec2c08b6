/// <summary>A pair of tags in a <see cref="RichText"/>.</summary>
public abstract class RichTextTag
{
    /// <summary>The first and the last character between the two.</summary>
    public int start, end;

    public abstract RichTextTagType tagType { get; }

    /// <summary>Applies one attribute.</summary>
    public abstract void SetValue(string key, string value);
}
