using System.Net.Sockets;

namespace Velquin.Server;

/// <summary>
/// Everything that a client talks to, on free loopback ports. The client needs only the address of <see cref="Files"/>: there it learns
/// the game server's, and from that the chat's.
/// </summary>
public sealed class LocalWorld : IDisposable
{
    // Open as long as the world: the system lets nobody else have it, and frees it when a program is killed.
    private readonly FileStream _claim;

    /// <param name="hostFolder">The versions and files, as the content packer writes them.</param>
    /// <exception cref="IOException">Another world is open on the same data folder, or the folder cannot be used.</exception>
    public LocalWorld(string hostFolder, ServerOptions options)
    {
        _claim = Claim(options.DataFolder);

        // The ports of the last start are taken again where they are free: a client that has waited for this world comes back to
        // the game's, and clients cache files by address.
        string gamePort = Path.Combine(options.DataFolder, "game.port"), filePort = Path.Combine(options.DataFolder, "file-host.port");
        Server = StartServer(options, ReadPort(gamePort));
        Files = new FileHost(hostFolder, Server.Game.Address, ReadPort(filePort));
        SavePort(gamePort, Server.Game.Number);
        SavePort(filePort, Files.Port);
        Server.Entrance.LanguagePacks = () => Files.LanguageConfiguration;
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
        _claim.Dispose();
    }

    /// <summary>Each world holds its players in memory, so of two on one folder the last to save would undo the other's.</summary>
    private static FileStream Claim(string folder)
    {
        string file = Path.Combine(Directory.CreateDirectory(folder).FullName, "in-use");
        try
        {
            // Reading is enough, also for a file that somebody else has made.
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException e) when (File.Exists(file))
        {
            throw new IOException(
                "The game is open already. A second copy would undo what you win in the first, so go on there, or close that one.", e);
        }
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

    private static int ReadPort(string file) => File.Exists(file) && ushort.TryParse(File.ReadAllText(file), out ushort port) ? port : 0;

    private static void SavePort(string file, int port)
    {
        if (ReadPort(file) != port)
            File.WriteAllText(file, $"{port}");
    }
}
