using System.Numerics;
using Engine;

/// <summary>An icon of a <see cref="RichText"/>, or one line's piece of an underline.</summary>
public sealed class RichTextImageInfo
{
    /// <summary>The sprite's path; null for an underline.</summary>
    public string? name;
    public Vector2 size;

    /// <summary>Of its middle, from the middle of the text's rectangle.</summary>
    public Vector2 position;

    /// <summary>The vertices of the gap that it stands in.</summary>
    public int startVertex, vertexLength;
    public Color color = Color.White;

    /// <summary>1 is half the font size.</summary>
    public float widthScale = 1, heightScale = 1;
    public string? eventName, eventParameter;

    public void SetValue(string key, string value)
    {
        switch (key)
        {
            case "w":
                widthScale = RichTextTagParser.Measure(value);
                break;
            case "h":
                heightScale = RichTextTagParser.Measure(value);
                break;
            case "n":
                eventName = value;
                break;
            case "p":
                eventParameter = value;
                break;
        }
    }
}
