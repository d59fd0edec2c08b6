using System.Globalization;

/// <summary>Texts and numbers as the screens write them, in the player's language.</summary>
public static class Localized
{
    private const long LongestInFull = 99_999;

    public static string Of(string key, params object[] values) => Utils.Format(Language.GetText(key), values);

    public static string Level(uint level) => Of("Lobby.Level", level);

    public static string Number(long number) => Utils.FormatNum(number);

    /// <summary>Its region, and its place in that.</summary>
    public static string Number(LEVEL_CONF level) => $"{level.ChapterId}-{level.LevelNum}";

    public static string Name(LEVEL_CONF level) => Of(level.CommonParamString1.FirstOrDefault()?.Param1 ?? "");

    /// <summary>Short enough for a pill. It is rounded down, so that nobody seems to afford what they cannot.</summary>
    public static string Amount(long amount)
    {
        if (amount <= LongestInFull)
            return Utils.FormatNum(amount);

        (long unit, string sign) = Language.CurrentLanguage == SupportedLanguages.Chinese
            ? amount < 100_000_000 ? (10_000, "万") : (100_000_000, "亿")
            : amount < 1_000_000 ? (1_000, "k") : (1_000_000, "M");
        return (amount / (unit / 10) / 10.0).ToString("0.#", CultureInfo.InvariantCulture) + sign;
    }
}
