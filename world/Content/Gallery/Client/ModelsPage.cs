/*
 * Fills five cards with skeletons, a draggable panel and pooled drops, one builder method for each
 * card. Page creates a single ModelsDemo first and passes it to all the builders, which store in
 * it the parts that it needs. The knobs then call the demo's methods by name, so the page itself
 * only arranges and wires. Feet is the shared way to stand a figure on the ground line of a card.
 */
using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>The small helpers that scripts have for skeletons and effects, and a model that takes the pointer.</summary>
internal static class ModelsPage
{
    /// <summary>
    /// Places for feet within a card one column wide; Middle is halfway between the other two, (58
    /// + 176) / 2 = 117.
    /// </summary>
    private const float Left = 58, Middle = 117, Right = 176, Ground = 172;
    private const float FigureScale = 0.52f;

    [Page(Chapter.Client, "Models", "Skeletons without a battle around them: played once, loaded by name, now and then, and dragged.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<ModelsDemo>();
        OnePass(page.Card("One pass", 0, 0), demo);
        ByName(page.Card("Loaded by name", 1, 0), demo);
        Replays(page.Card("Now and then", 2, 0), demo);
        Drawer(page.Card("Click or drag the model", 0, 1, columns: 2), demo);
        Pools(page.Card("Pools and drops", 2, 1), demo);

        var knobs = page.Knobs();
        knobs.Push("One pass").Calls(demo, nameof(demo.PlayOnePass));
        knobs.Push("Next figure").Calls(demo, nameof(demo.LoadNextFigure));
        knobs.Push("Cast and go").Calls(demo, nameof(demo.CastAndGo));
        knobs.Push("Drop").Calls(demo, nameof(demo.Drop));
        knobs.Push("Take all back").Calls(demo, nameof(demo.TakeAllBack));
    }

    /// <summary>
    /// Dividing by Magnification cancels the factor by which the builder enlarges figures, so they
    /// end at 0.52. The element has no size; its position is where the feet stand.
    /// </summary>
    private static RectTransform Feet(this Component card, string name, float x) =>
        card.EmptyChild(name).Scaled(FigureScale / FigureBuilder.Magnification).Around(x, Ground);

    private static void OnePass(RectTransform card, ModelsDemo demo)
    {
        demo.OnePass = card.Feet("Stage", Middle).Add<BattleRecordPlayerWarriorSpineAnimationManager>();
        card.Note("It breathes once and is gone.");
    }

    private static void ByName(RectTransform card, ModelsDemo demo)
    {
        // The names are the enum values written as numbers, not the names of the figures.
        demo.Figures = Array.ConvertAll(FigureBuilder.OfCommonSize, figure => $"{(int)figure}");
        demo.Named = card.Feet("Named", Left).Skeleton("Skeleton", Figure.Guard);
        demo.Role = card.Feet("Role", Right).Add<BattleRecordPlayerRole>();
        card.Note("Any figure, and the fixed one.");

        SkeletonData wisp = FigureBuilder.SkeletonOf(Figure.Wisp);
        // Registers a second data object under the path that the role class holds. Picture, bones
        // and the rest are taken over from the wisp and not rebuilt, so a change made inside one
        // of them could show in both.
        Catalog.Add(BattleRecordPlayerRole.SkeletonPath, new SkeletonData
        {
            Picture = wisp.Picture,
            Bones = wisp.Bones,
            Slots = wisp.Slots,
            Skins = wisp.Skins,
            Animations = wisp.Animations,
        });
    }

    private static void Replays(RectTransform card, ModelsDemo demo)
    {
        var restless = card.Feet("Restless", Left).Add<SpinePlayRandomTime>();
        // The helper does not find its skeleton by itself here: the child is created and then
        // assigned, along with the animation's name and the range of times.
        restless.spineGraphic = restless.Skeleton("Skeleton", Figure.Ferry);
        restless.spineAnimationName = RoleActionAniNames.ATTACK;
        restless.minTime = 0.5f;
        restless.maxTime = 2;
        // Keeps the whole scene object of the healer, not just the skeleton component.
        demo.Caster = card.Feet("Caster", Right).Skeleton("Skeleton", Figure.Healer).Owner;
        demo.CastReport = card.Note("He strikes when he likes.");
    }

    /// <summary>The frame takes no pointer, so only the model can move the panel.</summary>
    private static void Drawer(RectTransform card, ModelsDemo demo)
    {
        // The mask cuts off what reaches beyond the window; the panel inside is 800 wide, so that
        // there is something to drag into view.
        var window = card.Inset("Frame").Child("Window").Fill(6).Add<ClipMask>();
        var panel = window.Child("Panel").Sized(800, 228).On(Anchor.MiddleCenter);
        // Three cells of 72, two gaps of 16 and two paddings of 19 make exactly 286, so a row
        // holds three icons and the fourth needs a second row. Two rows take 198 of the 200 in
        // height.
        var shelf = panel.Skin("Shelf", "row").At(500, 14, 286, 200).InGrid(72, 72, spacing: 16, padding: 19);
        foreach (string icon in (string[])["sabre", "helm", "armour", "boots"])
            shelf.Slot(icon, quality: 4, icon);

        var companion = window.EmptyChild("Companion").On(Anchor.MiddleCenter);
        demo.Model = companion.EmptyChild("Model").Scaled(0.75f / FigureBuilder.Magnification).Around(110, 96).Add<RoleWarrior>();
        demo.ModelId = (uint)Figure.Lancer;
        demo.Drawer = card.Child("Drawer").Add<PanelDragControl>();
        // Created last but moved to the front of the card's children, so the frame and the model
        // come after it in sibling order.
        demo.Drawer.Transform.MoveFirst();
        // From the outside in: the clipping window, the wide panel, then the holder of the model.
        // Keep this order, as the parts are told apart only by position.
        demo.DrawerParts = [window.Owner, panel.Owner, companion.Owner];
    }

    private static void Pools(RectTransform card, ModelsDemo demo)
    {
        // The 40 left free at one edge is room for the note.
        demo.Shelf = card.Child("Shelf").Fill(0, 0, 0, 40).InGrid(64, 64, spacing: 4, padding: 0);
        card.Note("Two from pools, and a plain copy.");

        // The templates lie under a hidden parent, so they stay unseen while copies placed
        // elsewhere can show.
        var templates = card.EmptyChild("Templates").Shown(false);
        var pools = card.Add<BattleRecordEffectsManager>();
        // Two templates go to the effects manager for its pools; the third goes straight to the
        // demo, which makes the plain copy.
        pools._textTemplate = DropOf("Harm", "sabre", "swords", "fire");
        pools._textTemplateCure = DropOf("Healing", "peach", "potion", "gourd");
        demo.Unpooled = DropOf("Prize", "chest", "bag", "ingot");

        SceneObject DropOf(string name, params string[] looks)
        {
            var drop = templates.Child(name).Add<BattleRecordDropItem>();
            // The order of boxObj follows the names given. Each look starts hidden, so a fresh
            // copy shows none until one is switched on.
            drop.boxObj = [.. looks.Select(icon => drop.Icon(icon, icon, 60).On(Anchor.MiddleCenter).Shown(false).Owner)];
            return drop.Owner;
        }
    }
}
