/*
 * Runs the text helpers of Utils, StringUtils and SystemUtil on small inputs and compares the
 * results with worked examples. Where the culture could change a result, a test holds an Abroad
 * until it ends, so the helper runs under Turkish or Thai rules. The word filter also needs its
 * lists on disk and loaded, so that test ships them first and then steps until both answer.
 */
namespace Client.Tests;

public sealed class TextTests : ClientTest
{
    /// <summary>
    /// The limit of 4 counts wide characters, so 8 narrow ones fit. The emoji row measures
    /// 2+1+2+2+2 = 9, the accent adding nothing to its "e"; the cut falls after 7, as another emoji
    /// would pass 8.
    /// </summary>
    [Theory]
    [InlineData("abcdefgh", "abcdefgh")]
    [InlineData("abcdefghi", "abcdefgh..")]
    [InlineData("一二三四五", "一二三四..")]
    [InlineData("一二abcd", "一二abcd")]
    [InlineData("😀e\u0301😀😀😀", "😀e\u0301😀😀..")]
    [InlineData("a b", "a\u3000b")]
    public void Names_are_cut_by_their_width(string name, string expected) => Assert.Equal(expected, Utils.ShortenNick(name, 4));

    [Fact]
    public void Name_rules_do_not_depend_on_the_culture()
    {
        using var abroad = new Abroad("tr-TR");

        // Turkish casing pairs "i" with a dotted capital and "I" with a dotless small letter, so a
        // helper that used the current culture would fail on "IRIS-1", "red I" or "Iris".
        Assert.Equal([false, false, true, true, true], new[] { "IRIS-1", "英雄", "a b", "é", "" }.Select(Utils.HasIncludeIncorrectStr));
        Assert.Equal(("red I", "Iris"), (Utils.HandleNameWithSpaces("dark-red green iris"), Utils.StringTitleCase("iRIS")));
    }

    [Theory]
    [InlineData("x IDIOT!", "x *****!")]
    [InlineData("idiots", "idiots")]
    [InlineData("idio", "idio")]
    [InlineData("大坏蛋人坏人\uFFFF", "大**人**\uFFFF")]
    [InlineData("x spam", "x spam")]
    public void Listed_words_are_masked(string text, string expected)
    {
        using var abroad = new Abroad("tr-TR");
        // The list mixes a byte order mark, full-width letters, both line endings and a one-letter
        // entry. "IDIOT" must still match, while the listed "x" stays unmasked.
        Ship("UpdateRes/SensitiveWords/dirtywords.txt", "\uFEFFＩＤＩＯＴ\r\nx\n坏蛋\n坏人\n");
        Ship("UpdateRes/SensitiveWords/chatsensitivewords.txt", "spam");
        // Filter is only meaningful once both lists are loaded. "spam" stands in the chat list
        // alone, which shows that Filter does not use that one.
        StepUntil(() => Utils.ChatSensitiveWords("spam") && Utils.SensitiveWords("idiot"));

        Assert.Equal(expected, SystemUtil.Filter(text));
    }

    [Theory]
    [InlineData("11010120051114123X", true)]
    [InlineData("110101200511151234", false)]
    [InlineData("110101200512011234", false)]
    [InlineData("110101200502301234", false)]
    [InlineData("990101199001011234", false)]
    [InlineData("1101012020010112345", false)]
    [InlineData("11010119900101123 ", false)]
    [InlineData("110101051114123", true)]
    [InlineData("110101051115123", false)]
    [InlineData("110101900101123", true)]
    [InlineData("", false)]
    public void An_adult_is_one_from_the_day_after_the_eighteenth_birthday(string number, bool isAdult)
    {
        // Here it is already the 15th of November 2023.
        using var abroad = new Abroad("th-TH", "Asia/Shanghai");

        // A true row needs one of the two checks to accept the number, a false row needs both to
        // refuse it. With 051115 refused, the two-digit year 05 is read as 2005, not 1905.
        Assert.Equal(isAdult, Utils.CheckIdentity18(number, 1_700_000_000) || Utils.CheckIdentity15(number, 1_700_000_000));
    }

    /// <summary>
    /// In .NET a "$" also matches before a final line feed, so the last row fails if the pattern
    /// ends that way.
    /// </summary>
    [Theory]
    [InlineData("13812345678", true)]
    [InlineData("17512345678", false)]
    [InlineData("13812345678\n", false)]
    public void Phone_numbers_are_checked_to_their_very_end(string number, bool isValid) =>
        Assert.Equal(isValid, Utils.ValidateChinesePhoneNumber(number));

    [Fact]
    public void Texts_are_joined_and_encoded_as_scripts_and_servers_expect()
    {
        Assert.Equal((null, "ab"), (StringUtils.Append("a", ""), StringUtils.Append(["a", null, "", "b"])));
        // A positive first argument puts the extra separator in front, a negative one behind; null
        // and empty parts are left out together with their separators.
        Assert.Equal((",a,1", "a,1,"), (StringUtils.PackString(1, ",", "a", null, 1), StringUtils.PackString(-1, ",", "a", "", 1)));
        Assert.Equal("a+b!%2f%e4%b8%80", StringUtils.UrlEncode("a b!/一"));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", Utils.StringToMD5("abc"));
        // The argument's ToString calls Format again while the outer call is still running, so a
        // buffer shared by both would spoil the result.
        Assert.Equal("a[inner]b", StringUtils.Format("a{0}b", new Formatting()));
    }

    [Theory]
    [InlineData(false, "kept")]
    [InlineData(true, "merged")]
    public void Merging_overwrites_only_on_request(bool coverMain, string expected)
    {
        var main = Utils.Hash(1, "kept");

        Utils.MergeHashtable(main, Utils.Hash(1, "merged", 2, "added"), coverMain);

        Assert.Equal([expected, "added"], new[] { main[1], main[2] });
    }

    private sealed class Formatting
    {
        public override string ToString() => StringUtils.Format("[{0}]", "inner");
    }
}
