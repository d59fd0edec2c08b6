/*
 * Draws what stands on a cell in a given state, mostly from sprites placed by Piece. A look is a
 * method that takes the cell; where it needs options, a method returns one that has captured them.
 * Things are set Foot below the middle of the cell, except for what lies flat or floats. AddBolt
 * and AddFlight differ in that they work on a finished tile and give it a hidden object for later.
 */
using Engine.Animation;
using Engine.Graphics;

namespace Velquin.Content.Dungeon;

/// <summary>How the things of a floor look in each state. A look fills an object whose origin is the middle of the cell.</summary>
internal static class ThingLooks
{
    /// <summary>How far below the middle of its cell a thing stands.</summary>
    private const float Foot = 12;
    /// <summary>
    /// BoltHeight is measured from the middle of the cell, not from the foot.
    /// </summary>
    private const float WalkerScale = 0.5f, FoeScale = 0.4f, BoltHeight = 65;

    /// <summary>A sprite below "Dungeon", with its origin at that point.</summary>
    public static OImage Piece(this Component parent, string path, float x = 0, float y = 0)
    {
        // The sprite's own pivot becomes that of the image, so x and y place the sprite's origin
        // and not its centre. Positive y goes down here, hence the sign change.
        var sprite = Catalog.Get<Sprite>($"Dungeon/{path}");
        var image = parent.Picture(sprite.Name, sprite);
        image.Area().Pivot = sprite.Pivot;
        image.Area().AnchoredPosition = new Vector2(x, -y);
        return image;
    }

    /// <summary>An object without a size at its parent's middle.</summary>
    public static RectTransform Point(this Component parent, string name) => parent.Child(name).Sized(0, 0);

    /// <summary>
    /// The drop to the foot shrinks with the figure: at scale 0.8 it is 9.6 instead of 12.
    /// </summary>
    public static RectTransform Walker(this Component parent, float scale = 1) =>
        parent.Actor("Walker", Figure.Ferry, WalkerScale * scale).With(feet => feet.AnchoredPosition = new Vector2(0, -Foot * scale));

    /// <summary>
    /// Serves where a look is required but nothing is to be seen.
    /// </summary>
    public static void Nothing(RectTransform cell)
    {
    }

    public static Action<RectTransform> Still(params string[] sprites) => cell =>
    {
        // The part of the name before the first hyphen decides: "plate" and "bridge" lie at the
        // middle of the cell, while "chest-shut" gives "chest" and stands 12 lower.
        foreach (string sprite in sprites)
            cell.Piece($"Things/{sprite}", y: sprite.Split('-')[0] is "plate" or "bridge" ? 0 : Foot);
    };

    public static Action<RectTransform> Facing(string sprite, bool left) => cell => cell.Piece($"Things/{sprite}", y: Foot).Scaled(1, left);

    public static Action<RectTransform> Breathing(string sprite) => cell => cell.Piece($"Things/{sprite}", y: Foot).Swaying(1.5f, 2.4f);

    /// <summary>
    /// The parent bobs and the piece sways, so the two movements add up.
    /// </summary>
    public static Action<RectTransform> Afloat(string sprite) =>
        cell => cell.Point("Swell").Bobbing(2, 2.4f).Piece($"Things/{sprite}", y: 10).Swaying(1.5f, 2.4f, phase: 0.25f);

    public static Action<RectTransform> Foe(Figure figure, uint level) => cell =>
    {
        cell.Actor("Figure", figure, FoeScale, facesLeft: true).AnchoredPosition = new Vector2(0, -Foot);
        // At 27 below the middle, the tag sits 15 below the monster's feet.
        cell.Tag("Level", $"Lv.{level}", Palette.Wine, 52).On(Anchor.MiddleCenter, 0, 27);
    };

    public static void LitLamp(RectTransform cell)
    {
        cell.Piece("Things/lamp-lit", y: Foot);
        // The lantern hangs 79 above the foot, which is 67 above the middle of the cell. It is a
        // separate piece so that it can sway while the post stands still.
        cell.Piece("Things/lantern", 15, Foot - 79).Swaying(3, 3.2f);
    }

    public static void LitPortal(RectTransform cell)
    {
        cell.Piece("Things/portal-lit", y: Foot);
        // The swirl's centre is 41 above the foot, so 29 above the middle.
        cell.Piece("Things/swirl", 0, Foot - 41).Spinning(6);
    }

    public static void AddBolt(DungeonTile crossbow, bool left)
    {
        // The bolt waits hidden, with a canvas of its own, 65 above the middle of the tile.
        var bolt = crossbow.Point("Bullet").Shown(false);
        bolt.Add<Canvas>();
        bolt.Piece("Things/bolt", y: -BoltHeight).Scaled(1, left);
    }

    /// <summary>The map moves the object of a tile's root animator, so that lies beside the tile.</summary>
    public static void AddFlight(DungeonTile crane, bool left)
    {
        // The tile must already have a parent. The carrier lies outside the tile, so it is given
        // the pixel scale itself.
        var carrier = crane.Transform.Parent!.Point("Flight").Scaled(FloorTemplate.UnitsOfPixel);
        carrier.Add<Canvas>();
        carrier.Add<AutoSetSortingOrderOffsetHolder>().OffsetY = -100;
        crane.StateChangeControll = carrier.Add<Animator>();
        crane.StateChangeControll.Plan = Catalog.GetOrAdd("Dungeon/Things/flight", () => new AnimatorPlan
        {
            Parameters = [new() { Name = CraneFlight.Flying, Kind = AnimatorPlan.ParameterKind.Int }],
        });

        // Bird, light and rider share this object, so they are mirrored, bob and appear together.
        var aloft = carrier.Point("Aloft").Scaled(1, left).On(Anchor.MiddleCenter, 0, -30).Bobbing(8, 0.7f).Shown(false);
        aloft.Glow("Light", Palette.Lamp.WithAlpha(0.4f)).Sized(160, 160);
        aloft.Piece("Things/crane-fly", y: 24);
        aloft.Walker(0.8f);
        var flight = carrier.Add<CraneFlight>();
        flight.animator = crane.StateChangeControll;
        // Needs the first subtile with its look already built, since the perched bird is that
        // look's first child.
        flight.perched = crane.SubTiles[0]!.Transform.Child(0).Owner;
        flight.aloft = aloft.Owner;
    }
}
