/*
 * Finds the packed value of a colour's name for Color.TryParseHtml, which splits it into colour
 * and alpha.
 */
namespace Engine;

/// <summary>The colours that mark-up may name, as 0xRRGGBBAA.</summary>
internal static class ColorNames
{
    /// <summary>
    /// The lookup takes a span, so no string is made for a search. Case is ignored: "Red" finds
    /// 0xFF0000FF.
    /// </summary>
    private static readonly Dictionary<string, uint>.AlternateLookup<ReadOnlySpan<char>> ByName =
        new Dictionary<string, uint>(StringComparer.OrdinalIgnoreCase)
        {
            ["aqua"] = 0x00FFFFFF, ["black"] = 0x000000FF, ["blue"] = 0x0000FFFF, ["brown"] = 0xA52A2AFF,
            ["cyan"] = 0x00FFFFFF, ["darkblue"] = 0x00008BFF, ["fuchsia"] = 0xFF00FFFF, ["gray"] = 0x808080FF,
            ["green"] = 0x008000FF, ["grey"] = 0x808080FF, ["lightblue"] = 0xADD8E6FF, ["lime"] = 0x00FF00FF,
            ["magenta"] = 0xFF00FFFF, ["maroon"] = 0x800000FF, ["navy"] = 0x000080FF, ["olive"] = 0x808000FF,
            ["orange"] = 0xFFA500FF, ["purple"] = 0x800080FF, ["red"] = 0xFF0000FF, ["silver"] = 0xC0C0C0FF,
            ["teal"] = 0x008080FF, ["white"] = 0xFFFFFFFF, ["yellow"] = 0xFFFF00FF,
        }.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>
    /// An unknown name gives false and 0. "green" is 0x008000FF, darker than Color.Green, which
    /// equals "lime" here.
    /// </summary>
    public static bool TryFind(ReadOnlySpan<char> name, out uint rgba) => ByName.TryGetValue(name, out rgba);
}
