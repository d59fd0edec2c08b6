using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Protocol;
using Velquin.Server;

namespace Velquin.Play;

/// <summary>What runs in the window: the client with the world that it talks to, or the gallery.</summary>
internal sealed class Game : IDisposable
{
    private LocalWorld? _world;

    /// <summary>Called once window and sound are open, before the first frame.</summary>
    public void Start(Options options)
    {
        AssetStore.RegisterTypes(typeof(SettingsFile).Assembly);
        if (options.GalleryPage is { } page)
            GalleryLauncher.Start(page);
        else
            StartClient(options.Server ?? StartLocalWorld());
    }

    /// <summary>Called after the last frame, while the window is still open.</summary>
    public void Dispose() => _world?.Dispose();

    /// <summary>Starts the servers on free loopback ports and answers the version server's HOST:PORT.</summary>
    private string StartLocalWorld()
    {
        _world = new LocalWorld(LocalWorld.PackedFolder, new ServerOptions
        {
            Protocol = SettingsFile.Section<ProtocolSettings>("protocol"),
            DataFolder = Path.Combine(App.PersistentPath, "World"),
            TableFolder = LocalWorld.PackedTables,
            SdkTokens = SettingsFile.Section<Dictionary<string, string>>("simulatedSdkTokens"),
            Clock = TimeSource.Current,
            Log = line => GameConsole.Warning("Local world: " + line),
        });
        GameConsole.Info($"The local world is open; another client joins it with --server {_world.Files.Address}");
        return _world.Files.Address;
    }

    private static void StartClient(string versionServer)
    {
        UpdateSettings.Current.VersionHost = versionServer;
        SceneLoader.Load(Scenes.GameMain);
    }
}
