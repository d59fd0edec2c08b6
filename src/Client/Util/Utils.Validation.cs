using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Engine.Time;

// Version numbers, digests, and the checks of the identity and phone numbers that players register with.
public static partial class Utils
{
    private const int AdultAge = 18;

    /// <summary>a.b.c.d as a number that sorts like the versions while b, c and d stay below 100; 0 with fewer than three parts.</summary>
    public static int GetVersionCode(string version)
    {
        string[] parts = version.Split('.');
        return parts.Length < 3 ? 0 : Part(0) * 1_000_000 + Part(1) * 10_000 + Part(2) * 100 + Part(3);

        int Part(int index) => index < parts.Length ? int.Parse(parts[index], CultureInfo.InvariantCulture) : 0;
    }

    public static string TrimFullVersionToShortVersion(string fullVersion) => string.Join('.', fullVersion.Split('.').Take(3));

    public static string AddVersionFlag(string version) => "v" + version;

    public static bool IsCompatibilityVersion() => Global.fullVersion.Contains("0.100.1");

    public static string StringToMD5(string value) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(value)));

    /// <summary>A room's id, made distinct from that of the same room in other worlds.</summary>
    public static string GetMD5RoomId(string roomId) => StringToMD5(Global.CgiBaseUrl!)[..10] + roomId;

    /// <summary>Scrambles a text, and with the same key unscrambles it. This is no cipher.</summary>
    public static string XOR(string input, string key)
    {
        if (input != "")
            ArgumentException.ThrowIfNullOrEmpty(key);
        return string.Concat(input.Select((letter, i) => (char)(letter ^ key[i % key.Length])));
    }

    /// <summary>Whether the 18-character number is an adult's, by the device's date.</summary>
    public static bool CheckIdentityLegal(string? number) => IsAdultsIdentity18(number, GameClock.LocalNow);

    /// <summary>Whether the 18-character number is an adult's, by the server's date.</summary>
    public static bool CheckIdentity18(string? number, long serverTime) =>
        IsAdultsIdentity18(number, NewDays.ConvertIntDateTime(serverTime));

    /// <summary>Whether the old 15-digit number is an adult's, by the server's date.</summary>
    public static bool CheckIdentity15(string? number, long serverTime)
    {
        if (number is not { Length: 15 } || !HasRegionAndDigits(number))
            return false;

        string century = number[6] < '3' ? "20" : "19";
        return ReadDate(century + number[6..12]) is { } birth && WhyUnderAge(birth, NewDays.ConvertIntDateTime(serverTime)) == null;
    }

    public static bool ValidateChinesePhoneNumber(string phoneNumber) => PhoneNumberPattern().IsMatch(phoneNumber);

    private static bool IsAdultsIdentity18(string? number, DateTime now)
    {
        if (number is not [.., (>= '0' and <= '9') or 'x' or 'X'] || number.Length != 18 || !HasRegionAndDigits(number[..17]))
            return false;

        string? objection = ReadDate(number[6..14]) is { } birth ? WhyUnderAge(birth, now) : "身份信息有误";
        if (objection != null)
            Debug.Log(objection);
        return objection == null;
    }

    private static bool HasRegionAndDigits(string number) => number.All(char.IsAsciiDigit)
        && (number[0] - '0') * 10 + (number[1] - '0') is (>= 11 and <= 15) or (>= 21 and <= 23) or (>= 31 and <= 37)
            or (>= 41 and <= 46) or (>= 50 and <= 54) or (>= 61 and <= 65) or 71 or 81 or 82 or 91;

    private static DateOnly? ReadDate(string digits) =>
        DateOnly.TryParseExact(digits, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out DateOnly date) ? date : null;

    // One comes of age on the day after the birthday.
    private static string? WhyUnderAge(DateOnly birth, DateTime now) =>
        (now.Year - birth.Year, now.Month - birth.Month, now.Day - birth.Day) switch
        {
            ( < AdultAge, _, _) => "未满18岁！年",
            (AdultAge, < 0, _) => "未满18岁！月",
            (AdultAge, 0, <= 0) => "未满18岁！日",
            _ => null,
        };

    [GeneratedRegex(@"^1(3[0-9]|5[0-9]|7[6-8]|8[0-9]|9[0-9])[0-9]{8}\z")]
    private static partial Regex PhoneNumberPattern();
}
