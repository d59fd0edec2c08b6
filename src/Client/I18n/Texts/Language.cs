using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;
using Engine;
using Engine.Platform;
using Engine.Scene;
using glib;
using Pbdef;

/// <summary>
/// The texts of the whole client by key: first those of the localisation manager, then those of the language's own table file.
/// As a component it shows the text of its key on the label beside it. Main thread only.
/// </summary>
public sealed partial class Language : Component
{
    private const int ExpectedTexts = 4096;
    private const string MessengerWildcard = "[WX/QQ]";
    private const string LoginWildcard = "[Platform.Abbreviation]";

    /// <summary>Of one text of a language pack. Texts are put into others, so two long ones could fill the memory.</summary>
    private const int MostPackedLetters = 8192;

    public static string versionKey = "Language.version";

    private static Dictionary<string, string> dictionary = new(ExpectedTexts);
    private static string mCurrentLanauage = "";

    static Language() => GameLoop.Resetting += Forget;

    /// <summary>
    /// The digits after the second of the width or the precision in a placeholder. Nobody need vouch for a language pack, and a single
    /// placeholder can ask for a gigabyte.
    /// </summary>
    [GeneratedRegex(@"(?<=\{\d+ *(, *-?|(, *-?\d+ *)?:[A-Za-z])\d\d)\d+")]
    private static partial Regex ExcessDigits { get; }

    /// <summary>Whether the load of the current language's table has been started.</summary>
    public static bool IsInitialized { get; set; }

    /// <summary>One of <see cref="SupportedLanguages"/>. Setting it empties the table and loads nothing.</summary>
    /// <seealso cref="Switch"/>
    public static string CurrentLanguage
    {
        get
        {
            if (string.IsNullOrEmpty(mCurrentLanauage))
                mCurrentLanauage = ChooseLanguage();
            return mCurrentLanauage;
        }
        set
        {
            mCurrentLanauage = value;
            BeginEdition();
            IsInitialized = false;
            dictionary = new(ExpectedTexts);
            Preferences.Set(PrefsKeys.Language, value);
            Preferences.Save();
        }
    }

    /// <summary>Starts to load the current language's table, unless that has been done. Until it is there, its texts are empty.</summary>
    /// <param name="reinitialize">Whether to leave the fonts as they are.</param>
    public static void Initialize(bool reinitialize = false)
    {
        if (IsInitialized)
            return;

        IsInitialized = true;
        if (reinitialize && Debug.enabled)
            dictionary.Clear();

        string language = CurrentLanguage;
        RoutineProxy.StartWithoutStop(VersionedFile.ReadText(TablePath(language), table => OnTableRead(language, table)));
        if (reinitialize)
            return;
        ParseFonts();
        CreatEffectMap();
    }

    /// <summary>The text of the key; the empty text when there is none.</summary>
    /// <param name="replaceWildcard">Whether to fill in the names of the player's messenger and login platform.</param>
    public static string GetText(string? key, bool replaceWildcard = true)
    {
        if (key == null)
            return "";

        string text = I18NManager.Instance.QueryLanguageText(key) is { Length: > 0 } packed
            ? packed[..Math.Min(packed.Length, MostPackedLetters)]
            : dictionary.GetValueOrDefault(key) ?? "";
        return ExcessDigits.Replace(replaceWildcard ? ReplaceWildcards(text) : text, "");
    }

    public static bool TryGetText(string? key, [NotNullWhen(true)] out string? text)
    {
        text = ContainsKey(key) ? GetText(key) : null;
        return text != null;
    }

    public static bool ContainsKey(string? key) =>
        key != null && (dictionary.ContainsKey(key) || I18NManager.Instance.Contains(key, I18NGameResType.Language));

    /// <summary>The texts of the keys, one after another.</summary>
    public static string GetLongText(params string[] keys) => string.Concat(keys.Select(key => GetText(key)));

    /// <summary>The texts of the key followed by 0, 1, 2 and so on, up to the first that is missing.</summary>
    public static string[] GetArray(string key)
    {
        if (I18NManager.Instance.QueryLanguageTextArray(key) is { } packed)
            return packed;

        List<string> texts = [];
        while (TryGetText(key + texts.Count, out string? text))
            texts.Add(text);
        return [.. texts];
    }

    /// <summary>Adds texts to the table, replacing those of the same keys.</summary>
    public static void MergeDicitionary(Dictionary<string, string>? texts) => Utils.MergeDictionary(dictionary, texts, coverMain: true);

    private static string TablePath(string language) => $"UpdateRes/Localization/{language}/Language.txt";

    private static void OnTableRead(string language, string table)
    {
        if (language != CurrentLanguage)
            return;

        dictionary.Clear();
        TextParser.Parse(table, ref dictionary);

        // The font settings may stand in this very file.
        if (fonts.Length == 0)
            ParseFonts();
    }

    private static string ChooseLanguage()
    {
        if (Preferences.Get(PrefsKeys.Language, "") is { Length: > 0 } chosen)
            return chosen;

        SystemLanguage system = App.SystemLanguage == SystemLanguage.Unknown ? NativeInterface.GetSystemLanguage() : App.SystemLanguage;
        string[] takenFromSystem = SupportedLanguages.s_supportFromNativeLanguageList;
        if (SupportedLanguages.SystemMap.TryGetValue(system, out string? name) && takenFromSystem.Contains(name))
            return name;
        return takenFromSystem.Contains(SupportedLanguages.English)
            ? SupportedLanguages.English
            : (SupportedLanguages.List ?? SupportedLanguages.DefaultList)[0];
    }

    private static string ReplaceWildcards(string text)
    {
        if (Global.platform == Platform.Default)
            text = text.Replace(MessengerWildcard, Global.isWeiXin ? "微信" : "QQ");
        if (!text.Contains(LoginWildcard))
            return text;

        LoginPlatform login = LoginPlatformManager.Instance.CurrentLoginPlatform?.LoginPlatformType ?? LoginPlatform.None;
        return text.Replace(LoginWildcard, login == LoginPlatform.None ? "" : GetText($"Common.Platform.Abbreviation.{login}", false));
    }

    private static void Forget()
    {
        dictionary.Clear();
        mCurrentLanauage = "";
        IsInitialized = false;
        fonts = [];
        _fontSettings = [];
        Labels.Clear();
        ChangeListeners.Clear();
        ResourcesChanged = null;
        _lastSwitch = null;
    }
}
