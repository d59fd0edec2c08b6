using System.Text;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using glib;
using Velquin.ContentPacker.Authoring;
using Velquin.ContentPacker.Data;

namespace Velquin.ContentPacker;

/// <summary>Draws a template as the game would: from the packed bundles, by the engine's own renderer, without a display.</summary>
public static class Preview
{
    private const double FrameSeconds = 1.0 / 30;

    /// <summary>Writes a PNG of the template as it looks that many seconds after it was made, on a screen of that many pixels.</summary>
    public static void Draw(PackedContent content, string template, string file, Int2 size, double seconds, string language)
    {
        if (!content.Templates.Any(path => AssetPath.KeyOf(path) == AssetPath.KeyOf(template)))
            throw new ContentException($"there is no template \"{template}\", only {string.Join(", ", content.Templates)}");

        using var window = Window.Open(template, size.X, size.Y, offscreen: true);
        Speak(content, language);
        var bundles = content.Bundles.ToDictionary(bundle => bundle.Key, bundle => Bundle.FromBytes(bundle.Value)!);
        var page = bundles[AssetPath.BundleOf(template)].Load<SceneObject>(AssetPath.NameOf(template))!;

        // It would keep a window hidden until the window manager opens it.
        EngineObject.DestroyNow(page.Get<Popup>());
        EngineObject.Copy(page, Stage(size).Transform);

        for (double time = 0; time < seconds; time += FrameSeconds)
            GameLoop.Step(FrameSeconds);
        Screen.SaveNextFrame(file);
        GameLoop.Step(0);
    }

    // The texts are handed over directly: choosing the language would store it as the player's.
    private static void Speak(PackedContent content, string language)
    {
        byte[] table = content.Data.FirstOrDefault(file => file.Path == TextFolder.TablePath(language)).Content
            ?? throw new ContentException($"there is no language \"{language}\", only {string.Join(", ", TextFolder.Languages)}");
        Dictionary<string, string> texts = [];
        TextParser.Parse(Encoding.UTF8.GetString(table), ref texts);
        G.Initialize();
        Language.IsInitialized = true;
        Language.MergeDicitionary(texts);
    }

    private static Canvas Stage(Int2 size)
    {
        new SceneObject("Camera").Add<Camera>().Background = Color.FromRgb(0x101C30);
        var canvas = new SceneObject("Canvas") { LayerName = "UI" }.Add<Canvas>();
        canvas.ScaleFactor = Math.Min(size.X / Catalog.Screen.X, size.Y / Catalog.Screen.Y);
        return canvas;
    }
}
