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
        string name = request.NewName.Trim();
        if (name == "")
            return call.Refuse(ErrorCode.EPropertyNameEmpty);
        if (name.Length > LongestName || !name.All(letter => char.IsLetterOrDigit(letter) || letter == ' '))
            return call.Refuse(ErrorCode.EPropertyNameErr);
        if (_players.All.Any(other => other != call.Player && name.Equals(NameOf(other), StringComparison.OrdinalIgnoreCase)))
            return call.Refuse(ErrorCode.EPropertyNameRepeat);

        call.Player.Data.PropertyInfo!.Base!.Name = name;
        call.Push(new UserDataChangeNotify { Data = call.Player.Data });
        return call.Succeed();
    }

    private static string NameOf(Player player) => player.Data.PropertyInfo!.Base!.Name;
}
