namespace Velquin.Content.Gallery;

/// <summary>Things that are dragged.</summary>
internal static class DraggingPage
{
    [Page(Chapter.Client, "Dragging", "Drop one thing on another to swap them, slide within limits, pull a drawer, and turn pages.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<DraggingDemo>();
        Swapping(page.Card("Drag and drop", 0, 0, columns: 2), demo);
        Limits(page.Card("Within limits", 2, 0, columns: 2));
        Drawer(page.Card("A drawer", 0, 1, columns: 2), demo);
        Pages(page.Card("One page a swipe", 2, 1, columns: 2), demo);
    }

    private static void Swapping(RectTransform card, DraggingDemo demo)
    {
        foreach (var (place, icon) in ((string[])["sabre", "helm", "armour", "boots"]).Index())
        {
            card.Slot("Place", quality: 0).Around(73 + 120 * place, 96).Transform.MoveFirst();
            card.Slot(icon, quality: place + 2, icon).Around(73 + 120 * place, 96).Solid().Add<UIDragCollisionDetectItem>()
                .With(item => item.dragItemFlag = item.Add<UIDargItemFlag>());
        }

        demo.Group = card.Add<UIDragCollisionDetectGroup>();
        demo.Report = card.Note("Drag one onto another.");
    }

    private static void Limits(RectTransform card)
    {
        var box = Knob(card.Well("Box").At(6, 4, 250, 150), "lantern").Add<RestrictDraging>();
        box.SetMin(-95, -45);
        box.SetMax(95, 45);

        var across = Knob(card.Well("Across").At(6, 170, 250, 60), "coin").Add<RestrictXDraging>();
        across.SetMin(-95);
        across.SetMax(95);

        var along = Knob(card.Well("Along").At(274, 4, 60, 226), "gourd").Add<RestrictYDraging>();
        along.SetMin(-83);
        along.SetMax(83);

        var free = card.Child("Free").At(350, 4, 150, 226);
        free.Note("This one goes anywhere.");
        Knob(free, "dice").Add<ImageMove>().container = free;

        static Image Knob(Component track, string icon) => track.Icon("Knob", icon).On(Anchor.MiddleCenter).Solid();
    }

    private static void Drawer(RectTransform card, DraggingDemo demo)
    {
        var frame = card.Well("Frame").Solid();
        var window = frame.Child("Window").Fill(6).Add<ClipMask>();
        var panel = window.Child("Panel").Sized(800, 228).On(Anchor.MiddleCenter);
        panel.Label("Hint", "Pull to the left", TextStyle.Muted).At(24, 96, 160, 30);
        var shelf = panel.Skin("Shelf", "row").At(500, 14, 286, 200).InGrid(72, 72, spacing: 16, padding: 19);
        foreach (string icon in (string[])["peach", "ingot", "rune", "potion", "book", "key"])
            shelf.Slot(icon, quality: 3, icon);

        var companion = window.Child("Companion").Sized(0, 0).On(Anchor.MiddleCenter);
        companion.Actor("Hero", Figure.Archer, 0.85f).Around(90, 96);
        demo.Drawer = frame.Add<PanelDragControl>();
        demo.DrawerParts = [window.Owner, panel.Owner, companion.Owner];
    }

    private static void Pages(RectTransform card, DraggingDemo demo)
    {
        const float Width = 496;
        var view = card.ScrollView("View", 506, 240).At(0, 0);
        view.Horizontal = true;
        view.Vertical = false;
        view.Inertia = false;
        view.WheelStep = 0;
        view.HorizontalBar = view.VerticalBar!.At(153, 234, 190, 4).With(bar => bar.Direction = TrackDirection.LeftToRight);
        view.VerticalBar = null;

        var strip = view.Content!.At(0, 0, 3 * Width, 240);
        foreach (var (number, figure) in new[] { Figure.Lancer, Figure.Healer, Figure.Guard }.Index())
        {
            strip.Glow("Light", Palette.Quality(number + 3).WithAlpha(0.4f)).Sized(320, 240).Around((number + 0.5f) * Width, 120);
            strip.Actor("Hero", figure, 0.75f).Around((number + 0.5f) * Width, 214);
        }

        demo.Pages = view.Add<RecruitMove>();
        demo.Pages.go = strip.Owner;
        demo.Pages.sb = view.HorizontalBar;
        demo.Pages.left = Arrow(30, -90);
        demo.Pages.right = Arrow(466, 90);

        SceneObject Arrow(float x, float degrees) => card.Picture("Arrow", Sprites.Widget("chevron")).Tinted(Palette.Lamp).Around(x, 120)
            .Scaled(1.6f).With(arrow => arrow.Transform.LocalEulerAngles = new Vector3(0, 0, degrees)).Owner;
    }
}
