namespace Engine.Platform;

/// <summary>The host app was called, and there is none.</summary>
public sealed class HostMissingException(string className, string member)
    : Exception($"There is no host app to answer {className}.{member}.");
