using Engine.Graphics;

namespace Velquin.Content;

/// <summary>
/// The backgrounds, with their gentle movement. Each fills its parent; its "Scene" stays in the middle at the size of the screen's
/// layout, and the paintings reach beyond that far enough for screens from 4:3 to 32:9.
/// </summary>
public static class Sceneries
{
    private static readonly Region[] Regions =
    [
        new("Scenery/Lobby/lobby-", "cloud", Color.White), new("Scenery/Maple/", "cloud-warm", Color.FromRgb(0xE0A0B4)),
        new("Scenery/Marsh/", "cloud-warm", Color.FromRgb(0x9490FF)), new("Scenery/Snow/", "cloud", Color.White),
    ];

    /// <summary>The night crossing behind the login page; without the company it is a calm ground for logo and update.</summary>
    public static RectTransform LoginScenery(this Component parent, bool company = true)
    {
        var scenery = parent.Child("Scenery");
        var scene = scenery.Scene();
        scene.Painting("Sky", "Scenery/Login/login-sky");

        // On a screen that is taller than the painting, its upper edge is lost in the night.
        scene.Shade("Zenith", Palette.Ink).At(-234, -128, 1802, 128);
        scene.Cloud(236, 250, 1.15f);
        scene.Cloud(1104, 226, 1.2f, mirrored: true);
        scene.Cloud(420, 378, 0.7f, "cloud-warm");
        scene.Cloud(930, 392, 0.75f, "cloud-warm", mirrored: true);
        scene.Painting("Land", "Scenery/Login/login-land");
        if (company)
            scene.Boat();
        scene.FloatingLamps(
            (236, 650, 0.8f), (140, 592, 0.6f), (1130, 600, 0.66f), (1236, 640, 0.8f), (1040, 694, 0.9f), (322, 704, 0.95f));
        scenery.Branch("LeftBranch", Anchor.MiddleLeft, phase: 0);
        scenery.Branch("RightBranch", Anchor.MiddleRight, phase: 0.45f).Scaled(1, mirrored: true);
        return scenery;
    }

    /// <summary>The road at Amber ferry. Fighters belong into "Scene/Stage", whose places are those of the screen.</summary>
    public static RectTransform LobbyScenery(this Component parent)
    {
        var scenery = parent.Child("Scenery");
        var scene = scenery.Scene();
        scene.Landscape(Regions[0]);
        scene.Child("Stage");
        return scenery;
    }

    /// <summary>The road in whichever region a script asks for. Only that region's paintings are loaded.</summary>
    public static RegionPart RegionScenery(this Component parent)
    {
        var scenery = parent.Child("Scenery");
        var scene = scenery.Scene();
        var region = scenery.DrivenBy(new RegionPart { landscape = scene.Child("Landscape") });
        scene.Child("Stage");
        return region;
    }

    /// <summary>The drum on which a hero is shown, 440 by 612 in a brass frame. The figure belongs into "Feet", at scale 1.42.</summary>
    public static Image HeroStage(this Component parent, string name)
    {
        var stage = parent.Picture(name, Catalog.Get<Sprite>("Scenery/Stage/stage"));
        stage.Glow("Moonlight", Palette.Glow).Sized(400, 400).Around(220, 232).Breathing(0, 0.2f, 4.8f, 0.75f);
        stage.Skin("Frame", "frame");
        stage.EmptyChild("Feet").Around(232, 554);
        return stage;
    }

    [Assets]
    private static void AddRegions()
    {
        foreach (var (index, region) in Regions.Index())
            Catalog.AddTemplate(RegionPart.PathOf((uint)index + 1), root => root.Landscape(region));
    }

    private static void Landscape(this RectTransform scene, Region region)
    {
        scene.Painting("Sky", $"{region.Paintings}sky");
        scene.Glow("Moonlight", Palette.Lamp).Sized(520, 520).Around(667, 235).Breathing(0, 0.16f, 6.4f, 0.75f);
        scene.Cloud(330, 205, 0.95f, region.Cloud).Tinted(region.CloudTint);
        scene.Cloud(1010, 180, 1.05f, region.Cloud, mirrored: true).Tinted(region.CloudTint);
        scene.Cloud(560, 110, 0.5f, region.Cloud).Tinted(region.CloudTint.WithAlpha(0.8f));
        scene.Cloud(820, 330, 0.6f, "cloud-warm", mirrored: true).Tinted(region.CloudTint);
        scene.Painting("Land", $"{region.Paintings}land");
        scene.Fireflies((742, 430), (812, 492), (905, 398), (968, 520), (1046, 452), (1130, 548), (1204, 476), (96, 528), (668, 540));
    }

    private static RectTransform Scene(this RectTransform scenery) => scenery.Child("Scene").Sized(Catalog.Screen.X, Catalog.Screen.Y);

    /// <summary>Its mirror images on both sides carry it on for the widest screens; they reach a little under it, against seams.</summary>
    private static void Painting(this RectTransform scene, string name, string path)
    {
        const float Overhang = 233;
        var painting = Catalog.Get<Sprite>(path);
        scene.Prop($"{name}Left", painting, -2 * Overhang, 0, mirrored: true);
        scene.Prop($"{name}Right", painting, 2 * (Catalog.Screen.X + Overhang), 0, mirrored: true);
        scene.Prop(name, painting, 0, 0);
    }

    /// <summary>A sprite placed by the origin of its drawing, about which it also turns.</summary>
    internal static Image Prop(this Component parent, string name, Sprite sprite, float x, float y, float scale = 1, bool mirrored = false)
    {
        var prop = parent.Picture(name, sprite).Around(x, y).Scaled(scale, mirrored);
        prop.Area().Pivot = sprite.Pivot;
        return prop;
    }

    // Every other cloud sets out to the left; none is faster than 6 units a second.
    private static Image Cloud(this RectTransform scene, float x, float y, float scale, string id = "cloud", bool mirrored = false) =>
        scene.Prop("Cloud", Sprites.Prop(id), x, y, scale, mirrored).Drifting(40 * scale, 52 + scene.ChildCount, mirrored ? 0.5f : 0);

    private static void Boat(this RectTransform scene)
    {
        var boat = scene.Child("Boat").Bobbing(2.5f, 4.6f).Child("Rocking");
        boat.Pivot = new Vector2(0.5f, 0.15f);
        boat.Swaying(0.45f, 6.2f);
        boat.Skin("Shadow", "disc").Sized(720, 30).Around(676, 650).Tinted(Palette.Ink.WithAlpha(0.5f));
        boat.Prop("Mast", Sprites.Prop("mast"), 980, 600);
        boat.Lantern(1030, 464, 13, 1.05f, phase: 0.5f);
        foreach (var (figure, x, y, scale) in (ReadOnlySpan<(Figure, float, float, float)>)
            [
                (Figure.Archer, 452, 612, 0.62f), (Figure.Lancer, 556, 616, 0.66f), (Figure.Guard, 656, 617, 0.66f),
                (Figure.Healer, 768, 616, 0.66f), (Figure.Dancer, 900, 610, 0.66f), (Figure.Ferry, 370, 598, 0.66f),
            ])
            boat.Actor($"{figure}", figure, scale).Around(x, y).Find<Image>("Shadow").Shown(false);
        boat.Prop("Hull", Sprites.Prop("boat"), 676, 640);
    }

    private static void FloatingLamps(this RectTransform scene, params (float X, float Y, float Scale)[] lamps)
    {
        foreach (var (number, (x, y, scale)) in lamps.Index())
            scene.Prop("FloatingLamp", Sprites.Prop("floating-lamp"), x, y, scale).Bobbing(3 * scale, 3.4f + number / 4f, number * 0.37f);
    }

    private static void Fireflies(this RectTransform scene, params (float X, float Y)[] places)
    {
        foreach (var (number, (x, y)) in places.Index())
        {
            var firefly = scene.EmptyChild("Firefly").Around(x, y).Drifting(34, 13 + number, number * 0.29f)
                .Child("Flight").Bobbing(16, 5 + number % 4, number * 0.41f);
            firefly.Glow("Light", Palette.Lamp).Sized(34, 34).Breathing(0.1f, 0.8f, 2.8f + number % 3, number * 0.37f);
            firefly.Picture("Body", Sprites.Widget("diamond")).Sized(6, 6).Tinted(Palette.Glow);
        }
    }

    /// <summary>Reaches in at the painting's upper edge: in a taller window, the night above that is as dark as the bark.</summary>
    private static RectTransform Branch(this RectTransform scenery, string name, Anchor side, float phase)
    {
        var branch = scenery.EmptyChild(name).On(side, 0, -Catalog.Screen.Y / 2);
        branch.Lantern(128, 72, 101, 1.15f, phase);
        branch.Lantern(268, 152, 12, 0.85f, phase + 0.3f);
        branch.Prop("Wood", Sprites.Prop("branch"), -20, 34, 1.05f).Transform.MoveFirst();
        return branch;
    }

    /// <summary>A lantern that swings on a cord from a hook at x and y.</summary>
    private static void Lantern(this RectTransform parent, float x, float y, float cord, float scale, float phase)
    {
        var hook = parent.EmptyChild("Lantern").Around(x, y).Swaying(3, 3.2f, phase);
        hook.Stripe("Cord", Palette.Ink).At(-1, 0, 2, cord + 2);
        hook.Prop("Light", Sprites.Prop("lantern"), 0, cord, scale);
    }

    /// <param name="Paintings">What the paths of its "sky" and its "land" begin with.</param>
    private sealed record Region(string Paintings, string Cloud, Color CloudTint);
}
