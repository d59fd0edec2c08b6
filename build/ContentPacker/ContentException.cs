namespace Velquin.ContentPacker;

/// <summary>A mistake in the content, told in words that its author can act on.</summary>
public sealed class ContentException(string message) : Exception(message);
