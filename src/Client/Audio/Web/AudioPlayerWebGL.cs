using Engine.Scene;

/// <summary>Has a task only in the web build; here it lets shared templates load.</summary>
public sealed class AudioPlayerWebGL : Component;
