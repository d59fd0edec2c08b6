/// <summary>What the <see cref="RichTextResourceManager"/> pools.</summary>
public enum RichTextResourceType
{
    Image,
}
