using Engine.Graphics;
using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content;

/// <summary>Images, icons, figures and plain shapes. None of them takes the pointer unless it is made <see cref="Solid{T}"/>.</summary>
[Helper]
public static class Pictures
{
    /// <summary>A sprite at the size it was drawn in, in the parent's middle; sliced when it has borders.</summary>
    public static OImage Picture(this Component parent, string name, Sprite sprite) => parent.Picture<OImage>(name, sprite);

    /// <summary>The same as another kind of image, such as <see cref="UIMirrorImage"/>.</summary>
    public static T Picture<T>(this Component parent, string name, Sprite sprite) where T : OImage
    {
        var image = parent.Child(name).Add<T>();
        image.Sprite = sprite;
        image.TakesPointer = false;
        image.Type = sprite.Border == Vector4.Zero ? ImageType.Simple : ImageType.Sliced;
        var size = sprite.Rect.Size / image.PixelsPerUnit;
        return image.Sized(size.X, size.Y);
    }

    /// <summary>A sprite of the widget sheet that fills its parent.</summary>
    public static OImage Skin(this Component parent, string name, string id) => parent.Picture(name, Sprites.Widget(id)).Fill();

    public static OImage Icon(this Component parent, string name, string id, float size = 48) =>
        parent.Picture(name, Sprites.Icon(id)).Sized(size, size);

    /// <summary>A plain rectangle that fills its parent.</summary>
    public static OImage Block(this Component parent, string name, Color color)
    {
        var image = parent.Child(name).Add<OImage>();
        image.Color = color;
        image.TakesPointer = false;
        return image;
    }

    /// <summary>A line with round ends.</summary>
    public static OImage Stripe(this Component parent, string name, Color color) => parent.Skin(name, "stripe").Tinted(color);

    /// <summary>A round light that is strongest in the middle.</summary>
    public static OImage Glow(this Component parent, string name, Color color) => parent.Skin(name, "glow").Tinted(color);

    /// <summary>A colour that fades out from the top down, or from the bottom up: shade behind text over scenery.</summary>
    public static OImage Shade(this Component parent, string name, Color color, bool fromBottom = false) =>
        parent.Skin(name, "fade").Tinted(color).With(shade => shade.Transform.LocalScale = new Vector3(1, fromBottom ? -1 : 1, 1));

    /// <summary>A brass hairline with a diamond in its middle.</summary>
    public static RectTransform Divider(this Component parent, string name, float width)
    {
        var divider = parent.Child(name).Sized(width, 10);
        divider.Block("Line", Palette.Brass.WithAlpha(0.5f)).Fill(0, 4.25f);
        divider.Picture("Diamond", Sprites.Widget("diamond")).Sized(10, 10).Tinted(Palette.Brass);
        return divider;
    }

    /// <summary>A row of stars named "1", "2" and so on, of which the first are lit.</summary>
    public static RectTransform Stars(this Component parent, string name, int lit, int of = 5, float size = 26)
    {
        var row = parent.Child(name).Sized(of * size, size);
        for (int star = 1; star <= of; star++)
            row.Icon($"{star}", "star", size).At((star - 1) * size, 0).Tinted(Color.White.WithAlpha(star <= lit ? 1 : 0.22f));
        return row;
    }

    public static OImage Wordmark(this Component parent) =>
        parent.Picture("Wordmark", Catalog.Get<Sprite>("ArtRes/Logo/wordmark")).Scaled(1.04f);

    /// <summary>The mark of waiting, which turns by itself.</summary>
    public static OImage Spinner(this Component parent, string name) => parent.Picture(name, Sprites.Widget("spinner")).Spinning(1.1f);

    /// <summary>A breathing figure on its shadow; place it by its feet with <c>Around</c>. At scale 1 a hero is 200 high.</summary>
    public static RectTransform Actor(this Component parent, string name, Figure figure, float scale, bool facesLeft = false)
    {
        var feet = parent.EmptyChild(name).Scaled(scale, facesLeft);
        feet.Skin("Shadow", "disc").Sized(88, 16).On(Anchor.MiddleCenter, 0, 1).Tinted(Palette.Ink.WithAlpha(0.45f));

        // Figures that stand together must not breathe in step.
        feet.Skeleton("Skeleton", figure).Scaled(1 / FigureBuilder.Magnification).TimeScale = 0.88f + (int)figure * 3 % 7 * 0.04f;
        return feet;
    }

    /// <summary>The bare skeleton of a figure, idle, with its feet in the parent's middle.</summary>
    public static SkeletonGraphic Skeleton(this Component parent, string name, Figure figure)
    {
        var skeleton = parent.EmptyChild(name).Add<SkeletonGraphic>();
        skeleton.Data = FigureBuilder.SkeletonOf(figure);
        skeleton.StartAnimation = "idle";
        skeleton.StartLoops = true;
        skeleton.TakesPointer = false;
        return skeleton;
    }

    public static T Tinted<T>(this T graphic, Color color) where T : Graphic => graphic.With(_ => graphic.Color = color);

    /// <summary>Takes the pointer, so that nothing behind it does.</summary>
    public static T Solid<T>(this T graphic) where T : Graphic => graphic.With(_ => graphic.TakesPointer = true);
}
