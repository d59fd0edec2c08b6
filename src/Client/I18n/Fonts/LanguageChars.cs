/*
 * Expands lists of decimal character codes into text and saves it as UTF-8 to one fixed path under
 * the current directory. The first frame writes the German list; the other lists are written only
 * when their methods are called, to the same path.
 */
using System.Globalization;
using System.Text;
using Engine.Assets;
using Engine.Scene;

/// <summary>A developers' tool: writes the characters that a language needs beyond ASCII to "Assets/1.txt".</summary>
[BuiltInOnly]
public sealed class LanguageChars : Component
{
    public override void FirstFrame() => German();

    public void German() => Write("160");

    /// <summary>
    /// Write splits at single spaces, so each piece but the last must end in one; otherwise "713"
    /// and "728-733" would merge into "713728-733".
    /// </summary>
    public void Vietnamese() => Write(
        "161-174 176-180 182 184-255 262-263 268-269 272-273 286-287 304-305 321-322 338-339 350-353 376 381-382 402 710-712 713 "
        + "728-733 8710 8486 956 960 8211-8212 8216-8218 8220-8222 8224-8226 8230 8240 8249-8250 8260 8355 8482 8706 8719 8721-8722 "
        + "8730 8734 8747 9567-9579 9674-9675 9679 9688 9689 61441 61442 8363 173 160 183 258 259 296 297 360 361 416 417 431 432 "
        + "7840-7929");

    /// <summary>
    /// Repeats are kept: 8226 is listed twice here and is written twice.
    /// </summary>
    public void Thai() => Write(
        "63232-63247 8216-8217 8220-8221 8226 8230 8211-8212 63248-63255 3585-3675 63256-63258 63617-63618 63261 9676 8226 8364 8804-8805");

    /// <summary>
    /// Yields a single UTF-16 unit, so a code must not exceed 65535.
    /// </summary>
    public static string onlyOne(int code) => ((char)code).ToString();

    /// <summary>The characters from the first code to the last, both included.</summary>
    public static string fromTO(int first, int last) =>
        string.Concat(Enumerable.Range(first, Math.Max(0, last - first + 1)).Select(onlyOne));

    /// <param name="ranges">Codes and pairs "first-last", in decimal.</param>
    private static void Write(string ranges) => FileEx.WriteAllText(
        Path.Combine(Environment.CurrentDirectory, "Assets", "1.txt"),
        string.Concat(
            from range in ranges.Split(' ')
            let ends = Array.ConvertAll(range.Split('-'), code => int.Parse(code, CultureInfo.InvariantCulture))
            select fromTO(ends[0], ends[^1])),
        Encoding.UTF8);
}
