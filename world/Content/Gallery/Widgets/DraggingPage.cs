/*
 * Builds four cards of things to drag, each with the scripts that move them. Page adds a
 * DraggingDemo first; Swapping, Drawer and Pages store in it the scripts and objects it works
 * with, while Limits needs nothing from it and only sets ranges. The order of the cards matters,
 * because later ones are drawn over earlier ones.
 */
namespace Velquin.Content.Gallery;

/// <summary>Things that are dragged.</summary>
internal static class DraggingPage
{
    [Page(Chapter.Client, "Dragging", "Drop one thing on another to swap them, slide within limits, pull a drawer, and turn pages.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<DraggingDemo>();
        Drawer(page.Card("A drawer", 0, 1, columns: 2), demo);
        Pages(page.Card("One page a swipe", 2, 1, columns: 2), demo);

        // Last, so that what leaves its card cannot be lost below another.
        Swapping(page.Card("Drag and drop", 0, 0, columns: 2), demo);
        Limits(page.Card("Within limits", 2, 0, columns: 2));
    }

    private static void Swapping(RectTransform card, DraggingDemo demo)
    {
        foreach (var (index, icon) in ((string[])["sabre", "helm", "armour", "boots"]).Index())
        {
            (float x, float y) = (73 + 120 * index, 96);
            // Moved to the bottom of the card, so that no empty slot covers an item, not even one
            // from an earlier round that is dragged across it. Middles run from 73 to 433 in steps
            // of 120.
            card.Slot("Home", quality: 0).Around(x, y).Transform.MoveFirst();
            var item = card.Slot(icon, quality: index + 2, icon).Around(x, y).Solid().Add<UIDragCollisionDetectItem>();
            item.dragItemFlag = item.Add<UIDargItemFlag>();
        }

        demo.Group = card.Add<UIDragCollisionDetectGroup>();
        demo.Report = card.Note("Drag one onto another.");
    }

    private static void Limits(RectTransform card)
    {
        const float Wide = 250, High = 150, Tall = 226, KnobSize = 60;
        // Limits count from the middle, where the knob starts: in the box it may go (250 - 60) / 2
        // = 95 to either side and (150 - 60) / 2 = 45 up or down.
        var box = Knob(card.Inset("Box").At(6, 4, Wide, High), "lantern").Add<RestrictDraging>();
        box.SetMin(-Travel(Wide), -Travel(High));
        box.SetMax(Travel(Wide), Travel(High));

        var across = Knob(card.Inset("Across").At(6, 170, Wide, KnobSize), "coin").Add<RestrictXDraging>();
        across.SetMin(-Travel(Wide));
        across.SetMax(Travel(Wide));

        var along = Knob(card.Inset("Along").At(274, 4, KnobSize, Tall), "gourd").Add<RestrictYDraging>();
        along.SetMin(-Travel(Tall));
        along.SetMax(Travel(Tall));

        var free = card.Child("Free").At(350, 4, 150, Tall);
        free.Note("This one goes anywhere.");
        Knob(free, "dice").Add<ImageMove>().container = free;

        // Brings the knob just to the edge only while it is KnobSize wide. Knob passes no size to
        // Icon, so KnobSize has to follow the icon's default.
        static float Travel(float track) => (track - KnobSize) / 2;
        static Image Knob(Component track, string icon) => track.Icon("Knob", icon).On(Anchor.MiddleCenter).Solid();
    }

    private static void Drawer(RectTransform card, DraggingDemo demo)
    {
        var frame = card.Inset("Frame").Solid();
        var window = frame.Child("Window").Fill(6).Add<ClipMask>();
        var panel = window.Child("Panel").Sized(800, 228).On(Anchor.MiddleCenter);
        panel.Label("Hint", "Pull to the left", TextStyle.Muted).At(24, 96, 160, 30);
        // Six slots fill it in three columns and two rows: 3 * 72 + 2 * 16 + 2 * 19 = 286 across,
        // and 2 * 72 + 16 + 2 * 19 = 198 of the 200 down.
        var shelf = panel.Skin("Shelf", "row").At(500, 14, 286, 200).InGrid(72, 72, spacing: 16, padding: 19);
        foreach (string icon in (string[])["peach", "ingot", "rune", "potion", "book", "key"])
            shelf.Slot(icon, quality: 3, icon);

        // A child of the window and not of the panel, so moving the panel does not carry it along.
        var companion = window.EmptyChild("Companion").On(Anchor.MiddleCenter);
        companion.Actor("Hero", Figure.Archer, 0.85f).Around(90, 96);
        demo.Drawer = frame.Add<PanelDragControl>();
        demo.DrawerParts = [window.Owner, panel.Owner, companion.Owner];
    }

    private static void Pages(RectTransform card, DraggingDemo demo)
    {
        const float Width = 496, Height = PageKit.RoomHeight;
        var view = card.ScrollView("View", PageKit.WidthOf(columns: 2), Height).At(0, 0);
        view.Horizontal = true;
        view.Vertical = false;
        // Neither gliding on nor the wheel may leave the view between two pages.
        view.Inertia = false;
        view.WheelStep = 0;
        // The upright bar is laid flat and reused. It must be taken before VerticalBar is cleared,
        // and that is cleared so that one bar does not serve both directions.
        view.HorizontalBar = view.VerticalBar!.At(153, 234, 190, 4).With(bar => bar.Direction = TrackDirection.LeftToRight);
        view.VerticalBar = null;

        var strip = view.Content!.At(0, 0, 3 * Width, Height);
        foreach (var (number, figure) in new[] { Figure.Lancer, Figure.Healer, Figure.Guard }.Index())
        {
            strip.Glow("Light", Palette.Quality(number + 3).WithAlpha(0.4f)).Sized(320, Height).Around((number + 0.5f) * Width, Height / 2);
            strip.Actor("Hero", figure, 0.75f).Around((number + 0.5f) * Width, 214);
        }

        demo.Pages = view.Add<RecruitMove>();
        demo.Pages.go = strip.Owner;
        demo.Pages.sb = view.HorizontalBar;
        demo.Pages.left = Arrow(30, -90);
        demo.Pages.right = Arrow(466, 90);

        // Turns the same chevron either way. The arrows lie on the card, so they stay in place
        // when the strip moves.
        SceneObject Arrow(float x, float degrees)
        {
            var arrow = card.Picture("Arrow", Sprites.Widget("chevron")).Tinted(Palette.Lamp).Around(x, Height / 2).Scaled(1.6f);
            arrow.Transform.LocalEulerAngles = new Vector3(0, 0, degrees);
            return arrow.Owner;
        }
    }
}
