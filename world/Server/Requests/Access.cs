namespace Velquin.Server;

/// <summary>Who may make a request, and where.</summary>
public enum Access
{
    /// <summary>A player who has logged in, on the game link.</summary>
    Player,

    /// <summary>Anyone, on the game link.</summary>
    Anyone,

    /// <summary>A player, on the game link or on the chat link.</summary>
    PlayerOnEitherLink,
}
