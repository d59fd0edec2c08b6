namespace Engine.Platform;

/// <summary>What the channel is told of the role in play.</summary>
public sealed class ChannelRole
{
    public string Id { get; set; } = "";

    public string Name { get; set; } = "";

    public string ServerId { get; set; } = "";

    public long Level { get; set; }
}
