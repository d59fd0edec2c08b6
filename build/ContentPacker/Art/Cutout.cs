using System.Numerics;
using System.Xml.Linq;
using Engine;
using SkiaSharp;

namespace Velquin.ContentPacker.Art;

/// <summary>One sprite of a sheet, drawn. Its rectangles are in pixels of <see cref="Pixels"/>.</summary>
/// <param name="Box">What an image's rectangle stands for.</param>
/// <param name="Kept">What goes into the atlas: the box and whatever sticks out of it, such as outline, shadow or glow.</param>
/// <param name="Origin">Where the drawing's own origin lies.</param>
/// <param name="Slice">Nine-slice borders measured from the box: left, bottom, right, top.</param>
internal sealed record Cutout(string Name, Pixels Pixels, SKRectI Box, SKRectI Kept, Vector2 Origin, Vector4 Slice)
{
    /// <summary>How far a drawing may stick out of its view box, in its own units.</summary>
    private const float LargestOverhang = 48;

    /// <summary>Draws the children of an element that has a view box.</summary>
    public static Cutout Boxed(string name, SvgFile file, XElement element, float density)
    {
        var (left, top, width, height) = ViewBoxOf(element);
        int margin = element.Attribute("overflow")?.Value == "visible" ? (int)(LargestOverhang * density) : 0;
        var box = SKRectI.Create(margin, margin, (int)MathF.Round(width * density), (int)MathF.Round(height * density));
        var scale = new Vector2(box.Width / width, box.Height / height);
        var origin = new Vector2(margin) - new Vector2(left, top) * scale;
        var toPixels = SKMatrix.CreateScaleTranslation(scale.X, scale.Y, origin.X, origin.Y);
        var pixels = Pixels.Draw(file.Extract(element), toPixels, box.Right + margin, box.Bottom + margin);

        var kept = margin == 0 ? box : SKRectI.Union(box, VisibleWithEdge(element, pixels));
        return new Cutout(name, pixels, box, kept, origin, SliceOf(element) * density);
    }

    /// <summary>Draws one part of a figure, as small as it can be cut; its origin is the pivot it turns about.</summary>
    public static Cutout Part(SvgFile file, XElement part, float density)
    {
        var view = ViewBoxOf(file.Root);
        var feet = -view.Min * density;
        var toPixels = SKMatrix.CreateScaleTranslation(density, density, feet.X, feet.Y);
        var pixels = Pixels.Draw(file.Extract(part), toPixels, (int)(view.Width * density), (int)(view.Height * density));

        var kept = VisibleWithEdge(part, pixels);
        return new Cutout(SvgFile.IdOf(part), pixels, kept, kept, feet + SvgFile.Point(part, "data-pivot") * density, Vector4.Zero);
    }

    /// <summary>What is visible and two clear pixels around it, through which a turned or scaled edge fades out smoothly.</summary>
    private static SKRectI VisibleWithEdge(XElement element, Pixels pixels)
    {
        var visible = pixels.Visible();
        if (visible.IsEmpty)
            throw SvgFile.Mistake(element, "this element draws nothing");

        return SKRectI.Intersect(SKRectI.Inflate(visible, 2, 2), SKRectI.Create(pixels.Width, pixels.Height));
    }

    private static Rect ViewBoxOf(XElement element) =>
        SvgFile.Numbers(element, "viewBox") is [var left, var top, > 0 and var width, > 0 and var height]
            ? new Rect(left, top, width, height)
            : throw SvgFile.Mistake(element, "this element needs a viewBox");

    private static Vector4 SliceOf(XElement element) => SvgFile.Numbers(element, "data-slice") switch
    {
        [] => Vector4.Zero,
        [var all] => new Vector4(all),
        [var upright, var sideways] => new Vector4(sideways, upright, sideways, upright),
        [var top, var right, var bottom, var left] => new Vector4(left, bottom, right, top),
        _ => throw SvgFile.Mistake(element, "data-slice takes 1, 2 or 4 numbers, as a CSS margin does"),
    };
}
