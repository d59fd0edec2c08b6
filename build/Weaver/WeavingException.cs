namespace Velquin.Weaver;

/// <summary>The assembly cannot be woven, for a reason that its author can mend.</summary>
internal sealed class WeavingException(string message) : Exception(message);
