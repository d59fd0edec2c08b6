namespace Engine.Platform;

/// <summary>A payment, by the game's and by the channel's number.</summary>
public sealed record ChannelPayment(string GameOrderId, string ChannelOrderId);
