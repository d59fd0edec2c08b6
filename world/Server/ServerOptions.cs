using Protocol;

namespace Velquin.Server;

/// <summary>What a <see cref="GameServer"/> is started with.</summary>
public sealed record ServerOptions
{
    public required ProtocolSettings Protocol { get; init; }

    /// <summary>Where the players are kept; a new folder is a new world.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The table files, as the content packer writes them. Without any, a player owns nothing.</summary>
    public string? TableFolder { get; init; }

    /// <summary>The time that the server reports, and by which its delays and time-outs run.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>0 takes a free port.</summary>
    public int GamePort { get; init; }

    /// <summary>0 takes a free port.</summary>
    public int ChatPort { get; init; }

    /// <summary>Stands in for the maker's account service: the token of each user id that may log in through its SDK.</summary>
    public IReadOnlyDictionary<string, string> SdkTokens { get; init; } = new Dictionary<string, string>();

    /// <summary>Allows the developers' requests, such as test fights and mail to any player.</summary>
    public bool TestMode { get; init; }

    /// <summary>Takes a line for everything that went wrong, on any thread.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
