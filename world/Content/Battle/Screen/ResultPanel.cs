/*
 * Builds the sheet that closes a battle: a title for victory or defeat, the rewards or a message
 * in their place, and a table of the heroes' stats. Build lays out the fixed pieces, makes hidden
 * templates for a reward and a table row, and gathers the references in a ResultPart. Columns
 * drives both the table's headings and the bars that Row makes, so the two agree in order and
 * position. Both titles are built hidden at the same place, and whoever holds the ResultPart
 * chooses between them.
 */
using Engine.Graphics;
using Velquin.Content.Lobby;

namespace Velquin.Content.Battle;

/// <summary>The result of a battle. Places are those inside its panel.</summary>
internal static class ResultPanel
{
    /// <summary>
    /// Middle is the sheet's centre line, 790 / 2 = 395. The titles, rays and dividers are placed
    /// from it, so they stay centred when Width changes.
    /// </summary>
    private const float Width = 790, Height = 590, Middle = Width / 2;
    /// <summary>
    /// The row leaves equal margins: 28 + 734 = 762, which is 28 short of Width. Change RowLeft or
    /// RowWidth only together.
    /// </summary>
    private const float RowLeft = 28, RowWidth = 734, RowHeight = 46, RowGap = 4, RowMiddle = RowHeight / 2;
    /// <summary>
    /// FirstColumn counts from the row's left edge, not the panel's. The last bar ends at 240 + 2 *
    /// 166 + 150 = 722, still inside the row's 734.
    /// </summary>
    private const float FirstColumn = 240, ColumnStep = 166, BarWidth = 150;
    /// <summary>
    /// Shared by the advice and the "LampLit" line, which take the strip where the rewards lie (78
    /// to 150). The three overlap, so each is handed over on its own to be shown or hidden.
    /// </summary>
    private const float AdviceTop = 86;

    /// <summary>The columns of the heroes' stats, each with the sign of the profession that it is the work of.</summary>
    private static readonly (string Name, int Profession, string Dye)[] Columns =
        [("Damage", 2, "foe"), ("Healing", 5, "own"), ("HarmTaken", 1, "shield")];

    /// <summary>
    /// Expects a page that already exists and fills it. The caller decides whether it is visible.
    /// </summary>
    public static ResultPart Build(RectTransform page)
    {
        page.Backdrop();
        var sheet = page.Child("Sheet").Sized(Width, Height).On(Anchor.MiddleCenter, 0, 66);
        // Made before the panel, so the rays shine from behind it. The titles are made after the
        // panel and overlap its upper edge.
        var rays = sheet.EmptyChild("Rays").Around(Middle, -36);
        var panel = sheet.Panel("Panel");

        var heading = panel.Child("Heading").At(0, 48, Width, 24);
        heading.Label("Label", "@Result.Rewards", TextStyle.Name with { Size = 18 }).Centered();
        heading.Divider("Left", 270).Around(Middle - 205, 12);
        heading.Divider("Right", 270).Around(Middle + 205, 12);
        var rewards = panel.Child("Rewards").At(0, 78, Width, 72).InRow(spacing: 12, alignment: Anchor.MiddleCenter);

        var advice = panel.Child("Advice").At(0, AdviceTop, Width, 64);
        advice.Label("LampOut", "@Result.LampOut", TextStyle.Name with { Color = Palette.Glow }).At(0, 0, Width, 30).Centered();
        advice.Label("Hint", "@Result.Advice", TextStyle.Muted).At(0, 32, Width, 26).Centered();

        foreach (var (index, column) in Columns.Index())
        {
            // The headings lie in the panel but the bars in a row, hence the added RowLeft. For
            // the second column, 28 + 240 + 166 = 434, which is where a row's bar at 406 appears
            // in the panel.
            float x = RowLeft + FirstColumn + index * ColumnStep;
            panel.Icon("Sign", $"profession-{column.Profession}", 26).Around(x + 11, 180);
            panel.Label(column.Name, $"@Result.{column.Name}", TextStyle.Strong).At(x + 29, 168, 130, 24);
        }
        // Room for six rows of 46 + 4: 6 * 50 = 300, so the list ends at 497, above the buttons
        // that begin at 509.
        var rows = panel.Child("Heroes").At(RowLeft, 197, RowWidth, 6 * (RowHeight + RowGap)).InColumn(spacing: RowGap, padding: 0);

        return page.DrivenBy(new ResultPart
        {
            whole = page.Add<CanvasGroup>(),
            rewardsHeading = heading.Owner,
            noRewards = panel.Label("LampLit", "@Result.LampLit", TextStyle.Name).At(0, AdviceTop, Width, 40).Centered().Owner,
            advice = advice.Owner,
            rewardTemplate = rewards.Slot("Reward", quality: 1, "coin").Shown(false).AsPart(pressable: false),
            rowTemplate = Row(rows.Skin("Hero", "row").Sized(RowWidth, RowHeight).Shown(false)),
            replay = panel.Button("Replay", "@Result.Replay").At(202, 515),
            onward = panel.Button("Onward", "@Result.Onward", ButtonKind.Lit, 196, 56).At(392, 509),
            victory = Victory(Title("Victory"), rays),
            defeat = Defeat(Title("Defeat")),
        });

        RectTransform Title(string name) => sheet.EmptyChild(name).Around(Middle, -4).Shown(false);
    }

    /// <summary>
    /// Turns one hidden row into the template for a hero's stats. "Best" is made first, so the mark
    /// for the best hero lies behind portrait, name and bars.
    /// </summary>
    private static HeroStatsPart Row(Image row)
    {
        var best = row.Skin("Best", "row-chosen");
        best.Tag("Tag", "@Result.Best", Palette.Cinnabar, 46).Around(FirstColumn - 32, RowMiddle);
        // The bars come out in the order of Columns, and are assigned below by index. Whoever
        // reorders Columns must change the indices 0, 1 and 2 as well, or healing would be shown
        // as damage.
        StatBarPart[] bars = [.. Columns.Select((column, index) =>
            StatBar(row.Child(column.Name).At(FirstColumn + index * ColumnStep, 0, BarWidth, RowHeight), column.Dye))];
        return row.DrivenBy(new HeroStatsPart
        {
            best = best.Owner,
            head = row.Portrait("Portrait", Figure.Lancer, 38).Around(29, RowMiddle).Find<Image>("Head"),
            tribe = row.Icon("Tribe", "tribe-1", 22).Around(66, RowMiddle),
            name = row.Label("Name", "", TextStyle.Name with { Size = 18, Color = Palette.Glow }).At(81, 10, 116, 26),
            damage = bars[0],
            healing = bars[1],
            harmTaken = bars[2],
        });
    }

    private static StatBarPart StatBar(RectTransform cell, string dye)
    {
        var fill = cell.Bar("Bar", 1, BarWidth, dye: dye).At(0, 28).Find<RectTransform>("Fill");
        // Hung on the right edge of the fill rather than of the bar, so the wick stays at the end
        // of the fill when its width changes.
        fill.Picture("Wick", Sprites.Widget("bar-wick")).On(Anchor.MiddleRight);
        return cell.DrivenBy(new StatBarPart
        {
            amount = cell.Label("Amount", "", TextStyle.Strong with { Size = 15 }).At(0, 5, BarWidth, 22),
            fill = fill,
        });
    }

    /// <summary>
    /// The rays come as a separate argument because they lie behind the panel, outside the title.
    /// Hiding the title does not hide them, so they start at scale 0 instead.
    /// </summary>
    private static VictoryPart Victory(RectTransform title, RectTransform rays)
    {
        // The stretch sits on the parent and the spin on the picture. The light thus turns inside
        // an oval that keeps lying flat; with both on one object, the oval itself would turn.
        rays.Scaled(0).Child("Oval").With(oval => oval.LocalScale = new Vector3(2.7f, 2, 1))
            .Picture("Light", Art("rays")).Tinted(Color.White.WithAlpha(0.75f)).Spinning(60);
        var leftWing = Wing(title, "wing", -30, -20);
        var rightWing = Wing(title, "wing", 30, -20);
        var lamp = title.Prop("Lamp", Art("lamp"), 0, -70);
        var flare = title.Glow("Flare", Palette.Lamp.WithAlpha(0)).Sized(560, 360).Around(0, -50);
        var plate = title.Child("Plate");
        plate.Prop("Cloth", Art("plate"), 0, 0);
        return title.DrivenBy(new VictoryPart
        {
            label = Inscription(plate, "", TextStyle.Title),
            plate = plate,
            lamp = lamp.Transform,
            rays = rays,
            leftWing = leftWing,
            rightWing = rightWing,
            sparks = title.Child("Sparks").Sized(660, 100).Around(0, -30).AsReward(flare),
        });
    }

    private static DefeatPart Defeat(RectTransform title)
    {
        // Shared by the dead lamp and the lit one above it, so that the two pictures coincide and
        // the dead lamp appears as the light goes.
        const float LampY = -84, LampScale = 0.85f;
        Wing(title, "wing-out", -10, -24);
        Wing(title, "wing-out", 10, -24);
        title.Prop("Lamp", Art("lamp-out"), 0, LampY, LampScale);
        var light = title.Prop("Light", Art("lamp"), 0, LampY, LampScale);
        // The parent carries place and half size, so the smoke itself starts at zero with a scale
        // of 1 and can be moved from there.
        var smoke = title.EmptyChild("Tear").Around(16, LampY).Scaled(0.5f).Prop("Smoke", Art("smoke"), 0, 0);
        var plate = title.Child("Plate");
        plate.Prop("Cloth", Art("plate-out"), 0, 0);
        Inscription(plate, "@Result.Defeat", TextStyle.Title with { Color = Palette.Mute, Outlined = true });
        return title.DrivenBy(new DefeatPart { light = light, smoke = smoke, plate = plate });
    }

    /// <summary>
    /// Sets the size to 44 whatever the given style says, so both results are written alike. Defeat
    /// passes its fixed text; Victory passes none and hands the label over.
    /// </summary>
    private static OText Inscription(RectTransform plate, string content, TextStyle style) =>
        plate.Label("Label", content, style with { Size = 44 }).Sized(250, 64).Around(0, -2).Centered();

    /// <summary>The left one is mirrored at its hinge, so that both fan out by the same turn.</summary>
    private static Transform Wing(RectTransform title, string id, float x, float y) =>
        title.EmptyChild("Hinge").Around(x, y).Scaled(1, mirrored: x < 0).Prop("Wing", Art(id), 0, 0).Transform;

    private static Sprite Art(string id) => Catalog.Get<Sprite>($"Battle/Result/{id}");
}
