using SkiaSharp;

namespace Velquin.ContentPacker.Art;

/// <summary>The cutouts of one sheet in one picture, on shelves from the tallest to the lowest.</summary>
internal sealed class Atlas
{
    /// <summary>Repeated pixels around each cutout: enough for the two smaller mipmap levels that are ever seen.</summary>
    private const int Rim = 4;

    private const int LargestSide = 4096;

    private readonly Dictionary<Cutout, SKPointI> _places = [];

    public Atlas(IReadOnlyList<Cutout> cutouts)
    {
        int rim = cutouts.Count > 1 ? Rim : 0;
        var size = Arrange(cutouts, rim);
        if (size.Width > LargestSide || size.Height > LargestSide)
            throw new ContentException($"its picture would be {size.Width} x {size.Height} pixels; split the file or lower data-density");

        Picture = new Pixels(size.Width, size.Height);
        foreach (var (cutout, place) in _places)
            Picture.Paste(cutout.Pixels, cutout.Kept, place.X, place.Y, rim);
        Picture.SpreadColour(Math.Max(rim, 1));
    }

    public Pixels Picture { get; }

    /// <summary>Where the kept pixels of a cutout lie in the picture.</summary>
    public SKRectI PlaceOf(Cutout cutout) => SKRectI.Create(_places[cutout], cutout.Kept.Size);

    private SKSizeI Arrange(IReadOnlyList<Cutout> cutouts, int rim)
    {
        double area = cutouts.Sum(cutout => (cutout.Kept.Width + 2.0 * rim) * (cutout.Kept.Height + 2.0 * rim));
        int shelfLength = Math.Max((int)(Math.Sqrt(area) * 1.15), cutouts.Max(cutout => cutout.Kept.Width) + 2 * rim);
        var next = SKPointI.Empty;
        var size = SKSizeI.Empty;
        foreach (var cutout in cutouts.OrderByDescending(cutout => cutout.Kept.Height))
        {
            int width = cutout.Kept.Width + 2 * rim;
            if (next.X + width > shelfLength)
                next = new SKPointI(0, size.Height);

            _places[cutout] = new SKPointI(next.X + rim, next.Y + rim);
            next.X += width;
            size = new SKSizeI(Math.Max(size.Width, next.X), Math.Max(size.Height, next.Y + cutout.Kept.Height + 2 * rim));
        }
        return size;
    }
}
