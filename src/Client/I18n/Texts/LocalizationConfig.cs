using System.Globalization;
using Engine;
using Engine.Assets;

/// <summary>Settings by key from the built-in file "Localization/{language}/Config". It is read once and follows no switch.</summary>
public static class LocalizationConfig
{
    private static Dictionary<string, string> dictionary = [];
    private static bool isInitialized;

    static LocalizationConfig() => GameLoop.Resetting += () => (dictionary, isInitialized) = ([], false);

    public static void Initialize()
    {
        if (isInitialized)
            return;

        isInitialized = true;
        if (BuiltIn.Load<TextFile>($"Localization/{Language.CurrentLanguage}/Config") is not { } file)
        {
            Debug.LogError("Load config asset failed.");
            return;
        }

        TextParser.Parse(file.Text, ref dictionary);
        BuiltIn.Unload(file);
    }

    public static string GetString(string key)
    {
        Initialize();
        if (dictionary.GetValueOrDefault(key) is { Length: > 0 } value)
            return value;

        Debug.LogError($"The key \"{key}\"doesn't exist or is empty.");
        return "";
    }

    /// <exception cref="FormatException">The key is missing, or its value is no number.</exception>
    public static int GetInt(string key) => int.Parse(GetString(key), CultureInfo.InvariantCulture);

    public static bool ContainsKey(string key)
    {
        Initialize();
        return dictionary.ContainsKey(key);
    }
}
