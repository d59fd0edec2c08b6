/*
 * Holds the static style data that labels read in SetFont and SetEffectType. ParseFonts rebuilds
 * the font settings from the "Config.Font" texts, empties the font slots and calls BeginEdition; a
 * label whose edition differs from the current one refreshes itself. The distance methods turn a
 * label's font size into the offset of its effect.
 */
using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Engine.Text;

// How the language wants its fonts set, by font type, and the colours and sizes of shadows and outlines.
public sealed partial class Language
{
    public const string MAIN_FONT_NAME = "MainFont";

    /// <summary>One slot for each font type, for the scripts to fill.</summary>
    public static Font?[] fonts = [];
    public static Dictionary<string, Font> loadedFont = [];
    public static string defaultFontName = "Arial";

    private static readonly Dictionary<TextEffectType, Color> effectMap = [];
    private static FontSetting[] _fontSettings = [];

    public static void ReloadFont() => RoutineProxy.StartWithoutStop(WaitForLoadNewFont());

    private static IEnumerator WaitForLoadNewFont() => I18NManager.Instance.WaitForInitialized();

    private static void ParseFonts()
    {
        _fontSettings = Array.ConvertAll(GetArray("Config.Font"), FontSetting.Parse);
        // Until a slot is filled, SetFont leaves the label's present font. Both arrays are
        // replaced before BeginEdition, so their lengths agree by then.
        fonts = new Font[_fontSettings.Length];
        BeginEdition();
        ReloadFont();
    }

    /// <summary>
    /// The two custom types have no entry, since SetEffectType takes the label's own colour for
    /// them.
    /// </summary>
    private static void CreatEffectMap()
    {
        effectMap[TextEffectType.ShadowBlue] = new Color32(0, 52, 96, 154);
        effectMap[TextEffectType.ShadowYellow] = new Color32(174, 97, 1, 154);
        effectMap[TextEffectType.ShadowRed] = new Color32(162, 69, 76, 154);
        effectMap[TextEffectType.OutlineBrown] = new Color32(185, 81, 0);
        effectMap[TextEffectType.OutlineGreen] = new Color32(51, 151, 7);
        effectMap[TextEffectType.OutlineOrange] = new Color32(226, 89, 6);
        effectMap[TextEffectType.OutlineBlue] = new Color32(45, 92, 158);
        effectMap[TextEffectType.OutlineRed] = new Color32(219, 64, 61);
        effectMap[TextEffectType.OutlineWhite] = Color.White;
    }

    /// <summary>
    /// Size 24 gives the factor 0.75, so (-0.75, -1.125); the factor stays at 0.5 below size 16 and
    /// at 1.5 above 48.
    /// </summary>
    private static Vector2 GetShadowDistance(int fontSize) => new Vector2(-1, -1.5f) * Math.Clamp(fontSize / 32f, 0.5f, 1.5f);

    /// <summary>
    /// The rate applies after the clamp and can lead out of its range: size 20 is raised to 1.5,
    /// which a rate of 0.5 makes 0.75.
    /// </summary>
    private static Vector2 GetOutlineDistance(int fontSize, float rate) => new(Math.Clamp(fontSize / 20f, 1.5f, 4) * rate);

    /// <summary>The words for a font type's "style".</summary>
    public static class FontSytleType
    {
        public const string DoNotChange = "DoNotChange";
        public const string AlwaysNormal = "AlwaysNormal";
        public const string AlwaysBlod = "AlwaysBold";
    }

    private sealed record FontSetting(string Style, float OutlineRate, float LineSpacingRate)
    {
        public static FontSetting Parse(string text)
        {
            try
            {
                JsonNode? json = JsonUtils.Parse(text);
                return new(
                    JsonUtils.GetString(json, "style"), JsonUtils.GetFloat(json, "outline"), JsonUtils.GetFloat(json, "lineSpacing"));
            }
            catch (JsonException error)
            {
                Debug.LogError("Config.Font: " + error.Message);
                // An unreadable entry still fills its place, because the index is the font type;
                // factors of 1 scale nothing.
                return new(FontSytleType.DoNotChange, 1, 1);
            }
        }
    }
}
