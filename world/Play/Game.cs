using Engine;
using Engine.Assets;

namespace Velquin.Play;

/// <summary>What runs in the window: the client with the world that it talks to, or the gallery.</summary>
internal sealed class Game : IDisposable
{
    /// <summary>Called once window and sound are open, before the first frame.</summary>
    public void Start(Options options)
    {
        AssetStore.RegisterTypes(typeof(SettingsFile).Assembly);
        if (options.GalleryPage is { } page)
            OpenGallery(page);
        else
            StartClient(options.Server ?? StartLocalWorld());
    }

    /// <summary>Called after the last frame, while the window is still open.</summary>
    public void Dispose()
    {
        // PENDING(LocalWorld): stop it
    }

    /// <summary>Starts the servers on free loopback ports and answers the version server's HOST:PORT.</summary>
    private string StartLocalWorld()
    {
        // PENDING(LocalWorld): start version, file, game and chat server, and keep them for Dispose
        return "";
    }

    private static void StartClient(string versionServer)
    {
        // PENDING(GameMain): point the settings at the version server and load the first scene
    }

    /// <param name="page">Empty for the list of pages.</param>
    private static void OpenGallery(string page)
    {
        // PENDING(Gallery): open it in place of this line
        GameConsole.Error("This build has no gallery.");
    }
}
