using Engine.Platform;

/// <summary>The names of the languages, what the server and the system call them, and which of them this build offers.</summary>
public static class SupportedLanguages
{
    public const string English = "English";
    public const string Chinese = "Chinese";
    public const string ChineseTraditional = "ChineseTraditional";
    public const string Dutch = "Dutch";
    public const string German = "German";
    public const string French = "French";
    public const string Indonesian = "Indonesian";
    public const string Italian = "Italian";
    public const string Japanese = "Japanese";
    public const string Korean = "Korean";
    public const string KoreanEA = "KoreanEA";
    public const string Norwegian = "Norwegian";
    public const string Polish = "Polish";
    public const string Portuguese = "Portuguese";
    public const string Russian = "Russian";
    public const string Spanish = "Spanish";
    public const string Swedish = "Swedish";
    public const string Thai = "Thai";
    public const string Turkish = "Turkish";
    public const string Vietnamese = "Vietnamese";

    /// <summary>The locale code by which the server knows a language.</summary>
    public static readonly Dictionary<string, string> ServerMap = new()
    {
        [English] = "en-US",
        [Chinese] = "zh-CN",
        [ChineseTraditional] = "zh-TW",
        [Dutch] = "nl-NL",
        [German] = "de-DE",
        [French] = "fr-FR",
        [Indonesian] = "id-ID",
        [Italian] = "it-IT",
        [Japanese] = "ja-JP",
        [Korean] = "ko-KR",
        [KoreanEA] = "ko-KR",
        [Norwegian] = "no-NO",
        [Polish] = "pl-PL",
        [Portuguese] = "pt-PT",
        [Russian] = "ru-RU",
        [Spanish] = "es-ES",
        [Swedish] = "sv-SE",
        [Thai] = "th-TH",
        [Turkish] = "tr-TR",
        [Vietnamese] = "vi-VN",
    };

    public static readonly Dictionary<SystemLanguage, string> SystemMap = new()
    {
        [SystemLanguage.English] = English,
        [SystemLanguage.Chinese] = Chinese,
        [SystemLanguage.ChineseSimplified] = Chinese,
        [SystemLanguage.ChineseTraditional] = ChineseTraditional,
        [SystemLanguage.Dutch] = Dutch,
        [SystemLanguage.German] = German,
        [SystemLanguage.French] = French,
        [SystemLanguage.Indonesian] = Indonesian,
        [SystemLanguage.Italian] = Italian,
        [SystemLanguage.Japanese] = Japanese,
        [SystemLanguage.Korean] = Korean,
        [SystemLanguage.Norwegian] = Norwegian,
        [SystemLanguage.Polish] = Polish,
        [SystemLanguage.Portuguese] = Portuguese,
        [SystemLanguage.Russian] = Russian,
        [SystemLanguage.Spanish] = Spanish,
        [SystemLanguage.Swedish] = Swedish,
        [SystemLanguage.Thai] = Thai,
        [SystemLanguage.Turkish] = Turkish,
        [SystemLanguage.Vietnamese] = Vietnamese,
    };

    /// <summary>The languages that are taken over from the system's setting when the player has chosen none.</summary>
    public static readonly string[] s_supportFromNativeLanguageList = [Chinese, English];

    public static string[] DefaultList = [Chinese, English];
    public static string[] All = [English, ChineseTraditional, Chinese];

    /// <summary>The languages on offer. Platforms without a list of their own leave it to the scripts.</summary>
    public static string[]? List = GetList(Global.platform);

    public static string[]? GetList(Platform platform) => platform == Platform.Default ? DefaultList : null;

    /// <summary>The characters that every font must hold: the control codes 7 to 13 and printable ASCII.</summary>
    public static string GetAllChars(string? language) =>
        string.Concat(Enumerable.Range(7, 7).Concat(Enumerable.Range(32, 95)).Select(code => (char)code));
}
