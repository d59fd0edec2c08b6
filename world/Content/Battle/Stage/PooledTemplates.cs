/*
 * Fills the roots of three objects that BattlePool knows by path, and stores their parts in the
 * fields of the component that runs each one. The labels start empty, so whoever takes a copy must
 * set its text. The number and the ribbon move through StageKit, which puts an animator on a child
 * and returns the component that reports the end of a clip. The icon has no movement of its own.
 */
using Engine.Animation;

namespace Velquin.Content.Battle;

/// <summary>The three templates of the <see cref="BattlePool"/>: a floating number, a skill's ribbon and a buff's icon.</summary>
internal static class PooledTemplates
{
    /// <summary>
    /// Warriors uses it too, as the height of the row of icons under the bars, so a change here
    /// resizes both.
    /// </summary>
    public const float BuffIconSize = 26;

    [Template(BattlePool.DamageTextPath)]
    private static void Number(RectTransform root)
    {
        var number = root.Sized(0, 0).Add<BattleRecordPlayerDamageText>();
        // The clips write the position, scale and alpha of this child, so the root keeps the place
        // that it is given.
        var moving = root.EmptyChild("Moving");
        number._redHintObj = moving.Picture("Star", Sprites.Widget("burst")).Sized(136, 68).Owner;
        number._greenHintObj = moving.Glow("Healing", Palette.Mint).Sized(170, 90).Owner;
        number._redtext = moving.Graded("Red", "", 36, 0xFFFBE0, 0xFF7A3A);
        number._whitetext = moving.Graded("White", "", 29, 0xFFFFFF, 0xE9DDC4);
        number._orangetext = moving.Graded("Orange", "", 30, 0xFFF8D0, 0xF08A24);
        number._bluetext = moving.Graded("Blue", "", 24, 0xF4FBFF, 0x4C9BE0);
        number._purpletext = moving.Graded("Purple", "", 25, 0xFAF0FF, 0x9A5CE0);
        number._greentext = moving.Graded("Green", "", 28, 0xF8FFE8, 0x45B887);

        // The width follows the digits, so the arrow, anchored to the left end, stays 18 before
        // the first one however long the number is.
        number._orangetext.Sized(0, 0).Add<FitToContent>().FitsWidth = true;
        number._orangetext.Picture("Restraint", StageKit.Mark("restraint")).Sized(48, 48).On(Anchor.MiddleLeft, -18, 1);

        number._animEnd = moving.PlayingOn($"{BattlePool.DamageTextPath}-plan", AnimatorPlan.ParameterKind.Bool,
            (BattleRecordPlayerDamageText.SingleHit, Floating(drift: 0)),
            (BattleRecordPlayerDamageText.HitOfSeries, Floating(drift: 18)));

        // A drift of 18 carries the number from -18 to 18 in 0.7 seconds while it rises from 20 to
        // 66; a drift of 0 sends it straight up.
        static Clip Floating(float drift) => new Clip()
            .Scaling((0, 1.4f), (0.12f, 1)).Rising(20, 66, 0.7f).FadingOut(0.7f, 0.9f)
            .Animate<RectTransform>("", "AnchoredPosition.X", Curve.Through((0, -drift), (0.7f, drift)));
    }

    [Template(BattlePool.SkillNamePath)]
    private static void Ribbon(RectTransform root)
    {
        const float Width = 500, BeyondEdge = 20, LetteringWidth = 284;
        var ribbon = root.Sized(0, 0).EmptyChild("Ribbon");
        ribbon.Picture("Cloth", StageKit.Mark("ribbon")).On(Anchor.MiddleCenter, Width / 2 - BeyondEdge);
        ribbon.Block("Face", Color.White).Sized(140, 86).On(Anchor.MiddleCenter, 70, -3).IsEnabled = false;

        var lettering = ribbon.EmptyChild("Lettering", 286);
        var item = root.Add<BattleShowTextItem>();
        item.skillNameText = lettering.Label("Name", "", TextStyle.Title with { Size = 32, Color = Palette.Glow })
            .Sized(LetteringWidth, 46).On(Anchor.MiddleCenter, 0, -11).Centered().Outlined(Palette.Seal, 6.5f);
        lettering.Label("Actor", "", TextStyle.Strong with { Size = 17 })
            .Sized(LetteringWidth, 24).On(Anchor.MiddleCenter, 0, 21).Centered().Outlined(Palette.Seal, 4.5f);
        // Shoots in from -500, overshoots to 10, settles at 0 by 0.22 seconds, and slips back to
        // the left as it fades.
        item.aniComplete = ribbon.PlayingOnce($"{BattlePool.SkillNamePath}-plan", () => new Clip()
            .Animate<RectTransform>("", "AnchoredPosition.X", Curve.Through((0, -Width), (0.14f, 10), (0.22f, 0), (1, 0), (1.18f, -90)))
            .FadingOut(1, 1.18f));
        // PlayingOnce is what adds the animator, so this has to come after it.
        item.animator = ribbon.Get<Animator>();
    }

    [Template(BattlePool.BuffIconPath)]
    private static void BuffIcon(RectTransform root)
    {
        var buff = root.Sized(BuffIconSize, BuffIconSize).Add<BattleRecordBuffTemplete>();
        buff.buffIcon = root.Block("Icon", Color.White).Fill(-1.5f);
        buff.buffCountText = root.Label("Layers", "", TextStyle.Count with { Size = 14 }).Fill(0, 14, -2, -2).Right();
    }
}
