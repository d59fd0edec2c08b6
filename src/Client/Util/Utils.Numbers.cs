using System.Globalization;
using System.Text;
using Engine;

// Numbers as the screens show them.
public static partial class Utils
{
    private const string BYTE_UNIT_NAME = "PTGMK";
    private const int BYTE_UNIT_SIZE = 1024;

    private static readonly CultureInfo info = CultureInfo.GetCultureInfo("de-de");
    private static readonly string[] moneyUnits = ["K", "M", "B", "T"];
    private static readonly string[] moneyUnitsChinese = ["万", "亿", "兆"];

    /// <summary>A composite format by German rules while the game speaks German, else by the device's.</summary>
    public static string Format(string format, params object?[] args) =>
        string.Format(Language.CurrentLanguage == SupportedLanguages.German ? info : null, format, args);

    /// <summary>As in 1,234,567, in every language.</summary>
    public static string FormatNum(long num) => FormatMoneyString(num.ToString(CultureInfo.InvariantCulture));

    /// <summary>Puts a comma between every three digits.</summary>
    public static string FormatMoneyString(string money) => FormatMoneyString(money, new StringBuilder(64));

    /// <inheritdoc cref="FormatMoneyString(string)"/>
    public static string FormatMoneyString(string money, StringBuilder strBuilder)
    {
        int firstDigit = money is ['-' or '+', ..] ? 1 : 0;
        strBuilder.Clear();
        for (int i = 0; i < money.Length; i++)
        {
            if (i > firstDigit && (money.Length - i) % 3 == 0)
                strBuilder.Append(',');
            strBuilder.Append(money[i]);
        }
        return strBuilder.ToString();
    }

    /// <summary>A large amount with a unit: 12万 on the home platform, 123.456K on the others, whatever the language.</summary>
    /// <param name="showDecimal">Whether an amount with a Chinese unit keeps its fraction.</param>
    public static string ShortenMoney(ulong num, bool showDecimal = false, string? numberFormat = null)
    {
        bool isChinese = Global.platform == Platform.Default;
        (string[] units, int step) = isChinese ? (moneyUnitsChinese, 10_000) : (moneyUnits, 1000);

        float amount = num;
        int unit = -1;
        for (; amount >= step * 10 && unit < units.Length - 1; unit++)
            amount /= step;
        if (isChinese && !showDecimal)
            amount = MathF.Truncate(amount);
        return amount.ToString(string.IsNullOrEmpty(numberFormat) ? "G7" : numberFormat) + (unit < 0 ? "" : units[unit]);
    }

    /// <summary>
    /// The price before a discount, written like the store's text of the real one, which follows the device's culture. The number goes
    /// from the first digit to the last; a full stop outside belongs to the currency.
    /// </summary>
    /// <param name="discount">The share that was taken off, between 0 and 1.</param>
    public static string CalculateFakePrice(string realPriceString, float discount)
    {
        int start = realPriceString.AsSpan().IndexOfAnyInRange('0', '9');
        int end = realPriceString.AsSpan().LastIndexOfAnyInRange('0', '9');
        string currency = string.Concat(realPriceString.Where((letter, index) => !IsOfNumber(letter, index)));
        decimal price = decimal.Parse(string.Concat(realPriceString.Where(IsOfNumber)));
        int decimals = price.Scale;
        if (discount is > 0 and < 1)
            price /= 1 - (decimal)discount;

        string number = price.ToString("F" + decimals);
        return start == 0 ? number + currency : currency + number;

        bool IsOfNumber(char letter, int index) => index >= start && index <= end && (char.IsAsciiDigit(letter) || letter is ',' or '.');
    }

    /// <summary>As in 512B or 1.500KB.</summary>
    public static string ConvertByteCountToHumanReadable(long byteSize, string? resultFormat = "F3")
    {
        long unit = 1;
        int power = 0;
        for (; byteSize / unit >= BYTE_UNIT_SIZE && power < BYTE_UNIT_NAME.Length; power++)
            unit *= BYTE_UNIT_SIZE;
        return power == 0 ? $"{byteSize}B" : $"{((float)byteSize / unit).ToString(resultFormat)}{BYTE_UNIT_NAME[^power]}B";
    }

    /// <summary>The digit at that place from the right; "0" beyond the left end.</summary>
    public static string GetBitValue(char[] biChars, int index) => index < biChars.Length ? biChars[^(index + 1)].ToString() : "0";

    /// <summary>Reads RRGGBB or RRGGBBAA, without "#". Any other length is logged and gives white.</summary>
    public static Color GetColorByHex(string? hexString)
    {
        if (hexString is not { Length: 6 or 8 })
        {
            Debug.LogError("[GetHexColor]:请检查字符串是否正确!");
            return Color.White;
        }

        byte[] channels = Convert.FromHexString(hexString);
        return new Color32(channels[0], channels[1], channels[2], channels.Length > 3 ? channels[3] : byte.MaxValue);
    }
}
