using System.Text.RegularExpressions;

/// <summary>
/// Words a line for a <see cref="NewEmojiText"/>: "[smile]" becomes that face, and the name of a hero a link. Nothing else that a player
/// types takes effect.
/// </summary>
public static class ChatMarkup
{
    public static readonly string[] Faces =
        ["smile", "laugh", "cry", "rage", "sleep", "wink", "blush", "puzzled", "gasp", "adore", "sly", "dizzy"];

    private const int FaceSize = 34;

    private static IEnumerable<HERONEW_CONF> Heroes => PlayerData.Heroes.Select(hero => TableRow.Get<HERONEW_CONF>(hero.BasePartData!.Hid));

    /// <summary>The id of the hero that a link leads to.</summary>
    public static uint HeroNamed(string name) => Heroes.FirstOrDefault(hero => Localized.Of(hero.Name) == name)?.Id ?? 0;

    public static string Of(string words)
    {
        // A Latin name counts only as a whole word: "Lan" is not in "Lantern".
        IEnumerable<string> names = Heroes.Select(hero => Localized.Of(hero.Name)).Where(name => name != "")
            .Select(name => $"(?<![A-Za-z]){Regex.Escape(name)}(?![A-Za-z])");
        IEnumerable<string> faces = Faces.Select(face => Regex.Escape($"[{face}]"));

        // Every second piece is a name or a face.
        string[] pieces = Regex.Split(words, $"({string.Join('|', faces.Concat(names))})");
        return string.Concat(pieces.Select((piece, index) => index % 2 == 0 ? NewEmojiText.Escape(piece) : Marked(piece)));
    }

    /// <summary>For a label that has no room for faces. A line of faces alone stays as it was typed, or nothing would be left.</summary>
    public static string WithoutFaces(string words) =>
        Regex.Replace(words, $@"(\s*\[({string.Join('|', Faces)})\])+\s*", " ").Trim() is { Length: > 0 } rest ? rest : words;

    private static string Marked(string piece) => piece is ['[', .. var face, ']'] ? $"[0x02|{FaceSize}={face}]" : $"[1#{piece}]";
}
