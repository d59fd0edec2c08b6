using System.Collections;
using Engine;
using Engine.Platform;
using Engine.Scene;
using glib;
using Velquin.Server;

namespace Velquin.Play;

/// <summary>Starts the client's services and the script module Gallery as it lies in the package: no server, no update, no login.</summary>
internal static class GalleryLauncher
{
    /// <param name="page">Empty for the first one.</param>
    /// <exception cref="UsageException">There is no such page.</exception>
    public static void Start(string page)
    {
        string[] pages = File.ReadAllLines(Path.Combine(App.PackagePath, "Gallery", "pages.txt"));
        if (page != "" && !pages.Contains(page, StringComparer.OrdinalIgnoreCase))
            throw new UsageException($"The gallery has no page {page}. Its pages are: {string.Join(", ", pages)}.");

        // The page of portraits fetches them as the game does.
        var host = new FileHost(LocalWorld.PackedFolder);
        GameLoop.Ended += host.Dispose;
        Global.CdnUrl = $"http://{host.Address}/";

        // It prepares the process as for the game, and then waits for an update that never comes.
        new SceneObject(nameof(GameMain)).Add<GameMain>().RunRoutine(Open(page));
    }

    private static IEnumerator Open(string page)
    {
        var loader = new GPluginLoader();

        // The pages use classes of the others, which are loaded without being started.
        foreach (string module in (string[])[GPluginSystem.CommonLibName, "UICommon", "Parts", "Battle", "Gallery"])
            yield return loader.Load(module, null);
        if (G.HvmManager.IlDomain is { } domain && loader.LoadSucceed && domain.Instantiate("GalleryStart") is { } start)
            yield return domain.Invoke(domain.FindMethod(start.GetType(), "Open", 1)!, start, page);
    }
}
