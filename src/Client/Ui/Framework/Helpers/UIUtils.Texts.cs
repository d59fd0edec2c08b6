using System.Numerics;
using Engine;
using Engine.Text;

// Measuring texts, and turning those of tables into what the player reads.
public static partial class UIUtils
{
    private static Font? font;
    private static TextGenerator? _textGenerator;

    /// <summary>A field of a schedule in cron form.</summary>
    public enum CornType
    {
        Corn_Month,
        Corn_Day,
        Corn_Week,
        Corn_Time,
    }

    /// <summary>A character that the font has not drawn at that size yet counts 0.</summary>
    public static float GetCharWidth(Font? font, int fontSize, string? text) =>
        font == null || text == null ? 0 : text.Sum(character => font.Glyph(character, fontSize).Advance);

    /// <summary>The width of a text in the system's font at size 16.</summary>
    public static int GetFontlen(string? str)
    {
        if (font == null)
            font = Font.FromSystem("HYZHENGYUAN", 16);
        font.Request(str ?? "");
        return (int)MathF.Round(GetCharWidth(font, font.DefaultSize, str));
    }

    public static float GetPreferredHeight(
        float rectWidth, string? textValue, Font? font, int fontSize, Vector2 pivot, bool richText, float lineSpacing, FontStyle fontStyle,
        bool bestFit, HorizontalOverflow horizontalWrapMode, VerticalOverflow verticalWrapMode, float scaleFactor, bool alignByGeometry,
        Anchor textAnchor) =>
        (_textGenerator ??= new TextGenerator()).PreferredHeight(textValue, GetGenerationSettings(
            new Vector2(rectWidth, 0), font, fontSize, pivot, richText, lineSpacing, fontStyle,
            bestFit, horizontalWrapMode, verticalWrapMode, scaleFactor, alignByGeometry, textAnchor));

    public static TextSettings GetGenerationSettings(
        Vector2 extents, Font? font, int fontSize, Vector2 pivot, bool richText, float lineSpacing, FontStyle fontStyle,
        bool bestFit, HorizontalOverflow horizontalWrapMode, VerticalOverflow verticalWrapMode, float scaleFactor, bool alignByGeometry,
        Anchor textAnchor) => new()
        {
            Extents = extents,
            Font = font,
            Size = fontSize,
            Pivot = pivot,
            RichText = richText,
            LineSpacing = lineSpacing,
            Style = fontStyle,
            BestFit = bestFit,
            HorizontalOverflow = horizontalWrapMode,
            VerticalOverflow = verticalWrapMode,
            ScaleFactor = scaleFactor,
            AlignByGeometry = alignByGeometry,
            Anchor = textAnchor,
            Color = Color.Clear,
        };

    /// <summary>Turns the marked values of a skill's text green, or drops the marks.</summary>
    public static string GetSkillDes(string desc, bool isChangeGreen) =>
        desc.Replace("<|>", isChangeGreen ? "<color=#30CF32>" : "").Replace("</|>", isChangeGreen ? "</color>" : "");

    /// <summary>
    /// Reads "seconds minutes hours day month weekdays". The weekdays are answered as an array of names, all else as text.
    /// </summary>
    public static object DescCorn(string cronStr, CornType type)
    {
        if (cronStr.Split(' ') is not [var seconds, var minutes, var hours, var day, var month, var week])
        {
            Debug.LogError("请补全表达式,必须标准的cron表达式才能解析");
            return "";
        }

        return type switch
        {
            CornType.Corn_Month => month,
            CornType.Corn_Day => day,
            CornType.Corn_Week => DescWeek(week),
            CornType.Corn_Time => GetTimeStringFormat(hours, minutes, seconds),
            _ => "",
        };
    }

    /// <summary>The names of a list of weekdays, in which 0 and 7 are Sunday.</summary>
    public static string[] DescWeek(string s) => Array.ConvertAll(s.Split('/')[0].Split(','), day => TurnWeek(day == "0" ? "7" : day));

    public static string GetTimeStringFormat(string h, string m, string s) =>
        $"{h.PadLeft(2, '0')}:{m.PadLeft(2, '0')}:{s.PadLeft(2, '0')}";

    public static string TurnWeek(string week) => Language.GetText("Date.Week_" + week);
}
