using System.Text;
using System.Web;
using Engine.Platform;

/// <summary>Builds texts through one reusable builder per thread, so that only the result is new. Any thread.</summary>
public static class StringUtils
{
    private const int BuilderCapacity = 1024;
    private const int ChineseMyriad = 10_000;

    private static readonly string[] s_cnUnits = ["", "十", "百", "千"];
    private static readonly char[] s_cnNumChars = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九'];

    [ThreadStatic]
    private static StringBuilder? s_CachedStringBuilder;

    public static string Format(string? format, object? arg0) => format == null ? "" : Finish(Begin().AppendFormat(format, arg0));

    public static string Format(string? format, object? arg0, object? arg1) =>
        format == null ? "" : Finish(Begin().AppendFormat(format, arg0, arg1));

    public static string Format(string? format, object? arg0, object? arg1, object? arg2) =>
        format == null ? "" : Finish(Begin().AppendFormat(format, arg0, arg1, arg2));

    public static string Format(string? format, params object?[]? args) => Format(provider: null, format, args);

    public static string Format(IFormatProvider? provider, string? format, params object?[]? args) =>
        format == null || args == null ? "" : Finish(Begin().AppendFormat(provider, format, args));

    /// <summary>The texts joined; null as soon as one of them is null or empty.</summary>
    public static string? Append(string? str1, string? str2) => JoinIfComplete(str1, str2);

    /// <inheritdoc cref="Append(string, string)"/>
    public static string? Append(string? str1, string? str2, string? str3) => JoinIfComplete(str1, str2, str3);

    /// <inheritdoc cref="Append(string, string)"/>
    public static string? Append(string? str1, string? str2, string? str3, string? str4) => JoinIfComplete(str1, str2, str3, str4);

    /// <summary>The texts joined; unlike the fixed forms it passes over null and empty ones.</summary>
    public static string? Append(params string?[]? values) => values == null ? null : string.Concat(values);

    /// <summary>Joins the non-empty texts, with the separator before each (direction 1) or after each (direction -1).</summary>
    public static string? PackString(int dir, string? split, params object?[]? msgs)
    {
        if (msgs == null || string.IsNullOrEmpty(split) || dir is not (1 or -1))
            return null;

        StringBuilder builder = Begin();
        foreach (object? message in msgs)
        {
            if (message?.ToString() is { Length: > 0 } text)
                builder.Append(dir == 1 ? split : text).Append(dir == 1 ? text : split);
        }
        return Finish(builder);
    }

    public static void PlayerPrefsSetString(string key, string? value) => Preferences.Set(key, value);

    /// <summary>Two hexadecimal digits and a blank for each byte.</summary>
    public static string ConvertBytesToString(byte[]? bytes)
    {
        StringBuilder builder = Begin();
        foreach (byte value in bytes.AsSpan())
            builder.Append($"{value:X2} ");
        return Finish(builder);
    }

    public static string ConvertBytesToCharString(byte[]? bytes) => Encoding.Latin1.GetString(bytes.AsSpan());

    /// <summary>The text of a UTF-8 file, without the byte-order mark that some editors put at its start.</summary>
    internal static string DecodeFile(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');

    public static string UrlEncode(string text) => HttpUtility.UrlEncode(text);

    /// <summary>The Chinese numeral of a count below 100,000,000; zero gives the empty text.</summary>
    public static string ConvertIntToChinese(int num)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(num);
        if (num >= ChineseMyriad * ChineseMyriad)
            return "[-]";
        if (num >= ChineseMyriad)
        {
            (int high, int low) = int.DivRem(num, ChineseMyriad);
            return ConvertIntToChinese(high) + (low is > 0 and < 1000 ? "万零" : "万") + ConvertIntToChinese(low);
        }

        // Ten to nineteen are spoken without their leading "one".
        string numeral = ChineseBelowMyriad(num);
        return num is >= 10 and < 20 ? numeral[1..] : numeral;
    }

    private static string ChineseBelowMyriad(int number)
    {
        StringBuilder builder = Begin();
        bool afterZero = false;
        for (int position = 3, unit = 1000; position >= 0; position--, unit /= 10)
        {
            int digit = number / unit % 10;
            if (digit != 0)
            {
                if (afterZero)
                    builder.Append(s_cnNumChars[0]);
                builder.Append(s_cnNumChars[digit]).Append(s_cnUnits[position]);
            }
            afterZero = digit == 0 && builder.Length > 0;
        }
        return Finish(builder);
    }

    private static string? JoinIfComplete(params ReadOnlySpan<string?> parts)
    {
        foreach (string? part in parts)
        {
            if (string.IsNullOrEmpty(part))
                return null;
        }
        return string.Concat(parts);
    }

    // The builder leaves its place while in use: a value whose text conversion formats again gets one of its own.
    private static StringBuilder Begin()
    {
        StringBuilder builder = s_CachedStringBuilder ?? new StringBuilder(BuilderCapacity);
        s_CachedStringBuilder = null;
        return builder.Clear();
    }

    private static string Finish(StringBuilder builder)
    {
        s_CachedStringBuilder = builder;
        return builder.ToString();
    }
}
