namespace Engine.Platform;

/// <summary>Why the channel refused.</summary>
public sealed record ChannelError(string Message);
