using System.Net.Sockets;

namespace Velquin.Server;

/// <summary>
/// Everything that a client talks to, on free loopback ports. The client needs only the address of <see cref="Files"/>: there it learns
/// the game server's, and from that the chat's.
/// </summary>
public sealed class LocalWorld : IDisposable
{
    /// <param name="hostFolder">The versions and files, as the content packer writes them.</param>
    public LocalWorld(string hostFolder, ServerOptions options)
    {
        // The ports of the last start are taken again where they are free: a client that has waited for this world comes back to
        // the game's, and clients cache files by address.
        string gamePort = Path.Combine(options.DataFolder, "game.port"), filePort = Path.Combine(options.DataFolder, "file-host.port");
        Server = StartServer(options, Recall(gamePort));
        Files = new FileHost(hostFolder, Server.Game.Address, Recall(filePort));
        Remember(gamePort, Server.Game.Number);
        Remember(filePort, Files.Port);
        Server.Entrance.VersionAnswer.I18NConfJson = Files.LanguageConfiguration;
    }

    /// <summary>Where the build puts the packed versions and files: beside the program.</summary>
    public static string PackedFolder { get; } = Path.Combine(AppContext.BaseDirectory, "Host");

    /// <summary>The packed tables, for <see cref="ServerOptions.TableFolder"/>.</summary>
    public static string PackedTables { get; } = Path.Combine(PackedFolder, "PBDatas");

    public GameServer Server { get; }

    public FileHost Files { get; }

    public void Dispose()
    {
        Files.Dispose();
        Server.Dispose();
    }

    private static GameServer StartServer(ServerOptions options, int lastPort)
    {
        try
        {
            return GameServer.Start(options.GamePort == 0 ? options with { GamePort = lastPort } : options);
        }
        catch (SocketException)
        {
            return GameServer.Start(options);
        }
    }

    private static int Recall(string file) => File.Exists(file) && ushort.TryParse(File.ReadAllText(file), out ushort port) ? port : 0;

    private static void Remember(string file, int port)
    {
        if (Recall(file) != port)
            File.WriteAllText(file, $"{port}");
    }
}
