using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// The local game server with its chat server, on loopback. Safe on any thread: one lock guards all of its state, so request handlers
/// run one after another and need none of their own.
/// </summary>
public sealed class GameServer : IDisposable
{
    private readonly Port[] _ports;

    private GameServer(ServerOptions options)
    {
        Options = options;
        Tables = new Tables(options.TableFolder);
        Players = new PlayerStore(Path.Combine(options.DataFolder, "players"), options.Log);
        Requests = new RequestRouter(this);
        Game = new Port(this, "game", expectsPreamble: true);
        Chat = new Port(this, "chat", expectsPreamble: true);
        Plain = new Port(this, "plain", expectsPreamble: false);
        _ports = [Game, Chat, Plain];

        // Each feature enters its handlers into Requests.
        Entrance = new Entrance(this);
        ChatRooms = new ChatRooms(this);
        _ = new Heroes(this);
        _ = new Backpack(this);
        _ = new NoticeBoard(this);
        _ = new Names(this);
        _ = new Campaign(this);
        _ = new Dungeons(this);
    }

    public ServerOptions Options { get; }

    public Port Game { get; }

    /// <summary>The cross-server chat. A client learns its number from the game port.</summary>
    public Port Chat { get; }

    /// <summary>The game port without the preamble, for the framework's own channel.</summary>
    public Port Plain { get; }

    public RequestRouter Requests { get; }

    public Entrance Entrance { get; }

    public ChatRooms ChatRooms { get; }

    internal Tables Tables { get; }

    internal PlayerStore Players { get; }

    internal Lock Gate { get; } = new();

    /// <summary>Loads the players and listens.</summary>
    public static GameServer Start(ServerOptions options)
    {
        var server = new GameServer(options);
        try
        {
            server.Game.Reserve(options.GamePort);
            server.Chat.Reserve(options.ChatPort);
            server.Plain.Reserve(0);
            server.Resume();
            return server;
        }
        catch
        {
            server.Dispose();
            throw;
        }
    }

    /// <summary>Drops every connection without a word and refuses new ones. The ports stay reserved for <see cref="Resume"/>.</summary>
    public void Stop() => ForEachPort(port => port.Stop());

    /// <summary>Listens again on the same ports.</summary>
    public void Resume() => ForEachPort(port => port.Listen());

    /// <summary>Gives the ports up. No handler runs and no file is written once this has returned.</summary>
    public void Dispose() => ForEachPort(port => port.Release());

    /// <summary>Tells every client that the server goes down, leaves them a moment to hang up and refuses new ones.</summary>
    public void ShutDown(string text = "") =>
        ForEachPort(port => port.Stop(port == Chat ? null : new ServerWillShutdownNotify { Type = 1, AdditionalMessage = text }));

    /// <summary>Throws a player out, who may log in again.</summary>
    public void Kick(ulong uid, string text = "")
    {
        lock (Gate)
            Players.Find(uid)?.Dismiss(new BeKickOutNotify { AdditionalMessage = text });
    }

    /// <summary>Sends a notification to one player; false when that player is not online.</summary>
    public bool Push(ulong uid, IMessage notification)
    {
        lock (Gate)
        {
            Connection? link = Players.Find(uid)?.GameLink;
            link?.Push(notification);
            return link != null;
        }
    }

    /// <summary>Changes a player's data outside a request, saves it and pushes all of it to the player.</summary>
    /// <exception cref="KeyNotFoundException">There is no such player.</exception>
    public void Change(ulong uid, Action<UserData> change)
    {
        lock (Gate)
        {
            Player player = Players.Find(uid) ?? throw new KeyNotFoundException($"There is no player {uid}.");
            try
            {
                change(player.Data);
                player.Save();
            }
            catch
            {
                player.Revert();
                throw;
            }
            player.GameLink?.Push(new UserDataChangeNotify { Data = player.Data });
        }
    }

    private void ForEachPort(Action<Port> action)
    {
        lock (Gate)
            Array.ForEach(_ports, action);
    }
}
