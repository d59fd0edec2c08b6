/*
 * Lays out a sample hero window for the gallery from texts and numbers written in the code. Page
 * draws the scenery, opens a window of 1218 by 664 and hands a part of it to each of Roster,
 * Stage, Skill and Settings, which place their widgets in the coordinates of that part. The
 * methods share no state: that the dancer is both first in the list and on the stage is written
 * out in each, so change them together.
 */
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>A window with the hero stage, a list and every control.</summary>
internal static class HeroWindowPage
{
    [Page(Chapter.Look, "Whole window", "The kit at work: a stage, a list, tabs and every control, all of which answer.", IsScreen = true)]
    private static void Page(RectTransform page)
    {
        page.LobbyScenery();
        page.Backdrop();
        var window = page.Window(null, 1218, 664);
        Roster(window.ScrollView("Roster", 120, 590).At(20, 50));
        // Comes after the roster so that it lies over the foot of the list: it runs from 596 to
        // 641, and the list ends at 50 + 590 = 640.
        window.Shade("RosterFade", Palette.Night, fromBottom: true).At(20, 596, 110, 45);
        Stage(window.HeroStage("Stage").At(150, 30));

        var tabs = window.Tabs("Tabs", 580).At(610, 40);
        tabs.Tab("Skills", "Skills", 138);
        tabs.Tab("Soul", "Soul", 110).RedPoint();
        tabs.Tab("Story", "Story", 112);
        Skill(window.Row("Ember", 580, 90, chosen: true).At(610, 106), 6, "fire", "Phoenix Ember",
            "A bird of flame strikes every foe for 280% attack and sets them alight for two rounds.");
        Skill(window.Row("Step", 580, 90).At(610, 204), 5, "sabre", "Crescent Step",
            "Cuts the front row twice; each hit has 15% more chance to be critical.");
        Settings(window.Child("Settings").At(610, 312, 580, 190));

        window.Divider("Divider", 580).At(610, 520);
        window.Tip("Tip", "Saved 已保存").Around(700, 586);
        window.Spinner("Spinner").Around(822, 586);
        window.Button("Reset", "Reset", width: 140).At(870, 562);
        window.Button("Upgrade", "Upgrade", ButtonKind.Lit, 164, 60).At(1026, 556);
    }

    private static void Roster(ScrollView roster)
    {
        var list = roster.Content!.InColumn(spacing: 6, padding: 6).Growing();
        // False sorts before true, so the dancer comes first, and as OrderBy is stable the others
        // keep their order.
        foreach (var (i, figure) in FigureBuilder.OfCommonSize.OrderBy(figure => figure != Figure.Dancer).Index())
        {
            var entry = list.Child($"{figure}").Sized(100, 98);
            entry.Skin("Chosen", "plate-lit").Shown(i == 0);
            // Quality falls from 6 to 1 and then starts again at 6. The tribe starts at (0 + 4) %
            // 6 + 1 = 5, the same as the stage's tribe icon, and goes on with 6, 1, 2.
            entry.Portrait("Portrait", figure, 68, quality: 6 - i % 6, tribe: (i + 4) % 6 + 1).At(16, 6);
            // Levels drop by 4 an entry, 80, 76, 72, so a twenty-first entry would read Lv. 0.
            entry.Label("Level", $"Lv. {80 - i * 4}", TextStyle.Small with { Color = i == 0 ? Palette.Seal : Palette.Glow })
                .At(0, 77, 100, 20).Centered();
        }
    }

    private static void Stage(Image stage)
    {
        // Feet is looked up by name inside what HeroStage built, so the hero depends on that child
        // being there.
        stage.Find<RectTransform>("Feet").Actor("Hero", Figure.Dancer, 1.42f);
        stage.TitlePlate("Name", "Jin Yu", 232).Around(220, 36);
        stage.Stars("Stars", 4).Around(220, 80);
        stage.Icon("Tribe", "tribe-5", 40).Around(42, 38);
        stage.Icon("Profession", "profession-4", 42).Around(398, 38);
        stage.Slot("Weapon", 6, "sabre", level: "80").At(12, 146);
        stage.Slot("Charm", 0).At(356, 146);

        var power = stage.Plate("Power", brass: false).At(114, 568, 212, 36);
        power.Icon("Icon", "swords", 29).On(Anchor.MiddleLeft, 24);
        power.Label("Label", "Power", TextStyle.Muted).Fill(42, 0);
        power.Label("Amount", "36,480", TextStyle.Amount).Fill(14, 0).Right();
    }

    private static void Skill(Button row, int quality, string icon, string name, string effect)
    {
        row.Slot("Icon", quality, icon).At(12, 9);
        row.Label("Name", name, TextStyle.Name).At(100, 10, 380, 26);
        // The quality also serves as the level shown, so Phoenix Ember, of quality 6, reads Lv. 6.
        row.Label("Level", $"Lv. {quality}", TextStyle.Strong with { Color = Palette.Mint }).At(480, 10, 84, 26).Right();
        row.Paragraph("Effect", effect).At(100, 38, 400, 46);
    }

    private static void Settings(RectTransform area)
    {
        area.Slider("Volume", 0.6f, 290).At(0, 4);
        area.Switch("Music", isOn: true).At(320, 4);
        area.Switch("Sounds").At(400, 4);
        area.Segments("Language", 48, "中", "EN").At(484, 2);
        area.Field("Name", "Your name 你的名字", 290).At(0, 60);
        area.Dropdown("Server", 260, "S12 琥珀渡 Amber Ferry", "S13 枫叶关 Maple Pass").At(320, 60);
        area.CheckBox("Remember", "Remember me", 200, isOn: true).At(0, 134);
        area.Bar("Progress", 0.46f, 170).At(190, 145);
        area.Sign("Mail", "mail", "邮件", 52).At(430, 120).RedPoint("9");
        area.IconButton("Bag", "bag", "背包").At(516, 118);
    }
}
