/*
 * Checks the language tables shipped as text files, from reading their lines to the text, size and
 * style that a label ends up with. The tests ship a table, let it load over a few frames and read
 * it back through Language. SlowFiles holds up reading where the order of loading matters.
 */
using System.Numerics;
using Engine.Platform;
using Engine.Scene;
using Engine.Text;
using Engine.UI;
using Pbdef;

namespace Client.Tests;

public sealed class LanguageTests : ClientTest
{
    [Fact]
    public void The_table_of_the_chosen_language_is_loaded_and_a_late_one_of_another_is_not()
    {
        using var slow = new SlowFiles();
        ShipTable("Chinese", "hello = 你好");
        // The byte order mark is dropped, the line splits at its first equals sign, and a
        // backslash with n becomes a line break. A line without a pair is skipped, and of a
        // repeated key the last value wins.
        ShipTable("English", "\uFEFFhello = a=b\\nc // kept\r\nno pair\ntwice=1\ntwice=2");
        Language.Initialize();
        Language.CurrentLanguage = "English";
        Step(3);
        Assert.Equal("", Language.GetText("hello"));

        LoadTable();

        Assert.Equal(($"a=b{Environment.NewLine}c // kept", "2"), (Language.GetText("hello"), Language.GetText("twice")));
        ExpectError("Repeated key: twice");
        Assert.Equal("English", Preferences.Get(PrefsKeys.Language, ""));
    }

    [Theory]
    [InlineData(Platform.Default, LoginPlatform.WeChat, "微信 WX")]
    [InlineData(Platform.Default, LoginPlatform.None, "QQ ")]
    [InlineData(Platform.Steam, LoginPlatform.WeChat, "[WX/QQ] WX")]
    public void Wildcards_name_the_players_login(Platform platform, LoginPlatform login, string expected)
    {
        // The second wildcard is itself looked up by the login's name. There is no key for None,
        // so it becomes empty and leaves "QQ " with its space.
        Translate("k = [WX/QQ] [Platform.Abbreviation]", "Common.Platform.Abbreviation.WeChat = WX");
        (Global.platform, Global.loginType) = (platform, login);
        LoginPlatformManager.Instance.ResetPlatformCustom(new OutsidePlatform(login));

        Assert.Equal(expected, Language.GetText("k"));
    }

    /// <summary>
    /// A leading zero counts as one of the two digits, so -0999999 becomes -09. Doubled braces and
    /// JSON are no placeholders and keep their numbers.
    /// </summary>
    [Theory]
    [InlineData("{0,999999}", "{0,99}")]
    [InlineData("{0 , -0999999 :D9999999} {1:n100}", "{0 , -09 :D99} {1:n10}")]
    [InlineData("{0,12:F2} {{12345}}: a12345, 12345 {\"a\":12345}", "{0,12:F2} {{12345}}: a12345, 12345 {\"a\":12345}")]
    public void The_width_and_precision_of_a_placeholder_keep_two_digits(string text, string expected)
    {
        Translate("k = " + text);

        Assert.Equal(expected, Language.GetText("k"));
    }

    [Theory]
    [InlineData("<size=28>a</size>", 28)]
    [InlineData("<size=9>a</size>", 9)]
    [InlineData("<size=big>a</size>", 40)]
    public void A_label_gets_text_size_font_setting_and_effect_however_often_it_is_refreshed(string content, int size)
    {
        using var slow = new SlowFiles();
        ShipTable("Chinese", $$"""
            title = {{content}}
            Config.Font0 = {"style":"AlwaysBold","outline":2,"lineSpacing":1.5}
            """);
        LoadTable();
        Text label = Make<Text>();
        (label.Size, label.LineSpacing) = (40, 2);
        Language language = label.Owner.Add<Language>();
        (language.key, language.effect) = (" title ", TextEffectType.OutlineWhite);

        EventCenter.Invoke(EventNames.FontReloaded);

        // A size that is no number leaves the label's 40. The spacing is 2 × 1.5 = 3; multiplying
        // again on a refresh would give 4.5.
        Assert.Equal((content, size, FontStyle.Bold, 3f), (label.Content, label.Size, label.Style, label.LineSpacing));
        Assert.Equal(new Vector2(4), label.Get<OutlineEffect>()!.Distance);
    }

    private static void ShipTable(string language, string lines) => Ship($"UpdateRes/Localization/{language}/Language.txt", lines);

    private static void LoadTable()
    {
        Language.Initialize();
        Step(3);
    }
}
