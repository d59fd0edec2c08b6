namespace Engine.Platform;

/// <summary>One call into the <see cref="SimulatedHost"/>. Not a record: the arguments may be secret.</summary>
public sealed class HostCall(string className, string member, object?[] arguments)
{
    public string ClassName { get; } = className;

    public string Member { get; } = member;

    public IReadOnlyList<object?> Arguments { get; } = arguments;
}
