/*
 * Builds two maps that are larger than the frames that clip them, one with places that load and
 * one with figures. Page calls Map for each and gives the map it returns the scripts that work on
 * it, along with its parent, the frame. AddPlaces registers a template for each place under a path
 * made from its number. The same number, FirstItem plus the index in Places, names the place on
 * the road and stands in the container's list, so the three must stay in step.
 */
using Engine.Input;

namespace Velquin.Content.Gallery;

/// <summary>Maps that are larger than their frames.</summary>
internal static class LevelMapsPage
{
    /// <summary>Far from the numbers of the game's chapters.</summary>
    private const int FirstItem = 901;

    /// <summary>
    /// The position gives the number: market is 901 and trophy 906.
    /// </summary>
    private static readonly string[] Places = ["market", "tower", "dungeon", "banner", "chest", "trophy"];

    [Page(Chapter.Client, "Level maps", "Drag, or zoom with Control and the wheel. Places load as they come into view, and answer a tap.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<LevelMapsDemo>();
        var road = Map(page.Card("Loads what comes into view", 0, 0, columns: 4), 2600, 300);
        demo.Road = road.Add<DragMe>();
        demo.Road.calcParentWidth = (RectTransform)road.Transform.Parent!;
        demo.Road.m_simpleScale = road.Add<PinchScale>();
        demo.Road.m_simpleScale.Minimum = new Vector3(0.8f);
        demo.Road.m_simpleScale.Maximum = new Vector3(1.8f);
        road.Stripe("Road", Palette.Brass).At(160, 178, 2280, 4);
        // The six middles run from 200 to 200 + 5 * 440 = 2400, within the stripe, which goes from
        // 160 to 2440.
        demo.Road.itemList = [.. Places.Select((_, index) =>
            road.Child($"{FirstItem + index}").Sized(120, 120).Around(200 + 440 * index, 150).Add<UIMapItemFadeInLoad>())];
        road.Add<UILevelMapContainer>().itemList = [.. Places.Select((_, index) => (uint)(FirstItem + index))];

        var field = Map(page.Card("Stays in its frame", 0, 1, columns: 4), 1500, 520);
        field.Add<UISealCopyLimit>().calcParentWidth = (RectTransform)field.Transform.Parent!;
        Figure[] figures = [Figure.Tiger, Figure.Lancer, Figure.Moth, Figure.Healer, Figure.Wisp, Figure.Guard];
        foreach (var (index, figure) in figures.Index())
            field.Actor("Figure", figure, 0.7f, facesLeft: index > 2).Around(170 + 232 * index, 300 + 60 * (index % 2));
    }

    private static Image Map(RectTransform card, float width, float height)
    {
        var map = card.Child("Frame").Add<ClipMask>().Block("Map", Palette.Night).Sized(width, height).On(Anchor.MiddleCenter).Solid();
        map.Lattice(0.12f);
        // Lies on the map and not on the frame, so it moves with the map.
        map.Skin("Edge", "frame");
        return map;
    }

    [Assets]
    private static void AddPlaces()
    {
        foreach (var (index, icon) in Places.Index())
        {
            Catalog.AddTemplate(string.Format(UIMapItemFadeInLoad.PicturePath, FirstItem + index), root =>
            {
                var target = root.Sized(120, 120).Child(icon).Add<Collider>();
                target.Shape = ColliderShape.Box2D;
                target.Size = new Vector3(120, 120, 0);
                // A negative inset lets the light reach 50 past each side, 220 across for a place
                // of 120.
                root.Glow("Light", Palette.Lamp.WithAlpha(0.4f)).Fill(-50);
                root.Icon("Icon", icon, 104);
            });
        }
    }
}
