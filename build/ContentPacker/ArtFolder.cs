using System.Numerics;
using Engine;
using Engine.Graphics;
using Velquin.ContentPacker.Art;
using Velquin.ContentPacker.Authoring;

namespace Velquin.ContentPacker;

/// <summary>
/// Makes sprites, rigs and shaders of the files in the folder "Art"; a file's folder is the beginning of its assets' paths.
/// Files that lie directly in "Art" only hold what others refer to.
/// </summary>
internal static class ArtFolder
{
    private static readonly string[] PictureExtensions = [".png", ".jpg", ".jpeg", ".webp"];

    public static void AddTo(Contents contents, string folder)
    {
        string[] files = Directory.Exists(folder)
            ? [.. Directory.GetDirectories(folder).SelectMany(inner => Directory.GetFiles(inner, "*", SearchOption.AllDirectories))]
            : [];
        Array.Sort(files, StringComparer.Ordinal);
        var sheets = files.Where(file => Path.GetExtension(file) == ".svg")
            .ToDictionary(file => file, file => Task.Run(() => Draw(contents, file)));
        foreach (string file in files)
        {
            string path = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');
            if (sheets.TryGetValue(file, out var sheet))
                contents.Mistakes.Run(new(file), () => AddSheet(contents, path, sheet.GetAwaiter().GetResult()));
            else if (PictureExtensions.Contains(Path.GetExtension(file), StringComparer.OrdinalIgnoreCase))
                contents.Mistakes.Run(new(file), () => AddPicture(contents, path, File.ReadAllBytes(file)));
            else if (Path.GetExtension(file) == ".shader")
                AddShader(contents, path, file);
        }
    }

    private static Sheet Draw(Contents contents, string file) =>
        Sheet.FromBytes(contents.Cache.Get(Path.GetFileName(file), SvgFile.WithReferenced(file), () => Sheet.Draw(file).ToBytes()));

    /// <summary>Unlike a sheet it stays readable: runtime atlases copy such pictures, and images are hit by their alpha.</summary>
    public static void AddPicture(Contents contents, string path, byte[] bytes)
    {
        var size = Texture.SizeOf(bytes) ?? throw new ContentException("this is no PNG, JPEG or WebP picture");
        var address = contents.BundleOf(path).AddFile(AssetPath.NameOf(path), "sprite", bytes);
        var textureAddress = address with { Kind = "texture" };
        contents.Note(path, () => address.GiveTo(new Sprite(textureAddress.GiveTo(new Texture(size.X, size.Y)))));
    }

    private static void AddShader(Contents contents, string path, string file)
    {
        var address = contents.BundleOf(path).AddFile(AssetPath.NameOf(path), "shader", File.ReadAllBytes(file));

        // A wrong one logs itself, with its line.
        if (Shader.Register(File.ReadAllText(file), file) is { } shader)
            contents.Note(path, () => address.GiveTo(shader));
    }

    private static void AddSheet(Contents contents, string path, Sheet sheet)
    {
        var bundle = contents.BundleOf(path);
        string name = $"{AssetPath.NameOf(path)}-sheet";
        var whole = bundle.AddFile(name, "texture", sheet.Png, new PictureSettings { Mipmaps = sheet.Mipmaps, Readable = false });

        // Templates only point at the picture and measure it, so it is not decoded.
        var picture = whole.GiveTo(new Texture(sheet.Size.X, sheet.Size.Y) { Name = name });
        contents.SheetFiles[picture] = sheet.Png;
        if (sheet.Rig != null)
        {
            contents.Rigs.Add(Rig.From(path, sheet, picture));
            return;
        }

        contents.Sheets[path] = [.. sheet.Pieces.Select(piece => $"{path}/{piece.Name}")];
        foreach (var piece in sheet.Pieces)
        {
            var settings = SettingsOf(piece, sheet.Density);
            var address = bundle.AddPart(piece.Name, "sprite", whole, settings);
            var sprite = address.GiveTo(settings.MakeSprite(picture));
            sprite.Name = piece.Name;
            contents.Note($"{path}/{piece.Name}", () => sprite);
        }
    }

    // A negative padding draws outlines, shadows and glows around an image's rectangle, so that layouts need not allow for them.
    private static PictureSettings SettingsOf(Sheet.Piece piece, float density) => new()
    {
        Rect = new Rect(Vector2.Zero, piece.Size),
        Pivot = piece.Origin / piece.Size,
        Border = piece.Slice,
        Padding = -piece.Overhang,
        PixelsPerUnit = 100 * density,
        PackedRect = piece.PackedRect,
    };
}
