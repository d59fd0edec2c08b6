using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Choosing a name, which no other player may have.</summary>
internal sealed class Names
{
    private const int LongestName = 14;

    private readonly PlayerStore _players;

    public Names(GameServer server)
    {
        _players = server.Players;
        server.Requests.Handle<PropertyChangeNameReq>(Change);
    }

    private IMessage? Change(Call call, PropertyChangeNameReq request)
    {
        string name = string.Join(' ', request.NewName.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (name == "")
            return call.Refuse(ErrorCode.EPropertyNameEmpty);
        if (name.Length > LongestName || !name.All(letter => char.IsLetterOrDigit(letter) || letter == ' '))
            return call.Refuse(ErrorCode.EPropertyNameErr);
        if (IsAnothers(name, call.Player))
            return call.Refuse(ErrorCode.EPropertyNameRepeat);

        call.Player.Data.PropertyInfo!.Base!.Name = name;
        call.Push(new UserDataChangeNotify { Data = call.Player.Data });
        return call.Succeed();
    }

    /// <summary>The name that a player starts with is that player's, even before the first login.</summary>
    private bool IsAnothers(string name, Player asker)
    {
        bool Is(string other) => name.Equals(other, StringComparison.OrdinalIgnoreCase);
        return (ulong.TryParse(name.Split(' ')[^1], out ulong uid) && uid != asker.Uid && Is(StartingData.NameOf(uid)))
            || _players.All.Any(other => other != asker && Is(other.Data.PropertyInfo!.Base!.Name));
    }
}
