using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Audio;
using Engine.Graphics;
using Engine.Scene;
using Engine.Text;
using Protocol;
using Velquin.ContentPacker.Art;
using Velquin.ContentPacker.Sound;

namespace Velquin.ContentPacker.Authoring;

/// <summary>
/// The assets of the content that is being packed, by asset path: the first two segments name the bundle, the last one the asset.
/// What is got here may be put into any field of a template, and is saved as a reference.
/// </summary>
public static class Catalog
{
    private static Contents? _current;

    /// <summary>The size for which screens are laid out.</summary>
    public static Vector2 Screen => new(1334, 750);

    /// <summary>The figures of the art, which still need their animations and an asset path.</summary>
    public static IReadOnlyList<Rig> Rigs => Current.Rigs;

    internal static Contents Current
    {
        get => _current ?? throw new InvalidOperationException("The catalog is open only while content is packed.");
        set => _current = value;
    }

    /// <summary>A new object of the screen's size on the layer "UI": the root for a canvas of a scene.</summary>
    public static RectTransform NewScreen(string name)
    {
        var screen = (RectTransform)new SceneObject(name, typeof(RectTransform)) { LayerName = "UI" }.Transform;
        screen.SizeDelta = Screen;
        return screen;
    }

    /// <summary>A sprite of the art, an asset that was added, or a template, which is built now if it was not yet.</summary>
    public static T Get<T>(string path) where T : EngineObject => Current.Find(path) switch
    {
        T asset => asset,
        null => throw new ContentException($"there is no {typeof(T).Name} \"{path}\""),
        var other => throw new ContentException($"\"{path}\" is a {other.GetType().Name}, not a {typeof(T).Name}"),
    };

    /// <summary>All sprites of an SVG file, which is named by its path below "Art" without the extension.</summary>
    public static Sprite[] SpritesOf(string sheet) => Current.Sheets.TryGetValue(sheet, out string[]? paths)
        ? Array.ConvertAll(paths, Get<Sprite>)
        : throw new ContentException($"there is no sheet \"{sheet}\"");

    /// <summary>Adds rows to their tables, as a method with <see cref="TableAttribute"/> does.</summary>
    public static void AddRows(IEnumerable<IMessage> rows, string key = "Id") => Current.Tables.Add(rows, key);

    /// <summary>Adds a file that lies in no bundle, as those of the folder "Files" do.</summary>
    public static void AddFile(string path, byte[] content) => Current.Files.Add((path, content));

    /// <summary>Adds a sprite that was painted in code, as if its PNG, JPEG or WebP file lay in the art.</summary>
    public static void AddPicture(string path, byte[] file) => ArtFolder.AddPicture(Current, path, file);

    /// <summary>The same, made only when it is first asked for.</summary>
    public static Sprite GetOrPaint(string path, Func<byte[]> paint)
    {
        if (Current.Find(path) is null)
            AddPicture(path, paint());
        return Get<Sprite>(path);
    }

    /// <summary>Adds a file that only the file host has, under that very path, for clients to fetch when they need it.</summary>
    public static void AddHostFile(string path, byte[] content) => Current.HostFiles.Add((path, content));

    /// <summary>Adds what <see cref="Engine.Assets.BuiltIn"/> loads: it ships with the program and is never updated.</summary>
    public static void AddBuiltIn(string path, EngineObject asset) => Current.BuiltIn.Add(path, asset);

    /// <summary>What a sprite of a sheet shows within its rectangle, as a picture of its own.</summary>
    /// <param name="withOverhang">All that is drawn instead, such as a glow that reaches beyond the rectangle.</param>
    public static Texture PixelsOf(Sprite sprite, bool withOverhang = false)
    {
        Texture sheet = Texture.Decode(Current.SheetFiles[sprite.Texture])!;
        var own = new Rect(sprite.PackedRect.Min - new Vector2(sprite.Padding.X, sprite.Padding.Y), sprite.Rect.Size);
        Rect within = withOverhang ? sprite.PackedRect : own;
        Rect drawn = within.Intersect(sprite.PackedRect);
        (int width, int height) = ((int)drawn.Width, (int)drawn.Height);
        var picture = new Texture((int)within.Width, (int)within.Height);
        picture.SetBlock((int)(drawn.X - within.X), (int)(drawn.Y - within.Y), width, height,
            sheet.GetPixels((int)drawn.X, (int)drawn.Y, width, height));
        return picture;
    }

    public static T GetOrAdd<T>(string path, Func<T> make) where T : EngineObject =>
        Current.Find(path) is null ? Add(path, make()) : Get<T>(path);

    /// <summary>Adds a clip, animator plan, skeleton, material, text file or data asset. A nameless one is named by its path.</summary>
    public static T Add<T>(string path, T asset) where T : EngineObject
    {
        if (asset is Material { Shader: null })
            throw new ContentException($"the material \"{path}\" asks for a shader that does not exist");

        string name = AssetPath.NameOf(path);
        if (asset.Name == "")
            asset.Name = name;
        Current.Note(path, () => asset);
        return Current.BundleOf(path).Add(name, asset);
    }

    /// <summary>As <see cref="TemplateAttribute"/>, for templates that are made in a loop.</summary>
    public static void AddTemplate(
        string path, Action<RectTransform> build, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Current.AddTemplate(path, build, SourceLine.OfAuthor(file, line));

    /// <summary>Gives the bundle copies of all it needs from others, so that it can be shown before the hot update has run.</summary>
    public static void MakeSelfContained(string bundle) => Current.SelfContained.Add(Current.BundleOf(bundle));

    /// <summary>Adds a font that is the first of these families which the player's system has.</summary>
    public static void AddFont(string path, params string[] families)
    {
        var settings = new FontSettings { Families = families };
        var address = Current.BundleOf(path).AddFile(AssetPath.NameOf(path), "font", [], settings);
        Current.Note(path, () => address.GiveTo(Font.FromSystem(families, settings.DefaultSize)));
    }

    /// <summary>Adds a sound, which is played anew only when the calling file has changed.</summary>
    /// <param name="path">The engine tells a sound's format from its data, so the name may end as the game asks for it.</param>
    /// <param name="peak">Its loudest sample, 1 being full scale.</param>
    public static void AddSound(string path, float peak, Func<StereoMix> play, [CallerFilePath] string file = "") =>
        AddSoundFile(path, Current.Cache.Get(path, [file], () => play().ToWav(peak)), settings: null);

    /// <summary>The same for a long piece, which is read while it plays. Where the system has ffmpeg it is packed as Ogg.</summary>
    public static void AddMusic(string path, float peak, Func<StereoMix> play, [CallerFilePath] string file = "")
    {
        byte[] content = Encoder.IsInstalled
            ? Current.Cache.Get($"{path} as Ogg", [file], () => Encoder.ToOgg(play().ToWav(peak)))
            : Current.Cache.Get(path, [file], () => play().ToWav(peak));
        AddSoundFile(path, content, new SoundSettings { Streamed = true });
    }

    /// <summary>Adds an MP4 file to the package, made anew only when the calling file has changed. Without ffmpeg it is left out.</summary>
    /// <param name="frames">RGBA, from the top row down.</param>
    public static void AddFilm(
        string path, Int2 size, int frameRate, IEnumerable<byte[]> frames, Func<StereoMix> play, [CallerFilePath] string file = "")
    {
        if (Encoder.IsInstalled)
            AddFile(path, Current.Cache.Get(path, [file], () => Encoder.ToMp4(size.X, size.Y, frameRate, frames, play().ToWav(0.3f))));
    }

    private static void AddSoundFile(string path, byte[] content, SoundSettings? settings)
    {
        var address = Current.BundleOf(path).AddFile(AssetPath.NameOf(path), "sound", content, settings);
        Current.Note(path, () => address.GiveTo(SoundClip.Decode(content)!));
    }
}
