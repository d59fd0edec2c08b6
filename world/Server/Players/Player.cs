using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>A player: the data, which lives in a file as the bytes of its message, and the links while online.</summary>
public sealed class Player
{
    // The chat link carries no proof of identity, so it is open to a player's id only for a moment.
    private static readonly TimeSpan InvitationLife = TimeSpan.FromSeconds(30);

    private readonly string _path;
    private byte[] _saved;
    private DateTimeOffset _invitedToChatUntil;

    internal Player(ulong uid, string path, byte[] saved)
    {
        Uid = uid;
        _path = path;
        _saved = saved;
        Data = UserData.Parser.ParseFrom(saved);
    }

    public ulong Uid { get; }

    /// <summary>What a request handler changes here is saved before its answer leaves, or undone when the handler fails.</summary>
    public UserData Data { get; private set; }

    internal Connection? GameLink { get; private set; }

    internal Connection? ChatLink { get; private set; }

    internal uint ChatRoom { get; set; } = 1;

    /// <summary>Written beside the old file and then renamed, so that a crash leaves one whole version or the other.</summary>
    internal void Save()
    {
        byte[] bytes = Data.ToByteArray();
        if (bytes.AsSpan().SequenceEqual(_saved))
            return;

        string draft = _path + ".new";
        using (FileStream file = File.Create(draft))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }
        File.Move(draft, _path, overwrite: true);
        _saved = bytes;
    }

    internal void Revert() => Data = UserData.Parser.ParseFrom(_saved);

    /// <summary>Binds the player to that link. Whoever played on another one is told so and thrown out.</summary>
    internal void Enter(Connection link)
    {
        if (link.Player != this)
            link.Player?.Dismiss(null);
        if (GameLink != null && GameLink != link)
            Dismiss(new SystemOfflineNotify { Type = (int)SystemOfflineType.Occupy });
        GameLink = link;
        link.Player = this;
    }

    internal void InviteToChat(DateTimeOffset now) => _invitedToChatUntil = now + InvitationLife;

    /// <summary>Binds the player to that link if there is an invitation, which it uses up.</summary>
    internal void EnterChat(Connection link, DateTimeOffset now)
    {
        if (GameLink == null || now > _invitedToChatUntil)
            return;
        if (ChatLink != link)
            ChatLink?.Close();
        ChatLink = link;
        link.Player = this;
        _invitedToChatUntil = default;
    }

    internal void Leave(Connection link, DateTimeOffset now)
    {
        link.Player = null;
        if (link == GameLink)
        {
            GameLink = null;
        }
        else if (link == ChatLink)
        {
            // A client may come straight back without asking the game port again.
            ChatLink = null;
            InviteToChat(now);
        }
    }

    /// <summary>Takes the player off both links; the game link gets the farewell, or stays open when there is none.</summary>
    internal void Dismiss(IMessage? farewell)
    {
        ChatLink?.Close();
        _invitedToChatUntil = default;
        if (farewell != null)
            GameLink?.Dismiss(farewell);
        GameLink?.Player = null;
        GameLink = null;
    }
}
