/*
 * Builds the tree of a battlefield: layers for boss, warriors, darkness, effects, numbers and
 * combo counters, and the anchors where fighters stand. BattleField adds the layers from back to
 * front, so the order of its statements decides what covers what. Arena.FieldTemplate then finds
 * them by name and demands exactly one match, so a layer that is renamed or doubled makes it
 * throw. Points are given in the coordinates of the drawing, and PlaceAt turns them into offsets
 * from its middle.
 */
using Engine.Animation;

namespace Velquin.Content.Battle;

/// <summary>The layers and places of a battle, without any scenery. Its children bear the names of the context's members.</summary>
internal static class Fields
{
    /// <summary>
    /// Shared by both counters, so that they stand level.
    /// </summary>
    private const float CounterHeight = 236;

    /// <summary>The feet of side 1 in the drawing, by position; side 2 mirrors them.</summary>
    private static readonly Vector2[] Feet = [new(578, 452), new(506, 548), new(410, 650), new(420, 446), new(318, 540), new(204, 640)];

    /// <summary>
    /// SideCentre sits amid the six Feet: its Y is their mean, 3276 / 6 = 546, and its X is close
    /// to their mean of 406. When the feet move, it should follow.
    /// </summary>
    private static readonly Vector2 SideCentre = new(410, 546), BossFeet = new(850, 572);

    public static RectTransform BattleField(this Component parent)
    {
        var field = parent.Child("Field").Sized(Catalog.Screen.X, Catalog.Screen.Y);
        // Made first, so effects put here lie beneath everything else in the field. The mask below
        // needs it too.
        var below = field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.AllHeroDownParent));
        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.BattleBossDown));
        field.PlaceAt(nameof(BattleRecordPlayerTimelineContext.BattleBoss), BossFeet);

        // The manager's own object is the container, so the warriors lie in this layer, in front
        // of the boss and behind the darkness.
        var warriors = field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.WarriorManager)).Add<BattleRecordPlayerWarriorManager>();
        warriors._containerWarriors = warriors.Transform;
        warriors._warriorTemplate = warriors.Warrior("Warrior").Owner;

        // Large enough for any window, also while the screen shakes.
        var dark = field.Block(nameof(BattleRecordPlayerTimelineContext.BattleRecordBlackMaskManager), Palette.Dusk.WithAlpha(0));
        // Starts at scale 0 as well as transparent, so until it is scaled up it covers nothing, in
        // spite of its size.
        var mask = dark.Sized(8000, 8000).Scaled(0).Add<BattleRecordBlackMaskManager>();
        mask.blackMask = dark;
        mask.allDownEffectParent = below;
        // Comes after the darkness, so what is put here stays bright while the layers before it
        // are dimmed.
        mask.blackMaskWarriorContent = field.EmptyChild("InTheLight");

        var gentle = dark.Add<GentleMask>();
        gentle.mask = mask;
        // A group of its own lets the strength be set apart from the image's colour, which the
        // mask manager holds as blackMask.
        gentle.strength = dark.Add<CanvasGroup>();

        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.BattleBossUp));
        field.PlaceAt(
            nameof(BattleRecordPlayerTimelineContext.BattleBossNineBabyTogetherPoint), SideCentre with { X = Catalog.Screen.X / 2 });

        // Effects hang on these anchors, so they lie above the warriors.
        AddPlaces(field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.BattleRecordPlayerProperty)));
        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.DnymicMiddleObj));
        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.AllHeroUpParent));
        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.TextManager)).Add<BattleRecordPlayerDamageTextManager>();
        field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.SkillName)).Add<BattleRecordPlayerShowSkillName>();

        // The last layer, so the counters lie over warriors, effects and numbers.
        var combos = field.EmptyChild(nameof(BattleRecordPlayerTimelineContext.DoubleAttackManager)).Add<BattleRecordDoubleEffectManager>();
        combos.leftEffectItem = Counter(combos.PlaceAt("Left", new Vector2(100, CounterHeight)));
        combos.rightEffectItem = Counter(combos.PlaceAt("Right", new Vector2(1056, CounterHeight)));
        return field;
    }

    /// <summary>An empty child at that point of the drawing, in a parent that has the drawing's middle.</summary>
    public static RectTransform PlaceAt(this Component parent, string name, Vector2 point) =>
        parent.EmptyChild(name, point.X - Catalog.Screen.X / 2, point.Y - Catalog.Screen.Y / 2);

    /// <summary>
    /// Fills the anchors for both sides from one set of points. Feet counts from 0 and the
    /// positions from 1, so Feet[0] gives Left1 at X 578 and Right1 at the screen's width less 578,
    /// both at the same height.
    /// </summary>
    private static void AddPlaces(RectTransform area)
    {
        var places = area.Add<BattleRecordPlayerProperty>();
        (places.placeHoldersLeft1, places.placeHoldersRight1) = Pair("1", Feet[0]);
        (places.placeHoldersLeft2, places.placeHoldersRight2) = Pair("2", Feet[1]);
        (places.placeHoldersLeft3, places.placeHoldersRight3) = Pair("3", Feet[2]);
        (places.placeHoldersLeft4, places.placeHoldersRight4) = Pair("4", Feet[3]);
        (places.placeHoldersLeft5, places.placeHoldersRight5) = Pair("5", Feet[4]);
        (places.placeHoldersLeft6, places.placeHoldersRight6) = Pair("6", Feet[5]);
        (places.minePoint, places.enemyPoint) = Pair("Centre", SideCentre);
        // Midway between minePoint and enemyPoint, since the two are mirror images about the
        // screen's middle.
        places.allPoint = area.PlaceAt("Centre", SideCentre with { X = Catalog.Screen.X / 2 }).Owner;

        (SceneObject Left, SceneObject Right) Pair(string name, Vector2 left) =>
            (area.PlaceAt($"Left{name}", left).Owner, area.PlaceAt($"Right{name}", left with { X = Catalog.Screen.X - left.X }).Owner);
    }

    /// <summary>The counter's own scale hides it, so the clips move what is inside.</summary>
    private static BattleEffectItem Counter(RectTransform root)
    {
        // The root holds place and scale, the body all that is seen. A counter is built from four
        // texts, and the manager reaches the number and both sums through this item.
        var counter = root.Add<BattleEffectItem>();
        var body = root.EmptyChild("Body");
        body.Picture("Banner", StageKit.Mark("combo")).Sized(280, 118).On(Anchor.MiddleCenter, 81);
        counter.battleAttackNumText = Hits(body.EmptyChild("Count", -1, -2), body.Add<CanvasGroup>());
        body.Label("Word", "@Warrior.Hits", TextStyle.Caption with { Size = 18 }).Sized(0, 0).On(Anchor.MiddleCenter, 48);
        // Harm and healing share one place, so each text's object is also handed over, to be shown
        // or hidden by itself.
        var sum = body.EmptyChild("Sum", 142);
        counter.battleAttackDamageText = sum.Graded("Harm", "", 28, 0xFFF8D0, 0xF08A24);
        counter.battleHpDamageText = sum.Graded("Healing", "", 28, 0xF8FFE8, 0x45B887);
        counter.attackDamageObj = counter.battleAttackDamageText.Owner;
        counter.hpDamageObj = counter.battleHpDamageText.Owner;

        // Shrinks the body from 1.3 to its normal size within 0.12. The same curve drives X and Y,
        // so the counter keeps its proportions. The Appear clip also holds Alpha at 1, which
        // undoes the fade that an earlier Disappear has left behind.
        var pop = Curve.Through((0, 1.3f), (0.12f, 1));
        root.Scaled(0).PlayingOn($"{StageKit.Plans}/counter", AnimatorPlan.ParameterKind.Trigger,
            (BattleRecordDoubleEffectManager.Appear, new Clip()
                .Animate<Transform>(body.Name, "LocalScale.X", pop)
                .Animate<Transform>(body.Name, "LocalScale.Y", pop)
                .Animate<CanvasGroup>("", "Alpha", Curve.Constant(1))),
            (BattleRecordDoubleEffectManager.Disappear, new Clip().FadingOut(0.05f, 0.25f)));
        return counter;
    }

    /// <summary>
    /// Makes the label for the number of hits and ties it to two helpers, PopOnChange and
    /// ComboCounterDelay. The group passed in is the body's, so the delay acts on the entire
    /// counter, not just on the number.
    /// </summary>
    private static Text Hits(RectTransform disc, CanvasGroup counter)
    {
        var hits = disc.Label("Hits", "", new TextStyle(35, Palette.Seal)).Centered();
        hits.Style = FontStyle.BoldItalic;
        disc.Add<PopOnChange>().label = hits;
        var delay = disc.Add<ComboCounterDelay>();
        delay.hits = hits;
        delay.counter = counter;
        return hits;
    }
}
