/*
 * Draws a sheet of sample widgets, icons, colours and figures at fixed places on a full screen.
 * Sheet paints the ground first and then calls four builders: ButtonsAndBars works straight on the
 * page, while Satchel, IconsAndColours and Company each get an area of their own and count from
 * its corner. Several samples come from short tables that a loop turns into a grid, with the
 * column from the remainder of the index and the row from its quotient, so a longer table may run
 * into what stands below.
 */
namespace Velquin.Content.Gallery;

/// <summary>The kit on one sheet: widgets, icons, colours and the cast.</summary>
internal static class KitPage
{
    /// <summary>
    /// Split at single spaces, so the one after chest is needed to keep chest and trophy apart. The
    /// 36 names fill four rows of nine.
    /// </summary>
    private const string Icons =
        "coin gem incense mask bag scroll campaign banner market lantern swords dungeon tower mail chat friends gear chest " +
        "trophy sabre helm armour boots gourd rune soul potion book peach ingot fire key star lock dice calendar";

    /// <summary>
    /// Each word must be the exact name of a public field of Palette that holds a Color. The sheet
    /// finds it by reflection, so the compiler does not notice a wrong name; building the page then
    /// throws.
    /// </summary>
    private const string Colours = "Ink Night Lacquer Slot Line Mute Glow Lamp Gold Ember Cinnabar Wine Jade Azure Plum Ghost";

    [Page(Chapter.Look, "Kit", "The widgets, icons, colours and figures that every screen is made of.", IsScreen = true)]
    private static void Sheet(RectTransform page)
    {
        page.Block("Ground", Palette.Lacquer).Lattice(0.035f);
        ButtonsAndBars(page);
        Satchel(page.Panel("Satchel").At(430, 38, 392, 352));
        IconsAndColours(page.Child("Icons").At(848, 0, 486, 430));
        Company(page.Child("Cast").At(0, 434, 1334, 316));
    }

    private static void ButtonsAndBars(RectTransform page)
    {
        page.Heading("Buttons", "Buttons 按钮").At(20, 11);
        page.Button("March", "出征 March", ButtonKind.Lit, 176, 60).At(22, 48);
        page.Button("Ok", "确定 OK", ButtonKind.Jade, 128).At(214, 54);
        page.BackButton().At(356, 54).RedPoint("3");
        page.Button("Details", "Details", ButtonKind.Dark, 128, 46).At(22, 126);
        page.Button("GiveUp", "放弃", ButtonKind.Red, 104, 46).At(164, 126);
        page.Button("Locked", "Locked", ButtonKind.Dark, 104, 46).At(282, 126).Interactable = false;

        page.Heading("Bars", "Tabs, bars, numbers 页签").At(20, 187);
        var tabs = page.Tabs("Tabs", 364, 35).At(24, 223);
        tabs.Tab("Stats", "属性", 92);
        tabs.Tab("Skills", "技能", 92);
        tabs.Tab("Story", "Story", 96);
        page.Currency("Coins", "coin", "128.4万").At(26, 276);
        page.Currency("Gems", "gem", "3,460", 122).At(180, 276);
        page.Tag("Vip", "VIP 6", Palette.Cinnabar, 54).At(312, 281);
        page.Tag("Guild", "公会", Palette.Jade, 42).At(372, 281);
        page.HealthBar("Shielded", 0.8f, tribe: 1, shield: 0.5f, width: 92).At(42, 330);
        page.HealthBar("Foe", 0.36f, foe: true, tribe: 6, width: 92).At(172, 330);
        page.HealthBar("Own", 0.62f, tribe: 3, width: 92).At(302, 330);

        (string Text, Color Color)[] numbers =
        [
            ("-436", Color.White), ("-5388", Palette.Quality(6)), ("-2106", Palette.Gold),
            ("+300", Palette.Sky), ("-866", Palette.Lilac), ("+640", Palette.Mint),
        ];
        foreach (var (i, (text, color)) in numbers.Index())
            page.FloatingNumber("Number", text, color, 20, critical: i == 1).Around(48 + i * 66, 381);
    }

    private static void Satchel(Image panel)
    {
        panel.TitlePlate("Title", "夜行囊 Satchel", 264, 46).On(Anchor.UpperCenter);
        (int Quality, string? Icon, string Count, string Name)[] items =
        [
            (1, "key", "3", "凡 Plain"), (2, "peach", "12", "翠 Jade"), (3, "book", "24", "青 Azure"), (4, "rune", "8", "紫 Amethyst"),
            (5, "sabre", "", "金 Gold"), (6, "soul", "1", "朱 Cinnabar"), (0, null, "", "空 Empty"), (4, "helm", "", "选中 Chosen"),
        ];
        foreach (var (i, (quality, icon, count, name)) in items.Index())
        {
            // The last entry is the chosen one, so a new entry after it takes over the mark, the
            // 72 and the bright name.
            bool chosen = i == items.Length - 1;
            var slot = panel.Slot("Slot", quality, icon, count, chosen ? "72" : "", chosen).At(22 + i % 4 * 89, 54 + i / 4 * 104);
            // Being chosen wins over quality, and quality 0 is caught before Palette.Quality is
            // asked.
            var color = chosen ? Palette.Glow : quality == 0 ? Palette.Mute : Palette.Quality(quality);
            slot.Label("Name", name, TextStyle.Small with { Color = color }).At(0, 77, 72, 18).Centered();
        }

        var row = panel.Row("Hero", 356, chosen: true).At(18, 266);
        row.Portrait("Portrait", Figure.Dancer, 48).At(12, 9);
        row.Label("Name", "烬羽 Jin Yu", TextStyle.Name).At(72, 8, 180, 26);
        row.Label("Facts", "凌霄 · 术者 Lv.80").At(72, 35, 180, 22);
        row.Button("Deploy", "上阵", ButtonKind.Lit, 84, 40).At(258, 12);
    }

    private static void IconsAndColours(RectTransform area)
    {
        area.Heading("Icons", "Icons 图标").At(0, 11);
        // Icon 10 is in column 1 of row 1, at 28 + 53 = 81 and 66 + 54 = 120. A fifth row would be
        // centred at 282, on the headings that start at 269.
        foreach (var (i, icon) in Icons.Split(' ').Index())
            area.Icon(icon, icon, 47).Around(28 + i % 9 * 53, 66 + i / 9 * 54);

        Seals("tribe", "Tribes 族", "四海 八荒 云境 九州 凌霄 幽冥", left: 0, step: 48, size: 42);
        Seals("profession", "Professions 职", "护卫 锋刃 游弓 术者 医者", left: 296, step: 36, size: 37);

        foreach (var (i, name) in Colours.Split(' ').Index())
        {
            var color = (Color)typeof(Palette).GetField(name)!.GetValue(null)!;
            // A light ground gets dark text: white has 1 + 1 = 2, above 1.2, and takes Ink. Only
            // red and green count, so a pure blue takes Glow.
            area.Tag(name, name.ToLowerInvariant(), color, 55, size: 12).At(i % 8 * 59, 373 + i / 8 * 24)
                .Find<Text>("Label").Color = color.R + color.G > 1.2f ? Palette.Ink : Palette.Glow;
        }

        // Icon numbers start at 1 and follow the order of the names, so the fifth tribe takes
        // tribe-5. Each seal stands in the middle of its step: the first profession at 296 + 0.5 *
        // 36 = 314, clear of the tribes, which end at 6 * 48 = 288.
        void Seals(string kind, string heading, string names, float left, float step, float size)
        {
            area.Heading(kind, heading, 160).At(left, 269);
            foreach (var (i, name) in names.Split(' ').Index())
            {
                float x = left + (i + 0.5f) * step;
                area.Icon(name, $"{kind}-{i + 1}", size).Around(x, 322);
                area.Label("Name", name, TextStyle.Body with { Size = 14 }).Sized(step, 18).Around(x, 355).Centered();
            }
        }
    }

    private static void Company(RectTransform strip)
    {
        // Raised by 250 within a clipping view, so the top of the scenery is cut off and a lower
        // band of it lies behind the cast.
        strip.Child("View").Add<ClipMask>().LobbyScenery().At(0, -250, 1334, 750);
        strip.Block("Edge", Palette.Ink).At(0, -4, 1334, 5).Block("Brass", Palette.Brass).Fill(0, 2, 0, 0.6f);
        (Figure Figure, float X, string Name, float Scale)[] cast =
        [
            (Figure.Lancer, 104, "澜", 0.68f), (Figure.Guard, 242, "戎岳", 0.68f), (Figure.Archer, 344, "苍角", 0.68f),
            (Figure.Healer, 474, "云裳", 0.68f), (Figure.Dancer, 634, "烬羽", 0.68f), (Figure.Ferry, 738, "夜渡", 0.68f),
            (Figure.Tiger, 896, "空皮虎", 0.56f), (Figure.Moth, 1010, "噬灯蛾", 0.54f), (Figure.Wisp, 1118, "窃面灯", 0.54f),
            (Figure.Giant, 1250, "鹿角巨像", 0.6f),
        ];
        foreach (var (figure, x, name, scale) in cast)
        {
            // The order of the Figure members decides who faces left: Tiger and whatever is
            // declared after it.
            strip.Actor($"{figure}", figure, scale, facesLeft: figure >= Figure.Tiger).Around(x, 274);
            strip.Label("Name", name, TextStyle.Caption).Sized(100, 22).Around(x, 296).Centered();
        }
    }
}
