/*
 * Lays out six cards, each with an image that gets its outline from a component, a mesh or a
 * shader, and then binds the page's knobs to those same images. The images are made first because
 * the knobs need them as targets. Star computes the one mesh that is built here: its points,
 * texture coordinates and triangles share one numbering, so a change to one of them must be
 * carried into the others.
 */
namespace Velquin.Content.Gallery;

/// <summary>Images that are slanted, wrapped around, dented, cut from triangles, sliced by a shader, or have a hole.</summary>
internal static class ShapesPage
{
    [Page(Chapter.Client, "Shapes", "Images whose mesh or shader gives them another shape than their rectangle's.")]
    private static void Page(RectTransform page)
    {
        var slanted = page.Card("Slanted, dashed", 0, 0);
        var tilt = slanted.Skin("Plate", "portrait-back-4").Sized(110, 90).Around(104, 70).Add<UITiltImage>();
        var ruler = slanted.Child("Ruler").Sized(200, 6).Around(PageKit.RoomMiddle, 170);
        var dashes = ruler.Picture("Dashes", PageKit.Shape("dash")).Fill().Tinted(Palette.Gold);
        dashes.Type = ImageType.Tiled;
        dashes.Add<DashLineFixedWidth>();

        var polar = page.Card("Wrapped around", 1, 0).Picture("Waves", Patterns.Waves).Sized(200, 200).Add<UIPolarImage>();
        polar._TileAmount = 4;
        polar._FillColor = Palette.Night;

        var crushed = page.Card("Dented", 2, 0).Picture<UICrushImage>("Head", Sprites.Head(Figure.Guard)).Sized(190, 190);
        // The disc sits 44 off the centre of a spinning arm, so it circles over the head. Its
        // clear colour hides it, and only the dent shows where it is.
        var force = crushed.EmptyChild("Arm").Spinning(5).Skin("Force", "disc").Sized(56, 56).Around(44, 0).Tinted(Color.Clear);
        var crush = crushed.Add<UICrushImageAssistant>();
        crush._forceAssistImages = [force];

        Star(page.Card("Triangles", 0, 1).Picture<UICustomTriangleImage>("Star", Patterns.Waves));

        var layer = page.Card("Sliced by a shader", 1, 1).Skin("Plate", "plate-lit").Sized(200, 120);
        layer.Type = ImageType.Simple;
        layer.Material = Patterns.NewMaterial("Layer", UiShaders.Layer);
        layer.Add<LayerEffect>().Add<LayerEffectMeshModifier>();

        var room = page.Card("A hole", 2, 1);
        var chest = room.Icon("Chest", "chest", 110);
        var hole = room.Block("Dusk", Palette.Ink.WithAlpha(0.85f)).Add<UIFakeMaskImage>();
        hole.Graphic!.Material = Patterns.NewMaterial("Hollow", UiShaders.Hollow);
        hole.target = chest.Transform;

        var knobs = page.Knobs();
        knobs.Dial("Slant", -0.5f, 0.5f, 0.3f).Drives(effect => effect._TiltAngle, tilt);
        knobs.Flag("Both ways").Drives(effect => effect._Symmetry, tilt);
        knobs.Dial("Widths", 60, 230, 200).Drives(area => area.SizeDelta.X, ruler, layer.Area());
        // The ratio alone is not enough here: Then names the method that brings the material up to
        // date after the value has changed.
        knobs.Dial("Share of the circle", 0, 1, 0.8f).Drives(effect => effect._PolarFillRatio, polar)
            .Then(nameof(polar.RefreshMaterialAndVars));
        knobs.Dial("Dent", 0, 100, 50).Drives(effect => effect._Magnification, crush);
        knobs.Dial("Hole", 0, 1, 0.7f).Drives(effect => effect.beily, hole);
    }

    private static void Star(UICustomTriangleImage image)
    {
        const int Corners = 10;
        const float Radius = 110;
        // Point 0 is the centre and points 1 to 10 are the rim in order of angle. The triangles
        // below count on this order.
        List<Vector2> points = [Vector2.Zero, .. Enumerable.Range(0, Corners).Select(CornerAt)];
        image.SetVerts(points);
        // Dividing by the diameter and adding a half maps -110..110 to 0..1: the tip at (0, 110)
        // gets (0.5, 1) and the centre (0.5, 0.5).
        image.SetUvs(points.ConvertAll(point => point / (2 * Radius) + new Vector2(0.5f)));
        // A fan around the centre. The remainder closes it: corner 9 gives (0, 9, 10), and corner
        // 10 gives (0, 10, 1).
        image.SetTriangles([.. Enumerable.Range(1, Corners).SelectMany(corner => (int[])[0, corner, corner % Corners + 1])]);

        static Vector2 CornerAt(int corner)
        {
            // Even corners reach 110 and odd ones 55, which makes five tips. Corners has to stay
            // even, or the last corner and the first would be two tips side by side.
            float reach = corner % 2 == 0 ? Radius : Radius / 2;
            return Vector2.Transform(Vector2.UnitY * reach, Matrix3x2.CreateRotation(corner * MathF.Tau / Corners));
        }
    }
}
