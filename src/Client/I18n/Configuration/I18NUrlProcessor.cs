/*
 * Substitutes known placeholders by exact, case-sensitive text replacement, one after another, so
 * a placeholder inside the CDN root is filled as well.
 */
using System.Globalization;
using Engine;
using Engine.Time;

/// <summary>Fills the placeholders of addresses and bundle keys.</summary>
public static class I18NUrlProcessor
{
    public const string PlaceHolder_CdnRoot = "{CdnRoot}";
    public const string PlaceHolder_Platform = "{Platform}";
    public const string PlaceHolder_RandomValue = "{RandomValue}";
    public const string PlaceHolder_Date = "{Date}";

    /// <summary>Stays in the text.</summary>
    public const string PlaceHolder_AppRoot = "{AppRoot}";

    /// <summary>
    /// Text without a brace comes back unchanged. The random number is drawn once per call, so
    /// repeats in one text agree; a fraction of 0.03125 gives "312500", without leading zeros.
    /// </summary>
    public static string ReplaceWildcard(string rawString) => !rawString.Contains('{') ? rawString : rawString
        .Replace(PlaceHolder_CdnRoot, Global.CdnUrl)
        .Replace(PlaceHolder_Platform, Utils.GetPlatformFolder())
        .Replace(PlaceHolder_RandomValue, ((int)(RandomSource.Shared.Fraction * 10_000_000)).ToString(CultureInfo.InvariantCulture))
        .Replace(PlaceHolder_Date, GameClock.LocalNow.ToString("yyyyMMdd", CultureInfo.InvariantCulture));
}
