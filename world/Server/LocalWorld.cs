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
        Server = GameServer.Start(options);

        // Clients cache by address, so with another port at each start they would fetch and keep the same files again and again.
        string portFile = Path.Combine(options.DataFolder, "file-host.port");
        ushort lastPort = File.Exists(portFile) && ushort.TryParse(File.ReadAllText(portFile), out ushort port) ? port : default;
        Files = new FileHost(hostFolder, Server.Game.Address, lastPort);
        if (Files.Port != lastPort)
            File.WriteAllText(portFile, $"{Files.Port}");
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
}
