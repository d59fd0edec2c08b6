namespace Engine.Platform;

/// <summary>An account at the channel. Not a record, whose text form would print the token.</summary>
public sealed class ChannelUser
{
    public string Id { get; init; } = "";

    public string Name { get; init; } = "";

    public string Token { get; init; } = "";
}
