using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;
using Engine;

namespace Velquin.ContentPacker.Art;

/// <summary>
/// An SVG file, drawn into one picture. Its pieces are the parts of a figure when the file has a "data-rig", else the svg elements
/// inside it, else the whole drawing.
/// </summary>
/// <param name="Density">Pixels for one unit of the drawing.</param>
/// <param name="Joints">Of a figure, in drawing order.</param>
internal sealed record Sheet(Int2 Size, float Density, bool Mipmaps, string? Rig, Sheet.Piece[] Pieces, Sheet.Joint[] Joints, byte[] Png)
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    public static Sheet Draw(string path)
    {
        var file = new SvgFile(path);
        float density = SvgFile.Numbers(file.Root, "data-density") is [> 0 and var given] ? given : 2;
        string? rig = file.Root.Attribute("data-rig")?.Value;
        var parts = file.Root.Descendants().Where(element => element.Attribute("data-pivot") != null).ToList();
        var boxes = file.Root.Elements(file.Root.Name).ToList();

        List<Cutout> cutouts =
            rig != null ? [.. parts.Where(part => part.HasElements).Select(part => Cutout.Part(file, part, density))]
            : boxes.Count > 0 ? [.. boxes.Select(box => Cutout.Boxed(SvgFile.IdOf(box), file, box, density))]
            : [Cutout.Boxed(Path.GetFileNameWithoutExtension(path), file, file.Root, density)];
        if (cutouts.Count == 0)
            throw SvgFile.Mistake(file.Root, "a figure needs parts: groups with an id and a data-pivot");

        var atlas = new Atlas(cutouts);
        return new Sheet(
            new Int2(atlas.Picture.Width, atlas.Picture.Height), density, file.Root.Attribute("data-mipmaps")?.Value == "true", rig,
            [.. cutouts.Select(cutout => PieceOf(cutout, atlas))], [.. parts.Select(part => JointOf(part, parts))],
            atlas.Picture.EncodePng());
    }

    public static Sheet FromBytes(byte[] bytes) => JsonSerializer.Deserialize<Sheet>(bytes, Json)!;

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, Json);

    private static Piece PieceOf(Cutout cutout, Atlas atlas)
    {
        var (box, kept, place) = (cutout.Box, cutout.Kept, atlas.PlaceOf(cutout));
        return new Piece(
            cutout.Name,
            new Vector2(box.Width, box.Height),
            new Vector2(cutout.Origin.X - box.Left, box.Bottom - cutout.Origin.Y),
            cutout.Slice,
            new Vector4(box.Left - kept.Left, kept.Bottom - box.Bottom, kept.Right - box.Right, box.Top - kept.Top),
            new Rect(place.Left, atlas.Picture.Height - place.Bottom, place.Width, place.Height));
    }

    private static Joint JointOf(XElement part, List<XElement> parts)
    {
        string? parent = part.Attribute("data-parent")?.Value;
        if (parent != null && !parts.Exists(other => SvgFile.IdOf(other) == parent))
            throw SvgFile.Mistake(part, $"there is no part \"{parent}\" to be the parent");

        return new Joint(SvgFile.IdOf(part), parent, SvgFile.Point(part, "data-pivot") * new Vector2(1, -1));
    }

    /// <summary>One sprite, in pixels, y upwards; edges are given as left, bottom, right, top.</summary>
    /// <param name="Origin">The drawing's own origin, from the lower left corner of the box.</param>
    /// <param name="Overhang">How far the pixels reach beyond the box.</param>
    /// <param name="PackedRect">Where the pixels lie in the picture.</param>
    public sealed record Piece(string Name, Vector2 Size, Vector2 Origin, Vector4 Slice, Vector4 Overhang, Rect PackedRect);

    /// <summary>The point that a part turns about, in units of the drawing from the figure's feet, y upwards.</summary>
    public sealed record Joint(string Name, string? Parent, Vector2 Pivot);
}
