/*
 * Numbers, prices, colours and versions become text or are read from it here, mostly under a
 * foreign culture set by Abroad. The cases separate what must look alike everywhere from what
 * follows the device, the chosen language or the platform.
 */
using Engine;

namespace Client.Tests;

public sealed class NumberTextTests : ClientTest
{
    /// <summary>
    /// Swedish would group with spaces, so a helper that followed the culture would fail.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1_234_567, "1,234,567")]
    [InlineData(-123_456, "-123,456")]
    public void Digits_are_grouped_alike_everywhere(long number, string expected)
    {
        using var abroad = new Abroad("sv-SE");

        Assert.Equal(expected, Utils.FormatNum(number));
    }

    /// <summary>
    /// On Default 万 stands for 10,000, and 99,999 is still written out; 123,456 is 12.3456 of them,
    /// shown as 12 without decimals. Release divides by a million for M and by 10^12 for T, keeps
    /// up to five decimals and ignores showDecimal here.
    /// </summary>
    [Theory]
    [InlineData(Platform.Default, 99_999ul, false, "99999")]
    [InlineData(Platform.Default, 123_456ul, false, "12万")]
    [InlineData(Platform.Default, 123_456ul, true, "12.3456万")]
    [InlineData(Platform.Release, 9999ul, false, "9999")]
    [InlineData(Platform.Release, 12_345_678ul, false, "12.34568M")]
    [InlineData(Platform.Release, 20_000_000_000_000_000ul, false, "20000T")]
    public void Amounts_get_the_platforms_units(Platform platform, ulong amount, bool showDecimal, string expected)
    {
        using var abroad = new Abroad("en-US");
        Global.platform = platform;

        Assert.Equal(expected, Utils.ShortenMoney(amount, showDecimal));
    }

    /// <summary>
    /// The discount is the share taken off: 30 / (1 - 0.4) = 50. A discount of 1 would divide by
    /// zero, so the price stays. The result keeps the currency's place, the decimal sign and the
    /// number of decimals but loses the grouping, and the dots of "Rs." and "kr." are no decimal
    /// points.
    /// </summary>
    [Theory]
    [InlineData("zh-CN", "¥6.00", 0.5f, "¥12.00")]
    [InlineData("zh-CN", "30元", 0.4f, "50元")]
    [InlineData("zh-CN", "6.00元", 0.5f, "12.00元")]
    [InlineData("de-DE", "1.000,99€", 0.5f, "2001,98€")]
    [InlineData("en-US", "$0.99", 1f, "$0.99")]
    [InlineData("en-IN", "Rs.100", 0.5f, "Rs.200")]
    [InlineData("da-DK", "100,00 kr.", 0.5f, "200,00 kr.")]
    public void The_price_before_a_discount_is_written_like_the_real_one(string culture, string price, float discount, string expected)
    {
        using var abroad = new Abroad(culture);

        Assert.Equal(expected, Utils.CalculateFakePrice(price, discount));
    }

    /// <summary>
    /// Device and language differ on purpose: the size keeps the American point while Format writes
    /// the German comma.
    /// </summary>
    [Fact]
    public void Sizes_follow_the_device_and_formats_follow_German()
    {
        using var abroad = new Abroad("en-US");
        Language.CurrentLanguage = SupportedLanguages.German;

        Assert.Equal(
            ["1023B", "1.500KB", "1.000GB"], new[] { 1023, 1536, 1 << 30 }.Select(size => Utils.ConvertByteCountToHumanReadable(size)));
        Assert.Equal("1.234,5", Utils.Format("{0:N1}", 1234.5));
    }

    /// <summary>
    /// Eight digits end with the opacity, 0x80 being 128. A leading # is not accepted and gives
    /// white with an error.
    /// </summary>
    [Fact]
    public void Colours_are_six_or_eight_digits()
    {
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), Utils.GetColorByHex("ff000080"));
        Assert.Equal(Color.White, Utils.GetColorByHex("#FF0000"));
        ExpectError("[GetHexColor]");
    }

    /// <summary>
    /// Ten to nineteen drop the leading 一, but 110 keeps it. A run of zeros inside gives a single 零
    /// and zeros at the end none. One hundred million is out of range.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(15, "十五")]
    [InlineData(110, "一百一十")]
    [InlineData(2003, "二千零三")]
    [InlineData(10_000, "一万")]
    [InlineData(10_005, "一万零五")]
    [InlineData(1_234_567, "一百二十三万四千五百六十七")]
    [InlineData(100_000_000, "[-]")]
    public void Counts_become_Chinese_numerals(int count, string expected) =>
        Assert.Equal(expected, StringUtils.ConvertIntToChinese(count));

    /// <summary>
    /// Every part gets two digits: 1 * 1,000,000 + 2 * 10,000 + 3 * 100 + 4. A missing fourth part
    /// is 0, a fifth is ignored, and fewer than three give 0.
    /// </summary>
    [Theory]
    [InlineData("1.2", 0)]
    [InlineData("1.2.3", 1_020_300)]
    [InlineData("1.2.3.4.x", 1_020_304)]
    public void Versions_become_codes(string version, int code) => Assert.Equal(code, Utils.GetVersionCode(version));
}
