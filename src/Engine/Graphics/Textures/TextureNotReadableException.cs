namespace Engine.Graphics;

/// <summary>The pixels of a texture were asked for, but it keeps none in memory.</summary>
public sealed class TextureNotReadableException(string name) : InvalidOperationException($"The texture '{name}' is not readable.");
