/*
 * Builds the dungeon's two windows, the page with the floor's view and its displays, and the
 * dialog for the way back. Page makes the view and then lays the displays, the curtain and the eye
 * over it; Hud in turn gathers its parts from Goals, Member, Loot and Sparks. These helpers add
 * children to the transform they are given and hand back a component or part that holds references
 * to them, so the references travel upward until DungeonWindow holds the view and the displays.
 * Nothing here reads the state of a floor.
 */
using Engine.Graphics;
using Velquin.Content.Lobby;

namespace Velquin.Content.Dungeon;

/// <summary>The dungeon's screen: the view in which a floor is loaded, what lies over it, and the way back.</summary>
internal static class DungeonPage
{
    /// <summary>The sorting orders of a floor's view, one for each thing. They end below the displays.</summary>
    private const int ViewOrders = 700;

    /// <summary>The last orders of the scene's layer.</summary>
    private const int HudOrder = 1980;

    /// <summary>The map lifts the walker by 100 in a hop, which is too high for so small a figure.</summary>
    private const float HopScale = 0.26f;

    /// <summary>
    /// Three goals end at 44 + 3 * 33 = 143 within the panel's 150, so a GoalHeight above 35 would
    /// run out of it.
    /// </summary>
    private const float TitleLeft = 90, GoalsWidth = 250, GoalHeight = 33, MemberSize = 72, MemberHeight = 90;

    [Template(DungeonModule.WindowId)]
    private static void Page(RectTransform page)
    {
        var window = page.AsWindow<IlUIWin>(BaseLayout.Layer.Scene, popup: PopupType.Fade);
        window.Add<DynamicCanvasSortOrder>()._autoSetChildCanvasLayer = false;
        page.Block("Ink", Palette.Ink).Solid();
        FloorView view = View(page.Child("Views").Child("View").Shown(false));

        // The view starts at order 0 and reserves 700, so 1980 keeps all of this above the floor.
        var over = page.Child("Over").Above(HudOrder);
        over.Picture("Reach", Catalog.Get<Sprite>("Dungeon/Ground/reach")).Fill();
        FloorHudPart hud = Hud(over.Child("Hud"));
        // Siblings draw in the order they are added: the curtain covers the displays, but not the
        // eye or the back button, which is added last, while the initializer below runs.
        var curtain = over.Block("Curtain", Palette.Ink).Solid().Add<CanvasGroup>();
        var eye = over.Child("Eye").Add<UIBlackEye>();
        page.DrivenBy(new DungeonWindow
        {
            view = view,
            hud = hud,
            curtain = curtain,
            eye = eye,
            back = over.BackButton().On(Anchor.UpperLeft, 46, 44),
        });
    }

    [Template(DungeonModule.WayBackId)]
    private static void WayBack(RectTransform page)
    {
        var root = page.AsPopUp<UICommonWindow>(ModalType.NormalHaveClose);
        // The dialog is asked for with a way to close it, because the next statement looks that
        // button up by its name.
        var window = page.Dialog("@Lobby.Dungeon", "@Dungeon.WayBack", closes: true);
        root.ClosedBy(window.Find<Button>("Close")).DrivenBy(new WayBackWindow
        {
            beginAnew = window.DialogButton("BeginAnew", "@Dungeon.BeginAnew"),
            leave = window.DialogButton("Leave", "@Dungeon.Leave", ButtonKind.Lit),
        });
    }

    /// <summary>
    /// Fills the view's references while it builds the walker and the marks beneath the same area,
    /// so that both move and hide with it.
    /// </summary>
    private static FloorView View(RectTransform area)
    {
        area.Above(0).Add<DynamicCanvasSortOrder>().With(orders =>
        {
            orders._reservedCount = ViewOrders;
            orders._autoSetChildCanvasLayer = false;
        });
        var view = area.Add<FloorView>();
        view.map = area.Add<DungeonMapController>();
        view.lens = area.EmptyChild("Lens");

        var walker = area.EmptyChild("Role");
        walker.Add<Canvas>();

        // His light falls on the ground, behind all that stands there.
        var light = walker.Glow("Light", Palette.Lamp.WithAlpha(0.42f)).Sized(380, 300).On(Anchor.MiddleCenter, 0, -16);
        // Without input, the glow of 380 by 300 does not catch taps meant for the cells around the
        // walker.
        light.Above(0, takesInput: false).Add<AutoSetSortingOrderOffsetHolder>().OffsetY = FloorTemplate.BehindAll;
        view.ring = light.Piece("Ground/here", y: 16).Fading((0, 0), (0.2f, 1)).Owner;
        view.walker = walker;
        // What moves inside Facing is shown at 0.26 of its length, so a hop of 100 looks 26 high.
        // Code that turns the figure by this scale must keep its size.
        view.facing = walker.EmptyChild("Facing").Scaled(HopScale);
        var hop = view.facing.EmptyChild("Hop");
        // The map moves Hop and not the figure, so the lift passes through the scale of Facing.
        walker.Add<TileMapPlayer>().PlayerRoot = hop;
        var look = new Look(hop, "walker");
        ThingLooks.Walker(look);
        // Undoes the scale of Facing: 0.26 * (1 / 0.26) = 1, so the figure keeps its full size and
        // only the hop shrinks.
        view.figure = look.Prop.Scaled(1 / HopScale);
        view.marks = Marks(area.EmptyChild("Marks").Add<WayMarks>());
        return view;
    }

    private static WayMarks Marks(WayMarks marks)
    {
        marks.dot = marks.Piece("Ground/path-dot").Shown(false).Owner;
        marks.footprints = marks.Piece("Ground/footprints").Shown(false).Owner;
        marks.target = marks.Piece("Ground/tap").Shown(false).Transform;
        // A child of the target, so it bobs about wherever the target is put.
        marks.target.Piece("Ground/tap-arrow", y: -6).Bobbing(3, 0.8f);

        // The marks emit its diamonds themselves.
        marks.dust = marks.Diamonds(count: 0, Palette.Brass, 0, 0, speed: 70).Shown(true);
        return marks;
    }

    private static FloorHudPart Hud(RectTransform hud)
    {
        hud.Shade("Head", Palette.Dusk).At(0, 0, Catalog.Screen.X, 110).Pin(Anchor.UpperCenter).Widen();
        hud.Shade("Foot", Palette.Dusk, fromBottom: true).At(0, 610, Catalog.Screen.X, 140).Pin(Anchor.LowerCenter).Widen();
        // Subtracting the width keeps the right edge at 1318 when GoalsWidth changes.
        var goals = hud.Panel("Goals", frets: false).At(1318 - GoalsWidth, 20, GoalsWidth, 150).Pin(Anchor.UpperRight);
        // Six members take 6 * 72 + 5 * 26 = 562 of the 600; a seventh would not fit.
        var party = hud.Child("Party").At(28, 648, 600, MemberHeight).Pin(Anchor.LowerLeft).InRow(spacing: 26, padding: 0);
        // The entries run from top to bottom and add their children as they go, so their order is
        // also the drawing order: loot and sparks come last and pass over the labels and the bar.
        return hud.DrivenBy(new FloorHudPart
        {
            group = hud.Add<CanvasGroup>(),
            title = hud.Label("Title", "", TextStyle.Caption with { Size = 27 }).At(TitleLeft, 14, 600, 38),
            exploredBar = hud.FillBar("Explored", 0, 210, 11).At(TitleLeft, 56).Find<UIFillSlicedImage>("Fill"),
            explored = hud.Label("Share", "", TextStyle.Count with { Size = 16 }).At(310, 50, 200, 22),
            goalPanel = goals.Owner,
            goal = Goals(goals),
            member = Member(party.Child("Member")),
            loot = Loot(hud.Child("Loot")),
            sparks = Sparks(hud.EmptyChild("Sparks"), Palette.Lamp),
            healingSparks = Sparks(hud.EmptyChild("HealingSparks"), Palette.Mint),
        });
    }

    private static LootPart Loot(RectTransform loot)
    {
        // Hidden by its alpha rather than switched off, so it stays active and keeps its place in
        // the corner.
        var satchel = loot.Skin("Satchel", "sign").Sized(68, 68).On(Anchor.LowerRight, -62, -64);
        satchel.Icon("Icon", "bag", 52);
        return loot.DrivenBy(new LootPart
        {
            satchel = satchel.Add<CanvasGroup>().With(group => group.Alpha = 0),
            slot = loot.Slot("Slot", 1).Shown(false).With(slot => slot.AsPart(pressable: false)).Owner,
            charm = loot.Piece("Things/charm-1").Shown(false).Owner,
        });
    }

    private static SparksPart Sparks(RectTransform sparks, Color color)
    {
        // The one spark is built hidden, with its glow added before the diamond so that it lies
        // behind.
        var spark = sparks.EmptyChild("Spark").Shown(false);
        spark.Light("Light", color, 0, 0, 70);
        spark.Piece("Things/diamond").Tinted(color);
        return sparks.DrivenBy(new SparksPart { spark = spark.Owner });
    }

    private static GoalPart Goals(Image panel)
    {
        const float margin = 20, inner = GoalsWidth - 2 * margin;
        panel.Label("Title", "@Dungeon.Goals", TextStyle.Name with { Size = 19 }).At(margin, 10, inner, 28);
        panel.Block("Line", Palette.Brass.WithAlpha(0.6f)).At(margin, 40, inner, 1.2f);
        var line = panel.Child("Lines").At(margin, 44, inner, 3 * GoalHeight).InColumn(spacing: 0, padding: 0)
            .Child("Goal").Sized(inner, GoalHeight).Shown(false);
        // Added before the tick and in the same spot, so a visible tick covers it.
        Diamond("Open", Palette.Line);
        // The title leaves 24 and 36 free for the diamond and the count, which is 150 of the inner
        // 210, and shrinks if it is longer. Both counts share one place and differ in colour, so
        // only one should show at a time.
        return line.DrivenBy(new GoalPart
        {
            tick = Diamond("Tick", Palette.Mint).Owner,
            title = line.Label("Title", "", TextStyle.Body with { Size = 17 }).Fill(24, 0, 36, 0).Shrinking(),
            count = line.Label("Count", "", TextStyle.Amount with { Size = 17 }).Right(),
            countReached = line.Label("Reached", "", TextStyle.Amount with { Size = 17, Color = Palette.Mint }).Right(),
        });

        Image Diamond(string name, Color color) =>
            line.Picture(name, Sprites.Widget("diamond")).Sized(15, 15).On(Anchor.MiddleLeft, 8).Tinted(color);
    }

    private static MemberPart Member(RectTransform member)
    {
        member.Sized(MemberSize, MemberHeight).Shown(false);
        var portrait = member.Portrait("Portrait", Figure.Lancer, MemberSize, tribe: 1).At(0, 0);
        // Laid inside the portrait after its own images, so it dims the head and the tribe but
        // leaves the health bar clear.
        var fallen = portrait.Skin("Fallen", "portrait-back").Tinted(Palette.Dusk);
        fallen.Label("Label", "@Dungeon.Fallen", TextStyle.Caption with { Color = Palette.Coral }).Centered();
        return member.DrivenBy(new MemberPart
        {
            head = portrait.Find<Image>("Head"),
            tribe = portrait.Find<Image>("Tribe"),
            fallen = fallen.Owner,
            bar = member.FillBar("Health", 1, MemberSize, dye: "own").At(0, 78).Find<UIFillSlicedImage>("Fill"),
        });
    }
}
