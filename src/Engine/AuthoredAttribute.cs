namespace Engine;

/// <summary>
/// Makes a non-public field or a settable property part of what is copied and saved, as public fields are anyway; on a plain class
/// or struct, lets its values be copied and saved. Files know the engine's own <c>_someField</c> as "SomeField".
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute(string? name = null) : Attribute
{
    /// <summary>The member's name in files, where it differs from the one in code.</summary>
    public string? Name { get; } = name;
}
