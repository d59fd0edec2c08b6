using Engine;
using Pbdef;

/// <summary>Turns the result code of an answer into the player's text, and shows it.</summary>
public static class ErrorCodeHelper
{
    private const string KeyPrefix = "E.";

    /// <summary>"E." and the code's name, or its digits when it has none.</summary>
    public static string GetErrorMessageKey(int code) => KeyPrefix + (ErrorCode)code;

    /// <param name="useDefaultWhenNotFound">Gives a general text with the code, in place of null.</param>
    public static string? GetErrorMessage(int code, bool useDefaultWhenNotFound)
    {
        string? text = FindText(GetErrorMessageKey(code));
        if (string.IsNullOrEmpty(text))
            text = FindText(KeyPrefix + code);
        return string.IsNullOrEmpty(text) && useDefaultWhenNotFound ? $"{BadNetworkText()}({code})" : text;
    }

    /// <summary>A text that asks for more parameters than there are comes back as it is.</summary>
    public static string FormatErrorMessage(int code, params object?[]? parameters)
    {
        string text = GetErrorMessage(code, true)!;
        try
        {
            return string.Format(text, parameters ?? []);
        }
        catch (FormatException)
        {
            return text;
        }
    }

    public static void ProcessErrorCodeGenerally(int code, string? msgPrefix = null, params object?[]? parameters)
    {
        bool isStorageError = code is >= 8_000_000 and <= 8_999_999;
        if (isStorageError)
        {
            ShowTip(Language.GetText("E.EMysqlRecordNotFound"));
            Debug.LogError(code, "---error");
            return;
        }

        Debug.LogError(msgPrefix, string.IsNullOrEmpty(msgPrefix) ? "" : "/", "ErrorCode:", code);
        if (FormatErrorMessage(code, parameters) is { Length: > 0 } text)
            ShowTip(text);
        else
            Debug.LogError("ErrorCode:find message exception @", code);
    }

    /// <summary>Does nothing for a code that is not among the supported ones.</summary>
    public static void ProcessErrorCodeGenerallyOn(
        int code, int[]? supportedErrorCodeArr, string? msgPrefix = null, params object?[]? parameters)
    {
        if (supportedErrorCodeArr?.Contains(code) == true)
            ProcessErrorCodeGenerally(code, msgPrefix, parameters);
    }

    internal static string BadNetworkText() => Language.GetText("Common.badNetworks" + RandomSource.Shared.Range(0, 3));

    internal static void ShowTip(string text) => GlobalScrollingTips.Instance.ShowTips(text);

    private static string? FindText(string key) => Language.TryGetText(key, out string? text) ? text : null;
}
