using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Choosing a name, which no other player may have.</summary>
internal sealed class Names
{
    private const int LongestName = 14;
    private const int LongestWord = 8;

    private readonly PlayerStore _players;

    public Names(GameServer server)
    {
        _players = server.Players;
        server.Requests.Handle<PropertyChangeNameReq>(Change);
    }

    /// <summary>Whether the text can stand before a newcomer's number.</summary>
    public static bool IsWord(string text) => text.Length is > 0 and <= LongestWord && text.All(char.IsLetter);

    private IMessage? Change(RequestContext context, PropertyChangeNameReq request)
    {
        string name = string.Join(' ', request.NewName.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (name == "")
            return context.Refuse(ErrorCode.EPropertyNameEmpty);
        if (name.Length > LongestName || !name.All(letter => char.IsLetterOrDigit(letter) || letter == ' '))
            return context.Refuse(ErrorCode.EPropertyNameErr);
        if (IsAnothers(name, context.Player))
            return context.Refuse(ErrorCode.EPropertyNameRepeat);

        context.Player.Data.PropertyInfo!.Base!.Name = name;
        context.Push(new UserDataChangeNotify { Data = context.Player.Data });
        return context.Succeed();
    }

    /// <summary>A player starts with a word and the player's number, so a name that ends with a number is that player's.</summary>
    private bool IsAnothers(string name, Player asker)
    {
        if (ulong.TryParse(name.Split(' ')[^1], out ulong uid) && uid > PlayerStore.LastReservedUid && uid != asker.Uid)
            return true;

        bool HasName(Player other) => name.Equals(other.Data.PropertyInfo!.Base!.Name, StringComparison.OrdinalIgnoreCase);
        return _players.All.Any(other => other != asker && HasName(other));
    }
}
