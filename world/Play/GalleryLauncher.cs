using System.Collections;
using Engine.Platform;
using Engine.Scene;
using glib;

namespace Velquin.Play;

/// <summary>Starts the client's services and the script module Gallery as it lies in the package: no world, no update, no login.</summary>
internal static class GalleryLauncher
{
    /// <param name="page">Empty for the first one.</param>
    /// <exception cref="UsageException">There is no such page.</exception>
    public static void Start(string page)
    {
        string[] pages = File.ReadAllLines(Path.Combine(App.PackagePath, "Gallery", "pages.txt"));
        if (page != "" && !pages.Contains(page, StringComparer.OrdinalIgnoreCase))
            throw new UsageException($"The gallery has no page {page}. Its pages are: {string.Join(", ", pages)}.");

        // It prepares the process as for the game, and then waits for an update that never comes.
        new SceneObject(nameof(GameMain)).Add<GameMain>().RunRoutine(Open(page));
    }

    private static IEnumerator Open(string page)
    {
        var loader = new GPluginLoader();
        yield return loader.Load("Gallery", null);
        if (G.HvmManager.IlDomain is { } domain && loader.LoadSucceed && domain.Instantiate("GalleryStart") is { } start)
            yield return domain.Invoke(domain.FindMethod(start.GetType(), "Open", 1)!, start, page);
    }
}
