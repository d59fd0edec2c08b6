/*
 * Builds a warrior as a tree of empty places, and hands these to the components that fill and move
 * them. Warrior is the way in: it makes the root, its layers and a separate holder of small
 * templates, then lets the private methods add the after-image, the petrifaction, the bars and the
 * floating words. They write into fields of the warrior and its helpers, so the order of the calls
 * matters. The short movements are StageKit clips, kept in the Catalog by path.
 */
using Engine.Animation;
using Velquin.Content.Effects;
using Velquin.Content.Figures;

namespace Velquin.Content.Battle;

/// <summary>The template from which the warriors of a fight are copied.</summary>
internal static class Warriors
{
    /// <summary>
    /// Taken from the travel of the marker, so that the marker and the bar cover the same distance.
    /// </summary>
    private const float BarWidth = BattleRecordWarriorBlood.MarkerTravel, BarHeight = 9;
    private const int Tribes = 6;

    /// <summary>A hidden warrior without a model, its feet in the parent's middle.</summary>
    public static BattleRecordPlayerWarrior Warrior(this Component parent, string name)
    {
        // Hidden before any component is added, so nothing shows while the fields are still being
        // filled.
        var root = parent.EmptyChild(name).Shown(false);
        var warrior = root.Add<BattleRecordPlayerWarrior>();
        var reactions = root.Add<WarriorReactions>();
        var decorations = root.Add<WarriorDecorations>();
        reactions.warrior = warrior;
        decorations.warrior = warrior;

        warrior.containerEffectDown = root.EmptyChild("EntranceBelow").Owner;
        // Made between EntranceBelow and EntranceAbove, which puts the figure between the two
        // layers of an entrance. Its canvas group fades figure, signs and bars together and leaves
        // the entrance effects alone, as they are outside it.
        var whole = root.EmptyChild("Whole");
        warrior._containerRoleCanvas = whole.Add<CanvasGroup>();
        reactions.afterImage = AfterImage(whole.EmptyChild("AfterImage").Shown(false), warrior);
        warrior._containerRoles = whole.EmptyChild("Figure");
        // Scaled by the same magnification as the figures. It starts at an alpha of 0, so it stays
        // unseen until something raises that.
        decorations.shadow = warrior._containerRoles.Skin("Shadow", "disc")
            .Sized(92 * FigureBuilder.Magnification, 17 * FigureBuilder.Magnification).Tinted(Palette.Ink.WithAlpha(0));
        warrior.containerEffectUp = root.EmptyChild("EntranceAbove").Owner;
        var signs = whole.EmptyChild("Signs");
        decorations.signs = signs.Owner;
        warrior._hpContent = signs.EmptyChild("Numbers");

        // Stands beside the root and not under it, so that a copy of the warrior does not carry
        // the templates along.
        var templates = parent.EmptyChild($"{name}Templates").Shown(false);
        var overhead = whole.EmptyChild("Overhead");
        // Moved before Numbers, which was made earlier, so that the numbers come later in the
        // order and lie above the words.
        var around = signs.EmptyChild("Around").With(spot => spot.MoveFirst());
        decorations.followers = [overhead, around];
        AddBars(warrior, decorations, overhead.EmptyChild("Bars"), templates);
        AddPetrifaction(warrior);
        warrior.containerSoulStateRoot =
            overhead.Child("SoulSteps").Sized(80, 40).InRow(-12, alignment: Anchor.MiddleCenter).Shown(false).Owner;
        warrior.soulStateTemplate = templates.Picture("SoulStep", StageKit.Mark("soul-mark")).Sized(36, 36).Owner;
        warrior._modeAnimationManager = Floating(around.EmptyChild("Floating"), templates);
        // The spark hangs under the floating manager, so that has to exist first.
        reactions.spark = Spark(warrior._modeAnimationManager.Picture("Spark", StageKit.Mark("hit")).Shown(false));
        return warrior;
    }

    /// <summary>
    /// The picture gets no skeleton here, because a template has no figure yet; it must be given
    /// one before it can show anything.
    /// </summary>
    private static AfterImage AfterImage(RectTransform place, RoleWarrior warrior)
    {
        var image = place.Add<AfterImage>();
        image.warrior = warrior;
        image.still = SkeletalEffect.Show(null, place);
        return image;
    }

    /// <summary>
    /// Reads the place of the figure from the warrior, so it may only run after that field is set.
    /// </summary>
    private static void AddPetrifaction(RoleWarrior warrior)
    {
        const float Width = 320, Height = 210, BelowFeet = 10;
        var window = warrior._containerRoles!.EmptyChild("Unturned").Sized(Width, Height).Shown(false);
        // With the pivot on the top edge, a change of height moves only the bottom one. The top
        // lies at 210 - 10 = 200, so at full height the window reaches 10 below the feet.
        window.Pivot = new Vector2(0.5f, 1);
        window.AnchoredPosition = new Vector2(0, Height - BelowFeet);
        window.Add<ClipMask>();

        var petrifaction = warrior.Add<Petrifaction>();
        petrifaction.warrior = warrior;
        petrifaction.stone = StateLooks.Stone;
        petrifaction.window = window;
        petrifaction.windowHeight = Height;
        petrifaction.still = SkeletalEffect.Show(null, window.Child("Still"));
    }

    /// <summary>
    /// Swells within 0.06 seconds, holds until 0.1 and is gone at 0.2.
    /// </summary>
    private static CommonAniationComplete Spark(Image star) =>
        star.PlayingOnce($"{StageKit.Plans}/spark", () => new Clip().Scaling((0, 0.3f), (0.06f, 0.7f)).FadingOut(0.1f, 0.2f));

    private static void AddBars(
        BattleRecordPlayerWarrior warrior, WarriorDecorations decorations, RectTransform bars, RectTransform templates)
    {
        warrior._containerUIRoot = bars.Add<CanvasGroup>();
        warrior.greendBloodTemplate = HpBar(templates, "own");
        warrior.redBloodTemplate = HpBar(templates, "foe");

        // Made in the hidden holder like the two health bars. These three are patterns to copy,
        // while the seal and the buffs below belong to the warrior itself.
        var shield = templates.Child("Shield").Sized(BarWidth, 4).Add<BattleRecordWarriorBlood>();
        shield.bloodSliceImage = shield.Picture<UIFillSlicedImage>("Fill", Sprites.Widget("bar-shield")).Fill(0, 2, 0, -2);
        warrior.shieldBloodTemplate = shield.Owner;

        // The middle of the seal is 12 left of the bar's end. With a size of 21 it reaches 10.5 to
        // the right, which leaves a gap of 1.5.
        decorations.seal = bars.Icon("Tribe", "tribe-1", 21).On(Anchor.MiddleCenter, -BarWidth / 2 - 12);
        // The places count from 0 and the icons from 1, so tribe 1 is found at index 0.
        decorations.sealsOfTribes = [.. Enumerable.Range(1, Tribes).Select(tribe => Sprites.Icon($"tribe-{tribe}"))];
        warrior._buffManager = bars.Child("Buffs").Sized(BarWidth, PooledTemplates.BuffIconSize).On(Anchor.MiddleCenter, 0, -21)
            .InRow(1).Add<BattleRecordPlayerWarriorBuffManager>();

        // Only the root is stored, not the labels, so their names and places below it are the way
        // to reach them.
        var overlay = templates.EmptyChild("DebugOverlay");
        overlay.Label("hp", "", TextStyle.Count).Sized(0, 0).On(Anchor.MiddleCenter, BarWidth / 2 + 6);
        overlay.Label("TextName", "", TextStyle.Count).Sized(0, 0).On(Anchor.MiddleCenter, BarWidth / 2 + 6, 18);
        warrior._editorTestTemplate = overlay.Owner;
    }

    private static SceneObject HpBar(RectTransform templates, string dye)
    {
        var bar = templates.FillBar($"Hp-{dye}", 1, BarWidth, BarHeight, dye).Add<BattleRecordWarriorBlood>();
        bar.Skin("Marks", "bar-marks");
        // FillBar has already made this child, and it is looked up by name, so the name must match
        // the one used there.
        bar.bloodSliceImage = bar.Find<UIFillSlicedImage>("Fill");
        bar.bloodHintRect = bar.Picture("Wick", Sprites.Widget("bar-wick")).Area();
        return bar.Owner;
    }

    private static BattleRecordPlayerWarriorModeAnimationManager Floating(RectTransform area, RectTransform templates)
    {
        var floating = area.Add<BattleRecordPlayerWarriorModeAnimationManager>();
        floating._objGoodBuffEffect = Word("Help", 0xFFFFFF, 0x9FF0C8);
        floating._objBadBuffEffect = Word("Harm", 0xFFFFFF, 0xFFA57A);
        floating._objDeaSkillEffect = Word("Skill", 0xFFFBEA, 0xF5B44A);

        // Hidden, so that a copy has its parent by the time that its wind is enabled.
        var dodge = templates.EmptyChild("Dodge").Shown(false);
        // DodgeWind gets this holder and not the picture. The picture sits 84 to the right of it,
        // so mirroring the holder would carry it over to the left.
        var wind = dodge.EmptyChild("Side");
        wind.Picture("Wind", StageKit.Mark("dodge")).Scaled(0.55f).On(Anchor.MiddleCenter, 84, 34);
        dodge.Add<DodgeWind>().wind = wind;
        dodge.Graded("Word", "@Warrior.Dodge", 26, 0xFFFFFF, 0x9AD0F2, serif: true).Sized(0, 0).On(Anchor.MiddleCenter, 0, -84);
        floating._objTemplateDodge = dodge.PlayingOnce($"{StageKit.Plans}/dodge", () =>
            new Clip().Scaling((0, 1.15f), (0.12f, 1)).Rising(22, 44, 0.6f).FadingOut(0.55f, 0.75f));

        // The arrow that goes with this star rides on the orange number.
        var restraint = templates.EmptyChild("Restraint");
        restraint.Picture("Star", StageKit.Mark("hit")).Tinted(Palette.Gold).On(Anchor.MiddleCenter, 0, 70);
        floating._objRestrainEffect = restraint.PlayingOnce($"{StageKit.Plans}/restraint", () =>
            new Clip().Scaling((0, 0.6f), (0.06f, 0.8f)).FadingOut(0.1f, 0.24f));
        return floating;

        CommonAniationComplete Word(string name, uint top, uint bottom)
        {
            var word = templates.EmptyChild(name);
            word.Glow("Shade", Palette.Ink.WithAlpha(0.6f)).Sized(170, 56);
            word.Graded("Text", "", 21, top, bottom, serif: true);
            // The three words share one path, so the first call builds the plan and the other two
            // reuse it. A word that should move differently needs a path of its own.
            return word.PlayingOnce($"{StageKit.Plans}/word", () =>
                new Clip().Scaling((0, 0.6f), (0.1f, 1.08f), (0.16f, 1)).Rising(-24, 44, 0.9f).FadingOut(0.75f, 0.95f));
        }
    }
}
