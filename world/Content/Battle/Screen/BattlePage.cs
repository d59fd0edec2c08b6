/*
 * Builds the battle screen's tree of objects and hands BattleWindow the references it works with.
 * Page hangs scenery, field template, frame, HUD and result beneath the hidden arena, from back to
 * front, and only the blackout beside it. Gamer, JointArt and Controls each fill one area of the
 * HUD and return a part with the references to it. Labels built with an empty text get their words
 * later, through those references.
 */
using Velquin.Content.Lobby;

namespace Velquin.Content.Battle;

/// <summary>The battle screen: the arena, both sides' cards and the round above it, the Joint Art and the controls below.</summary>
internal static class BattlePage
{
    /// <summary>
    /// The foe's card starts at 1334 - 330 = 1004, and Gamer mirrors its content within the same
    /// width, so a new CardWidth shifts both together.
    /// </summary>
    private const float CardWidth = 330, ControlHeight = 48;

    [Template(Battles.WindowId)]
    private static void Page(RectTransform page)
    {
        var arena = page.AsArenaWindow();
        var scenery = arena.ArenaScenery();
        var field = arena.FieldTemplate();

        // The floating numbers sort just above the window. What must cover them has a canvas, which the window manager numbers.
        arena.Child("Frame").Above(0, takesInput: false).Curtain();
        var hud = arena.Child("Hud").Above(0);
        // Initializers run in the order written, so this is also the order in which the objects
        // are made. The blackout has to stay the last of them. It is a child of the page, not of
        // the arena, so it can be seen while the arena is still hidden.
        page.DrivenBy(new BattleWindow
        {
            arena = arena.Owner,
            backdrop = arena.Find<RectTransform>("Backdrop").Owner,
            scenery = scenery,
            fieldTemplate = field,
            hud = hud.Owner,
            own = Gamer(hud.Child("Own").At(0, 0, CardWidth, 100).Pin(Anchor.UpperLeft), isFoe: false),
            foe = Gamer(hud.Child("Foe").At(1334 - CardWidth, 0, CardWidth, 100).Pin(Anchor.UpperRight), isFoe: true),
            round = hud.TitlePlate("Round", "", 240, 44).On(Anchor.UpperCenter, 0, 32).Find<Text>("Label"),
            jointArt = JointArt(hud.Child("JointArt")),
            controls = Controls(hud.Child("Controls")),
            result = ResultPanel.Build(arena.Child("Result").Above(0).Shown(false)),
            dark = page.Blackout(),
        });
    }

    /// <summary>
    /// One layout serves both cards. For the foe, places, alignment and portrait are mirrored,
    /// while the texts themselves still read from left to right.
    /// </summary>
    private static GamerPart Gamer(RectTransform card, bool isFoe)
    {
        const float TextWidth = 216;
        card.Plate("Plate").At(Left(60, 270), 18, 270, 58);
        var portrait = card.Portrait("Portrait", Figure.Lancer, 78, quality: isFoe ? 2 : 0).At(Left(15, 78), 11).Scaled(1, mirrored: isFoe);
        return card.DrivenBy(new GamerPart
        {
            head = portrait.Find<Image>("Head"),
            name = Line("Name", TextStyle.Name with { Color = Palette.Glow }, y: 23).Plain().WithEllipsis(),
            detail = Line("Detail", TextStyle.Amount with { Size = 16 }, y: 47),
        });

        // Turns a distance from the card's outer edge into a left coordinate. The portrait (15,
        // 78) lies at 15 for the own side and at 330 - 15 - 78 = 237 for the foe.
        float Left(float fromEdge, float width) => isFoe ? CardWidth - fromEdge - width : fromEdge;

        // The text is aligned towards the portrait. It starts at 104, 11 after the own portrait's
        // end at 93; for the foe it ends at 10 + 216 = 226, again 11 short of the portrait at 237.
        OText Line(string name, TextStyle style, float y) =>
            card.Label(name, "", style).At(Left(104, TextWidth), y, TextWidth, 26).Aligned(isFoe ? Anchor.MiddleRight : Anchor.MiddleLeft);
    }

    /// <summary>
    /// Two things live in this area: the gauge, which is there from the start, and the card for the
    /// moment of the Joint Art, which is built hidden.
    /// </summary>
    private static JointArtPart JointArt(RectTransform area)
    {
        const float GaugeWidth = 132, RingX = GaugeWidth / 2, RingY = 46, TitleWidth = 640, SealsY = 77;
        var gauge = area.Child("Gauge").At(0, 640, GaugeWidth, 110).Pin(Anchor.LowerLeft);
        gauge.Skin("Back", "disc").Sized(88, 88).Around(RingX, RingY).Tinted(Palette.Ink);
        gauge.Picture("Track", Arena.ScreenSprite("ring")).Around(RingX, RingY).Tinted(Palette.Line);
        // The same picture as the track, at the same point, so the filled share covers the track
        // exactly and the rest of it stays visible.
        var ring = gauge.Picture("Ring", Arena.ScreenSprite("ring")).Around(RingX, RingY).Tinted(Palette.Gold);
        ring.Type = ImageType.Filled;
        ring.FillOrigin = 2;

        var card = area.Child("Card").Shown(false);
        card.Block("Dusk", Palette.Dusk.WithAlpha(0.5f));
        // With a height of 0, the box's top and middle are one line, so the offsets of the cloth
        // and of the label count from the same height.
        var ribbon = card.Child("Ribbon").At(0, 290, 1334, 0).Pin(Anchor.MiddleCenter).Widen();
        ribbon.Picture("Cloth", Arena.ScreenSprite("joint-ribbon")).At(-13, -84).Pin(Anchor.MiddleCenter).Widen();
        ribbon.Label("Kind", "@Battle.JointArt", TextStyle.Title with { Size = 20 })
            .Sized(130, 30).On(Anchor.MiddleCenter, 0, -61).Centered();

        var title = card.Child("Title").Sized(TitleWidth, 100).On(Anchor.MiddleCenter, 0, -77);
        title.Label("Name", "@Skill.JointArt", TextStyle.Title with { Size = 50, Color = Palette.Glow })
            .At(0, 0, TitleWidth, 66).Centered().Outlined(Palette.Seal, 8);
        title.Label("Players", "@Battle.JointArt.Players", TextStyle.Strong with { Size = 18 })
            .At(0, 64, TitleWidth, 26).Centered().Outlined(Palette.Seal, 4.5f);
        // The seals stand at 320 - 88 = 232 and 320 + 88 = 408, on either side of the players'
        // line. SealsY is the middle of that line, 64 + 26 / 2 = 77, and has to move with it.
        title.Icon("Sihai", "tribe-1", 26).Around(TitleWidth / 2 - 88, SealsY);
        title.Icon("Lingxiao", "tribe-5", 26).Around(TitleWidth / 2 + 88, SealsY);

        return area.DrivenBy(new JointArtPart
        {
            gauge = gauge.Owner,
            ring = ring,
            flame = gauge.Icon("Flame", "fire", 55).Around(RingX, RingY - 2).Transform,
            share = gauge.Label("Share", "", TextStyle.Count).At(0, 86, GaugeWidth, 22).Centered(),
            card = card.Add<CanvasGroup>(),
            ribbon = ribbon,
            title = title,
            leftWing = Wing("joint-lancer", Anchor.MiddleLeft),
            rightWing = Wing("joint-dancer", Anchor.MiddleRight),
        });

        // The outer object keeps the place at the screen's edge, and the inner one is returned, so
        // that a movement can start from zero on either side. Both outer ones are called "Edge",
        // so they are told apart by the returned references, not by name.
        RectTransform Wing(string id, Anchor edge)
        {
            var wing = card.EmptyChild("Edge").On(edge, 0, -85).Child("Wing");
            wing.Prop("Hero", Arena.ScreenSprite(id), 0, 0, mirrored: edge == Anchor.MiddleRight);
            return wing;
        }
    }

    private static ControlsPart Controls(RectTransform area)
    {
        var style = TextStyle.Title with { Size = 20 };
        // The three signs leave gaps of 10: 1128 + 66 = 1194, then 1204 + 62 = 1266, then 1276. A
        // wider sign needs its neighbours moved too.
        var speed = Control("Speed", 1128, 66);
        var speedName = speed.Label("Label", "", style with { Color = Palette.Glow }).Centered();
        // The lit sign covers the plain label and bears one of its own. A change of speed
        // therefore has to be written to both speedName and litSpeedName.
        var lit = speed.Skin("Lit", "sign-lit");
        var skip = Control("Skip", 1204, 62);
        skip.Picture("Sign", Arena.ScreenSprite("skip"));
        var pause = Control("Pause", 1276, 46);
        pause.Picture("Sign", Arena.ScreenSprite("pause"));

        // Made after the three buttons, so its backdrop lies over them while the question is
        // shown.
        var question = area.Child("Question").Shown(false);
        question.Backdrop();
        var notice = question.Dialog("@Battle.Paused", "@Battle.SkipQuestion", height: 260);
        return area.DrivenBy(new ControlsPart
        {
            speed = speed,
            speedName = speedName,
            litSpeed = lit.Owner,
            litSpeedName = lit.Label("Label", "", style).Centered(),
            skip = skip,
            pause = pause,
            question = question.Owner,
            confirmSkip = notice.DialogButton("SkipRest", "@Battle.Skip"),
            resume = notice.DialogButton("Resume", "@Battle.Resume", ButtonKind.Lit, 220),
        });

        Button Control(string name, float x, float width) =>
            area.Skin(name, "sign").At(x, 688, width, ControlHeight).Pin(Anchor.LowerRight).Pressable();
    }
}
