using Engine.Graphics;

namespace Velquin.Content;

/// <summary>The sprites of the common sheets, by the ids they have in their SVG files.</summary>
[Helper]
public static class Sprites
{
    public static Sprite Widget(string id) => Catalog.Get<Sprite>($"ArtRes/Common/{id}");

    /// <summary>Things, as "coin", and the seals "tribe-1" to "tribe-6" and "profession-1" to "profession-5".</summary>
    public static Sprite Icon(string id) => Catalog.Get<Sprite>($"ArtRes/Icons/{id}");

    /// <summary>For a row of a table, which can hold only the path of its icon.</summary>
    public static string IconPath(string id) => Require.Asset($"ArtRes/Icons/{id}");

    public static Sprite Head(Figure figure) => Catalog.Get<Sprite>($"ArtRes/Heads/{figure}");

    /// <summary>The faces of the chat, from 1 to 12.</summary>
    public static Sprite Face(int number) => Catalog.Get<Sprite>($"ArtRes/Faces/face-{number}");

    public static Sprite Prop(string id) => Catalog.Get<Sprite>($"Scenery/Props/{id}");
}
