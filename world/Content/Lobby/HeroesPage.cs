/*
 * Builds the template of the heroes' window: the roster at the left, the stage with the figure
 * beside it, and at the right the tabbed pages over the goal, the prices and the raise button.
 * Page makes the frame and a single hidden model of the roster entry, the attribute, the skill and
 * the price. The other methods fill these models and the stage, and host a part script on each.
 * Page then hands the parts to HeroesWindow, which DrivenBy accepts only once they are hosted.
 */
using Velquin.Content.Figures;

namespace Velquin.Content.Lobby;

/// <summary>The window of the heroes.</summary>
internal static class HeroesPage
{
    [Template(LobbyModule.HeroesId)]
    private static void Page(RectTransform page)
    {
        // Centred on the page but 11 lower, as y runs downwards, and it keeps to the middle when
        // the page changes size.
        var window = page.TabPage(null, 1218, 664).On(Anchor.MiddleCenter, 0, 11);
        window.Inset("RosterWell").At(20, 50, 116, 592);
        var roster = window.ScrollView("Roster", 116, 584).At(20, 54).Content!.InColumn(spacing: 4, padding: 3).Growing();

        // At the list's end the last entry stands clear of the shade.
        roster.Get<ColumnLayout>()!.Padding = new Insets(3, 3, 3, 36);
        // Covers the lowest 40 of the list's view: both end at 638, that is 54 + 584 and 598 + 40.
        // Move or resize them together.
        window.Shade("RosterFade", Palette.Ink, fromBottom: true).At(24, 598, 104, 40);

        var tabs = window.Tabs("Tabs", 580).At(610, 40);
        tabs.Tab("Growth", "@Heroes.Growth", 138);
        tabs.Tab("Skills", "@Heroes.Skills", 128);
        tabs.Tab("Story", "@Heroes.Story", 128);
        // The three pages share this area and only Growth begins visible, to match the first tab.
        // The script gets the two containers, not the single pages, so keep their names and order
        // in step with the tabs. Four rows of 90 with gaps of 8 take 384 of the 386.
        var pages = window.Child("Pages").At(610, 106, 580, 386);
        var growth = pages.Child("Growth").InColumn(spacing: 8, padding: 0);
        var skills = pages.Child("Skills").InColumn(spacing: 8, padding: 0).Shown(false);
        var story = pages.Skin("Story", "row").Shown(false);
        story.Divider("Divider", 516).Around(290, 70);

        window.Divider("Divider", 580).At(610, 503);
        // Two prices of 180 fit into the 370, a third does not; the row ends at 980, just before
        // the button at 990.
        var prices = window.Child("Prices").At(610, 554, 370, 72).InRow(spacing: 0);
        page.DrivenBy(new HeroesWindow
        {
            rosterEntry = RosterEntry(roster.Block("Entry", Color.Clear).Sized(100, 100).Shown(false)),
            stage = Stage(window.HeroStage("Stage").At(150, 32)),
            tabs = tabs,
            pages = pages,
            attribute = Attribute(growth.Skin("Attribute", "row").Sized(580, 90).Shown(false)),
            skill = Skill(skills.Skin("Skill", "row").Sized(580, 90).Shown(false)),
            origin = story.Label("Origin", "", TextStyle.Name with { Size = 22 }).At(32, 22, 516, 32).Centered(),
            story = story.Prose("Text", size: 20).At(32, 92, 516, 280),
            goal = window.Label("Goal", "", TextStyle.Strong with { Size = 18 }).At(610, 519, 580, 26),
            price = Price(prices.Child("Price").Sized(180, 72).Shown(false)),
            raise = window.Button("Raise", "@Heroes.Raise", ButtonKind.Lit, 200, 60).At(990, 558),
        });
    }

    private static RosterEntryPart RosterEntry(Image entry)
    {
        // Made before the lit plate, so the plate is drawn over it. The plate therefore carries a
        // level of its own in a colour that reads on it, and the script has to set both texts. The
        // portrait comes last and stays above the plate.
        var level = Level(entry, Palette.Glow);
        var chosen = entry.Skin("Chosen", "plate-lit");
        var portrait = entry.Portrait("Portrait", Figure.Lancer, 68, quality: 5, tribe: 1).At(16, 7);
        return entry.Pressable().DrivenBy(new RosterEntryPart
        {
            back = portrait,
            ring = portrait.Find<Image>("Ring"),
            head = portrait.Find<Image>("Head"),
            tribe = portrait.Find<Image>("Tribe"),
            chosen = chosen.Owner,
            level = level,
            chosenLevel = Level(chosen, Palette.Seal),
        });

        static Text Level(Image on, Color color) =>
            on.Label("Level", "", new TextStyle(15, color, Bold: true)).At(0, 78, 100, 20).Centered();
    }

    private static HeroStagePart Stage(Image stage)
    {
        // Starts fully transparent; the reward script below is given it. Moving it to the front of
        // the children puts it behind what HeroStage has already made.
        var flare = stage.Glow("Flare", Palette.Glow.WithAlpha(0)).Sized(440, 440).Around(220, 390);
        flare.Transform.MoveFirst();
        // Around counts from the upper left corner of Feet, so the hero stands 16 to the left of
        // that. The scale holds for both children: the shadow of 88 shows about 116 wide.
        var feet = stage.Find<RectTransform>("Feet").EmptyChild("Hero").Around(-16, 0).Scaled(1.32f);
        feet.Skin("Shadow", "disc").Sized(88, 16).On(Anchor.MiddleCenter, 0, 1).Tinted(Palette.Ink.WithAlpha(0.45f));

        var gear = stage.Child("Gear");
        // Places 0 to 2 go down the left side and 3 to 5 down the right: place 4 lies at x 356 and
        // y 146 + 1 * 90 = 236. The last one bears a lock and cannot be pressed. Each slot is
        // named by its number, and the script gets only their parent.
        for (int place = 0; place < 6; place++)
            gear.Slot($"{place}", 0, place == 5 ? "lock" : null).At(place < 3 ? 12 : 356, 146 + place % 3 * 90).AsPart(place < 5);

        var power = stage.Plate("Power", brass: false).At(114, 568, 212, 36);
        power.Icon("Icon", "swords", 29).On(Anchor.MiddleLeft, 24);
        power.Label("Label", "@Heroes.Power", TextStyle.Muted).Fill(42, 0);
        // The figure's own scale undoes the magnification it is built with, leaving the 1.32 of
        // its parent. The gain starts with an alpha of 0, so it is switched on yet unseen until
        // its colour changes.
        return stage.DrivenBy(new HeroStagePart
        {
            figure = feet.Child("Figure").Scaled(1 / FigureBuilder.Magnification).Add<RoleWarrior>(),
            reward = stage.Child("Sparks").At(70, 260, 300, 290).AsReward(flare),
            gear = gear,
            name = stage.TitlePlate("Name", "", 232).Around(220, 36).Find<Text>("Label"),
            stars = stage.Stars("Stars", 5).Around(220, 80),
            tribe = stage.Icon("Tribe", "tribe-5", 40).Around(42, 38),
            profession = stage.Icon("Profession", "profession-4", 42).Around(398, 38),
            power = power.Label("Amount", "", TextStyle.Amount with { Size = 20 }).Fill(14, 0).Right(),
            gain = stage.Child("Gain").Sized(260, 40).Around(220, 190)
                .Label("Label", "", new TextStyle(28, Palette.Mint.WithAlpha(0), Bold: true, Outlined: true)).Centered(),
        });
    }

    /// <summary>
    /// The gear's share ends at 440, where the value begins; the value and the bar below both end
    /// at 556. The script gets the bar's fill, not the bar, and Find throws if the bar has no such
    /// piece.
    /// </summary>
    private static AttributePart Attribute(Image row) => row.DrivenBy(new AttributePart
    {
        icon = row.Skin("Sign", "sign").At(17, 14, 62, 62).Icon("Icon", "sabre", 46),
        name = row.Label("Name", "", TextStyle.Name).At(100, 16, 130, 28),
        fromGear = row.Label("FromGear", "", TextStyle.Body with { Color = Palette.Mint }).At(230, 18, 210, 26).Right(),
        value = row.Label("Value", "", TextStyle.Amount with { Size = 24, Color = Palette.Glow }).At(440, 14, 116, 30).Right(),
        share = row.FillBar("Share", 1, 456).At(100, 57).Find<UIFillSlicedImage>("Fill"),
    });

    private static SkillPart Skill(Image row) => row.DrivenBy(new SkillPart
    {
        icon = row.Slot("Icon", 0).At(12, 9).AsPart(pressable: false),
        name = row.Label("Name", "", TextStyle.Name).At(100, 10, 280, 26),
        kind = row.Child("Heading").At(100, 12, 280, 26).Label("Kind", "", TextStyle.Muted with { Size = 14 }),
        level = row.Label("Level", "", TextStyle.Strong with { Size = 17, Color = Palette.Mint }).At(380, 10, 184, 26).Right(),
        effect = row.Paragraph("Effect", "").At(100, 38, 468, 46),
    });

    /// <summary>
    /// The texts end at 178 of the model's 180, so a longer name runs into the next price, as
    /// labels do not wrap.
    /// </summary>
    private static PricePart Price(RectTransform price) => price.DrivenBy(new PricePart
    {
        slot = price.Slot("Slot", 0).At(0, 0).AsPart(pressable: false),
        name = price.Label("Name", "", TextStyle.Name with { Size = 17 }).At(82, 12, 96, 24),
        owned = price.Label("Owned", "", TextStyle.Muted).At(82, 38, 96, 22),
    });
}
