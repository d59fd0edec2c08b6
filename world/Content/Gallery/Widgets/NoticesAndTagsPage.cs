/*
 * Builds a gallery page with a card of queued notices, a tag that hangs from an anchor, and a
 * panel that pops in. Page puts a NoticesDemo on the page, and Queues, Tag and the panel code then
 * fill its fields with the objects they create. The buttons come last because they bind to
 * demo.Notices, which is unset until Queues has run. Notices and news go straight to that
 * controller, while rewards, the tag and the panel go through the demo.
 */
namespace Velquin.Content.Gallery;

/// <summary>Things that come, tell something, and go.</summary>
internal static class NoticesAndTagsPage
{
    [Page(Chapter.Client, "Notices and tags", "Hints, a marquee and rewards wait their turn. A tag is let down, and a panel pops in.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<NoticesDemo>();
        Queues(page.Card("Three queues", 0, 0, columns: 3), demo);
        Tag(page.Card("A hanging tag", 0, 1).Add<ClipMask>(), demo);

        var card = page.Card("Until the next press", 1, 1, columns: 2);
        card.Note("A press anywhere closes it.");
        // The panel is built hidden, and its children are placed inside it at once, so popping it
        // in needs no further layout.
        demo.Panel = card.Panel("Panel", frets: false).Sized(380, 140).Around(253, 100).Shown(false).Add<TapShowItem>();
        demo.Panel.Slot("Slot", quality: 5, "peach").At(28, 34);
        demo.Panel.Label("Name", "Long-life Peach", TextStyle.Name).At(118, 36, 240, 30);
        demo.Panel.Label("Text", "Ripe once in three thousand years.", TextStyle.Muted with { Size = 14 }).At(118, 72, 240, 24);

        var knobs = page.Knobs();
        knobs.Push("A hint").Calls(demo.Notices, nameof(demo.Notices.Hint), "The ferry leaves at moonrise");
        knobs.Push("A line of news").Calls(demo.Notices, nameof(demo.Notices.Horserace), "Lan has lit the last lamp of Amber Ferry!");
        knobs.Push("Rewards", ButtonKind.Lit).Calls(demo, nameof(demo.Reward));
        knobs.Push("Let the tag down").Calls(demo, nameof(demo.LetDown));
        knobs.Push("Pop in").Calls(demo, nameof(demo.Pop));
    }

    private static void Queues(RectTransform card, NoticesDemo demo)
    {
        demo.Notices = card.Add<NoticeController>();
        var banner = card.Plate("Banner").At(8, 0, 760, 38).Shown(false);
        banner.Child("Image").Fill(16, 2).Add<ClipMask>().Label("Text", "", TextStyle.Strong).Sized(0, 30);
        demo.Notices.horserace = banner.Owner;

        // Unlike the banner, which is hidden, the hint stays shown at scale zero, so it takes up
        // no visible space until something scales it up.
        var hint = card.Plate("Hint", brass: false).Sized(340, 48).Around(388, 86).Scaled(0);
        hint.Label("Text", "", TextStyle.Strong with { Size = 18 }).Centered();
        demo.Notices.hint = hint.Owner;

        card.Icon("Chest", "chest", 84).Around(130, 184);
        demo.Notices.obj = card.Icon("Bag", "bag", 84).Around(646, 184).Owner;
        // The prize starts hidden at the chest's x of 130 and 24 units off its centre (160 against
        // 184), while the bag stands at x 646.
        demo.Prize = card.Icon("Prize", "ingot", 52).Around(130, 160).Shown(false).Owner;
    }

    private static void Tag(Component card, NoticesDemo demo)
    {
        demo.Tag = card.EmptyChild("Anchor").On(Anchor.UpperCenter).Add<HangTagAnchor>();
        demo.Tag.ShowOffsetY = 100;
        // The path must match the one in the Template attribute on Lantern, or the lookup will not
        // find it. ShowOffsetY equals the 100 units of height that Lantern gives its item.
        demo.Tag.Template = Catalog.Get<SceneObject>("Gallery/Tags/Lantern");
    }

    [Template("Gallery/Tags/Lantern")]
    private static void Lantern(RectTransform item)
    {
        // The item has no width, so its children are placed about the hinge line: a rope 3 wide
        // starts at -1.5 and is thereby centred. The lantern is anchored to the lower edge and so
        // keeps to the rope's end.
        item.Sized(0, 100).Hinged(Anchor.UpperCenter).AnchoredPosition = Vector2.Zero;
        item.Stripe("Rope", Palette.Cinnabar).At(-1.5f, 0, 3, 100).Heighten();
        item.Icon("Tag", "lantern", 96).On(Anchor.LowerCenter, 0, 42).Pressable();
    }
}
