using System.Collections;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.UI;
using glib;
using Velquin.ContentPacker.Authoring;
using Velquin.ContentPacker.Data;

namespace Velquin.ContentPacker;

/// <summary>Draws a template as the game would: from the package, by the client's loader and the engine's renderer.</summary>
public static class Preview
{
    private const double FrameSeconds = 1.0 / 30;

    /// <summary>Writes a PNG of the template as it looks that many seconds after it was made, on a screen of that many pixels.</summary>
    public static void Draw(string template, string file, Int2 size, double seconds, string language)
    {
        using var window = Window.Open(template, size.X, size.Y, offscreen: true);
        G.Initialize();
        Speak(language);
        Finish(AssetBundleManager.loader.LoadManifest());
        GameAssetRequest request = GameAssets.LoadAsync<SceneObject>(template);
        Finish(request);
        if (request.asset is not SceneObject page)
            throw new ContentException($"there is no template \"{template}\"");

        // Both keep a window hidden until the window manager opens it or its script has all that it shows.
        EngineObject.DestroyNow(page.Get<Popup>());
        page.Get<CanvasGroup>()?.Alpha = 1;

        // No module is loaded here, and each script would be reported as missing.
        Array.ForEach(page.GetAllBelow<IlBehaviourAdapter>(inactive: true), host => host.BehaviourClass = null);
        EngineObject.Copy(page, Stage(size).Transform);

        for (double time = 0; time < seconds; time += FrameSeconds)
            GameLoop.Step(FrameSeconds);
        Screen.SaveNextFrame(file);
        GameLoop.Step(0);
    }

    // The texts are handed over directly: choosing the language would store it as the player's.
    private static void Speak(string language)
    {
        string table = Path.Combine(App.PackagePath, TextFolder.TablePath(language));
        if (!File.Exists(table))
            throw new ContentException($"there is no language \"{language}\", only {string.Join(", ", TextFolder.Languages)}");

        Dictionary<string, string> texts = [];
        TextParser.Parse(File.ReadAllText(table), ref texts);
        Language.IsInitialized = true;
        Language.MergeDicitionary(texts);
    }

    private static void Finish(IEnumerator routine)
    {
        RoutineHandle handle = RoutineProxy.Start(routine)!;
        while (!handle.IsDone)
            GameLoop.Step(FrameSeconds);
    }

    private static Canvas Stage(Int2 size)
    {
        new SceneObject("Camera").Add<Camera>().Background = Color.FromRgb(0x101C30);
        var canvas = new SceneObject("Canvas") { LayerName = "UI" }.Add<Canvas>();
        canvas.ScaleFactor = Math.Min(size.X / Catalog.Screen.X, size.Y / Catalog.Screen.Y);
        return canvas;
    }
}
