namespace Engine;

/// <summary>Who vouches for a file or an answer, in rising order. <see cref="Trust"/> tells what it may do.</summary>
public enum Origin
{
    /// <summary>Nobody: a server that was named on the way, another player, or whoever sits on an open connection.</summary>
    Unknown,

    /// <summary>The publisher: it was shipped with the program, a signed file map describes it, or his own host has answered it.</summary>
    Publisher,

    /// <summary>It is one of the built-in files.</summary>
    Program,
}
