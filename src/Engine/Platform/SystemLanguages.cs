/*
 * Maps a culture name to a language by its hyphen-separated parts: the first decides, and only for
 * Chinese does the rest count too. Whatever fits no arm, the empty name included, gives Unknown.
 */
namespace Engine.Platform;

/// <summary>
/// Matching is case-sensitive and the first fitting arm wins, so the general "zh" arm stands below
/// the narrower ones: "zh-TW" becomes ChineseTraditional, while "zh-CN" falls through to
/// ChineseSimplified.
/// </summary>
internal static class SystemLanguages
{
    /// <summary>The language of a culture name such as "zh-Hant-HK".</summary>
    public static SystemLanguage Of(string cultureName) => cultureName.Split('-') switch
    {
        ["zh"] => SystemLanguage.Chinese,
        ["zh", "Hant" or "TW" or "HK" or "MO", ..] => SystemLanguage.ChineseTraditional,
        ["zh", ..] => SystemLanguage.ChineseSimplified,
        ["ar", ..] => SystemLanguage.Arabic,
        ["de", ..] => SystemLanguage.German,
        ["en", ..] => SystemLanguage.English,
        ["es", ..] => SystemLanguage.Spanish,
        ["fr", ..] => SystemLanguage.French,
        ["id", ..] => SystemLanguage.Indonesian,
        ["it", ..] => SystemLanguage.Italian,
        ["ja", ..] => SystemLanguage.Japanese,
        ["ko", ..] => SystemLanguage.Korean,
        ["nl", ..] => SystemLanguage.Dutch,
        ["no" or "nb" or "nn", ..] => SystemLanguage.Norwegian,
        ["pl", ..] => SystemLanguage.Polish,
        ["pt", ..] => SystemLanguage.Portuguese,
        ["ru", ..] => SystemLanguage.Russian,
        ["sv", ..] => SystemLanguage.Swedish,
        ["th", ..] => SystemLanguage.Thai,
        ["tr", ..] => SystemLanguage.Turkish,
        ["vi", ..] => SystemLanguage.Vietnamese,
        _ => SystemLanguage.Unknown,
    };
}
