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
    /// <summary>Players are numbered from the next on.</summary>
    public const ulong LastReservedUid = 10000;

    private const string Extension = ".player";
    private const int HashLength = 2 * SHA256.HashSizeInBytes;

    private readonly string _folder;
    private readonly Action<string> _log;
    private readonly Dictionary<string, ulong> _uidsByAccount = [];
    private readonly Dictionary<ulong, Player> _players = [];
    private ulong _lastUid = LastReservedUid;

    public PlayerStore(string folder, Action<string> log)
    {
        _folder = folder;
        _log = log;
        Directory.CreateDirectory(folder);
        foreach (string path in Directory.EnumerateFiles(folder, "*" + Extension))
        {
            if (Path.GetFileNameWithoutExtension(path).Split('-', 2) is not [string number, string account]
                || !ulong.TryParse(number, out ulong uid))
                continue;

            // A backup's name has more behind the player's. Its number stays taken, for somebody may put the backup back.
            _lastUid = Math.Max(_lastUid, uid);
            if (account.Length != HashLength)
                continue;

            _uidsByAccount[account] = uid;
            TryLoad(uid, path);
        }
    }

    public IEnumerable<Player> All => _players.Values;

    public Player? Find(ulong uid) => _players.GetValueOrDefault(uid);

    /// <summary>
    /// The account's player, made and saved now if it has none. Null while its file cannot be read; a damaged one is left for repair.
    /// </summary>
    public Player? Open(string account, Action<Player> fillNew)
    {
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(account)));
        if (_uidsByAccount.TryGetValue(hash, out ulong uid))
            return Find(uid) ?? TryLoad(uid, PathOf(uid, hash));

        uid = _lastUid + 1;
        var player = new Player(uid, PathOf(uid, hash), saved: []);
        fillNew(player);
        player.Save();
        _uidsByAccount[hash] = uid;
        _lastUid = uid;
        _players[uid] = player;
        return player;
    }

    private string PathOf(ulong uid, string account) => Path.Combine(_folder, $"{uid}-{account}{Extension}");

    private Player? TryLoad(ulong uid, string path)
    {
        try
        {
            Player player = Load(uid, path);
            _players[uid] = player;
            return player;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or WireFormatException)
        {
            _log($"Player {uid} cannot be read from {path}: {error.Message}");
            return null;
        }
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
