namespace Engine.Platform;

/// <summary>The machine lacks something that the program needs. The message is fit to show to the player.</summary>
public sealed class PlatformException(string message) : Exception(message);
