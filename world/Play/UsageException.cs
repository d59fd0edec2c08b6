namespace Velquin.Play;

/// <summary>The command line, or a file that it names, is wrong. The message is a sentence for whoever typed it.</summary>
public sealed class UsageException(string message) : Exception(message);
