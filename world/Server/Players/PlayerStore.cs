using System.Security.Cryptography;
using System.Text;
using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// All players, one file each, named "uid-account.player". The account stands there as a hash: a guest's id is the guest's only
/// secret, and no text from outside gets into a path.
/// </summary>
internal sealed class PlayerStore
{
    private const string Extension = ".player";

    private readonly string _folder;
    private readonly Dictionary<string, ulong> _uidsByAccount = [];
    private readonly Dictionary<ulong, Player> _players = [];
    private ulong _lastUid = 10000;

    public PlayerStore(string folder, Action<string> log)
    {
        _folder = folder;
        Directory.CreateDirectory(folder);
        foreach (string path in Directory.EnumerateFiles(folder, "*" + Extension))
        {
            if (Path.GetFileNameWithoutExtension(path).Split('-') is not [string number, string account]
                || !ulong.TryParse(number, out ulong uid))
                continue;
            _uidsByAccount[account] = uid;
            _lastUid = Math.Max(_lastUid, uid);
            try
            {
                _players[uid] = Load(uid, path);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or WireFormatException)
            {
                log($"Player {uid} cannot be read from {path}: {error.Message}");
            }
        }
    }

    public IEnumerable<Player> All => _players.Values;

    public Player? Find(ulong uid) => _players.GetValueOrDefault(uid);

    /// <summary>The account's player, made and saved now if it has none. Null when its file is damaged, which is left for repair.</summary>
    public Player? Open(string account, Action<Player> fillNew)
    {
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(account)));
        if (_uidsByAccount.TryGetValue(hash, out ulong uid))
            return Find(uid);

        uid = _lastUid + 1;
        var player = new Player(uid, Path.Combine(_folder, $"{uid}-{hash}{Extension}"), saved: []);
        fillNew(player);
        player.Save();
        _uidsByAccount[hash] = uid;
        _lastUid = uid;
        return _players[uid] = player;
    }

    private static Player Load(ulong uid, string path)
    {
        var player = new Player(uid, path, File.ReadAllBytes(path));
        // A file that was cut between two fields still decodes.
        return player.Data is { BaseInfo: not null, MetaInfo: not null, PropertyInfo.Base: UserPropertyBlockBase own } && own.Uid == uid
            ? player
            : throw new IOException("Parts of the player are missing.");
    }
}
