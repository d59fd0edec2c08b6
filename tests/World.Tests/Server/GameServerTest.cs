/*
 * Gives each test a GameServer with a temporary data folder and a fake clock, so that time passes
 * only when a test advances it. Tests reach the server through Connect or LoggedIn, which record
 * each client for Dispose to close before the server stops and the folder is deleted. Restart
 * swaps the server but keeps folder, clock and log.
 */
using System.Collections.Concurrent;
using Microsoft.Extensions.Time.Testing;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>A running server with a world of its own and a clock that stands still.</summary>
public abstract class GameServerTest : IDisposable
{
    private readonly List<RawClient> _clients = [];

    /// <summary>
    /// Start reads Clock, Log and Folder, which are ready by now because property initializers run
    /// before the constructor's body.
    /// </summary>
    protected GameServerTest() => Server = Start();

    protected GameServer Server { get; private set; }

    /// <summary>
    /// LinkTests expects this very number as the time stamp of a login.
    /// </summary>
    protected FakeTimeProvider Clock { get; } = new(DateTimeOffset.FromUnixTimeSeconds(1767225600));

    protected ConcurrentQueue<string> Log { get; } = [];

    protected string Folder { get; } = Directory.CreateTempSubdirectory("velquin-server").FullName;

    public void Dispose()
    {
        _clients.ForEach(client => client.Dispose());
        Server.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected static void AssertCode(ErrorCode expected, int actual) => Assert.Equal(expected, (ErrorCode)actual);

    /// <summary>
    /// Waits up to 30 real seconds, not seconds of Clock, since the server works on threads of its
    /// own.
    /// </summary>
    protected static void WaitUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromSeconds(30)));

    /// <summary>As a new process would: nothing but the files and the port numbers stays.</summary>
    protected void Restart()
    {
        // The old server must let go of its ports and files before the new one takes them over.
        Server.Dispose();
        Server = Start(Server.Game.Number, Server.Chat.Number);
    }

    private protected RawClient Connect(Port? port = null, bool greets = true)
    {
        _clients.Add(new RawClient(port ?? Server.Game, greets));
        return _clients[^1];
    }

    private protected RawClient LoggedIn(string guest)
    {
        RawClient client = Connect();
        AssertCode(ErrorCode.ESuccess, client.LogIn(guest).Ret);
        return client;
    }

    private GameServer Start(int gamePort = 0, int chatPort = 0) => GameServer.Start(new ServerOptions
    {
        Protocol = RawClient.Keys,
        DataFolder = Folder,
        TableFolder = LocalWorld.PackedTables,
        Clock = Clock,
        GamePort = gamePort,
        ChatPort = chatPort,
        Log = Log.Enqueue,
    });
}
