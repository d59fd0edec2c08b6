using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Protocol;
using Velquin.Server;

namespace Velquin.Play;

/// <summary>What runs in the window: the client with the world that it talks to, or the gallery.</summary>
internal sealed class Game(Options options) : IDisposable
{
    // It opens beside the window, which takes about as long.
    private readonly Task<LocalWorld>? _world = options is { GalleryPage: null, Server: null } ? OpenLocalWorld() : null;

    /// <summary>Called once window and sound are open, before the first frame.</summary>
    public void Start()
    {
        AssetStore.RegisterTypes(typeof(SettingsFile).Assembly);
        if (options.GalleryPage is { } page)
        {
            GalleryLauncher.Start(page);
            return;
        }

        UpdateSettings.Current.VersionHost = options.Server ?? _world!.GetAwaiter().GetResult().Files.Address;
        SceneLoader.Load(Scenes.GameMain);
    }

    public void Dispose()
    {
        if (_world is { IsCompletedSuccessfully: true })
            _world.Result.Dispose();
    }

    /// <summary>Starts the servers on free loopback ports.</summary>
    private static Task<LocalWorld> OpenLocalWorld()
    {
        var serving = new ServerOptions
        {
            Protocol = SettingsFile.Section<ProtocolSettings>("protocol"),
            DataFolder = Path.Combine(App.PersistentPath, UpdateVersion.WorldFolderName),
            TableFolder = LocalWorld.PackedTables,
            SdkTokens = SettingsFile.Section<Dictionary<string, string>>("simulatedSdkTokens"),
            Clock = TimeSource.Current,
            Log = line => GameConsole.Warning("Local world: " + line),
        };
        return Task.Run(() =>
        {
            var world = new LocalWorld(LocalWorld.PackedFolder, serving);
            GameConsole.Info($"The local world is open; another client joins it with --server {world.Files.Address} --data OTHER");
            return world;
        });
    }
}
