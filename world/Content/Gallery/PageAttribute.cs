using System.Runtime.CompilerServices;

namespace Velquin.Content.Gallery;

/// <summary>
/// Marks a static method that builds a page of the gallery on the <c>RectTransform</c> it is given. The title without its spaces is the
/// name that <c>./play --gallery</c> takes.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class PageAttribute(
    Chapter chapter, string title, string explanation, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) : Attribute
{
    public Chapter Chapter { get; } = chapter;

    public string Title { get; } = title;

    public string Explanation { get; } = explanation;

    public string Name { get; } = string.Concat(title.Split(' ', '-').Select(word => char.ToUpperInvariant(word[0]) + word[1..]));

    /// <summary>The page is laid out as a whole screen. It is shown smaller until the user asks for its full size.</summary>
    public bool IsScreen { get; init; }

    public string File { get; } = file;

    public int Line { get; } = line;
}
