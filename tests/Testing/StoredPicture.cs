using System.Runtime.CompilerServices;
using Engine;
using Engine.Graphics;
using Xunit;

namespace Velquin.Testing;

/// <summary>
/// Compares a drawn picture with Pictures/NAME.png beside the test's source file. A failure leaves the stored picture, the drawn one and
/// their difference side by side in artifacts/pictures. <c>RENEW_PICTURES=1 ./test</c> stores those that differ; look before you commit.
/// </summary>
public static class StoredPicture
{
    // Drivers round and filter a little differently, and may decide a pixel on a slanted edge either way.
    private const int ToleratedStep = 6;
    private const double ToleratedShare = 0.001;

    /// <param name="drawn">As a rule <see cref="Picture.Capture"/>.</param>
    /// <param name="toleratedShare">Of the pixels, that may differ clearly. Text needs more, since fonts differ between systems.</param>
    public static void AssertMatches(string name, Texture? drawn, double toleratedShare = ToleratedShare, [CallerFilePath] string test = "")
    {
        Assert.True(drawn is not null, "Nothing was drawn: no window is open.");
        string file = Path.Combine(Path.GetDirectoryName(test)!, "Pictures", name + ".png");
        Texture? stored = File.Exists(file) ? Texture.Decode(File.ReadAllBytes(file)) : null;
        if (Compare(stored, drawn, toleratedShare) is not { } complaint)
            return;

        if (Environment.GetEnvironmentVariable("RENEW_PICTURES") == "1")
        {
            Write(file, drawn);
            return;
        }

        string evidence = Path.Combine(RepositoryRoot(), "artifacts", "pictures", name + ".png");
        Write(evidence, stored is null ? drawn : SideBySide(stored, drawn));
        Assert.Fail($"The picture \"{name}\" {complaint}. See {evidence}; if the drawn one is right, run with RENEW_PICTURES=1.");
    }

    /// <summary>What is wrong with the drawn picture; null when it matches.</summary>
    public static string? Compare(Texture? stored, Texture drawn, double toleratedShare = ToleratedShare)
    {
        if (stored is null)
            return "is not stored yet";
        if (stored.Width != drawn.Width || stored.Height != drawn.Height)
            return $"is {drawn.Width} x {drawn.Height} pixels, not {stored.Width} x {stored.Height}";
        int differing = stored.GetPixels().Zip(drawn.GetPixels(), Differ).Count(differs => differs);
        return differing > toleratedShare * drawn.Width * drawn.Height ? $"differs in {differing} pixels" : null;
    }

    private static bool Differ(Color32 one, Color32 other) =>
        Math.Abs(one.R - other.R) > ToleratedStep || Math.Abs(one.G - other.G) > ToleratedStep
        || Math.Abs(one.B - other.B) > ToleratedStep || Math.Abs(one.A - other.A) > ToleratedStep;

    /// <summary>Stored, drawn, and a pale copy with the differing pixels in magenta.</summary>
    private static Texture SideBySide(Texture stored, Texture drawn)
    {
        var sheet = new Texture(stored.Width + 2 * drawn.Width, Math.Max(stored.Height, drawn.Height));
        sheet.SetBlock(0, 0, stored.Width, stored.Height, stored.GetPixels());
        sheet.SetBlock(stored.Width, 0, drawn.Width, drawn.Height, drawn.GetPixels());
        for (int y = 0; y < drawn.Height; y++)
        {
            for (int x = 0; x < drawn.Width; x++)
            {
                Color pixel = drawn.GetPixel(x, y);
                Color shown = Differ(stored.GetPixel(x, y), pixel) ? new Color(1, 0, 1) : Color.Lerp(pixel, Color.White, 0.75f);
                sheet.SetPixel(stored.Width + drawn.Width + x, y, shown);
            }
        }
        return sheet;
    }

    private static void Write(string file, Texture picture)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, picture.EncodePng());
    }

    private static string RepositoryRoot([CallerFilePath] string thisFile = "") =>
        Path.GetFullPath(Path.Combine(thisFile, "..", "..", ".."));
}
