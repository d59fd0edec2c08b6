/*
 * Checks what happens on screen when the language changes: texts, sprites, fonts, skeletons and
 * sizes of components that are already open. The constructor ships plain tables for Chinese and
 * English, and OfferWhole adds a full set of bundles on top of them. Start then brings up the
 * manager and Switch changes the language and waits for its callback. Picture widths and the title
 * tell which language a component shows, as each set has its own.
 */
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Text;
using Engine.UI;
using SkiaSharp;

namespace Client.Tests;

public sealed class SwitchTests : LocalisationTest
{
    public SwitchTests()
    {
        // Bundles made by OfferWhole carry only title, so plain keeps coming from these tables and
        // shows that the two sources are joined.
        Ship("UpdateRes/Localization/Chinese/Language.txt", "title = 旧\nplain = 表");
        Ship("UpdateRes/Localization/English/Language.txt", "title = old\nplain = table");
    }

    [Fact]
    public void An_open_screen_follows_with_texts_sprites_fonts_skeletons_and_sizes_there_and_back()
    {
        OfferWhole("Chinese", "背包", width: 4);
        OfferWhole("English", "Satchel", width: 9);
        Text title = Label("title"), plain = Label("plain");
        title.Owner.Add<LocalizationFont>()._fontName = "Main";
        Image logo = Make<Image>();
        logo.Owner.Add<LocalizationSprite>().spriteName = "logo";
        SkeletonGraphic banner = Make<SkeletonGraphic>();
        banner.Owner.Add<LocalizationSpine>().spineName = "banner";
        var box = (RectTransform)Make<Image>().Transform;
        box.SizeDelta = new Vector2(50, 10);
        LocalizationFloat width = box.Owner.Add<LocalizationFloat>();
        (width.languages, width.values) = (["English"], [120]);
        // One string gathers the whole state. The number given to OfferWhole appears twice, as the
        // logo's width and as the skeleton's DefaultMix, so 4 4 is Chinese and 9 9 is English.
        string Shown() => string.Join(' ', title.Content, plain.Content, title.Font.Name,
            ((RectTransform)logo.Transform).SizeDelta.X, banner.Data!.DefaultMix, box.SizeDelta.X);
        Step();
        // Before the manager starts, the label reads the shipped table.
        Assert.Equal("旧", title.Content);

        Assert.True(Start());
        Assert.Equal("背包 表 Chinese.ttf 4 4 50", Shown());
        Assert.True(Switch("English"));
        Assert.Equal("Satchel table English.ttf 9 9 120", Shown());
        Assert.True(Switch("Chinese"));
        // The box has a value only for English, so going back must restore the 50 it had before
        // and not leave the 120.
        Assert.Equal("背包 表 Chinese.ttf 4 4 50", Shown());

        Manager.DestroyForce();
        Assert.Empty(AssetStore.Bundles);
    }

    [Theory]
    [InlineData("Deferred")]
    [InlineData("OnUse")]
    public void An_open_screen_gets_the_new_languages_picture_also_when_that_comes_late(string loadPolicy)
    {
        // An empty text bundle loads at the start, so that start and switch can succeed while the
        // picture is still to come.
        object texts = Pack("Language", "/texts.txt", []);
        Offer("Chinese", texts, Pack("Sprite.Localized", "/zh.zip", Zip(("logo.png", Png(4))), loadPolicy));
        Offer("English", texts, Pack("Sprite.Localized", "/en.zip", Zip(("logo.png", Png(9))), loadPolicy));
        Image logo = Make<Image>();
        logo.Owner.Add<LocalizationSprite>().spriteName = "logo";

        Assert.True(Start());
        StepUntil(() => logo.Sprite?.Texture.Width == 4);
        Assert.True(Switch("English"));
        // The switch has already reported success, so the sprite has to replace its old picture by
        // itself once the new one arrives.
        StepUntil(() => logo.Sprite?.Texture.Width == 9);
    }

    [Fact]
    public void A_bundle_that_joins_changes_only_what_was_missing_and_what_reads_otherwise()
    {
        // The font setting stands only in this shipped table, so the bold style below shows that
        // the joining bundle adds to the table and does not replace it.
        Ship("UpdateRes/Localization/Chinese/Language.txt", """
            title = 旧
            price = 价 {0}
            Config.Font0 = {"style":"AlwaysBold"}
            """);
        Offer("Chinese",
            Pack("Sprite.Localized", "/zh.zip", Zip(("logo.png", Png(4)))),
            Pack("Language", "/zh.txt", Utf8("title = 背包\nprice = 价 {0}"), "Deferred"),
            Pack("Sprite.Platform", "/badge.zip", Zip(("badge.png", Png(7))), "Deferred"));
        OfferWhole("English", "Satchel", width: 9);
        Text title = Label("title");
        Step(3);
        Text price = Label("price");
        Image logo = Make<Image>(), badge = Make<Image>();
        logo.Owner.Add<LocalizationSprite>().spriteName = "logo";
        badge.Owner.Add<PlatformSprite>().spriteName = "badge";
        var box = (RectTransform)Make<Image>().Transform;
        box.Owner.Add<LocalizationFloat>();
        // The components get their first frame before the values below are written, as a script
        // would do it later on.
        Step();
        price.Content = "价 5";
        box.SizeDelta = new Vector2(33);

        Assert.True(Start());
        Sprite shown = logo.Sprite!;
        logo.Get<RectTransform>()!.SizeDelta = new Vector2(50);
        int newTexts = 0;
        Language.Changed += () => newTexts++;
        // The badge comes from a deferred bundle, so its sprite marks the moment when late bundles
        // have joined.
        StepUntil(() => badge.Sprite != null);

        // The title reads otherwise in the bundle and is renewed. The pattern of the price is the
        // same in both, so the 5 that was filled in must survive.
        Assert.Equal(("背包", FontStyle.Bold, "价 5"), (title.Content, title.Style, price.Content));
        Assert.Equal((33f, 1), (box.SizeDelta.X, newTexts));
        // The logo was there from the start, so it keeps its sprite and the size a script gave it,
        // while the badge was missing and takes its picture's width.
        Assert.Equal((shown, 50f, 7f), (logo.Sprite, logo.Get<RectTransform>()!.SizeDelta.X, badge.Get<RectTransform>()!.SizeDelta.X));
        Assert.True(Switch("English"));
        // A real switch, unlike a joining bundle, writes everything anew: the price loses its 5
        // and the logo takes the width of the English picture.
        Assert.Equal(("价 {0}", 9f), (price.Content, logo.Get<RectTransform>()!.SizeDelta.X));
        ExpectError("bundle conf not find:Sprite.Platform");
    }

    [Fact]
    public void The_first_frame_leaves_a_sprite_that_a_script_has_set_unless_the_language_has_changed_since()
    {
        Offer("Chinese", Pack("Language", "/zh.txt", []), Pack("Sprite.Localized", "/zh.zip", Zip(("a.png", Png(3)), ("b.png", Png(4)))));
        OfferWhole("English", "Satchel", width: 9);
        Assert.True(Start());
        Image open = Make<Image>(), hidden = Make<Image>();
        hidden.Owner.Active = false;
        open.Owner.Add<LocalizationSprite>().spriteName = "a";
        // The sprite set here differs from spriteName, so a first frame that applied the name
        // would put a back and undo the size of 50.
        open.Get<LocalizationSprite>()!.SetSprite("b");
        // Chinese has no logo, and the hidden object gets no frame of its own until it is
        // activated. By then the language has changed, so it must look the name up again.
        hidden.Owner.Add<LocalizationSprite>().SetSprite("logo");
        Sprite shown = open.Sprite!;
        open.Get<RectTransform>()!.SizeDelta = new Vector2(50);
        Step(2);
        Assert.Equal((shown, 50f), (open.Sprite, open.Get<RectTransform>()!.SizeDelta.X));

        Assert.True(Switch("English"));
        hidden.Owner.Active = true;
        Step();
        Assert.Equal(9, hidden.Sprite?.Texture.Width);
    }

    [Fact]
    public void Before_the_manager_has_started_the_tables_alone_switch_and_the_last_wish_counts()
    {
        using var slow = new SlowFiles();
        Text label = Label("plain");

        // This switch is still held up by the slow files when the next one is asked for, and its
        // late table must not replace the later choice.
        Language.Switch("English");
        Assert.True(Switch("Chinese"));
        Assert.Equal("表", label.Content);
        Assert.True(Switch("English"));
        Assert.False(Switch("Thai"));

        // Thai has no table, so neither the label nor the stored choice may move away from
        // English.
        Assert.Equal(("table", "English"), (label.Content, Preferences.Get(PrefsKeys.Language, "")));
        TakeErrors("Thai/Language.txt");
    }

    [Fact]
    public void The_last_wish_counts_also_after_a_callback_that_had_another()
    {
        using var slow = new SlowFiles();
        // The callback asks for English only when the first switch ends, yet the request below is
        // the player's latest and has to win.
        Language.Switch("Chinese", _ => Language.Switch("English"));

        Assert.True(Switch("Chinese"));
        // Further frames give a switch started by the callback time to show itself before the
        // language is read.
        Step(10);
        Assert.Equal("Chinese", Language.CurrentLanguage);
    }

    [Fact]
    public void A_pack_cannot_fill_the_memory_with_long_texts_in_long_texts()
    {
        OfferWhole("Chinese", "背包", width: 4);
        OfferWhole("English", new string('a', 200_000), width: 9);
        Assert.True(Start() && Switch("English"));

        // The title of 200,000 letters must not come through whole, but the key must still give
        // some text.
        Assert.InRange(Language.GetText("title").Length, 1, 10_000);
    }

    [Fact]
    public void After_a_failed_start_of_the_manager_the_tables_still_switch()
    {
        // Nothing has been offered, so the manager finds no entry for its language and the start
        // fails.
        Assert.False(Start());
        ExpectError("FindI18NLocalConfig() = null");

        Assert.True(Switch("English"));
        Assert.Equal("table", Language.GetText("plain"));
    }

    [Fact]
    public void A_language_that_cannot_be_loaded_leaves_the_old_one_whole()
    {
        // This table could be loaded, so a switch that applied it before the bundle failed would
        // show alt in the title.
        Ship("UpdateRes/Localization/German/Language.txt", "title = alt");
        OfferWhole("Chinese", "背包", width: 4);
        OfferWhole("English", "Satchel", width: 9);
        // Pack can only serve a good file, so the entry is written out here to give its address
        // the status 404.
        Offer("German", new { name = "Language", resourcePath = Server.Serve("/gone.txt", "", 404) });
        Text title = Label("title");
        Assert.True(Start() && Switch("English"));

        Assert.False(Switch("German"));
        Manager.DestroyIfIncomplete();

        // Both the label and the lookup are checked, because the table could change without the
        // screen or the other way round.
        Assert.Equal(("Satchel", "Satchel", "English"), (title.Content, Language.GetText("title"), Language.CurrentLanguage));
        Assert.Equal(3, TakeErrors("unknown error:404"));
        ExpectError("resourceRawBytes = null");
    }

    [Fact]
    public void A_picture_that_comes_into_view_while_a_switch_fails_ends_in_the_language_that_stays()
    {
        OfferWhole("Chinese", "背包", width: 4);
        OfferWhole("English", "Satchel", width: 9);
        Offer("German", new { name = "Language", resourcePath = Server.Serve("/gone.txt", "", 404) });
        Assert.True(Start() && Switch("English"));

        bool hasEnded = false;
        Language.Switch("German", _ => hasEnded = true);
        // Waits for the gap in which English is already released and German has not failed yet. A
        // component added now finds only the default language.
        StepUntil(() => Manager.FindManaged("English") == null);
        Image logo = Make<Image>();
        logo.Owner.Add<LocalizationSprite>().spriteName = "logo";
        Step();
        Assert.Equal(4, logo.Sprite?.Texture.Width);
        StepUntil(() => hasEnded);

        // After the failure English is loaded again, and the logo that began with the Chinese
        // picture has to follow.
        Assert.Equal(9, logo.Sprite?.Texture.Width);
        TakeErrors("");
    }

    /// <summary>
    /// A stored choice goes before the system's language, and an empty one counts as none. A system
    /// language without an offer, such as German, leads to English.
    /// </summary>
    [Theory]
    [InlineData(SystemLanguage.ChineseSimplified, "", "Chinese")]
    [InlineData(SystemLanguage.English, "", "English")]
    [InlineData(SystemLanguage.German, "", "English")]
    [InlineData(SystemLanguage.English, "Chinese", "Chinese")]
    public void A_start_takes_the_stored_choice_or_else_the_systems_language(SystemLanguage system, string stored, string expected)
    {
        App.SystemLanguage = system;
        Preferences.Set(PrefsKeys.Language, stored);

        Assert.Equal(expected, Language.CurrentLanguage);
    }

    [Fact]
    public void A_sprite_is_given_back_once_and_stays_in_view_when_its_successor_is_missing()
    {
        Offer("Chinese", Pack("Sprite.Localized", "/s.zip", Zip(("a.png", Png(3)))));
        Assert.True(Start());
        Image image = Make<Image>();
        LocalizationSprite localized = image.Owner.Add<LocalizationSprite>();
        localized.SetSprite("a");
        // Starting at 5 leaves room to see a mistake: one return gives 4, and a second one at the
        // destruction would give 3.
        var record = new I18NResBytes { RefCount = 5 };
        I18NRefCounter.Instance.AddI18NRes(image.Sprite!, record);

        localized.SetSprite("missing");
        EngineObject.DestroyNow(localized);

        Assert.Equal((4, 3), (record.RefCount, image.Sprite!.Texture.Width));
    }

    [Fact]
    public void A_sprite_of_a_window_that_was_never_shown_is_given_back()
    {
        Offer("Chinese", Pack("Sprite.Localized", "/s.zip", Zip(("a.png", Png(3)))));
        Assert.True(Start());
        Image image = Make<Image>();
        // The object is inactive before the component is added, so the component is never shown,
        // yet its sprite must be returned when it is destroyed.
        image.Owner.Active = false;
        image.Owner.Add<LocalizationSprite>().SetSprite("a");
        var record = new I18NResBytes { RefCount = 5 };
        I18NRefCounter.Instance.AddI18NRes(image.Sprite!, record);

        EngineObject.DestroyNow(image.Owner);

        Assert.Equal(4, record.RefCount);
    }

    [Fact]
    public void A_label_that_shrinks_to_fit_keeps_its_box()
    {
        // Best fit needs a box with fixed bounds, so a change of text must not turn Truncate into
        // an overflow.
        Text label = Label("plain");
        (label.BestFit, label.VerticalOverflow) = (true, VerticalOverflow.Truncate);

        Assert.True(Switch("English"));

        Assert.Equal(("table", VerticalOverflow.Truncate), (label.Content, label.VerticalOverflow));
    }

    [Fact]
    public void What_a_window_writes_anew_on_a_label_stays_there()
    {
        Text? label = null;
        // The handler is added before the label exists, so it runs ahead of handlers added later,
        // and a refresh among those could overwrite its text. Changed must not be raised until
        // Label has returned, or label would still be null.
        Language.Changed += () => label!.Content = "5 " + Language.GetText("plain");
        label = Label("title");

        Assert.True(Switch("English"));

        Assert.Equal("5 table", label.Content);
    }

    private static Text Label(string key)
    {
        Text label = Make<Text>();
        Language language = label.Owner.Add<Language>();
        language.key = key;
        // The key is set after the component was added, so the text is written here without
        // waiting for a frame.
        language.RefreshUI();
        return label;
    }

    private static byte[] SystemFont()
    {
        using SKStreamAsset file = SKTypeface.Default.OpenStream();
        // The bytes are the machine's own default font, so no font file has to come with the
        // tests.
        return SKData.Create(file).ToArray();
    }

    private void OfferWhole(string language, string title, int width)
    {
        var skeletons = new BundleWriter("skeletons");
        skeletons.Add("banner_SkeletonData.asset", new SkeletonData { DefaultMix = width });
        // This line inside the archive gives the file the name Main, which LocalizationFont asks
        // for. The file name carries the language, so the loaded font shows which set it came
        // from.
        byte[] meta = Utf8($"1 = name:Main;type:font;path:{language}.ttf");
        Offer(language,
            Pack("Language", $"/{language}.txt", Utf8($"\uFEFFtitle = {title}")),
            Pack("Sprite.Localized", $"/{language}/sprites.zip", Zip(("logo.png", Png(width)))),
            Pack("Font.Localized", $"/{language}/fonts.zip", Zip(("_package.properties", meta), ($"{language}.ttf", SystemFont()))),
            Pack("SceneObject.Spine", $"/{language}.assetbundle", skeletons.ToBytes()));
    }
}
